namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>A tap on a thing, and the one thing of the town that is selected.</summary>
public sealed class Selectable(MapObject thing)
{
    MapObjectsController Objects => thing.Map.Objects;

    public bool Selected => Objects.SelectedObject == thing;

    /// <summary>A tap on it does something. While a new thing waits for its place, all others are deaf.</summary>
    public bool Answers => thing is { DisableEvents: false, NewCreated: false, Kind.Selectable: true, IsInClosedLocation: false }
        && Objects.MovingObject is not { NewCreated: true } && thing.Map.Owner.MaySelect(thing);

    /// <summary>The player has tapped it.</summary>
    public void OnClick()
    {
        var map = thing.Map;
        map.Tell(TownNews.Touched, thing);
        if (!Answers) return;

        if (!thing.Connect.IsWork) map.Tell(TownNews.RoadIsMissing, thing);
        if (thing.Move.Moving) return;
        map.Tell(TownNews.Tapped, thing);
        if (Objects.MovingObject is { } other && other != thing) other.Move.Drop();
        if (!Selected && thing.Building.OnSelect() && Select()) map.Tell(TownNews.Chosen, thing);
    }

    /// <summary>Puts down what the player carries. False when it cannot be selected, or a new thing waits for its place.</summary>
    public bool Select()
    {
        if (!thing.Kind.Selectable || !thing.IsAlive) return false;
        if (Objects.MovingObject is { } other && other != thing)
        {
            if (other.NewCreated) return false;
            other.Move.Drop();
        }
        if (!Selected) Objects.SelectedObject?.Select.UnSelect();
        Objects.SelectedObject = thing;
        thing.Map.Tell(TownNews.Selected, thing);
        if (Selected && !thing.Move.Moving) thing.Move.Pick(lift: false);
        return true;
    }

    /// <summary>Puts it down, too, if it is in the player's hand. False when it was not selected.</summary>
    public bool UnSelect()
    {
        if (!Selected) return false;
        Objects.SelectedObject = null;
        if (!thing.NewCreated) thing.Move.Release();
        thing.Map.Tell(TownNews.Unselected, thing);
        thing.Building.OnUnselect();
        return true;
    }
}
