using SparkVale.Foundation;

namespace SparkVale.Game.Board;

public enum GameMode { None, TesterMode, EditorMode }

/// <summary>Whether a developer is trying levels. The mode is kept on this computer until the program is ended during a level.</summary>
public static class GameStatus
{
    const string Key = "game_run_mode";

    public static bool IsInGameState(GameMode mode) => Prefs.Platform.Get(Key, 0) == (int)mode;
    public static void SwitchToGameState(GameMode mode) => Prefs.Platform.Set(Key, (int)mode);
    public static void ClearGameStatus() => SwitchToGameState(GameMode.None);
}
