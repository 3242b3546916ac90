/*
 * Gives a level its access to the player's energy, boosters and learnt terms, nearly all of it
 * passed straight through to the player state, so changes take effect there at once. The result
 * store and the analytics are looked up in the current context and added only if absent, so a
 * later adapter in the same context goes on with the same ones. Results gather through
 * SendLevelResult, and BackToTown ends the visit by emptying them.
 */
using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Board;

/// <summary>What a level reads and changes of the player.</summary>
public sealed class PlayerAdapter : IPlayerAdapter
{
    // Both outlive a level: one visit to the board may have many.
    readonly Match3ResultAdapter results = Context.Current.Find<Match3ResultAdapter>() ?? Context.Current.Add(new Match3ResultAdapter());

    public AnalyticsAdapter Analytics { get; } = Context.Current.Find<AnalyticsAdapter>() ?? Context.Current.Add(
        new AnalyticsAdapter(Social.Analytics.SendMatch3Analytic));

    static Player.GameState Player => State.Player;

    public bool IsEnergyInfinity => Player.EnergyState.IsEnergyInfinity;
    public bool IsLifeMissing => !Player.EnergyState.IsEnergyFull;
    public bool IsLifeCounted => !TownHolds.Lives.IsHeld;
    /// <summary>
    /// Open unless a check registered for the level's quest type says no: without the quests
    /// singleton or an entry for that type, the answer is true.
    /// </summary>
    public bool IsChainOpen(LoadMatch3Game level) =>
        Context.Current.Find<GameQuestsSingleton>()?.OpenChains.GetValueOrDefault(level.QuestType)?.Invoke(level) ?? true;

    public int GetGameLife() => Player.EnergyState.GetCurrentEnergy();

    public void ChangeGameLife(int amount)
    {
        // The amount is what is lost, and ChangeEnergy gets the new total: with 5 lives, an amount
        // of 1 passes 4, and -1 passes 6.
        if (!IsEnergyInfinity) Player.EnergyState.ChangeEnergy(GetGameLife() - amount, forceDropTimer: false);
    }

    public int BombBonusCount
    {
        get => Player.BombBonusCount;
        set => Player.BombBonusCount = value;
    }

    /// <summary>
    /// Null means that no stock backs the bonus: its count is then 0, and taking it does nothing.
    /// </summary>
    static Stock? StockOf(Match3StartingBonusType type) => type switch
    {
        Match3StartingBonusType.Lightnings => Stock.FirstBooster,
        Match3StartingBonusType.Star => Stock.SecondBooster,
        Match3StartingBonusType.ExplosionAndStar => Stock.ThirdBooster,
        _ => null,
    };

    public static int GetStartingBonusCount(Match3StartingBonusType type) => StockOf(type) is { } stock ? Player[stock] : 0;

    /// <summary>
    /// A static method can't implement an interface member, so this one forwards to it.
    /// </summary>
    int IPlayerAdapter.GetStartingBonusCount(Match3StartingBonusType type) => GetStartingBonusCount(type);

    public void TakeStartingBonus(Match3StartingBonusType type)
    {
        if (StockOf(type) is { } stock) Player.TrySpend(stock, 1);
    }

    public bool HasLearnt(string term) => Player.GetFlagValues(term);
    public void Learn(string term) => Player.SetFlagValue(true, term);

    public void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId) =>
        results.SendLevelResult(result, questType, usedLives, eventId);

    /// <summary>The results stay in their store until the town has paid for them.</summary>
    public void BackToTown()
    {
        Tutorial.Trigger(Tutorial.Signal.PuzzleQuit);
        Context.Current.Get<Synchronizer>().SwitchToTown();
        results.ClearData();
    }
}
