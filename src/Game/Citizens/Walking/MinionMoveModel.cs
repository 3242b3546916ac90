using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>What a citizen is seen to do.</summary>
public enum MoveState { InHouse, Travel, Work, Sleep, Talk }

/// <summary>On the screen: north is up, and the grid's columns grow to the north-east.</summary>
public enum MinionDirection { North, NorthEast, East, SouthEast, South, West, SouthWest, NorthWest }

/// <summary>Where a citizen is, where they want to go, and which steps of the grid they hold.</summary>
public sealed class MinionMoveModel
{
    readonly List<Cell> held = [];

    public CitizenTemplate Template { get; }
    public Walkways Ways { get; }

    /// <summary>At their feet, in points of the land. It stays active while they are at home.</summary>
    public Node Node { get; }

    /// <summary>Its node is inactive while they are out of sight in a house; signs hang over it.</summary>
    public Figure Sprite { get; }

    /// <summary>The step on which they stand.</summary>
    public Cell Minion { get; private set; }

    public Cell Target { get; set; }
    public MapObject? TargetObject { get; set; }

    /// <summary>The house at which they appeared: it is not their first target.</summary>
    public MapObject? HouseObject { get; set; }

    public MoveState State { get; set; } = MoveState.Sleep;
    public MinionDirection Direction { get; private set; }

    /// <summary>They are stepping through a door.</summary>
    public bool TouchLock { get; set; }

    /// <summary>They go into no house, and come out if they are in one.</summary>
    public bool LockGoHome { get; set; }

    /// <summary>Targets chosen since they last went through a door.</summary>
    public int NumberObjectsPassed { get; set; }

    /// <summary>How often in a row they have found no way.</summary>
    public int Setbacks { get; set; }

    /// <summary>The last passer-by before this one who has the same figure.</summary>
    public MinionMoveModel? LookAlike { get; set; }

    public bool IsShown => Sprite.Node.IsActive;

    /// <summary>In the town's plane.</summary>
    public Vector2 WorldPosition { get => Ground.ToWorld(Node.Position); set => Node.Position = Ground.OfWorld(value); }

    internal MinionMoveModel(CitizenTemplate template, Walkways ways, Node node)
    {
        Template = template;
        Ways = ways;
        Node = node;
        Sprite = node.Add(new Node("Figure") { IsActive = false }).Add(new Figure(template));
    }

    /// <summary>Where their feet are on a step, in the town's plane.</summary>
    public Vector2 PlaceOf(Cell step) => MapMinionNavigation.NavCell2WorldPosition(step.Row, step.Column) + Template.DeltaPosition;

    /// <summary>Shows them on a step, which is the only one that they hold from now on.</summary>
    public void StandOn(Cell step)
    {
        ReleaseSteps();
        Reserve(Minion = step);
        WorldPosition = PlaceOf(step);
        (Sprite.Node.IsActive, Sprite.Node.Alpha) = (true, 1);
    }

    /// <summary>Holds the step to which they are about to go.</summary>
    public void Reserve(Cell step)
    {
        held.Add(step);
        Ways.Navigation.Hold(step);
    }

    /// <summary>They hold only the step on which they stand, wherever between two they are.</summary>
    public void DropReservation()
    {
        ReleaseSteps();
        if (IsShown) Reserve(Minion);
    }

    /// <summary>Takes them out of sight, and out of everybody's way.</summary>
    public void Hide()
    {
        ReleaseSteps();
        Sprite.Node.IsActive = false;
    }

    void ReleaseSteps()
    {
        foreach (var step in held) Ways.Navigation.Release(step);
        held.Clear();
    }

    public void UpdateDirection(MinionDirection newDirection) => Direction = newDirection;

    /// <summary>Turns them as for a move by so many columns and rows.</summary>
    public void UpdateDirection(int deltaX, int deltaY) => Direction = (deltaX, deltaY) switch
    {
        ( > 0, > 0) => MinionDirection.North,
        ( > 0, 0) => MinionDirection.NorthEast,
        ( > 0, < 0) => MinionDirection.East,
        (0, < 0) => MinionDirection.SouthEast,
        ( < 0, < 0) => MinionDirection.South,
        ( < 0, > 0) => MinionDirection.West,
        ( < 0, 0) => MinionDirection.SouthWest,
        (0, > 0) => MinionDirection.NorthWest,
        _ => Direction,
    };

    /// <summary>Somebody with the same figure stands near the map object, or is on the way there.</summary>
    public bool WouldMeetLookAlike(MapObject thing)
    {
        const int Near = 24; // steps
        for (var other = LookAlike; other != null; other = other.LookAlike)
            if (IsNear(other.Minion) || IsNear(other.Target)) return true;
        return false;

        bool IsNear(Cell step) => Math.Abs(step.Row - thing.Y * 2) + Math.Abs(step.Column - thing.X * 2) < Near;
    }
}
