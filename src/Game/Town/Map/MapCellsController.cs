using System.Numerics;

namespace SparkVale.TownMap;

/// <summary>Which thing stands on which cell of the map, and where there is room for more.</summary>
public sealed class MapCellsController(MapPlan plan, Func<int> openLocation)
{
    /// <summary>Cells: the side of a corner or a house; how much farther a place may be that suits the town better, and one that nothing hides.</summary>
    const int Large = 4, AboutAsNear = 2, Farther = 12;

    readonly MapObject?[] standing = new MapObject?[plan.Columns * plan.Rows];

    public MapPlan Plan => plan;

    /// <summary>The way on the town's plane from cell (0, 0) to another.</summary>
    public static Vector2 CreateCellByWorldPosition(float x, float y) =>
        new(Map.HalfWidth * x - Map.HalfWidth * y, Map.HalfHeight * x + Map.HalfHeight * y);

    /// <summary>Grows with every street that comes or goes.</summary>
    public int RoadVersion { get; private set; }

    /// <summary>What stands on a cell; nothing outside the map.</summary>
    public MapObject? this[int x, int y] => plan.IndexOf(x, y) is var index and >= 0 ? standing[index] : null;

    public bool IsRoad(int x, int y) => this[x, y] is { Kind.Road: true };

    /// <summary>There is land, and nothing on it.</summary>
    public bool IsEmpty(int x, int y) => plan.LocationOf(x, y) > 0 && this[x, y] == null;

    /// <summary>There is land, and its location is open.</summary>
    public bool IsOpen(int x, int y) => plan.LocationOf(x, y) is var location and > 0 && location <= openLocation();

    /// <summary>People can go there: free ground, ground cover or a street.</summary>
    public bool IsWalkable(int x, int y) => plan.LocationOf(x, y) > 0 && this[x, y] is null or { Kind.IsFlat: true };

    /// <summary>There is land that nothing takes but ground cover, which gives way, or <paramref name="itself"/>.</summary>
    public bool IsFree(int x, int y, MapObject? itself = null) =>
        plan.LocationOf(x, y) > 0 && (this[x, y] is not { } other || other.Kind.IsGroundObject || other == itself);

    /// <summary>All cells of a kind of thing are free when it stands at (x, y).</summary>
    public bool IsFree(MapObjectKind kind, int x, int y)
    {
        foreach (var step in kind.Footprint)
            if (!IsFree(x + step.X, y + step.Y)) return false;
        return true;
    }

    /// <summary>The last to open of the locations that a thing touches; 0 off the land.</summary>
    public int LocationOf(MapObjectKind kind, int x, int y)
    {
        int last = 0;
        foreach (var step in kind.Footprint) last = Math.Max(last, plan.LocationOf(x + step.X, y + step.Y));
        return last;
    }

    /// <summary>Gives a thing the cells on which it stands. Ground cover on them is handed back, for it is gone now.</summary>
    internal List<MapObject>? Take(MapObject thing)
    {
        List<MapObject>? covered = null;
        foreach (var step in thing.Kind.Footprint)
        {
            int index = plan.IndexOf(thing.X + step.X, thing.Y + step.Y);
            if (index < 0) continue;
            if (standing[index] is { Kind.IsGroundObject: true } cover && cover != thing) (covered ??= []).Add(cover);
            else if (standing[index] != null) continue;
            standing[index] = thing;
        }
        if (thing.Kind.Road) RoadVersion++;
        return covered;
    }

    internal void Free(MapObject thing)
    {
        foreach (var step in thing.Kind.Footprint)
            if (plan.IndexOf(thing.X + step.X, thing.Y + step.Y) is var index and >= 0 && standing[index] == thing) standing[index] = null;
        if (thing.Kind.Road) RoadVersion++;
    }

    internal void Clear()
    {
        Array.Clear(standing);
        RoadVersion++;
    }

    // Room for something new

    /// <summary>The free place nearest to the middle of the view; over a closed location, nearest to the middle of the last open one.</summary>
    public (int X, int Y)? FindFreeSpaceAroundCameraViewCenter(MapObjectKind kind, (int X, int Y) centre)
    {
        if (IsOpen(centre.X, centre.Y)) return FindNearest(kind, centre.X, centre.Y, IsOffered);
        var last = Array.Find(plan.Locations, location => location.Id == openLocation()) ?? plan.Locations[0];
        return GetSpace(kind, last.X, last.Y, last.Id);

        // The lane at the gate only to who looks at it.
        bool IsOffered(int location) =>
            location <= openLocation() && (location != plan.Locations[0].Id || location == plan.LocationOf(centre.X, centre.Y));
    }

    /// <summary>The free place nearest to a cell, in the location that is asked first, else in any other open one.</summary>
    public (int X, int Y)? GetSpace(MapObjectKind kind, int nearX, int nearY, int location)
    {
        if (FindFreeSpaceForDecoration(kind, nearX, nearY, location) is { } here) return here;
        // The lane at the gate is never offered: nobody looks there for what they have bought.
        foreach (var other in plan.Locations.Skip(1).Reverse())
            if (other.Id <= openLocation() && FindFreeSpaceForDecoration(kind, other.X, other.Y, other.Id) is { } there) return there;
        return null;
    }

