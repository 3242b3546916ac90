using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Panels;

/// <summary>
/// A look at a location that is still asleep: the camera flies there, its haze thins, and its name hangs over it. After a while, or
/// as soon as something else is looked at, all is as before.
/// </summary>
public sealed class Darkness(Town town) : Component, ILayout
{
    const float Zoom = 4.8f, FlightTime = 0.5f, LookTime = 4;

    /// <summary>In these tutorials the camera stays with what they are about.</summary>
    static readonly Tutorial.Type[] tutorials =
    [
        Tutorial.Type.Puzzle, Tutorial.Type.Decoration, Tutorial.Type.FirstQuestNew, Tutorial.Type.SecondQuestNew, Tutorial.Type.ToDoList,
        Tutorial.Type.RewardHouses, Tutorial.Type.ThirdQuestNew, Tutorial.Type.RestoreAllDecoration, Tutorial.Type.Restoration,
        Tutorial.Type.Prestige,
    ];

    Node? title;

    public Location? SelectedLocation { get; private set; }

    /// <summary>Another location is looked at, or none any more.</summary>
    public event Action? Changed;

    protected override void OnEnabled()
    {
        town.Touch.LocationTapped += OnTouch;
        town.Touch.GroundTapped += UnselectLocation;
        town.Map.Happened += On;
    }

    protected override void OnDisabled()
    {
        town.Touch.LocationTapped -= OnTouch;
        town.Touch.GroundTapped -= UnselectLocation;
        town.Map.Happened -= On;
        UnselectLocation();
    }

    void On(TownNews news, MapObject thing)
    {
        if (news is TownNews.Selected or TownNews.Lifted) UnselectLocation();
    }

    void OnTouch(int id)
    {
        if (SelectedLocation?.Id == id || TownHolds.Scenes.IsHeld || tutorials.Any(Tutorial.IsTutorialActive)) return;
        if (town.Map.Content.Plan.Locations.FirstOrDefault(place => place.Id == id) is { } location) SelectLocation(location);
    }

    public void SelectLocation(Location location)
    {
        UnselectLocation();
        SelectedLocation = location;
        town.Veil.LookedAt = location.Id;
        town.Camera.ZoomTo(Zoom, Map.Cell2WorldPosition(location.X, location.Y), FlightTime);
        title = Node.Add(new Node("title") { Scale = default });
        title.Ribbon(location.NameTerm, 0, 0, 500);
        Tween.Scale(title, 0.2f, FlightTime).To(1, 1).Ease(Foundation.EaseType.easeOutBack).RealTime.Start();
        Tween.Delay(FlightTime + LookTime, UnselectLocation).Target(this).RealTime.Start();
        Changed?.Invoke();
    }

    public void UnselectLocation()
    {
        if (SelectedLocation == null) return;
        Tween.Stop(this);
        title?.Destroy();
        (SelectedLocation, title, town.Veil.LookedAt) = (null, null, 0);
        Changed?.Invoke();
    }

    public void OnLayout()
    {
        if (SelectedLocation is { } location) title!.Position = town.Land.ToWorld(Ground.OfCell(location.X, location.Y));
    }
}
