using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>
/// The board as it is seen. It keeps the pictures of all views, and plays every cue of the rules; the rules go on in the middle of a
/// frame, as soon as they have been answered.
/// </summary>
public sealed class BoardStage : IBoardStage
{
    /// <summary>On the node of a view, which is where the rules have it. The picture is that node's child, and may lag behind.</summary>
    sealed class Shown(BoardView view, Node picture) : Component, IColoured
    {
        Playing? rest;
        string? resting;

        public Node Picture => picture;
        public required Node Layer { get; init; }
        public required CellView Cell { get; set; }
        public required Look Look { get; set; }
        public string Colour => Look.Color.Name();

        /// <summary>Fire, full lamps and what hangs are never quite still.</summary>
        public void Rest(Motions motions)
        {
            string? motion = Resting(view, Look);
            if (motion == resting) return;
            rest?.Stop();
            (resting, rest) = (motion, motion == null ? null : motions.Play(motion, [Spot.On(Layer, picture)]));
        }

        public void Calm() => rest?.Stop(0);
    }

    readonly Motions motions;
    readonly Dictionary<BoardView, Shown> shown = [];
    readonly Dictionary<CellView, BoardView> standing = [];
    readonly EffectsManager effects;

    public BoardStage(IBoardPictures pictures, Motions motions, EffectPresets presets)
    {
        (Pictures, this.motions) = (pictures, motions);
        effects = new(this, motions, presets);
    }

    public IBoardPictures Pictures { get; }

    /// <summary>Called after each answer: the rules may be able to go on.</summary>
    public Action? Answered { get; set; }

    /// <summary>An answer has gone wrong, and whoever waits for it would wait for ever.</summary>
    public Action<Exception>? Failed { get; set; }

    /// <summary>A cue begins, or is fulfilled: for titles, counters and all else that is not on the board itself.</summary>
    public event Action<Cue>? Began, Ended;

    /// <summary>Something has flown there.</summary>
    public event Action<Cue, BoardView>? Arrived;

    public void Add(BoardView view, CellView at, bool isHidden)
    {
        var look = view.Look;
        var picture = Pictures.Create(view, look);
        var thing = picture.Parent!.Add(new Node(picture.Name) { Position = Place(at), IsActive = !isHidden });
        picture.SetParent(thing);
        if (view is GameElementBaseView) thing.Add(new ElementMove(picture));
        shown.Add(view, thing.Add(new Shown(view, picture) { Layer = thing.Parent!, Cell = at, Look = look }));
        if (!isHidden) Reveal(view);
    }

    public void Remove(BoardView view)
    {
        if (!shown.Remove(view, out var gone)) return;
        Leave(view, gone.Cell);
        gone.Node.Destroy();
    }

    /// <summary>Forgets what was on its way, and shows what lies on the board as the rules have it.</summary>
    public void Restore(GameFieldController field)
    {
        effects.StopAll();
        foreach (var view in shown.Keys.Where(view => view is GameElementBaseView or CarpetView).ToArray()) Remove(view);
        foreach (var cell in field.Cells)
        {
            if (cell.CarpetView != null) Add(cell.CarpetView, cell, isHidden: false);
            AddWithInner(cell.ElementView, cell);
        }
    }

    void AddWithInner(GameElementBaseView? view, CellView cell)
    {
        if (view == null) return;
        AddWithInner(view.Inner, cell);
        Add(view, cell, isHidden: false);
    }

    public void Play(Cue cue)
    {
        Began?.Invoke(cue);
        effects.Play(cue);
    }

    public void Stop(Cue cue) => effects.Stop(cue);

    internal void End(Cue cue)
    {
        if (cue.IsOver) return; // it was fulfilled while its picture went on
        try
        {
            Ended?.Invoke(cue);
            cue.Done();
        }
        catch (Exception exception) when (Failed != null)
        {
            Failed(exception);
        }
        Answered?.Invoke();
    }

    internal void Mark(Cue cue, Mark mark)
    {
        if (mark.Kind == MarkKind.Arrived) Arrived?.Invoke(cue, cue.Flying[mark.Index]);
        try
        {
            cue.Mark(mark);
        }
        catch (Exception exception) when (Failed != null)
        {
            Failed(exception);
        }
        Answered?.Invoke();
    }

    /// <summary>The node of a view: the parent of its picture.</summary>
    public Node? Find(BoardView? view) => view != null && shown.TryGetValue(view, out var found) ? found.Node : null;

    /// <summary>The picture of a view, which may lag behind its node.</summary>
    public Node? FindPicture(BoardView view) => shown.TryGetValue(view, out var found) ? found.Picture : null;

    /// <summary>The element that is seen in a cell.</summary>
    public Node? Find(CellView cell) => standing.TryGetValue(cell, out var view) ? Find(view) : null;

    internal BoardView? Stands(CellView cell) => standing.GetValueOrDefault(cell);

    internal Dictionary<CellView, BoardView> Standing => standing;

    /// <summary>Nothing falls, springs or lands any more.</summary>
    public bool IsAtRest
    {
        get
        {
            foreach (var thing in shown.Values)
                if (thing.Node.Get<ElementMove>() is { IsSeenMoving: true }) return false;
            return true;
        }
    }

    internal Vector2 Place(CellView cell) => Pictures.Place(cell);

    /// <summary>From now on it belongs to that cell; where a motion shows it is another matter.</summary>
    internal void Enter(BoardView view, CellView cell)
    {
        if (!shown.TryGetValue(view, out var moved)) return;
        Leave(view, moved.Cell);
        moved.Cell = cell;
        if (view is GameElementBaseView) standing[cell] = view;
    }

    /// <summary>It is in that cell.</summary>
    internal void Stand(BoardView view, CellView cell)
    {
        Enter(view, cell);
        if (Find(view) is { } thing) thing.Position = Place(cell);
    }

    /// <summary>What has come from above the panels is on its layer of the board again.</summary>
    internal void Lower(BoardView view)
    {
        if (!shown.TryGetValue(view, out var landed) || landed.Node.Parent == landed.Layer) return;
        landed.Node.SetParent(landed.Layer);
        landed.Node.Scale = Vector2.One;
    }

    /// <summary>What flies to a counter no longer moves by itself.</summary>
    internal void Calm(BoardView view)
    {
        if (shown.TryGetValue(view, out var flying)) flying.Calm();
    }

    internal Node? Reveal(BoardView view)
    {
        if (!shown.TryGetValue(view, out var revealed)) return null;
        Enter(view, revealed.Cell);
        revealed.Node.IsActive = true;
        revealed.Rest(motions);
        return revealed.Node;
    }

    internal void Change(BoardView view, Look look)
    {
        if (!shown.TryGetValue(view, out var changed)) return;
        if (view is ChainView or CarpetView && look.Level > changed.Look.Level) return; // an earlier hit, whose wave has come later
        changed.Look = look;
        Pictures.Change(changed.Picture, view, look);
        changed.Rest(motions);
    }

    static string? Resting(BoardView view, Look look) => view switch
    {
        SuperElementView => "Rest-" + ((SuperElementType)look.Kind).ToString().Split('_')[0],
        BonusStarElementView => "Rest-BonusStar",
        GameElementWeightView => "RotateEffect-Star",
        CatcherView { IsTop: false } => "ArrowEffect-Down",
        GameElementLampView when look.Level == (int)LampGrades.ThirdGrade => "Lamp.Lvl3Idle",
        _ => null,
    };

    void Leave(BoardView view, CellView cell)
    {
        if (standing.GetValueOrDefault(cell) == view) standing.Remove(cell);
    }
}
