using System.Diagnostics;

namespace SparkVale.Bench;

/// <summary>Starts the real program on a virtual screen and looks at it as a player does. It needs Xvfb, xdotool and ImageMagick.</summary>
sealed class Start : Measurement
{
    static readonly (string What, int X, int Y, string Colour)[] sights =
    [
        ("the first picture", 20, 20, ""),
        ("the town can be played", 1150, 604, "FFF1DE"), // the play key
        ("from its key to the goals", 480, 480, "FDEED4"), // their window
    ];

    public override string Name => "start";
    public override string About => "the wait for the first picture, the town and a level, on a virtual screen [HOW OFTEN]";

    public override int Run(string[] arguments)
    {
        int times = arguments.Length > 0 ? int.Parse(arguments[0]) : 3;
        string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;
        using var screen = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1280x720x24") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Environment.SetEnvironmentVariable("DISPLAY", ":" + screen.StandardOutput.ReadLine());
        Environment.SetEnvironmentVariable("SPARK_VALE_HOME", home);

        Play(); // the first start is not measured
        var waits = Enumerable.Range(0, times).Select(_ => Play()).ToArray();
        for (int i = 0; i < sights.Length; i++)
            Console.WriteLine($"{sights[i].What,-26} {waits.Min(wait => wait[i].Clock):0.00} s at best, {waits.Min(wait => wait[i].Own):0.00} s of them the main thread's own work");
        screen.Kill();
        Directory.Delete(home, recursive: true);
        return 0;
    }

    /// <summary>What passed until each sight, by the clock and in the main thread.</summary>
    static (double Clock, double Own)[] Play()
    {
        string program = Path.Combine(AppContext.BaseDirectory, "../../../../src/Desktop/bin/Release/net10.0/SparkVale");
        long start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(program) { RedirectStandardError = true })!;
        double own = 0;
        var waits = new (double, double)[sights.Length];
        for (int i = 0; i < sights.Length; i++)
        {
            while (!Shows(sights[i].X, sights[i].Y, sights[i].Colour))
            {
                if (Stopwatch.GetElapsedTime(start).TotalMinutes > 1) throw new TimeoutException($"Nobody sees {sights[i].What}");
                if (i == 2) Ask("xdotool", $"mousemove {sights[1].X} {sights[1].Y} click 1");
            }
            double now = MainThread(game);
            waits[i] = (Stopwatch.GetElapsedTime(start).TotalSeconds, now - own);
            if (i == 1) (start, own) = (Stopwatch.GetTimestamp(), now);
        }
        game.Kill();
        game.WaitForExit();
        return waits;
    }

    /// <param name="colour">Empty for any that is not black.</param>
    static bool Shows(int x, int y, string colour) =>
        Ask("import", $"-window root -crop 1x1+{x}+{y} -depth 8 txt:-").Split('#')[^1] is var seen && (colour == "" ? seen[..6] != "000000" : seen[..6] == colour);

    static string Ask(string program, string arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        return process.StandardOutput.ReadToEnd();
    }

    /// <summary>Seconds on a processor.</summary>
    static double MainThread(Process process)
    {
        string[] figures = File.ReadAllText($"/proc/{process.Id}/task/{process.Id}/stat").Split(") ")[1].Split(' ');
        return (int.Parse(figures[11]) + int.Parse(figures[12])) / 100.0;
    }
}
