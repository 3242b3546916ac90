using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;

namespace SparkVale.Quests;

/// <summary>The numbers are stored in the profile. Those from 10 to 80 open in turn.</summary>
public enum LocationNumber : byte
{
    Unassigned = 0, First = 10, Second = 20, Third = 30, Fourth = 40, Fifth = 50, Sixth = 60, Seventh = 70, Eighth = 80,
    Nineth = 90, Tenth = 100, Eleventh = 110, Twelveth = 120,
}

/// <summary>Opens and closes the locations of the town on show. The profile keeps the last open one; all before it are open too.</summary>
public sealed class GameLocationsManager(Town town)
{
    const int Step = 10;

    public LocationNumber CurrentLocationId => (LocationNumber)town.Owner.OpenLocation;
    public Darkness Darkness => town.Darkness;

    /// <summary>A location was opened or closed.</summary>
    public event Action? Changed;

    Location[] Parts => town.Map.Content.Plan.Locations;

    public void OpenLocation(LocationNumber locationId)
    {
        town.Owner.OpenLocation = (int)locationId;
        UpdateDarkness();
    }

    public void CloseCurrentLocation()
    {
        if (CurrentLocationId == LocationNumber.Unassigned) Log.Error("All locations are already closed");
        else if (OpensInTurn((int)CurrentLocationId)) OpenLocation(CurrentLocationId - Step);
    }

    /// <summary>All are open from the next loading of the town on.</summary>
    public static void Reset() => State.Player.LastOpenLocationId = (byte)LocationNumber.Eighth;

    /// <summary>Lets ways, signs and citizens follow the open location. The haze does so by itself.</summary>
    public void UpdateDarkness()
    {
        if (town.Map.Loaded) town.Map.OnLocationsChanged();
        Log.Guard(Changed);
    }

    public Location GetNextLocation()
    {
        var current = CurrentLocationId;
        if (current == LocationNumber.Unassigned) Log.Error("Current location was badly assigned");
        if (current == LocationNumber.Eighth) Log.Error("All locations are already opened");
        return GetDarknessPart(OpensInTurn((int)current) && current != LocationNumber.Eighth ? current + Step : current);
    }

    /// <summary>The last one, for a number that the town lacks.</summary>
    public Location GetDarknessPart(LocationNumber locationId) => Array.Find(Parts, part => part.Id == (int)locationId) ?? Parts[^1];

    /// <summary>The location before this one. Where there is none, or while only the first square is open: that square.</summary>
    public Location GetLastDarknessPart(LocationNumber locationId) =>
        Array.FindIndex(Parts, part => part.Id == (int)locationId) is > 0 and var index && CurrentLocationId != LocationNumber.Second
            ? Parts[index - 1] : Parts[1];

    /// <summary>The index of the last open location; 1 when none is open.</summary>
    public int GetAllOpenedLocation() => Array.FindLastIndex(Parts, part => part.Id <= (int)CurrentLocationId) is >= 0 and var index ? index : 1;

    public static bool OpensInTurn(int id) => id is >= (int)LocationNumber.First and <= (int)LocationNumber.Eighth && id % Step == 0;
}
