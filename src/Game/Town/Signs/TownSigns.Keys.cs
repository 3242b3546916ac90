using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>Where the keys hang over what waits for its place.</summary>
public sealed partial class TownSigns
{
    /// <summary>Half the width of <see cref="BuildKeys"/>, with some air, in points of the canvas.</summary>
    const float KeysHalf = 90;

    /// <summary>
    /// The piece of a street beside which its keys took their place. They stay there for the next ones, under the hand that lays them:
    /// so clicks on the same spot lay on and on. Both points are on the canvas.
    /// </summary>
    (MapObject Piece, Vector2 Foot, Vector2 Keys)? street;

    /// <summary>Where the next piece of a street lies best on the canvas, as its keys stay.</summary>
    public Vector2? StreetPlace => street?.Foot;

    Vector2 PlaceOfKeys(MapObject thing, float height)
    {
        var foot = town.Land.ToWorld(FootOf(thing));
        if (street is { } laid && laid.Piece != thing && MayStay(laid.Keys, height, foot)) return laid.Keys;
        var at = KeepReachable(Beside(thing, height), height);
        if (thing.Kind.Road) street = (thing, foot, at);
        return at;
    }

    /// <summary>Until a hand reaches for something else, or they would lie over the piece.</summary>
    bool MayStay(Vector2 keys, float height, Vector2 foot)
    {
        float half = KeysHalf * town.Camera.GetObjectsScale();
        var box = new SKRect(keys.X - half, keys.Y - height, keys.X + half, keys.Y);
        foreach (var hand in Scene.Input.Pointers)
            if (!box.Contains(hand.Position.ToPoint())) return false;
        return !box.Contains(foot.ToPoint());
    }

    /// <summary>
    /// What waits for its place has its buttons above it, or where they would hide the street just laid, below; and where there is no room
    /// for them, on another side. So they never lie over it. A flight brings the thing to where there is room.
    /// </summary>
    Vector2 Beside(MapObject thing, float height)
    {
        var (foot, reachable) = (FootOf(thing), Reachable);
        var above = town.Land.ToWorld(TopOf(thing));
        var below = town.Land.ToWorld(foot + new Vector2(0, Arrows + Air)) + new Vector2(0, height);
        var (aside, half) = (new Vector2(Arrows + Air, 0), new Vector2(KeysHalf * town.Camera.GetObjectsScale(), 0));
        var level = new Vector2(0, height / 2);
        if (thing.Kind.Road)
        {
            // So far away that the street can run on past them, whichever way it goes.
            var (middle, way) = (town.Land.ToWorld(foot), Ground.OfCell(0, 0) - Ground.OfCell(1, 0));
            float clear = half.X * Math.Abs(way.Y / way.X);
            above.Y = Math.Min(above.Y, middle.Y - clear);
            below.Y = Math.Max(below.Y, middle.Y + clear + height);
        }
        var right = town.Land.ToWorld(foot + aside) + half + level;
        var left = town.Land.ToWorld(foot - aside) - half + level;
        ReadOnlySpan<Vector2> places = ComesFromAbove(thing) ? [below, above, right, left] : [above, below, right, left];
        if (town.Camera.IsZooming && !thing.Kind.Road) return above;
        foreach (var at in places)
            if (reachable.Contains(at.X, at.Y) && at.Y - height >= reachable.Top) return at;
        return places[0];
    }

    /// <summary>By the cell on which it was offered: the buttons do not jump about while it is carried.</summary>
    static bool ComesFromAbove(MapObject thing) =>
        thing.Kind.Road && (thing.Map.Cells.IsRoad(thing.X + 1, thing.Y) || thing.Map.Cells.IsRoad(thing.X, thing.Y + 1));
}
