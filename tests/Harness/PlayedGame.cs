using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>The whole game, as the desktop runs it, with the clock, pointer and folder of a <see cref="PlayedScene"/>.</summary>
public partial class PlayedGame : PlayedScene
{
    /// <summary>The camera's zoom at which a player tends a map object.</summary>
    const float NearZoom = 2.5f;

    public Main Game { get; private set; } = null!;
    public LevelRoot Levels => Game.Levels;

    /// <summary>Every scene that calls for somebody writes this line.</summary>
    public PlayedGame() => Errors.Allow("Calling the disabled code");

    /// <summary>Made anew for each start.</summary>
    protected virtual IFeature[] Features =>
        [.. SparkVale.Game.Features.All().Where(feature => HasTutorials || feature is not Tutorials.TutorialsFeature)];

    /// <summary>Without them, as in most tests, all count as played and a new player begins in the sleeping town. Set it before a start.</summary>
    public bool HasTutorials { get; set; }

    public override LevelScreen? Screen => Levels.Level;

    /// <summary>The town is on show and takes clicks; no window is open, and nothing is held.</summary>
    public bool IsTownAtRest => Screen == null && !OpenHolds.Any() && TouchLocker.IsOpen && Game.Hud.IsShown && !DialogsManager.IsAnyWindowActive()
        && (!PrestigeRanksManager.IsRankUpDue || Tutorials.Tutorial.IsTutorialActive());

    /// <summary>A tutorial speaks or points at something.</summary>
    public bool IsBeingTaught => HasTutorials && Tutorials.TutorialOverlay.Instance is { Message.IsDisplaying: true } or { Arrow.IsRunning: true };

    /// <summary>The story has something to show before the next level: a dialog, a reward or a jigsaw.</summary>
    public bool IsStoryWaiting
    {
        get
        {
            Enter();
            return GameQuestsSingleton.Instance.QuestsManager is { IsMainGameComplete: false, CurrentQuest: not { State: QuestState.Started } };
        }
    }

    /// <summary>Starts for the first time, on a copy of a ready profile.</summary>
    public void Start(Profile profile)
    {
        profile.CopyTo(this);
        Start();
    }

    /// <summary>Launches on what the last run left, and waits until the town or a window takes clicks.</summary>
    public override void Start()
    {
        Launch();
        WaitUntil(() => TouchLocker.IsOpen ? Game.Hud.IsShown || IsBeingTaught : Clickables().Count > 0, () => "the game did not start");
    }

    /// <summary>Plays on the quick way until the levels before this one are won. A ready profile costs less, as tests share it.</summary>
    public void SkipToLevel(int number) => new PlayerBot(this).PlayUntil(() => State.Player.Level >= number && IsTownAtRest && !IsStoryWaiting);

    /// <summary>For a test that raises the prestige and wants no window for it: all ranks count as shown.</summary>
    public static void SkipRankUps() => State.Player.HighestPrestigeRank = PrestigeRanksManager.Instance.Config.GetRank(int.MaxValue);

    /// <summary>Closes the game as a player does, and starts it again.</summary>
    /// <param name="after">The time for which it stays closed.</param>
    public void Restart(TimeSpan after = default)
    {
        Quit();
        CutOff(after);
    }

    /// <summary>Closes the game as a player does. <see cref="PlayedScene.Launch"/> starts it again.</summary>
    public virtual void Quit()
    {
        Enter();
        Game.Quit();
    }

    /// <summary>Ends the game as a killed process ends, without a quit, and starts it again from what is on the disk.</summary>
    public void CutOff(TimeSpan after = default)
    {
        Wall += after;
        Start();
    }

    /// <summary>
    /// Clicks on a part of the map object that nothing covers, as soon as there is one, and returns the point. If none is in the
    /// window, the camera is put over it first, provided that the player could move the camera.
    /// </summary>
    public Vector2 ClickObject(MapObject mapObject)
    {
        Vector2? at = null;
        WaitUntil(() => (at = PointOn(mapObject) ?? BringIntoSight(mapObject)) != null, () => $"{mapObject} could not be clicked");
        Click(at!.Value);
        return at.Value;
    }

    /// <summary>A point at which a click reaches the map object now; null if it is covered or outside the window.</summary>
    public Vector2? PointOn(MapObject mapObject)
    {
        Enter();
        var town = Game.Town;
        if (!town.Touch.TakesClicks) return null;
        var (x, y) = mapObject.Move.Place;
        var foot = Ground.OfCell(x + (mapObject.Kind.Columns - 1) / 2f, y + (mapObject.Kind.Rows - 1) / 2f);
        for (float up = 0; up <= 240; up += 30)
            foreach (float aside in (ReadOnlySpan<float>)[0, -25, 25, -50, 50, -100, 100])
            {
                var at = town.Land.ToWorld(foot + new Vector2(aside, -up));
                if (Scene.View.Contains(at.X, at.Y) && Scene.Root.Touched(at) == town.Touch && town.Touch.ObjectAt(at) == mapObject) return at;
            }
        return null;
    }

    Vector2? BringIntoSight(MapObject mapObject)
    {
        var camera = Game.Town.Camera;
        if (!TouchLocker.IsOpen || !camera.PanEnabled || camera.IsZooming) return null;
        camera.Look(camera.PinchEnabled ? NearZoom : camera.GetPinch(), Map.Cell2WorldPosition(mapObject.X, mapObject.Y));
        Advance();
        return PointOn(mapObject);
    }

    protected override Scene Build(Ports ports)
    {
        Game = new Main(ports, Settings, Features);
        return Game.Scene;
    }

    protected override void Step(double seconds) => Game.Advance(seconds);
}
