using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Game.Ranks;

/// <summary>Moves the player's rank with their prestige, and rewards each rank once.</summary>
public sealed class PrestigeRanksManager(ITownOwner owner)
{
    List<PrestigeRankDescription> usedRanks = [];

    public static PrestigeRanksManager Instance => Context.Current.Get<PrestigeRanksManager>();

    public PrestigeRanksConfig Config => PrestigeRanksConfig.Instance;
    public PrestigeRankDescription CurrentRankDescription => Config[State.Current.PrestigeRank];

    /// <summary>The player has a rank that has not been rewarded and shown yet.</summary>
    public static bool IsRankUpDue => !State.Current.IsAlien && State.Player.HighestPrestigeRank < State.Player.PrestigeRank;

    /// <summary>The player has another rank than their prestige earns: after a celebration the next one follows.</summary>
    public bool IsStepDue => Config.GetRank(ShownPrestige) != State.Player.PrestigeRank;

    /// <summary>Of the town on show, without what is still flying to the counter.</summary>
    public static int ShownPrestige => Payouts.Instance.Shown(RewardBase.Target.Prestige, State.Current.Prestige);

    /// <summary>Reads from the player's profile which ranks are rewarded.</summary>
    public void Load() => usedRanks = [.. State.Player.UsedPrestigeRanks.GetAll<Table>("data").Select(PrestigeRankDescription.FromHashtable)];

    /// <summary>
    /// Stores the rank that the prestige earns, and publishes the prestige. The rank never passes one that is not rewarded yet, so
    /// none is skipped. Nothing happens in a visited town, or before the intro is over.
    /// </summary>
    public void CheckRank()
    {
        if (owner.IsVisited || !owner.IsTownBroken) return;
        var (player, prestige) = (State.Player, ShownPrestige);
        player.PrestigeRank = Math.Min(Config.GetRank(prestige), Math.Max(1, player.HighestPrestigeRank) + 1);
        ServerIO.Instance.ServerPrestigeController.PublishPrestige(prestige);
    }

    /// <summary>Credits the rank that is due and notes it, in one write. A rank that was rewarded before gives nothing.</summary>
    /// <param name="window">The payout's owner.</param>
    public Payout Reward(Engine.Node window)
    {
        if (!IsRankUpDue) return Payout.Give(window, []);
        var rank = CurrentRankDescription;
        bool isNew = !usedRanks.Exists(used => used.RankNumber == rank.RankNumber);
        return Payout.Give(window, isNew ? AwardsOf(rank) : [], notePaid: () =>
        {
            if (isNew) usedRanks.Add(rank);
            State.Player.UsedPrestigeRanks = new() { ["data"] = usedRanks.ConvertAll(used => (object?)used.ToHashtable()) };
            State.Player.HighestPrestigeRank = State.Player.PrestigeRank;
        });
    }

    /// <summary>How many of a decoration the rewarded ranks allow.</summary>
    public int GetBuildingPrizeAmount(string buildingId) =>
        usedRanks.Where(rank => rank.DecorationId == buildingId).Sum(rank => rank.DecorationCount);

    static Award[] AwardsOf(PrestigeRankDescription rank) => rank switch
    {
        { CurrencyAmount: > 0, CurrencyType: CurrencyType.Premium } => [Award.Coins(rank.CurrencyAmount)],
        { CurrencyAmount: > 0, CurrencyType: CurrencyType.Game } => [Award.Dust(rank.CurrencyAmount)],
        _ => [],
    };
}
