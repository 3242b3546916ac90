using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Board;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;

namespace SparkVale.Desktop;

/// <summary>One run of the program: takes the player's folder, opens the window, plays until it is closed, and says why if it cannot.</summary>
sealed class Session : IDisposable
{
    const int Failed = 1;

    /// <summary>Bytes: three times what the dress rehearsal usually leaves behind.</summary>
    const long RehearsalGarbage = 64 << 20;

    static readonly string data = AppContext.BaseDirectory, termsFolder = Path.Combine(data, "terms");

    /// <summary>What must lie beside the program.</summary>
    static readonly string[] libraries = ["SDL3", "libSkiaSharp", "libHarfBuzzSharp"],
        folders = ["atlas", "content", "fonts", "motion", "sound", "terms"];

    readonly string home = FindHome();
    readonly Terms terms = new(termsFolder);
    readonly Log log = new();
    readonly LogFile logFile = new();

    /// <summary>Held to the very end, so that no other game begins while this one still writes.</summary>
    IDisposable? folderLock;

    /// <summary>The system ends the program, as when the player logs out: nobody is there to be asked anything.</summary>
    volatile bool isTerminated;

    static string FindHome() => Environment.GetEnvironmentVariable("SPARK_VALE_HOME") is { Length: > 0 } chosen ? chosen
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "SparkVale");

    public void Run()
    {
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal => signal.Cancel = isTerminated = true);

        FindParts();

        // The player's choices count from the first picture or message on, when there is no game yet.
        var files = new Folder(home);
        Context.Current = new Context();
        Context.Current.Add<IFiles>(files);
        terms.Language = Window.Language;
        terms.Language = DeviceSettings.Language;
        Take(files);
        log.Written += logFile.Write;

        using var screen = new Screen(terms.Translate("spark_vale"), DeviceSettings.WindowPlace);
        _ = Task.Run(Rehearsal.Run); // if it fails, the game only begins more slowly
        var window = screen.Window;
        window.IsFullScreen = DeviceSettings.IsFullScreen;
        SplashScreen.Fetch(screen.Pictures, terms); // while the window manager finds the size
        window.Settle(); // else the first picture stands in a corner, as long as the game is made
        terms.Changed += () => window.Title = terms.Translate("spark_vale");
        screen.Show(painter => SplashScreen.Draw(painter, terms, window.View)); // making the game takes longer
        foreach (string atlas in TownMap.Town.EarlyAtlases) screen.Pictures.Load(atlas); // read meanwhile

        var sound = new SoundPlayer(Path.Combine(data, "sound"), TimeProvider.System);
        var notifier = new Notifier(window);
        var settings = GameSettings.Read(Environment.GetEnvironmentVariable);
        logFile.IsWhole = settings.Developer != null;
        var ports = new Ports(files, terms, log, () => DateTime.UtcNow)
        {
            Analytics = settings.Developer != null ? new AnalyticsFiles(files, () => DateTime.UtcNow) : new NoAnalytics(),
            Sound = sound,
            LoadAtlas = screen.Pictures.Load,
            UnloadAtlas = screen.Pictures.Unload,
            Desktop = window,
            Notifications = notifier,
            Purchases = new FreeStore(),
            Adverts = new Posters(),
            UrlOpener = new UrlOpener(),
            Device = new(YearClass.get()),
        };
        var game = new Main(ports, settings);
        RehearseWith(game);
        TidyUpWith(game);
        // The fault may pass, and a new game would hide the old one. Nothing is written before the first frame.
        if (Prefs.GameStateCondition == StoreCondition.Unreadable)
            throw new StartFailure("failure_unreadable_save", "No copy of the profile can be read");

        bool isOrderly = false;
        try
        {
            Play(game, screen, sound, notifier);
            isOrderly = !isTerminated;
        }
        finally
        {
            // Also after an error: what was earned is saved.
            KeepPlace(window);
            game.Quit(isOrderly);
        }
        while (!Prefs.Settle(Folder.UsualPatience) && !isTerminated)
        {
            end.Dispose(); // a box must not hold up the system
            if (!AskToTryAgain(BoxTerms)) break;
        }
    }

    /// <summary>Once the town is seen, so that the start loses nothing. If it fails, the first level only begins less smoothly.</summary>
    internal static void RehearseWith(Main game)
    {
        game.Town.Loaded += Collect;
        game.Synchronizer.TownShown += Begin;

        // What the start has left goes while its picture stands still. Then the collector rests until the rehearsal is over: it would stop
        // the town again and again, as what it meets is still in use.
        void Collect()
        {
            game.Town.Loaded -= Collect;
            GC.Collect(1); // what has outlived only one collection, as the whole town would have, is gone through again in the next
            GC.TryStartNoGCRegion(RehearsalGarbage);
        }

        void Begin(Arrival arrival)
        {
            game.Synchronizer.TownShown -= Begin;
            var files = Context.Current.Get<IFiles>();
            _ = Task.Factory.StartNew(() =>
            {
                Thread.CurrentThread.Priority = ThreadPriority.BelowNormal;
                try
                {
                    DressRehearsal.Run(Prefs.CopyGameState(files), () => DateTime.UtcNow);
                }
                finally
                {
                    if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
                }
            }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        }
    }

    /// <summary>Else the collector would meet all that a new board or town is made of in the middle of play, and hold up a frame.</summary>
    internal static void TidyUpWith(Main game)
    {
        // Old things are moved closer together only when memory runs short: that takes twice as long as throwing the dead ones away.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        game.Synchronizer.Covered += static () => GC.Collect(1, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>Without some, the game would begin all the same, and show no letters or fail on another thread.</summary>
    static void FindParts()
    {
        foreach (string library in libraries) NativeLibrary.Load(library, typeof(Session).Assembly, searchPath: null);
        foreach (string folder in folders)
            if (!Directory.Exists(Path.Combine(data, folder))) throw new DirectoryNotFoundException($"There is no folder \"{folder}\" beside the program");
    }

    void Take(Folder files)
    {
        try { folderLock = files.TryLock() ?? throw new StartFailure("failure_second_game", "Another process holds the folder's lock"); }
        catch (Exception error) when (Folder.IsRefusal(error)) { throw new StartFailure("failure_folder", error.Message); }
        logFile.Open(home);
    }

    void Play(Main game, Screen screen, SoundPlayer sound, Notifier notifier)
    {
        var window = screen.Window;
        var pacer = new FramePacer();
        using var speaker = new Speaker(sound);
        window.Minimized += isMinimized =>
        {
            if (isMinimized) speaker.Close();
        };
        window.Placed += () => KeepPlace(window); // Windows may end the program without a word when the player logs out
        long last = Stopwatch.GetTimestamp();
        window.Dragged += ShowNext;
        game.Scene.View = window.View; // the first frame is laid out before it is shown
        while (GoesOn(game, window))
        {
            if (window.IsMinimized)
            {
                // The time that passes meanwhile counts afterwards.
                Window.Wait();
                notifier.ShowDue();
                Prefs.SaveChanged();
                continue;
            }
            ShowNext();
            speaker.Open(); // some devices take their time: the first picture does not wait for them
            pacer.Wait(Main.TargetFrameRate ?? window.RefreshRate);
        }

        void ShowNext()
        {
            long now = Stopwatch.GetTimestamp();
            game.Advance(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            screen.Show(game.Scene);
        }
    }

    static void KeepPlace(Window window) => (DeviceSettings.IsFullScreen, DeviceSettings.WindowPlace) = (window.IsFullScreen, window.Place);

    /// <summary>Who closes the window in the middle of a level is asked first. Nobody is when the system ends the program.</summary>
    bool GoesOn(Main game, Window window)
    {
        if (isTerminated) return false;
        if (window.Read(game.Scene)) return true;
        if (window.IsLost) isTerminated = true;
        if (isTerminated || game.MayClose()) return false;
        window.BringBack();
        return true;
    }

    /// <summary>English, where the system's box cannot write the player's language.</summary>
    Terms BoxTerms => SystemBox.HasAllLetters ? terms : new(termsFolder);

    static bool AskToTryAgain(Terms words) => SystemBox.Ask(
        words.Translate("spark_vale"), words.Translate(SavesFeature.Explain(Prefs.Refusal)), words.Translate("save_try_again"), words.Translate("save_quit_anyway"));

    /// <summary>Tells the player in one sentence why the program ends, and writes the details to the log.</summary>
    /// <returns>The exit code.</returns>
    public int Fail(Exception error)
    {
        logFile.WriteFailure(error);
        Console.Error.WriteLine(Explain(error, terms).Sentence);
        var (title, sentence) = Explain(error, BoxTerms);
        if (!isTerminated) SystemBox.Tell(title, sentence);
        return Failed;
    }

    (string Title, string Sentence) Explain(Exception error, Terms words)
    {
        try
        {
            return (words.Translate("spark_vale"), error is StartFailure known ? words.Translate(known.Term, Path.GetFullPath(home))
                : words.Translate(LacksFile(error) ? "failure_missing_files" : "failure_unexpected", logFile.Place));
        }
        catch (Exception missing) when (Folder.IsRefusal(missing))
        {
            return ("Spark Vale", $"Some files of Spark Vale are missing: please unpack it once more. The details are in {logFile.Place}");
        }
    }

    /// <summary>As when the program was unpacked by half, or a virus scanner has taken a library away.</summary>
    static bool LacksFile(Exception error) =>
        error.GetBaseException() is DllNotFoundException or FileNotFoundException or DirectoryNotFoundException;

    public void Dispose()
    {
        logFile.Dispose();
        folderLock?.Dispose();
    }
}

/// <summary>A reason not to start that the player can do something about.</summary>
/// <param name="term">The sentence for the player; it may name the player's folder.</param>
sealed class StartFailure(string term, string details) : Exception(details)
{
    public string Term => term;
}
