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

        // Counted with the present, so that quitting now doesn't bring a second one.
        if (times == 0) new Match3PurchaseableBonusItem(Match3PurchaseableBonusItem.Single(type).Type, Present, 0).IncrementInState();
        IncreaseTutorialShownTimesCount(type);

        var (hasClicked, hasQuit) = (Listen(Tutorial.Signal.Match3IntroBonusClicked), Listen(Tutorial.Signal.PuzzleQuit));
        yield return Wait.Until(() => window.IsStanding || IsOver());
        if (IsOver()) yield break;

        using var hint = window.ShowDialog(type);
        Overlay.Arrow.Highlight(ArrowTarget.Of(slot.Node.Get<Button>()!), ArrowSide.Top, deltaY: BelowGoals, scale: ArrowSize);
        yield return Wait.Until(() => !window.IsStanding || IsOver());
        Overlay.Arrow.Hide();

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
