using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>A level may introduce a starting booster: the first time some are a present, and a few times Linnea says what they do.</summary>
sealed class Match3IntroBonuses
{
    const int MostTimes = 3, Present = 3;

    Match3StartingBonusItemView? slot;
    Node? shown;

    public bool IsRunning => slot != null;

    /// <summary>Before the window opens, so that the present already lies there.</summary>
    /// <param name="slot">Of the booster that the level introduces, if any.</param>
    public void Begin(Match3StartingBonusItemView? slot)
    {
        End();
        if (slot == null || TimesShown(slot.BonusType) is var times && times >= MostTimes) return;
        if (times == 0) new Match3PurchaseableBonusItem(Match3PurchaseableBonusItem.Single(slot.BonusType).Type, Present, 0).IncrementInState();
        CountShowing(slot.BonusType);
        this.slot = slot;
    }

    /// <summary>When the window stands.</summary>
    /// <param name="on">Lies over the window.</param>
    public void Show(Node on, TutorialController lessons)
    {
        if (slot == null || shown != null) return;
        shown = on.Add(new Node("lesson"));
        shown.Add(new Appearing());
        var place = slot.Node.WorldPosition;
        shown.Put("ui/pointer", place.X, place.Y - 54, 0.72f).Node.Add(new Sway(-System.Numerics.Vector2.UnitY));
        string term = lessons.GetStartingBonusTutorialTerm(slot.BonusType.Activity()) ?? "";
        SpeechBox.SayAside(shown, term);
    }

    /// <summary>Any booster was clicked, or the window has done its work.</summary>
    public void End()
    {
        shown?.Destroy();
        (shown, slot) = (null, null);
    }

    static int TimesShown(Match3StartingBonusType type) => type switch
    {
        Match3StartingBonusType.Lightnings => State.Player.FirstStartingBonusTutorialShownCount,
        Match3StartingBonusType.Star => State.Player.SecondStartingBonusTutorialShownCount,
        _ => State.Player.ThirdStartingBonusTutorialShownCount,
    };

    static void CountShowing(Match3StartingBonusType type)
    {
        switch (type)
        {
            case Match3StartingBonusType.Lightnings: State.Player.FirstStartingBonusTutorialShownCount++; break;
            case Match3StartingBonusType.Star: State.Player.SecondStartingBonusTutorialShownCount++; break;
            default: State.Player.ThirdStartingBonusTutorialShownCount++; break;
        }
    }
}
