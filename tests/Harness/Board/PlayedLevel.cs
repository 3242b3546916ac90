using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Shops;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>A level on its real screen, without the town around it.</summary>
public sealed class PlayedLevel : PlayedScene
{
    public override LevelScreen Screen { get; }
    public GameController Game => Screen.Game;

    /// <param name="begins">Else it waits in the window with its goals.</param>
    public PlayedLevel(GameFieldDescription level, ulong seed = 1, bool begins = true, LoadMatch3Game? entry = null)
    {
        Start();
        BoardFeature.RegisterWindows();
        ShopsFeature.RegisterWindows(() => Game.LevelID);
        entry ??= new() { LevelPath = "test", Number = 1, Stars = 1, ShowExitToTownButton = true };
        Screen = new(Scene.Get(Layer.World).Add(new Node("Level")), entry, level, seed);
        if (!begins) return;
        Press("ui_play");
        WaitUntil(() => Game.IsReady && TouchLocker.IsOpen);
    }

    /// <summary>"c4" is the third column from the left, the fourth row from below.</summary>
    public CellView this[string place] => Game.GameFieldController.GetCellView(place[1] - '1', place[0] - 'a')!;

    public void Click(CellView cell) => Click(Screen.Centre(cell));
}
