using System.Diagnostics;
using SparkVale.Bench.Story;

namespace SparkVale.Bench;

/// <summary>Starts the real program with a finished town on a virtual screen, and looks at it as a player does. It needs Xvfb.</summary>
sealed class Start : Measurement
{
    internal static readonly string Program = Repository.Path("src/Desktop/bin/Release/net10.0/SparkVale");

    /// <summary>The pixel that tells of each sight, and the seconds in which it should be there.</summary>
    static readonly (string What, int X, int Y, Func<int, bool> IsThere, double Aim)[] sights =
    [
        ("the first picture", 20, 20, colour => colour != 0, 0.6),
        ("the town can be played", 1150, 604, colour => colour is 0xFFF1DE or 0xFFF2DF, 4), // the play key, however its mipmap is rounded
    ];

    public override string Name => "start";
    public override string About =>
        "a returning player's wait for the first picture and the town, on a virtual screen [HOW OFTEN]; PROGRAM names another one, as it is published";

    public override int Run(string[] arguments)
    {
        int times = Number(arguments, 0, 5);
        using var saved = new TempFolder();
        SavedGame.Write(saved.Path);
        using var screen = new VirtualScreen();
        Play(screen, saved); // the first start fills the system's caches
        var waits = Enumerable.Range(0, times).Select(_ => Play(screen, saved)).ToArray();
        for (int i = 0; i < sights.Length; i++)
        {
            double[] seconds = [.. waits.Select(wait => wait[i]).Order()];
            Console.WriteLine($"{sights[i].What,-24} median {seconds[times / 2]:0.00} s, from {seconds[0]:0.00} to {seconds[^1]:0.00}; " +
                $"the aim is {sights[i].Aim}");
        }
        return 0;
    }

    /// <summary>The seconds from the start to each sight.</summary>
    static double[] Play(VirtualScreen screen, TempFolder saved)
    {
        using var home = new TempFolder();
        home.WriteAll(TempFolder.ReadAll(saved.Path));
        while (screen.ColourAt(sights[0].X, sights[0].Y) != 0) Thread.Sleep(5); // the last run's window
        var clock = Stopwatch.StartNew();
        using var game = screen.Start(Environment.GetEnvironmentVariable("PROGRAM") ?? Program, [], ("SPARK_VALE_HOME", home.Path), ("SPARK_VALE_LOG", "off"), ("SDL_AUDIO_DRIVER", "dummy"));
        try
        {
            return Array.ConvertAll(sights, sight =>
            {
                for (; !sight.IsThere(screen.ColourAt(sight.X, sight.Y)); Thread.Sleep(5))
                    if (clock.Elapsed.TotalMinutes > 1) throw new TimeoutException($"Nobody sees {sight.What}");
                return clock.Elapsed.TotalSeconds;
            });
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
        }
    }
}
