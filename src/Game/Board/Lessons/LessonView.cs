using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>
/// Shows the step of the lesson that the level is at: night over all but a few cells and panels, arrows, and what Linnea says. Hands
/// reach only what the step allows, and the pause key.
/// </summary>
public sealed class LessonView : TouchArea, ILayout
{
    /// <summary>Stands for the box of a step without words: the tag that asks for a click hangs below it.</summary>
    static readonly SKRect wordless = new(0, 0, 1280, 690);

    const float SkipInset = 94, SkipLine = 678, SkipWidth = 172;

    readonly LevelScreen level;

    /// <summary>Where the arrows of this step stand: words keep off them.</summary>
    readonly List<SKRect> arrows = [];

    Node? shown;

    /// <summary>The window for which the step was laid out.</summary>
    SKRect view;

    public LessonView(LevelScreen level) : base(default)
    {
        this.level = level;
        Clicked = _ => Lessons.OnFadeClick();
    }

    public override bool IsClickable(Pointer pointer) => Lessons.CurrentStep is { m_PressToContinue: true };

    TutorialController Lessons => level.Game.TutorialController;

    /// <summary>Whether a hand is kept off this place.</summary>
    public override bool Hits(Vector2 at) => Lessons.CurrentStep is { } step
        && !level.Hud.PauseKey.AttachedButton.Hits(level.Hud.PauseKey.Node.ToLocal(at))
        && (step.m_PressToContinue || !(level.Field.CellAt(at) is { } cell ? Lessons.IsClickAllowedForCell(cell) : IsPanelOpen(step, at)));

    /// <summary>In a window of another shape Linnea and her words find another place.</summary>
    public void OnLayout()
    {
        if (shown == null || view == Scene.View) return;
        shown.Destroy();
        Show();
    }

    protected override void OnCreated()
    {
        Node.Add(new Daylight()); // the panels that it lights make room for windows, too
        Lessons.OnStepChanged += Change;
    }

    protected override void OnDestroyed() => Lessons.OnStepChanged -= Change;

    bool IsPanelOpen(TutorialStepDescription step, Vector2 at) =>
        Array.Exists(step.m_HighlightedObjects ?? [], panel => level.Hud.Place(panel) is { } place && place.Contains(at.ToPoint()));

    /// <summary>One step fades into the next.</summary>
    void Change()
    {
        if (Lessons.CurrentStep == null) shown?.Vanish();
        else shown?.GiveWay();
        Show();
        shown?.Appear();
    }

    void Show()
    {
        (shown, view) = (null, Scene.View);
        arrows.Clear();
        if (Lessons.CurrentStep is not { } step) return;
        shown = Node.Add(new Node("Step"));
        var cells = step.m_HighlightedCells ?? [];
        SKRect[] panels = [.. (step.m_HighlightedObjects ?? []).Select(level.Hud.Place).OfType<SKRect>()];
        SKRect[] places = [.. cells.Select(cell => Box(cell.m_CellRow, cell.m_CellColumn))];
        bool showsCatchers = cells.Any(cell => ViewAt(cell) is GameElementWeightView or GameElementBalloonView);
        SKRect[] sills =
        [
            .. level.Field.Sills<CatcherView>().Where(_ => showsCatchers),
            .. level.Field.Sills<PortalView>().Concat(level.Field.Awnings()).Where(sill => places.Any(SKRect.Inflate(sill, -1, -1).IntersectsWith)),
        ];
        if (step.m_CreateFade) shown.Add(new Node("Night")).Add(new Spotlight([.. places, .. panels, .. sills]));
        if (places.Length > 0) shown.Add(new Node("Rim")).Add(new Rim([.. places, .. sills]));
        foreach (var swap in step.m_DoubleArrows ?? []) PointAcross(swap);
        foreach (var arrow in step.m_SingleArrows ?? []) PointAt(Box(arrow.m_RowToPoint, arrow.m_ColumnToPoint), arrow.m_Side);
        // Chance may light up a second super chip: the first cell holds the one that is meant.
        if (step is { m_PressToContinue: false, m_DoubleArrows: null or [], m_SingleArrows: null or [] } && cells is [var first, ..]
            && ViewAt(first) is SuperElementView) PointAt(places[0], TutorialSingleArrowType.Top);
        foreach (var thing in (step.m_HighlightedObjects ?? []).SelectMany(level.Hud.Things))
            PointAt(thing, thing.MidX < Scene.Size.Width / 2 ? TutorialSingleArrowType.Right : TutorialSingleArrowType.Left).Scale *= 0.85f;
        // Where the whole board is lit, words may speak of the super chip that the player has just made.
        var made = level.Game.GameFieldController.Cells.Where(cell => !step.m_CreateFade && cell.ElementView is SuperElementView)
            .Select(level.Field.Box);
        SKRect[] keptFree = [.. places, .. panels, .. sills, .. arrows, .. made];
        var words = step.m_Dialog is { m_PreviewText: not "" } dialog ? TutorialDialogBox.Say(shown, dialog, keptFree) : wordless;
        if (step.m_PressToContinue) AskForClick(words.MidX, words.Bottom + 9);

        // In the lower corner in which Linnea doesn't stand.
        float x = words.MidX > Scene.Size.Width / 2 ? SkipInset : Scene.Size.Width - SkipInset;
        shown.Key(x, SkipLine, SkipWidth, "match3.skip.all.tutorial", Lessons.Skip, Tone.Grey, isSmall: true);
    }

