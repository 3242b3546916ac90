using SparkVale.MatchGame;

namespace SparkVale.Adapters;

/// <summary>What a level reads and changes of the player, and the way back to the town.</summary>
public interface IPlayerAdapter
{
    int GetGameLife();
    bool IsEnergyInfinity { get; }

    /// <summary>Not while they are unlimited.</summary>
    bool IsLifeMissing { get; }

    /// <summary>Takes so many lives, or gives them back when the number is negative. Does nothing while lives are unlimited.</summary>
    void ChangeGameLife(int amount);

    /// <summary>False while the very first lesson runs.</summary>
    bool IsLifeCounted { get; }

    /// <summary>A win in this level can still lead to something: an event may have ended meanwhile.</summary>
    bool IsChainOpen(LoadMatch3Game level) => true;

    int BombBonusCount { get; set; }
    int GetStartingBonusCount(Match3StartingBonusType type);
    void TakeStartingBonus(Match3StartingBonusType type);

    /// <summary>Whether the player has once been through this step of a lesson; it is known by its words. Bots learn nothing.</summary>
    bool HasLearnt(string term) => false;
    void Learn(string term) { }

    void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId);
    void BackToTown();

    /// <summary>None for bots.</summary>
    AnalyticsAdapter? Analytics => null;
}