    /// <summary>The free place of a location that is nearest to a cell.</summary>
    public (int X, int Y)? FindFreeSpaceForDecoration(MapObjectKind kind, int nearX, int nearY, int location) =>
        FindNearest(kind, nearX, nearY, other => other == location);

    /// <summary>
    /// The free place nearest to a cell, wholly in one location; the more of it is hidden, the farther it counts. Of those equally near, it is
    /// the one that leaves most room for large things.
    /// </summary>
    (int X, int Y)? FindNearest(MapObjectKind kind, int nearX, int nearY, Func<int, bool> isOffered)
    {
        List<(int X, int Y, float Distance)> places = [];
        float least = float.MaxValue;
        for (int y = plan.FirstRow; y < plan.FirstRow + plan.Rows; y++)
            for (int x = plan.FirstColumn; x < plan.FirstColumn + plan.Columns; x++)
            {
                float right = x + (kind.Columns - 1) / 2f - nearX, up = y + (kind.Rows - 1) / 2f - nearY, distance = MathF.Sqrt(right * right + up * up);
                int location = plan.LocationOf(x, y);
                if (distance > least + AboutAsNear || location <= 0 || !isOffered(location) || !Fits(x, y, location)) continue;
                distance += Farther * HiddenPart(kind, x, y);
                places.Add((x, y, distance));
                least = Math.Min(least, distance);
            }
        places.RemoveAll(place => place.Distance > least + AboutAsNear);
        if (places.Count == 0) return null;
        var best = places.MinBy(place => (kind.Road ? 0 : LargePlacesAt(kind, place.X, place.Y), place.Distance));
        return (best.X, best.Y);

        bool Fits(int x, int y, int location)
        {
            foreach (var step in kind.Footprint)
                if (plan.LocationOf(x + step.X, y + step.Y) != location || !IsFree(x + step.X, y + step.Y)) return false;
            return true;
        }
    }

    /// <summary>The places for a large thing that are lost when this one stands here.</summary>
    int LargePlacesAt(MapObjectKind kind, int x, int y)
    {
        int places = 0;
        for (int top = y - Large + 1; top < y + kind.Rows; top++)
            for (int left = x - Large + 1; left < x + kind.Columns; left++)
                if (IsLargePlace(left, top)) places++;
        return places;
    }

    bool IsLargePlace(int left, int top)
    {
        int location = plan.LocationOf(left, top);
        for (int i = 0; i < Large * Large; i++)
            if (plan.LocationOf(left + i % Large, top + i / Large) != location || !IsFree(left + i % Large, top + i / Large)) return false;
        return true;
    }

    /// <summary>How much of such a thing isn't seen there, from 0 to 1.</summary>
    /// <param name="itself">If it stands there already: it doesn't hide itself.</param>
    public float HiddenPart(MapObjectKind kind, int x, int y, MapObject? itself = null)
    {
        int hidden = 0;
        foreach (var step in kind.Footprint) hidden += IsHidden(x + step.X, y + step.Y, itself) ? 1 : 0;
        return (float)hidden / kind.Footprint.Length;
    }

    /// <summary>A house or a tree may rise before this cell, or the clouds of a closed location hang over it.</summary>
    bool IsHidden(int x, int y, MapObject? itself)
    {
        const int House = 5, Tree = 3, Clouds = 2;
        for (int step = 1; step <= House; step++)
            if (Other(x - step, y - step) is { Kind: { IsLow: false, IsFlat: false } kind } && (step <= Tree || !kind.Destroyable)) return true;
        for (int step = 1; step <= Tree; step++)
            if (Other(x - step, y - step + 1) is { Kind.IsFlat: false } || Other(x - step + 1, y - step) is { Kind.IsFlat: false }) return true;
        for (int right = -Clouds; right <= Clouds; right += Clouds)
            for (int up = -Clouds; up <= Clouds; up += Clouds)
                if (plan.LocationOf(x + right, y + up) > openLocation()) return true;
        return false;

        MapObject? Other(int x, int y) => this[x, y] is { } thing && thing != itself ? thing : null;
    }

    /// <summary>Free ground of so many cells on rings around a cell, the nearest ring first.</summary>
    public (int X, int Y)? FindFreeSpaceAroundCell(int cellX, int cellY, int columns, int rows, int searchRadiusCoeff)
    {
        for (int radius = 1; radius < columns * searchRadiusCoeff; radius++)
        {
            int step = (int)MathF.Ceiling(360 / (radius * MathF.Tau));
            for (int angle = -180; angle < 180; angle += step)
            {
                var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
                int x = (int)MathF.Round(cellX + radius * cos), y = (int)MathF.Round(cellY + radius * sin);
                if (Fits(x, y)) return (x, y);
            }
        }
        return null;

        bool Fits(int x, int y)
        {
            for (int i = 0; i < columns * rows; i++)
                if (!IsFree(x + i % columns, y + i / columns)) return false;
            return true;
        }
    }

    /// <summary>Where people meet near a cell: there, or before the fountain.</summary>
    public (int X, int Y) GetPositionForCitizen(int cellX, int cellY, int columns, int rows, int searchRadiusCoeff) =>
        FindFreeSpaceAroundCell(cellX, cellY, columns, rows, searchRadiusCoeff) ?? (48 - columns / 2, 62 - rows / 2);
}
