using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Quests;

/// <summary>Carries a popup for a place in town. It keeps nothing itself: the popup hangs on the place's post, and goes with it.</summary>
public abstract class Marker(SignPost post, Vector2 position)
{
    /// <summary>From the middle of a map object's ground up to where house and popup are both in view, in the town's plane.</summary>
    protected static readonly Vector2 Roof = new(0, 1.3f);

    /// <inheritdoc cref="IQuestObject.GetCellPosition"/>
    public Vector2 GetCellPosition() => position;

    protected T Popup<T>() where T : PopupTouch, new() => post.Signs.OfType<T>().FirstOrDefault() ?? post.Hang(new T());
}

/// <summary>A map object that stands for a quest.</summary>
public sealed class MapObjectQuest(Town town, MapObject building) : Marker(building.Huds, building.Middle + Roof), IQuestObject
{
    public PopupQuestTouch PopupQuestTouchInstance => Popup<PopupQuestTouch>();
    public Node ObjectTransform => town.Things.NodeOf(building);
}

/// <summary>A location under the haze, which stands for the quest that opens it.</summary>
public sealed class DarknessPartQuest(Town town, Location part) : Marker(town.Signs.Over(part), Map.Cell2WorldPosition(part.X, part.Y)), IQuestObject
{
    public PopupQuestTouch PopupQuestTouchInstance => Popup<PopupQuestTouch>();

    public Node ObjectTransform =>
        town.Land.Find(part.DesignName) ?? town.Land.Add(new Node(part.DesignName) { Position = Ground.OfCell(part.X, part.Y) });
}

/// <summary>The building at which a complete jigsaw is dug.</summary>
public sealed class MapObjectPuzzle(MapObject building) : Marker(building.Huds, building.Middle + Roof)
{
    public PopupPuzzleTouch PopupPuzzleTouchInstance => Popup<PopupPuzzleTouch>();

    public void SetPopupPuzzleLayer(int layer) => PopupPuzzleTouchInstance.Layer = layer;

    /// <summary>Arms the popup. It shows as soon as no scene plays.</summary>
    public void PreparePuzzleTouchActivation(Action callback)
    {
        PopupPuzzleTouchInstance.SetCallback(callback);
        PopupPuzzleTouchInstance.Show();
    }

    /// <inheritdoc cref="PopupTouch.Disarm"/>
    public void SetupPuzzleCallback() => PopupPuzzleTouchInstance.Disarm();
}
