using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shell;

/// <summary>Which atlases are needed when. Reading them holds nobody up: they are asked for in each frame until they are there.</summary>
/// <param name="load">Begins to load an atlas, and says whether it can be drawn from.</param>
/// <param name="town">Those that the town of a profile shows first.</param>
public sealed class Atlases(Func<string, bool> load, Func<GameState, IEnumerable<string>> town)
{
    static readonly string[] board = ["board", "effects", "board-blue", "board-green", "board-red", "board-yellow", "board-black", "board-white"];

    /// <summary>How much of what the town shows is there, from 0 to 1.</summary>
    public float Town => Part(["interface", .. town(State.Current)]);

    public float Board => Part(board);

    /// <summary>Reads what comes after the town while the player looks at it, one atlas after the other.</summary>
    public IEnumerable<Wait> ReadAhead()
    {
        foreach (string atlas in (string[])["suitcase", .. Ui.LentAtlases.Kept, .. board, "icons"]) yield return Wait.Until(() => load(atlas));
    }

    float Part(string[] atlases)
    {
        int ready = 0;
        foreach (string atlas in atlases) if (load(atlas)) ready++;
        return ready / (float)atlases.Length;
    }
}
