using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>What a level reads and changes of the player.</summary>
public sealed class PlayerAdapter : IPlayerAdapter
{
    readonly Match3ResultAdapter results = new();
    int earned;

    static Player.GameState State => Player.State.Current;

    public bool IsEnergyInfinity => State.EnergyState.IsEnergyInfinity;
    public bool IsLifeCounted => true;
    public int GetGameLife() => State.EnergyState.GetCurrentEnergy();

    public void ChangeGameLife(int amount)
    {
        if (!IsEnergyInfinity) State.EnergyState.ChangeEnergy(GetGameLife() - amount, forceDropTimer: false);
    }

    public int BombBonusCount
    {
        get => State.BombBonusCount;
        set => State.BombBonusCount = value;
    }

    public void SetStartingBonusCount(Match3StartingBonusType type, int count)
    {
        switch (type)
        {
            case Match3StartingBonusType.Lightnings: State.FirstStartingBonusCount = count; break;
            case Match3StartingBonusType.Star: State.SecondStartingBonusCount = count; break;
            default: State.ThirdStartingBonusCount = count; break;
        }
    }

    public void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId)
    {
        earned = result.Result * result.GameCurrencyCount;
        results.SendLevelResult(result, questType, usedLives, eventId);
    }

    public void BackToTown()
    {
        // The story pays for won levels once it reads the results that are kept for it; until then the dust comes from here.
        State.GameCurrency += earned;
        results.ClearData();
        Context.Current.Get<Synchronizer>().SwitchToTown();
    }
}
