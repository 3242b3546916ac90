using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Social;
using SparkVale.Quests;

namespace SparkVale.Game.Offers;

/// <param name="Term">Of its title; that of its slogan ends in "_text". Both together are read before it goes.</param>
/// <param name="House">The picture of the place that it is for.</param>
/// <param name="Ware">The picture of what it praises, and the motion that shows how good that is.</param>
/// <param name="Quest">The one that wakes the keeper; null for who never slept.</param>
public sealed record Poster(string Term, CitizenName Keeper, string House, (string Picture, string Motion) Ware, string? Quest = null);

/// <summary>What the desktop edition shows in place of advertising: posters for the town's own, one after the other, and never one twice running.</summary>
public sealed class Posters : IAdverts
{
    /// <summary>In the settings of this computer: the term of the poster that was shown last.</summary>
    const string LastKey = "lastPoster";

    /// <summary>The first four hang from the first day on, so that none comes twice in it.</summary>
    public static IReadOnlyList<Poster> All { get; } =
    [
        new("ui_poster_jam", CitizenName.Councillor, "townhall:1", ("icon/jam", "Poster.Hop")),
        new("ui_poster_flowers", CitizenName.GirlAssistant, "flowers-warm", ("bucket", "Poster.Pour")),
        new("ui_poster_umbrella", CitizenName.Councillor, "willow-bench", ("umbrella", "Poster.Swing")),
        new("ui_poster_lists", CitizenName.GirlAssistant, "linnea:1", ("feather", "Poster.Hop")),
        new("ui_poster_soup", CitizenName.WarehouseKeeper, "tavern:1", ("soup", "Poster.Steam"), "loc00q03"),
        new("ui_poster_buns", CitizenName.DanyTheHelper, "bakery:1", ("bread", "Poster.Rise"), "loc02q01"),
        new("ui_poster_clocks", CitizenName.Watchmaker, "clockshop:1", ("clock", "Poster.Swing"), "loc03q01"),
    ];

    public bool IsReady(string id) => true;

    public void Show(string id, Action<AdvertResult> done)
    {
        var story = GameQuestsSingleton.Instance.QuestsManager;
        Poster[] open = [.. All.Where(poster => poster.Quest == null || story.GetQuestCompleteTotalCount(poster.Quest) > 0)];
        int last = Array.FindIndex(open, poster => poster.Term == Prefs.defaultPrefs.Get(LastKey, ""));
        var next = open[(last + 1) % open.Length];
        Prefs.defaultPrefs.Set(LastKey, next.Term);
        DialogsManager.Get<PosterWindow>().Play(next, done);
    }
}
