namespace SparkVale.TownMap.Panels;

/// <summary>Tells about the selected location, with the icon of its first quest, or else the largest map object that sleeps there.</summary>
public sealed class LocationInfoUUI(Town town) : InfoPage
{
    protected override void OnOpening()
    {
        if (town.Darkness.SelectedLocation is not { } location)
        {
            Hide();
            return;
        }
        var dish = Lay(location.NameTerm, location.DescriptionTerm);
        AddPartInStory("ui_location_hidden");
        if (town.Owner.PutLocationIcon(location, dish, PictureBox) != null) return;
        var sleeper = town.Map.Objects.MapObjects.Where(thing => thing.LocationId == location.Id && thing.CurrentLevel.Frames.Length > 0)
            .MaxBy(thing => (thing.HasDoor, thing.Kind.Columns * thing.Kind.Rows));
        if (sleeper != null) dish.Add(new MapObjectIcon(sleeper.Kind, sleeper.CurrentLevel.Level, PictureBox));
    }
}
