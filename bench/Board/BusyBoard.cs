using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Bench.Board;

/// <summary>The busiest minute that a board can have, on the real screen: what a frame of it costs the main thread.</summary>
sealed class BusyBoard : Measurement
{
    const int Frames = 3600;

    /// <summary>Pairs of bonus stars that take the whole board, super chips from above, and goals that want nearly every chip.</summary>
    const string Level = """
        moves: 500
        goals: 3000 red, 3000 blue
        colours: red 4, blue 4, green, yellow
        drops: red 4, blue 4, green, yellow, ring 1, spark 1, big-h 1, star 1

        board:
          . . . . . . . . . . . .
          . * * . . o . . . * * .
          . . . . . . . . . . . .
          . o . . + . . H . . o .
          . . . * * . . * * . . .
          . o . . V . . @ . . o .
          . . . . . . . . . . . .
          . * * . . + . . . * * .
          . . . . . . . . . . . .
        """;

    public override string Name => "busy-board";
    public override string About => "a minute of cascades, pairs of bonus stars and a hundred flights on the real screen";

    public override int Run(string[] arguments)
    {
        using var played = new PlayedLevel(LevelText.Read(Level));
        played.Errors.Allow("Can't init this key"); // a generator may drop what no limit can name
        using var recording = new Recording();
        recording.Draw(played.Scene); // reads the atlases

        var (moving, drawing, whole) = (new double[Frames], new double[Frames], new double[Frames]);
        var garbage = new long[Frames];
        int turns = 0;
        for (int i = -Frames; i < Frames; i++) // the first minute only warms up
        {
            if (played.Game.IsReady && Move(played)) turns++;
            long before = GC.GetAllocatedBytesForCurrentThread();
            double start = ThreadTime.Milliseconds;
            played.Scene.Advance(PlayedLevel.Frame);
            double moved = ThreadTime.Milliseconds - start;
            recording.Draw(played.Scene);
            double all = ThreadTime.Milliseconds - start;
            if (i < 0) continue;
            moving[i] = moved;
            drawing[i] = all - moved;
            whole[i] = all;
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Console.WriteLine($"{turns} moves in two minutes");
        Print("moving", moving, "ms");
        Print("drawing", drawing, "ms");
        Print("a frame", whole, "ms");
        Print("garbage", Array.ConvertAll(garbage, bytes => bytes / 1024.0), "KB");
        return 0;
    }

    /// <summary>The loudest thing that can be done.</summary>
    static bool Move(PlayedLevel played)
    {
        var game = played.Game;
        var moves = game.PossibleMatchController.Moves();
        if (moves.Count == 0) return false;
        var (from, to) = moves.MaxBy(move => Loudness(move.From) + Loudness(move.To));
        played.Scene.Input.Click(played.Screen.Centre(from));
        played.Scene.Input.Click(played.Screen.Centre(to));
        return true;
    }

    static int Loudness(CellView cell) => cell.Element switch
    {
        GameElementBonusStar => 5,
        GameElementSuper => 2,
        _ => 0,
    };

    static void Print(string what, double[] figures, string unit)
    {
        Array.Sort(figures);
        Console.WriteLine($"{what,-10} median {figures[Frames / 2]:0.00}, average {figures.Average():0.00}, "
            + $"99 % under {figures[Frames * 99 / 100]:0.00}, most {figures[^1]:0.00} {unit}");
    }
}
