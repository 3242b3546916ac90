using System.Diagnostics;
using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.Game.Ui;

namespace SparkVale.Game.DevTools;

/// <summary>The menus that a tester and a level's author get over a level, each in their <see cref="GameMode"/>.</summary>
public sealed class GameStatusController(Main game) : Component, IFrame
{
    const int Searches = 1000;

    /// <summary>The keys stand in the lower left corner, where the board never is.</summary>
    const float KeyX = 70, FirstLine = 596, LinesApart = 46, KeyWidth = 124;

    Node testerMenu = null!, editorMenu = null!;

    protected override void OnCreated()
    {
        testerMenu = Menu(nameof(testerMenu), ("Back", BackButtonOnClick), ("Reload", ReloadMatch3GameScene));
        editorMenu = Menu(nameof(editorMenu), ("Back", BackButtonOnClick), ("Reload", ReloadMatch3GameScene), ("Find match", FindMatch));
    }

    /// <summary>A level that is won keeps the win until the player has left it.</summary>
    public void OnFrame(float seconds)
    {
        bool isInLevel = game.Levels.Level is { Game.IsLevelWin: false } && game.Synchronizer is { IsSynchronizeStarted: false, IsSynchronizing: false };
        testerMenu.IsActive = isInLevel && GameStatus.IsInGameState(GameMode.TesterMode);
        editorMenu.IsActive = isInLevel && GameStatus.IsInGameState(GameMode.EditorMode);
    }

    /// <summary>Levels are chosen in town, so that is where both modes lead back to.</summary>
    public void BackButtonOnClick() => game.Levels.Level?.Game.OnBackToTownClick();

    /// <summary>The level begins anew, from its file as that is now.</summary>
    public void ReloadMatch3GameScene() => game.Synchronizer.RestartMatchGame();

    /// <summary>Times the search for a match over the whole board, and changes nothing.</summary>
    public void FindMatch()
    {
        if (game.Levels.Level is not { } level) return;
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Searches; i++) level.Game.Matcher.FindMatch();
        AlertMessage.Show($"{Searches} searches: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0} ms");
    }

    Node Menu(string name, params (string Name, Action Action)[] keys)
    {
        var menu = Node.Add(new Node(name) { IsActive = false });
        var edge = menu.Along(0, 1);
        foreach (var (i, key) in keys.Index()) edge.ToolKey(KeyX, FirstLine + i * LinesApart, KeyWidth, key.Name, key.Action, Tone.Grey);
        return menu;
    }
}
