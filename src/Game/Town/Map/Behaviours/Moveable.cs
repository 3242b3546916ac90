namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>
/// Carries a thing over the map. Its ground stays its own until it is put down somewhere else, so that nothing can
/// take its place meanwhile, and a town that is saved or closed just then has it where it stood.
/// </summary>
public sealed class Moveable(MapObject thing)
{
    /// <summary>A peg that only shows cells: it can't be put down anywhere, and so always goes home.</summary>
    const string Indicator = "indicator";

    MapObject? partner;

    MapObjectsController Objects => thing.Map.Objects;

    /// <summary>The cell over which it hangs, as long as the player has it in hand.</summary>
    public int X { get; private set; }

    public int Y { get; private set; }

    /// <summary>The cell where it is seen: over which it hangs, or on which it stands.</summary>
    public (int X, int Y) Place => Moving ? (X, Y) : (thing.X, thing.Y);

    /// <summary>Lifted, and on the way with a finger.</summary>
    public bool Moving { get => field && thing.IsAlive; private set; }

    /// <summary>It could be put down here. Always true for what is not lifted.</summary>
    public bool Placeable { get => field || !Moving; private set; } = true;

    public bool Dropable => Moving && (Placeable || !thing.NewCreated);

    bool CanMove => thing.IsAlive && !thing.Map.Owner.IsVisited
        && (thing.NewCreated || thing is { Kind.Moveable: true, IsBrokenNow: false, IsInClosedLocation: false, IsEntryStreet: false });

    /// <summary>Takes it in hand: the arrows around it show that it can be moved. Lifted, it follows.</summary>
    public void Pick(bool lift)
    {
        if (!CanMove) return;
        if (lift) Objects.SelectedObject?.Select.UnSelect(); // before it is lifted: else that would put it down again
        (X, Y) = (thing.X, thing.Y);
        Moving = lift;
        partner = null;
        Objects.MovingObject = thing;
        thing.Building.OnPick();
        if (!lift) return;
        UpdatePlaceability();
        thing.Map.Tell(TownNews.Lifted, thing);
    }

    /// <summary>Carries it on to another cell. The town does not change before it is put down.</summary>
    public void Drag(int x, int y)
    {
        if (Objects.ForceBoundsLimit is var (min, max)) (x, y) = (Math.Clamp(x, min.X, max.X), Math.Clamp(y, min.Y, max.Y));
        if (!Moving || (x, y) == (X, Y)) return;
        (X, Y) = (x, y);
        UpdatePlaceability();
        thing.Building.OnDrag(x, y);
    }

    /// <summary>Nothing on this cell is in its way.</summary>
    public bool IsFree(int x, int y) => thing.Map.Cells.IsOpen(x, y) && thing.Map.Cells.IsFree(x, y, thing);

    void UpdatePlaceability()
    {
        partner = null;
        var cells = thing.Map.Cells;
        Placeable = thing.Identifier != Indicator && cells.Plan.Has(X, Y, thing.Kind.Columns, thing.Kind.Rows);
        foreach (var step in thing.Kind.Footprint)
        {
            var (x, y) = (X + step.X, Y + step.Y);
            if (IsFree(x, y)) continue;
            if (cells[x, y] is { } other && CanSwap(other)) partner = other;
            else Placeable = false;
        }
        if (!Placeable) partner = null;
    }

    /// <summary>How many houses would lose their street if it were put down here.</summary>
    public int CountCutOff() => thing.NewCreated || !Placeable || partner is { Kind.Road: true } ? 0 : thing.Connect.CountCutOff((X, Y));

    /// <summary>
    /// What has the same shape and stands exactly here may go where this one came from. For a new thing that is where it was offered, if
    /// there is still room. No street is pushed aside that a house needs.
    /// </summary>
    bool CanSwap(MapObject other) => (other.X, other.Y) == (X, Y) && other.Move.CanMove
        && other.Kind.Footprint.AsSpan().SequenceEqual(thing.Kind.Footprint)
        && (!thing.NewCreated || thing.Map.Cells.IsFree(thing.Kind, thing.X, thing.Y))
        && (thing.Kind.Road || other.Connect.CountCutOff((thing.X, thing.Y)) == 0);

    /// <summary>Puts it down where it hangs, or back where it stood when it cannot stay there. A new thing stays in hand until it fits.</summary>
    /// <param name="cutsOff">The player agrees that houses lose their street. Without that, such a piece goes back.</param>
    public bool Drop(bool cutsOff = false)
    {
        if (Moving) UpdatePlaceability(); // the ground may have been taken, or the partner removed, since its last step
        if (!Dropable) return false;
        var other = partner;
        bool stays = Placeable && (cutsOff || CountCutOff() == 0);
        if (!stays) other = null;
        var (from, to) = ((thing.X, thing.Y), stays ? (X, Y) : (thing.X, thing.Y));
        LetGo();
        if (other != null) thing.Map.Tell(TownNews.Swapped, other);
        if (other is { Kind.Road: false } && thing.NewCreated) thing.Map.Tell(TownNews.MadeRoom, other);
        thing.Map.Objects.Put(thing, to, other, from);
        thing.Map.Tell(TownNews.PutDown, thing);
        return true;
    }

    /// <summary>It is no longer in hand, whether it was lifted or only showed its arrows.</summary>
    internal void Release()
    {
        if (Drop() || Objects.MovingObject != thing) return;
        LetGo();
        thing.Building.OnPlace();
    }

    void LetGo()
    {
        (Moving, partner) = (false, null);
        if (Objects.MovingObject == thing) Objects.MovingObject = null;
    }
}
