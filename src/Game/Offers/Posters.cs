using SparkVale.Engine;
using SparkVale.Game.Social;
using SparkVale.Quests;

namespace SparkVale.Game.Offers;

/// <param name="Term">Of its title; that of its slogan ends in "_text".</param>
/// <param name="House">The picture of the shop.</param>
/// <param name="Quest">The one that wakes the keeper; null for who never slept.</param>
public sealed record Poster(string Term, CitizenName Keeper, string House, string? Quest = null);

/// <summary>The films of the desktop edition: posters for the town's own shops that are awake, one after the other.</summary>
public sealed class Posters : IAdverts
{
    int shown;

    public static IReadOnlyList<Poster> All { get; } =
    [
        new("ui_poster_jam", CitizenName.Councillor, "townhall:1"),
        new("ui_poster_soup", CitizenName.WarehouseKeeper, "tavern:1", "loc00q03"),
        new("ui_poster_buns", CitizenName.DanyTheHelper, "bakery:1", "loc02q01"),
        new("ui_poster_clocks", CitizenName.Watchmaker, "clockshop:1", "loc03q01"),
    ];

    public bool IsReady(string id) => true;

    public void Show(string id, Action<AdvertResult> done)
    {
        var story = GameQuestsSingleton.Instance.QuestsManager;
        Poster[] open = [.. All.Where(poster => poster.Quest == null || story.GetQuestCompleteTotalCount(poster.Quest) > 0)];
        DialogsManager.Get<FilmWindow>().Play(open[shown++ % open.Length], done);
    }
}
