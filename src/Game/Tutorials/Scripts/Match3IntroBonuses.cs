using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

/// <summary>A level may introduce a starting booster: the first time some are a present, and a few times Linnea says what they do.</summary>
public sealed class Match3IntroBonuses : Base
{
    const int Present = 3;
    const float ArrowSize = 0.72f, BelowGoals = 26;

    /// <summary>It starts before the window opens, so that the present already lies there.</summary>
    protected internal override IEnumerable<Wait> Run()
    {
        var window = DialogsManager.Get<Match3GameTaskWindow>();
        if (window.IntroductoryBonusTutorial is not { BonusType: var type } slot) yield break;
        int times = GetTutorialShownTimes(type);
        if (times >= TutorialConfig.Match3IntroBonusesTutorialShowCount) yield break;

        // The first time is counted with the present, so that quitting now doesn't bring a second one.
        if (times == 0)
        {
            new Match3PurchaseableBonusItem(Match3PurchaseableBonusItem.Single(type).Type, Present, 0).IncrementInState();
            IncreaseTutorialShownTimesCount(type);
        }
        yield return Wait.Run(WaitForBonusClickOrMatch3Exit(window, slot));
        if (times > 0) IncreaseTutorialShownTimesCount(type);
    }

    /// <summary>Who starts the level without a click finds the hint in the window again when the level is played once more.</summary>
    IEnumerable<Wait> WaitForBonusClickOrMatch3Exit(Match3GameTaskWindow window, Match3StartingBonusItemView slot)
    {
        var (hasClicked, hasQuit) = (Listen(Tutorial.Signal.Match3IntroBonusClicked), Listen(Tutorial.Signal.PuzzleQuit));
        yield return Wait.Until(() => window.IsStanding || IsOver());
        if (IsOver()) yield break;

        using var hint = window.ShowDialog(slot.BonusType);
        while (!IsOver())
        {
            Overlay.Arrow.Highlight(ArrowTarget.Of(slot.Node.Get<Button>()!), ArrowSide.Top, deltaY: BelowGoals, scale: ArrowSize);
            yield return Wait.Until(() => !window.IsStanding || IsOver());
            Overlay.Arrow.Hide();
            yield return Wait.Until(() => window.IsStanding || IsOver());
        }

        bool IsOver() => hasClicked() || hasQuit() || !window.IsAlive;
    }

    static int GetTutorialShownTimes(Match3StartingBonusType type) => type switch
    {
        Match3StartingBonusType.Lightnings => State.Player.FirstStartingBonusTutorialShownCount,
        Match3StartingBonusType.Star => State.Player.SecondStartingBonusTutorialShownCount,
        _ => State.Player.ThirdStartingBonusTutorialShownCount,
    };

    static void IncreaseTutorialShownTimesCount(Match3StartingBonusType type)
    {
        switch (type)
        {
            case Match3StartingBonusType.Lightnings: State.Player.FirstStartingBonusTutorialShownCount++; break;
            case Match3StartingBonusType.Star: State.Player.SecondStartingBonusTutorialShownCount++; break;
            default: State.Player.ThirdStartingBonusTutorialShownCount++; break;
        }
    }
}
