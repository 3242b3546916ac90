using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Panels;

/// <summary>
/// A look at a location that is still asleep: the camera flies there, then its haze thins, and its name hangs over it. After a while,
/// or as soon as something else is looked at, all is as before.
/// </summary>
public sealed class Darkness(Town town) : Component
{
    const float Zoom = 4.8f, FlightTime = 0.5f, LookTime = 4;

    Node? title;
    IDisposable? flight;

    public Location? SelectedLocation { get; private set; }

    /// <summary>Another location is looked at, or none any more.</summary>
    public event Action? Changed;

    /// <summary>A location has been clicked, though perhaps it will not be shown.</summary>
    public event Action? Clicked;

    /// <summary>Its name hangs over it.</summary>
    public bool HasTitle(Location location) => title != null && SelectedLocation == location;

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
        if (town.Veil.IsThin(id) || TownHolds.LocationClicks.IsHeld) return;
        if (town.Map.Content.Plan.Locations.FirstOrDefault(place => place.Id == id) is { } location) OnDarknessPartClick(location);
    }

    public void OnDarknessPartClick(Location location)
    {
        Clicked?.Invoke();
        UnselectLocation();
        SelectLocation(location);
    }

    /// <summary>Refused during scenes and some tutorials.</summary>
    public void SelectLocation(Location location)
    {
        if (TownHolds.Scenes.IsHeld || TownHolds.Locations.IsHeld) return;
        UnselectLocation();
        town.Map.Objects.SelectedObject?.Select.UnSelect();
        var own = flight = TouchLocker.Lock("flight to a location");
        SelectedLocation = location;
        Changed?.Invoke();
        town.Camera.ZoomTo(Zoom, Map.Cell2WorldPosition(location.X, location.Y), FlightTime).OnComplete(() =>
        {
            if (flight == own) Show(location); // else something else has been looked at since
        });
    }

    void Show(Location location)
    {
        Land();
        Tween.Delay(LookTime, UnselectLocation).Target(this).Start();
        town.Veil.LookedAt = location.Id;
        title = Node.Add(new Node("title"));
        title.Add(new Hanging(town, location));
        title.Ribbon(location.NameTerm, 0, 0, 500);
        title.Appear();
    }

    void Land()
    {
        flight?.Dispose();
        flight = null;
    }

    public void UnselectLocation()
    {
        if (SelectedLocation == null) return;
        Land();
        Tween.Stop(this);
        title?.Vanish();
        SelectedLocation = null;
        title = null;
        town.Veil.LookedAt = 0;
        Changed?.Invoke();
    }

    /// <summary>Keeps its node over the middle of a location, also while it fades.</summary>
    sealed class Hanging(Town town, Location location) : Component, ILayout
    {
        public void OnLayout() =>
            (Node.Scale, Node.Position) = (new(town.Camera.GetObjectsScale()), town.Land.ToWorld(Ground.OfCell(location.X, location.Y)));
    }
}
