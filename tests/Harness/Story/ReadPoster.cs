using SparkVale.Engine;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;

namespace SparkVale.Harness;

/// <summary>Looks at the poster that a won level offers, as long as the day has any. As the game's port, it tells the ledger of each end.</summary>
sealed class ReadPoster(Ledger ledger) : IBotStep, IAdverts
{
    readonly Posters posters = new();

    public int Seen { get; private set; }

    public bool Act(PlayerBot bot)
    {
        if (!DialogsManager.IsWindowActive(nameof(PosterWindow)))
            return bot.Game.Screen != null && DialogsManager.IsAnyWindowActive()
                && bot.Game.FindButton("ui_poster_see") is { Area: Button { interactable: true } } key && bot.TryClick(key);
        bot.Game.Advance();
        return true;
    }

    public bool IsReady(string id) => posters.IsReady(id);

    public void Show(string id, Action<AdvertResult> done)
    {
        var promised = AdsController.Instance.Reward!;
        posters.Show(id, result =>
        {
            if (result == AdvertResult.Finished) ledger.Note($"poster {++Seen}", promised.CurrencyType.ToStock(), promised.countS);
            done(result);
        });
    }
}
