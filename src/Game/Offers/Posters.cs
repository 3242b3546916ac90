using SparkVale.Engine;
using SparkVale.Game.Social;
using SparkVale.Quests;

namespace SparkVale.Game.Offers;

/// <param name="Term">Of its title; that of its slogan ends in "_text".</param>
/// <param name="House">The picture of the shop.</param>
public sealed record Poster(string Term, CitizenName Keeper, string House);

/// <summary>The films of the desktop edition: posters for the town's own shops, one after the other.</summary>
public sealed class Posters : IAdverts
{
    int shown;

    public static IReadOnlyList<Poster> All { get; } =
    [
        new("ui_poster_soup", CitizenName.WarehouseKeeper, "tavern:1"),
        new("ui_poster_buns", CitizenName.DanyTheHelper, "bakery:1"),
        new("ui_poster_clocks", CitizenName.Watchmaker, "clockshop:1"),
    ];

    public bool IsReady(string id) => true;

    public void Show(string id, Action<AdvertResult> done) => DialogsManager.Get<FilmWindow>().Play(All[shown++ % All.Count], done);
}