    /// <summary>Anywhere, or for a key.</summary>
    void AskForClick(float x, float y)
    {
        var tap = shown!.Tag("match3.tutorial.press_to_continue", x, y, room: 320).Add(new Node("tap"));
        tap.Add(new Button(Kit.Around(96, 30)) { IsSilent = true, onClick = Lessons.OnFadeClick });
        tap.Add(new Shortcut(Key.Space));
        tap.Add(new Shortcut(Key.Enter));
    }

    GameElementBaseView? ViewAt(TutorialHighlightedCellDescription cell) =>
        level.Game.GameFieldController.GetCellView(cell.m_CellRow, cell.m_CellColumn)?.ElementView;

    /// <summary>On the edge between the two cells that change places, and small enough that both can be seen.</summary>
    void PointAcross(TutorialDoubleArrowDescription swap)
    {
        Vector2 first = Middle(swap.m_FirstElementY, swap.m_FirstElementX), second = Middle(swap.m_SecondElementY, swap.m_SecondElementX);
        bool isAcross = first.Y == second.Y;
        var pointer = Put("ui/pointer-across", (first + second) / 2);
        pointer.Scale *= 0.6f;
        if (!isAcross) pointer.Turn = 90;
        pointer.Add(new Sway(isAcross ? Vector2.UnitX : Vector2.UnitY));
    }

    /// <param name="side">Where the arrow stands; it looks at the place.</param>
    Node PointAt(SKRect place, TutorialSingleArrowType side)
    {
        const float Beside = 40;
        var (picture, way, distance) = side switch
        {
            TutorialSingleArrowType.Top => ("ui/pointer", -Vector2.UnitY, place.Height / 2),
            TutorialSingleArrowType.Bottom => ("ui/pointer-up", Vector2.UnitY, place.Height / 2),
            TutorialSingleArrowType.Left => ("ui/pointer-right", -Vector2.UnitX, place.Width / 2),
            _ => ("ui/pointer-left", Vector2.UnitX, place.Width / 2),
        };
        var at = new Vector2(place.MidX, place.MidY) + way * (distance + Beside);
        arrows.Add(new(at.X - Beside, at.Y - Beside, at.X + Beside, at.Y + Beside));
        var arrow = Put(picture, at);
        arrow.Add(new Sway(way));
        return arrow;
    }

    Node Put(string picture, Vector2 at) => shown!.Put(picture, at.X, at.Y).Node;

    SKRect Box(int row, int column) => level.Field.Box(row, column);

    Vector2 Middle(int row, int column) => new(Box(row, column).MidX, Box(row, column).MidY);
}

/// <summary>Moves a thing to and fro.</summary>
sealed class Sway(Vector2 way) : Component, IFrame
{
    const float Reach = 7, Speed = 6;

    Vector2 home;
    float time;

    protected override void OnCreated() => home = Node.Position;

    public void OnFrame(float seconds)
    {
        time = (time + seconds) % Clock.Round;
        Node.Position = home + way * (Reach * MathF.Sin(time * Speed));
    }
}
