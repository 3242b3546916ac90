using SparkVale.MatchGame;

namespace SparkVale.Adapters;

/// <summary>Starts and ends levels without any window, and owns nothing: for bots, tests and tools. A level that is over stays as it is.</summary>
public sealed class Unseen : IDialogAdapter, IPlayerAdapter
{
    /// <summary>The last result that the level has handed over.</summary>
    public LevelResult? Result { get; private set; }

    /// <summary>Which steps of lessons are left out.</summary>
    public Func<string, bool> Knows { get; init; } = _ => false;

    public void ShowStartTargetsInfoDialog(Action onOK) => onOK();
    public void ShowWinGameDialog(Action onOK) => onOK();
    public void ShowLoseGameDialog() { }
    public void ShowFinalDialog(Action onOK) { }
    public void ShowBonusStoreDialog(BonusController.BonusType type) { }
    public void HideAllWindows() { }

    public int BombBonusCount { get; set; }
    public bool IsLifeCounted => true;
    public bool IsEnergyInfinity => true;
    public bool IsLifeMissing => false;
    public int GetGameLife() => 1;
    public void ChangeGameLife(int amount) { }
    public int GetStartingBonusCount(Match3StartingBonusType type) => 0;
    public void TakeStartingBonus(Match3StartingBonusType type) { }
    public bool HasLearnt(string term) => Knows(term);
    public void SendLevelResult(LevelResult result, QuestType questType, int usedLives, string eventId) => Result = result;
    public void BackToTown() { }
}
