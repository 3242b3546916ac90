using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>
/// Leads through a quest of the first puzzle, level by level, won or lost: an arrow shows the play button, and in the quest's window the
/// next level. It ends when the quest is finished.
/// </summary>
/// <param name="beforeTalk">Seconds of hesitation until the arrow comes while the quest's first talk is due.</param>
/// <param name="opening">Seconds for the quest's window to open.</param>
/// <param name="inWindow">Seconds of hesitation in it.</param>
public abstract class OlderQuestTutorial(string questId, float beforeTalk = 0, float opening = 0, float inWindow = 0) : Curse
{
    const float Tick = 0.1f, Breath = 0.3f;

    /// <summary>The player has come back from a level.</summary>
    protected bool IsBack { get; private set; }

    protected static bool IsWindowOpen => DialogsManager.IsWindowActive(QuestWindowUGUI.WindowName);

    /// <summary>The play button can be seen and clicked.</summary>
    bool IsPlayKeyIn => IsTownInSight && Hud.IsShown && Hud.PlayKey.AttachedButton.IsEnabled;

    protected internal sealed override IEnumerable<Wait> Run()
    {
        if (Story.CurrentPuzzle?.GetQuest(questId) is not { } quest) yield break;
        IsBack = Game.Synchronizer.caseTransition is { State: not CaseState.Hidden };
        yield return WaitForTown();
        while (!IsWon(quest))
        {
            yield return Wait.Run(TownPart(quest));
            yield return WaitForTown();
            IsBack = true;
        }
        yield return Wait.Until(() => Story.GetQuestCompleteTotalCount(questId) > 0);
    }

    /// <summary>Ends when the player has left for a level.</summary>
    protected virtual IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        yield return Wait.Until(() => Story.CurrentQuest == quest || HasLeft(quest));
        while (!HasLeft(quest))
        {
            if (quest.State == QuestState.WaitingDialog) yield return Wait.Run(WaitForTalk(quest));
            else if (IsWindowOpen) yield return Wait.Run(ShowLevel(quest));
            else
            {
                yield return Wait.Run(AskToPlay(until: () => IsWindowOpen || HasLeft(quest)));
                yield return WaitAtMost(opening, () => !IsWindowOpen);
            }
        }
    }

    /// <summary>Until the quest is taken.</summary>
    protected virtual IEnumerable<Wait> WaitForTalk(PuzzleQuest quest)
    {
        var hasBegun = Listen(Tutorial.Signal.QuestStartDialogStarted);
        yield return Wait.Run(PointAtPlayKey(until: () => hasBegun() || IsOver(), beforeTalk));
        yield return Wait.Until(IsOver);
        yield return Wait.Seconds(Breath);

        bool IsOver() => quest.State != QuestState.WaitingDialog || HasLeft(quest);
    }

    protected virtual IEnumerable<Wait> AskToPlay(Func<bool> until) => PointAtPlayKey(until);

    /// <summary>Any window takes the arrow away. Then it comes back with the HUD, a little smaller.</summary>
    protected IEnumerable<Wait> PointAtPlayKey(Func<bool> until, float hesitation = 0)
    {
        yield return Wait.Until(() => IsPlayKeyIn || until());
        yield return WaitAtMost(hesitation, () => !IsPlayKeyIn || until());
        bool isNew = IsPlayKeyIn;
        yield return Prompt(Show, whenever: () => IsPlayKeyIn, until);

        void Show()
        {
            if (isNew) PointAt(Hud.PlayKey, ArrowSide.Left, scale: 1.5f);
            else PointAt(Hud.PlayKey, ArrowSide.Left, deltaX: -20);
            isNew = false;
        }
    }

    /// <summary>The start scene of the quest. That of a new one the story plays by itself.</summary>
    protected IEnumerable<Wait> PlayStart(PuzzleQuest quest)
    {
        yield return Wait.Until(() => Story.CurrentQuest == quest);
        if (quest.State == QuestState.WaitingDialog) yield return Wait.Until(() => quest.State != QuestState.WaitingDialog);
        else yield return Wait.Run(SpecialCitizensController.Instance.PlayStartDialog(quest, action: null));
    }

    protected bool IsWon(PuzzleQuest quest) => quest.IsDone || Story.GetQuestCompleteTotalCount(questId) > 0;

    bool HasLeft(PuzzleQuest quest) => !IsTownInSight || IsWon(quest);

    IEnumerable<Wait> ShowLevel(PuzzleQuest quest)
    {
        for (float time = 0; time < inWindow && IsWindowOpen; time += Tick) yield return Wait.Seconds(Tick);
        if (IsWindowOpen) PointAtLevel(quest.Levels.FindIndex(level => !level.IsDone));
        yield return Wait.Until(() => !IsWindowOpen);
        Hush();
        yield return Wait.Seconds(Breath);
    }

    /// <summary>From outside the row: the play button stands below it.</summary>
    void PointAtLevel(int index)
    {
        if (DialogsManager.Get<QuestWindowUGUI>().GetQuestLevelItem(index)?.EnableLevel.Get<UISimpleButton>() is { } button)
            PointAt(button, index == 0 ? ArrowSide.Left : ArrowSide.Right);
    }
}

