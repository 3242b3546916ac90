using SparkVale.Engine;
using SparkVale.MatchGame;
using Part = SparkVale.MatchGame.TutorialGameStepElementHighlightedObjectType;

namespace SparkVale.Game.Board;

/// <summary>While a booster waits for a cell: what to do with it, and night over all that it cannot be used on.</summary>
public sealed class BoosterGuide(LevelScreen level) : Component, IFrame
{
    const float BubbleLeft = 1112, BubbleWidth = 150, BubbleHeight = 160, TailX = 1193, TailLength = 20;

    Node? shown;
    string? message;

    BonusController Boosters => level.Game.BonusController;
    TutorialController Lessons => level.Game.TutorialController;

    protected override void OnCreated()
    {
        Node.Add(new Daylight()); // the key at which it points makes room for windows, too
        Boosters.OnChanged += Show;
        Lessons.OnStepChanged += Show;
    }

    protected override void OnDestroyed()
    {
        Boosters.OnChanged -= Show;
        Lessons.OnStepChanged -= Show;
    }

    void Show()
    {
        string? wanted = Lessons.CurrentStep == null ? Boosters.ActiveBonus?.Message : null; // a lesson has its own words
        if (wanted == message) return;
        message = wanted;
        if (wanted == null) shown?.Vanish();
        else shown?.GiveWay();
        shown = null;
        OnFrame(0);
    }

    /// <summary>The free swap may be taken up while things still fall: what it can be used on is known when they lie still.</summary>
    public void OnFrame(float seconds)
    {
        if (message == null || shown != null || !level.Game.IsReady) return;
        shown = Node.Add(new Node("Guide"));
        shown.Appear();
        var (booster, key) = Boosters.ActiveBonus is SwapBonus swap ? (swap, Part.SwapBonus) : (Boosters.ActiveBonus!, Part.BombBonus);
        var lit = level.Game.GameFieldController.Cells.Where(cell => booster.CanTake(cell) || cell == Boosters.SwapBonus.From);
        SKRect[] cells = [.. lit.Select(level.Field.Box)];
        var place = level.Hud.Place(key) ?? default;
        shown.Add(new Spotlight([place, .. cells]));
        if (cells.Length > 0) shown.Add(new Node("Rim")).Add(new Rim(cells));
        // Below both boosters, as a click on the other one takes that up instead. So it points only at the lower one.
        var bubble = SKRect.Create(BubbleLeft, level.Hud.BoostersBottom + TailLength, BubbleWidth, BubbleHeight);
        shown.Fill("ui/bubble", bubble);
        if (place.Bottom == level.Hud.BoostersBottom) shown.Put("ui/bubble-tail", TailX, bubble.Top).Node.Turn = 180;
        shown.Ink(message, bubble.MidX, bubble.MidY, size: 18, room: 126, lines: 6);
    }
}
