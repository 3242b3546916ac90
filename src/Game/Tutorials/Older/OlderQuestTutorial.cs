using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>
/// Leads through a quest of the first puzzle, level by level, won or lost: an arrow comes to the play button, or to the next level in the
/// quest's window, when the player hesitates. It ends when the quest is finished.
/// </summary>
/// <param name="atButton">Seconds of hesitation in the town.</param>
/// <param name="inWindow">Seconds of hesitation in the quest's window.</param>
public abstract class OlderQuestTutorial(string questId, float atButton, float inWindow) : Curse
{
    static bool IsWindowOpen => DialogsManager.IsWindowActive(QuestWindowUGUI.WindowName);

    protected internal sealed override IEnumerable<Wait> Run()
    {
        if (Story.CurrentPuzzle?.GetQuest(questId) is not { } quest) yield break;
        while (!IsWon(quest))
        {
            yield return Wait.Until(() => IsWon(quest) || (quest.State == QuestState.Started && (IsCalm || IsWindowOpen)));
            if (!IsWon(quest)) yield return Wait.Run(TownPart(quest));
            yield return WaitForTown();
        }
        yield return Wait.Until(() => Story.GetQuestCompleteTotalCount(questId) > 0);
    }

    /// <summary>Ends when the player has left for a level.</summary>
    protected virtual IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        bool HasLeft() => !IsTownInSight || IsWon(quest);
        while (!HasLeft())
        {
            yield return Prompt(() => PointAt(Hud.PlayKey, ArrowSide.Left, scale: 1.5f),
                whenever: () => IsHudReady, until: () => HasLeft() || IsWindowOpen, atButton);
            yield return Prompt(() => PointAtLevel(quest), whenever: () => IsWindowOpen, until: () => !IsWindowOpen, inWindow);
        }
    }

    protected bool IsWon(PuzzleQuest quest) => quest.IsDone || Story.GetQuestCompleteTotalCount(questId) > 0;

    void PointAtLevel(PuzzleQuest quest)
    {
        var level = DialogsManager.Get<QuestWindowUGUI>().GetQuestLevelItem(quest.Levels.FindIndex(level => !level.IsDone));
        if (level?.EnableLevel.Get<UISimpleButton>() is { } button) PointAt(button, ArrowSide.Bottom);
    }
}

/// <summary>Starts the quest's level by itself, and after a loss again, with the quest's dialog before it.</summary>
public sealed class FirstQuest() : OlderQuestTutorial("loc00q00", atButton: 0, inWindow: 0)
{
    bool hasTried;

    protected override Tutorial.Type Next => Tutorial.Type.SecondQuest;

    protected override IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        using var stage = ClearStage();
        if (hasTried && quest.StartDialog.Dialog is [_, ..] lines) yield return PlayDialog(DialogType.PlayLine, showSkip: false, [.. lines]);
        hasTried = true;
        Story.StartFirstPossibleMatch3Level();
        yield return Wait.Frame;
    }
}

/// <summary>The town falls asleep, if it is still awake; then the quest's window opens.</summary>
public sealed class SecondQuest() : OlderQuestTutorial("loc00q01", atButton: 0, inWindow: 0.5f)
{
    protected override IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        if (!IsTownCursed)
            using (Holds.Of(ClearStage(), HoldHands()))
            {
                yield return Wait.Run(DialogWithWarlock());
                yield return Wait.Run(DarkCaseAnimation());
            }
        if (Locations.CurrentLocationId > LocationNumber.Second) Locations.OpenLocation(LocationNumber.Second);
        DialogsManager.Show<QuestWindowUGUI>();
        yield return Wait.Run(base.TownPart(quest));
    }

    IEnumerable<Wait> DialogWithWarlock()
    {
        yield return Talk(Line(CitizenName.Goddess, "tutorial_town_curse_1"));
        yield return Wait.Run(WarlockEnters());
        yield return Talk(Line(CitizenName.Goddess, "tutorial_town_curse_2"), Line(CitizenName.Warlock, "tutorial_town_curse_3"));

        static Wait Talk(params DialogMessage[] lines) => PlayDialog(DialogType.Tutorial, showSkip: true, lines);
    }
}

public sealed class ThirdQuest() : OlderQuestTutorial("loc00q02", atButton: 0, TutorialConfig.ThirdQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.Restoration;
}

public sealed class FourthQuest()
    : OlderQuestTutorial("loc00q03", TutorialConfig.FourthQuestQuestButtonHelperArrowTime, TutorialConfig.FourthQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.FifthQuest;
}

public sealed class FifthQuest()
    : OlderQuestTutorial("loc00q04", TutorialConfig.FifthQuestQuestButtonHelperArrowTime, TutorialConfig.FifthQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.Digging;

    protected override IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        var listener = Beside(CoinListener());
        yield return Wait.Run(base.TownPart(quest));
        listener.Stop();
    }

    /// <summary>A player who picks up the coins is not idle: the arrow goes.</summary>
    IEnumerable<Wait> CoinListener()
    {
        yield return WaitForSignal(Tutorial.Signal.CoinRewardCollected);
        Hush();
    }
}
