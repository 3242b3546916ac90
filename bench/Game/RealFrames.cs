using System.Diagnostics;
using System.Runtime;
using SparkVale.Desktop;
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Board;

namespace SparkVale.Bench;

/// <summary>
/// The game in its real window, drawn by Skia's GPU back end. A frame is the main thread's time from the input to the end of Skia's flush,
/// or the time for which the collector has stopped the program meanwhile, if that is longer.
/// Without a display it opens a virtual one, on which Mesa leaves out the filling of pixels.
/// </summary>
sealed class RealFrames : Measurement
{
    /// <summary>Milliseconds under which 99 of 100 frames should stay.</summary>
    const int Aim = 2;

    public override string Name => "frames";
    public override string About => "the main thread's time for each frame in the real window, in town and on the board [LEVELS] [new] [hasty]";

    public override int Run(string[] arguments)
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") == null) return RunOnVirtualScreen(arguments);
        NativeHeap.GiveBackLargeBlocks(); // as the program does
        using var screen = new Screen("Spark Vale: frames");
        var rehearsal = Task.Run(Rehearsal.Run); // as the program does
        using var tour = new Timed(screen) { IsHasty = arguments.Contains("hasty") };
        tour.OwnPorts = ports => ports with { LoadAtlas = screen.Pictures.Load, UnloadAtlas = screen.Pictures.Unload };
        if (!arguments.Contains("new")) BringFinishedTown(tour);
        tour.Play(Number(arguments, 0, 3));
        rehearsal.Wait();

        foreach (var leg in tour.Frames.GroupBy(frame => frame.Leg))
        {
            double[] times = [.. leg.Select(frame => frame.Whole).Order()];
            Console.WriteLine($"{leg.Key,-13}{times.Length,6} frames, median {times[times.Length / 2]:0.00} ms, " +
                $"99 % under {times[times.Length * 99 / 100]:0.00}, longest {times[^1]:0.0}, {times.Count(time => time > 33)} over 33");
            var slow = leg.Where(frame => frame.Whole > Aim).ToLookup(frame => frame.Cause);
            Console.WriteLine($"{"",19} over {Aim} ms, by main cause: {string.Join(", ", slow.Select(cause => $"{cause.Key} {cause.Count()}"))}");
        }
        Console.WriteLine("The longest after the start:");
        foreach (var frame in tour.Frames.Where(frame => frame.Leg != "start").OrderByDescending(frame => frame.Whole).Take(10))
            Console.WriteLine($"  {frame.Leg,-13} at {frame.At,6:0.00} s: {frame.Whole,5:0.0} ms, {frame.Step,5:0.0} before drawing; {frame.Cause}");
        Console.WriteLine($"{Environment.WorkingSet / 1e6:0} MB resident at the end, {Process.GetCurrentProcess().PeakWorkingSet64 / 1e6:0} at most");
        return 0;
    }

    /// <summary>It is played in another process, as this one must meet the game's code for the first time.</summary>
    static void BringFinishedTown(Tour tour)
    {
        using var player = Process.Start(Environment.ProcessPath!, ["saved-game", tour.Home.Path]);
        player.WaitForExit();
        (tour.Wall, tour.HasTutorials) = (DateTime.UtcNow, true);
    }

    /// <summary>
    /// In a process of its own, as the driver reads the environment that a process began with. It runs on the program's own libraries,
    /// which are compiled ahead; the bench's copies would be compiled in the middle of the frames.
    /// </summary>
    int RunOnVirtualScreen(string[] arguments)
    {
        string copy = Path.Combine(AppContext.BaseDirectory, "../frames");
        if (Directory.Exists(copy)) Directory.Delete(copy, recursive: true);
        Directory.CreateDirectory(copy);
        string program = Path.GetDirectoryName(Start.Program)!;
        foreach (var entry in new DirectoryInfo(AppContext.BaseDirectory).GetFileSystemInfos())
        {
            string own = Path.Combine(program, entry.Name), place = Path.Combine(copy, entry.Name);
            if (entry is DirectoryInfo) Directory.CreateSymbolicLink(place, entry.FullName);
            else File.Copy(File.Exists(own) ? own : entry.FullName, place);
        }
        using var screen = new VirtualScreen();
        using var bench = screen.Start(Path.Combine(copy, "Bench"), [Name, .. arguments], ("GALLIUM_NOOP", "true"));
        bench.WaitForExit();
        return bench.ExitCode;
    }

    /// <param name="Step">Milliseconds before drawing.</param>
    /// <param name="Pause">Milliseconds for which the collector has stopped the program.</param>
    /// <param name="Methods">How many were compiled on the main thread.</param>
    readonly record struct TimedFrame(string Leg, double At, double Step, double Pause, double Whole, long Methods)
    {
        public string Cause => Pause > Whole / 2 ? "collector" : Methods > 0 ? "compiler" : Step > Whole / 2 ? "step" : "drawing";
    }

    sealed class Timed(Screen screen) : Tour
    {
        readonly FramePacer pacer = new();

        public List<TimedFrame> Frames { get; } = [];

        protected override Scene Build(Ports ports)
        {
            var scene = base.Build(ports);
            Session.RehearseWith(Game); // as the program does
            Session.TidyUpWith(Game);
            return scene;
        }

        /// <summary>The window draws all there is. A second drawing would bring the game garbage that no player has.</summary>
        protected override void DrawNowhere()
        {
        }

        protected override void Step(double seconds)
        {
            var (methods, pauses) = (JitInfo.GetCompiledMethodCount(currentThread: true), GC.GetTotalPauseDuration());
            double start = ThreadTime.Milliseconds;
            screen.Window.Read(Scene);
            base.Step(seconds);
            double stepped = ThreadTime.Milliseconds;
            screen.Draw(Scene.Draw);
            double drawn = ThreadTime.Milliseconds, pause = (GC.GetTotalPauseDuration() - pauses).TotalMilliseconds;
            Frames.Add(new(Leg, Scene.Clock.Now, stepped - start, pause, Math.Max(drawn - start, pause),
                JitInfo.GetCompiledMethodCount(currentThread: true) - methods));
            screen.Window.Swap();
            pacer.Wait(1 / Frame); // pictures are read on other threads, in real time
        }
    }
}
