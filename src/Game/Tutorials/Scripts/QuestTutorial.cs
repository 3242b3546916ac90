using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>
/// Leads through one of the first quests: to the play button once, and when the levels are won to the star over the quest's building.
/// It follows the quest's state, so it lasts through any number of levels, won, lost or left.
/// </summary>
/// <param name="playText">The number of the level prompt, for its term and for analytics.</param>
/// <param name="rewardText">That of the reward prompt. Without one, the tutorial ends with the first level that is won.</param>
public abstract class QuestTutorial(string questId, int playText, int? rewardText) : Base
{
    const float Zoom = 5;

    public override int TutorialAnalyticsId => playText;

    public override Hold[] Held => [TownHolds.Key("remove"), TownHolds.Locations, TownHolds.LocationKeys];

    /// <summary>Whether the camera shows the quest's building during the level prompt.</summary>
    protected virtual bool ShowsBuilding => false;

    /// <summary>Seconds from the report of the level prompt until it is seen.</summary>
    protected virtual float Hesitation => 0;

    /// <summary>Whether the second step of the reward prompt is reported each time it goes. Else that comes with the quest's last dialog.</summary>
    protected virtual bool ReportsEachPrompt => false;

    /// <summary>Held from the quest's last talk until the next quest begins.</summary>
    protected virtual Hold[] HeldForNext => [];

    static QuestObjectsController Objects => GameQuestsSingleton.Instance.QuestObjects;

    protected internal override IEnumerable<Wait> Run()
    {
        if (Story.CurrentPuzzle?.GetQuest(questId) is not { } quest) yield break;

        var hasPlayed = Listen(Tutorial.Signal.QuestMatchGame);
        if (!HasWon()) // a HUD that is away comes when the camera has landed
            using (Hud.IsShown ? null : HudAway()) yield return Wait.Until(() => IsTownInSight && !Town.Camera.IsZooming);
        yield return Prompt(AskToPlay, whenever: () => IsHudReady && !IsPanelIn && quest.State == QuestState.Started,
            until: () => hasPlayed() || HasWon(), Hesitation, begun: () => SendPassedStepToAnalytics(10));
        yield return Wait.Until(HasWon);
        if (rewardText is { } reward) yield return Wait.Run(RewardPart(quest, reward));

        bool HasWon() => quest.DoneLevelsCount > 0 || quest.State > QuestState.Started || IsOver();
    }

    /// <summary>Ends when the next quest begins.</summary>
    IEnumerable<Wait> RewardPart(PuzzleQuest quest, int reward)
    {
        var (hasTaken, hasThanked) = (Listen(Tutorial.Signal.QuestRewardTaken), Listen(Tutorial.Signal.QuestFinishDialogStarted));
        bool isLate = quest.State >= QuestState.FinalDialog || IsOver(), isAsked = false;
        yield return Prompt(Ask, whenever: IsStarWaiting, until: () => hasTaken() || quest.State > QuestState.Rewarding || IsOver());
        if (ReportsEachPrompt) ReportPrompt();
        else if (!isLate)
        {
            yield return Wait.Until(() => hasThanked() || IsOver());
            Report(20);
        }

        using var held = Take(HeldForNext);
        var hasNextBegun = Listen(Tutorial.Signal.QuestStartDialogStarted);
        yield return Wait.Until(() => IsOver() && (hasNextBegun() || Story.CurrentState >= PuzzleState.Started));

        bool IsStarWaiting() => IsHudReady && quest.State is QuestState.Completed or QuestState.Rewarding && !State.Player.WasCurrentQuestRewarded;

        void Ask()
        {
            if (Objects.GetCurrentQuestObject() is not { } building) return; // then the story gives the reward without a click
            if (ReportsEachPrompt) ReportPrompt();
            isAsked = true;
            Report(10);
            Hud.StopMapInteractions();
            LookAtBuilding();
            PointAt(building.PopupQuestTouchInstance, ArrowSide.Left);
            Overlay.Message.Subject = QuestHouse;
            Say(Step($"{reward}.10"));
        }

        void ReportPrompt()
        {
            if (isAsked) Report(20);
        }

        void Report(int step) => SendPassedStepToAnalytics(step, $"{reward}");
    }

    bool IsOver() => Story.GetQuestCompleteTotalCount(questId) > 0;

    void AskToPlay()
    {
        if (ShowsBuilding) LookAtBuilding();
        PointAt(Hud.PlayKey, ArrowSide.Left);
        Overlay.Message.Subject = QuestHouse;
        Say(Step($"{playText}.10"));
    }

    /// <summary>On the canvas, where the camera's flight will have brought it.</summary>
    SKRect? QuestHouse()
    {
        if (Objects.GetCurrentQuestObject()?.PopupQuestTouchInstance.Post?.Bearer is not MapObject house) return null;
        var (box, camera) = (Town.BoxOf(house), Town.Camera);
        Vector2 from = camera.WhenLanded(new(box.Left, box.Top)), to = camera.WhenLanded(new(box.Right, box.Bottom));
        return new(from.X, from.Y, to.X, to.Y);
    }

    /// <summary>At the place on which the camera has landed, so that the star does not slide away from under the pointer.</summary>
    void LookAtBuilding() => FlyTo(Objects.GetCurrentQuestObjectPosition(out _) + TownFlight.Headroom, Zoom);
}

public sealed class FirstQuestNew() : QuestTutorial("loc00q01", playText: 30, rewardText: 40)
{
    public override Hold[] Held => [.. base.Held, TownHolds.Askers, TownHolds.JigsawInTalk];

    protected override Hold[] HeldForNext => [TownHolds.HudAfterScenes];

    protected override Tutorial.Type Next => Tutorial.Type.Puzzle;
}

public sealed class SecondQuestNew() : QuestTutorial("loc00q02", playText: 60, rewardText: 70)
{
    protected override Tutorial.Type Next => Tutorial.Type.ThirdQuestNew;

    protected override bool ShowsBuilding => true;

    protected override bool ReportsEachPrompt => true;
}

public sealed class ThirdQuestNew() : QuestTutorial("loc00q03", playText: 80, rewardText: null)
{
    protected override float Hesitation => 0.3f;
}