/// <summary>Plays the quest's start scene and starts its level by itself, and after a loss again.</summary>
public sealed class FirstQuest() : OlderQuestTutorial("loc00q00")
{
    public override Hold[] Held => [TownHolds.Lives];

    protected override Tutorial.Type Next => Tutorial.Type.SecondQuest;

    protected override IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        using var stage = ClearStage();
        if (DialogsManager.GetActiveWindow() is { Node.Name: not MessageBox.WindowName } window) window.Hide();
        yield return Wait.Run(PlayStart(quest));
        Story.StartFirstPossibleMatch3Level();
        yield return Wait.Until(() => !Game.Synchronizer.IsInTown || IsWon(quest));
    }
}

/// <summary>The town falls asleep, if it is still awake. Then the quest begins, and its window opens.</summary>
public sealed class SecondQuest() : OlderQuestTutorial("loc00q01", opening: 0.5f)
{
    protected override IEnumerable<Wait> TownPart(PuzzleQuest quest)
    {
        var isTaken = Listen(Tutorial.Signal.QuestTaken);
        using (ClearStage())
        {
            using (HoldHands())
            {
                yield return WaitForHud();
                yield return Wait.Until(() => !Town.Camera.IsZooming && !SpecialCitizensController.Instance.WaitingDialog);
                if (!IsTownCursed)
                {
                    yield return Wait.Run(DialogWithWarlock());
                    yield return Wait.Run(DarkCaseAnimation());
                }
                else if (Locations.CurrentLocationId > LocationNumber.Second) Locations.OpenLocation(LocationNumber.Second);
            }
            if (!isTaken()) yield return Wait.Run(PlayStart(quest));
            DialogsManager.Show<QuestWindowUGUI>();
        }
        yield return Wait.Seconds(0.5f);
        yield return Wait.Run(base.TownPart(quest));
    }

    IEnumerable<Wait> DialogWithWarlock()
    {
        yield return Talk((CitizenName.Goddess, "tutorial_town_curse_1"));
        yield return Wait.Run(WarlockEnters());
        yield return Talk((CitizenName.Goddess, "tutorial_town_curse_2"), (CitizenName.Warlock, "tutorial_town_curse_3"));

        // What was said stays in sight.
        static Wait Talk(params (CitizenName Who, string Term)[] lines) => PlayDialog(DialogType.Tutorial, showSkip: true,
            Array.ConvertAll(lines, line => new DialogMessage(line.Who, line.Term, deletePrevious: false)));
    }
}

public sealed class ThirdQuest() : OlderQuestTutorial("loc00q02", opening: 0.5f, inWindow: TutorialConfig.ThirdQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.Restoration;
}

/// <summary>Who comes back from a level knows the play button: the arrow stays away from it until a window has closed.</summary>
public sealed class FourthQuest() : OlderQuestTutorial("loc00q03", TutorialConfig.FourthQuestQuestButtonHelperArrowTime, opening: 0.45f,
    TutorialConfig.FourthQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.FifthQuest;

    protected override IEnumerable<Wait> AskToPlay(Func<bool> until) => PointAtPlayKey(until, IsBack ? float.PositiveInfinity : 0);
}

/// <summary>Once the quest is taken, only the levels in its window are shown.</summary>
public sealed class FifthQuest() : OlderQuestTutorial("loc00q04", TutorialConfig.FifthQuestQuestButtonHelperArrowTime,
    inWindow: TutorialConfig.FifthQuestQuestWindowHelperArrowTime)
{
    protected override Tutorial.Type Next => Tutorial.Type.Digging;

    protected override IEnumerable<Wait> WaitForTalk(PuzzleQuest quest)
    {
        if (Town.Prizes.All.OfType<TownMap.MapPrizes.Coins>().Any()) Beside(CoinListener());
        return base.WaitForTalk(quest);
    }

    protected override IEnumerable<Wait> AskToPlay(Func<bool> until)
    {
        yield return Wait.Until(until);
    }

    /// <summary>A player who picks up the coins is not idle: the arrow goes.</summary>
    IEnumerable<Wait> CoinListener()
    {
        yield return WaitForSignal(Tutorial.Signal.CoinRewardCollected);
        Overlay.Arrow.Hide();
    }
}
