using System.Numerics;

namespace SparkVale.Game.Hud;

/// <summary>The places of the HUD, row by row. Within a row they stand in this order, and close up where one is missing.</summary>
public enum HudPlace
{
    Avatar, Lives, Coins, Dust, Stars, Prestige, Leaderboards,
    Home, ToDoList, Store, Puzzle,
    Settings, Mails, Achievements,

    /// <summary>Below the mail, for any number of buttons that come and go: events and offers.</summary>
    Dynamic,

    Quests,
}

/// <summary>A line of elements along an edge of the window.</summary>
/// <param name="Corner">The corner of the window that it keeps to, as for <see cref="Engine.Anchor"/>.</param>
/// <param name="Start">Where it begins on the canvas.</param>
/// <param name="Direction">In which it grows.</param>
/// <param name="WayOut">From an element's place to where it is out of sight.</param>
sealed record HudRow(Vector2 Corner, Vector2 Start, Vector2 Direction, Vector2 WayOut)
{
    public static readonly HudRow
        Top = new(Corner: new(0, 0), Start: new(18, 34), Direction: new(1, 0), WayOut: new(0, -136)),
        Left = new(Corner: new(0, 1), Start: new(48, 714), Direction: new(0, -1), WayOut: new(-170, 0)),
        Right = new(Corner: new(1, 0), Start: new(1232, 4), Direction: new(0, 1), WayOut: new(150, 0)),
        Play = new(Corner: new(1, 1), Start: new(1270, 622), Direction: new(-1, 0), WayOut: new(270, 0));

    public static readonly HudRow[] All = [Top, Left, Right, Play];

    public static HudRow Of(HudPlace place) => place switch
    {
        <= HudPlace.Leaderboards => Top,
        <= HudPlace.Puzzle => Left,
        <= HudPlace.Dynamic => Right,
        _ => Play,
    };

    /// <summary>The room that an element takes, around its node.</summary>
    public static Vector2 SizeOf(HudPlace place) => place switch
    {
        HudPlace.Avatar => new(150, 200),
        HudPlace.Lives => new(176, 68),
        HudPlace.Coins => new(196, 68),
        HudPlace.Dust => new(188, 68),
        HudPlace.Stars => new(142, 68),
        HudPlace.Prestige => new(270, 68),
        HudPlace.Home => new(170, 150),
        HudPlace.Quests => new(240, 170),
        _ => new(84, 84),
    };
}
