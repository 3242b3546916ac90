namespace SparkVale.TownMap.Panels;

/// <summary>Tells about the location that is looked at, with the picture of the largest thing that sleeps there.</summary>
static class LocationInfoUUI
{
    public const string Name = "LocationInfoWindow";

    public static void Register(Town town) => InfoPage.Register(Name, window =>
    {
        if (town.Darkness.SelectedLocation is not { } location) return false;
        var sleeper = town.Map.Objects.MapObjects.Where(thing => thing.LocationId == location.Id && thing.CurrentLevel.Frames.Length > 0)
            .MaxBy(thing => thing.Kind.HasDoor ? 1000 + thing.Kind.Columns * thing.Kind.Rows : thing.Kind.Columns * thing.Kind.Rows);
        InfoPage.Lay(window, 500, location.NameTerm, location.DescriptionTerm,
            sleeper == null ? null : new(sleeper.Kind, sleeper.CurrentLevel.Level, InfoPage.PictureBox));
        return true;
    });
}
