using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shell;

/// <summary>
/// Brings the player to the town, from there to the board, and back. The scene always changes behind clouds or the suitcase, and
/// nothing can be touched until it has. Whatever goes wrong on the way, nobody is left behind a cover.
/// </summary>
/// <param name="town">Active while the town is shown.</param>
/// <param name="board">Active while a level is played: it begins when this wakes up.</param>
public sealed class Synchronizer(Node town, Node board, ITownFlight flight, Atlases atlases) : Component, ISynchronizer
{
    /// <summary>Seconds for which the first picture stands still, so that it can be seen.</summary>
    const float FirstLook = 0.7f;

    /// <summary>Before it is first seen, the town runs for two seconds of game time in a tenth of a real one.</summary>
    const float SettlingSpeed = 20, Settling = 0.1f;

    /// <summary>The new scene is drawn for a moment behind the closed suitcase: in game time, and on a restart in real time.</summary>
    const float BehindCase = 0.5f, BehindCaseOnRestart = 1;

    /// <summary>How far the first picture's bar is when the profile is asked for, and when it and the town's pictures are there.</summary>
    const float Begun = 0.1f, Loaded = 0.7f;

    /// <summary>What waits to be done to the profile on show, behind the next clouds.</summary>
    readonly Queue<Action<Action>> changes = [];

    SplashScreen? splash;
    bool isAsked, isUrgent;
    Func<IEnumerable<Wait>>? travels, next;

    /// <summary>What features draw in a way of their own. It is drawn once behind the first picture, so that its shaders are ready.</summary>
    public List<Action<Node>> Primed { get; } = [];

    /// <summary>Both covers are there from the first town on.</summary>
    public CloudsTransition? cloudsTransition { get; private set; }
    public CaseTransition? caseTransition { get; private set; }

    /// <summary>The profile is being fetched and the town is not ready.</summary>
    public bool IsSynchronizing { get; private set; }

    public bool IsInTown => town.IsActive;

    /// <summary>On the way between town and board.</summary>
    public bool IsSynchronizeStarted => travels != null;

    /// <summary>In the town, and neither on the way to it nor away from it.</summary>
    public bool StaysInTown => IsInTown && !IsSynchronizing && !IsSynchronizeStarted;

    /// <summary>The profile on show is synchronised; its town is loaded next.</summary>
    public event Action? ProfileReady;

    /// <summary>The town can be seen and touched. Raised at each arrival.</summary>
    public event Action<Arrival>? TownShown;

    /// <summary>The player goes to the board, or the town is about to be covered.</summary>
    public event Action? TownLeft;

    /// <summary>Behind the closed suitcase, where nothing moves: once when the old scene has gone, and again when the new one stands.</summary>
    public event Action? Covered;

    protected override void OnCreated() => Context.Current.Add<ISynchronizer>(Context.Current.Add(this));

    protected override void OnStarted()
    {
        splash = new SplashScreen(Scene, Primed);
        Scene.Routines.Start(this, Begin(), rescue: Synchronize);
    }

    /// <summary>What the town needs is read while the first picture is looked at.</summary>
    IEnumerable<Wait> Begin()
    {
        for (double end = Scene.Clock.Now + FirstLook; Scene.Clock.Now < end;)
        {
            _ = atlases.Town;
            yield return Wait.Frame;
        }
        Synchronize();
    }

    protected override void OnPaused(bool isPaused)
    {
        if (isPaused) Context.Current.Get<State>().Pause();
    }

    // To a town

    /// <summary>Fetches the profile on show and shows its town, once the board is left and no window is open.</summary>
    public void Synchronize()
    {
        if (isAsked) return;
        isAsked = true;
        Scene.Routines.Start(this, Fetch(), rescue: () =>
        {
            isAsked = isUrgent = IsSynchronizing = false;
            MessageBox.Show(MessageBox.Error.Unkown, Synchronize);
        });
    }

    /// <summary>Waits for no level or window: they end behind the clouds.</summary>
    public void SynchronizeFromMatchGame()
    {
        if (IsSynchronizing) return;
        isUrgent = true;
        Synchronize();
    }

    public void ShowFault(ServerFault fault) => MessageBox.Show((MessageBox.Error)fault, null);

    public void ShowRefusal(Exception refusal) => MessageBox.Show("attention_title", SavesFeature.Explain(refusal), "okey", null, citizenIcon: false);

    public void ShowSync(Action<Action> replace)
    {
        changes.Enqueue(replace);
        if (!board.IsActive) DialogsManager.DestroyAllWindows();
        Synchronize();
    }

    IEnumerable<Wait> Fetch()
    {
        yield return Wait.Until(() => isUrgent ? !IsSynchronizeStarted : !board.IsActive && !TouchLocker.Locked);
        IsSynchronizing = true;
        using (TouchLocker.Lock("synchronisation", fade: 0))
        {
            splash?.Progress = Begun;
            Log.Guard(TownLeft);
            if (cloudsTransition != null) yield return Wait.Answer(done => cloudsTransition.CloudsIn(done));
            town.IsActive = board.IsActive = false;
            if (isUrgent) DialogsManager.DestroyAllWindows();
            if (changes.Count == 0 && !State.Current.IsAlien) State.Player.Synchronized = false;
            while (changes.TryDequeue(out var change)) yield return Wait.Answer(change);
            yield return Wait.Answer(done => State.Current.Synchronize(Terms.Text("spark_vale"), done, part => ShowProgress(part)));
            Log.Guard(ProfileReady);

            yield return Wait.Until(() => ShowProgress(profile: 1) == 1);
            if (splash != null)
                foreach (float progress in Prepare())
                {
                    splash.Progress = progress;
                    yield return Wait.Frame;
                }

            SoundController.SwitchSoundEnvirounmentToTown();
            town.IsActive = true;
            if (splash != null)
            {
                using (Scene.Clock.HoldScale(SettlingSpeed, "settling")) yield return Wait.RealSeconds(Settling);
                splash.SelfDelete();
                splash = null;
            }
            yield return Wait.Answer(done => cloudsTransition!.CloudsOut(done));
        }
        isAsked = isUrgent = IsSynchronizing = false;
        Arrive(Arrival.Synchronized);
        Scene.Routines.Start(this, atlases.ReadAhead());
        if (changes.Count > 0) Synchronize();
    }

    /// <returns>How much of the profile and the town's pictures is there, from 0 to 1.</returns>
    float ShowProgress(float profile)
    {
        float part = Math.Min(profile, atlases.Town);
        if (splash != null) splash.Progress = Begun + (Loaded - Begun) * part;
        return part;
    }

    /// <summary>What is needed once for the whole run, a piece a frame. Returns how far the bar has come.</summary>
    IEnumerable<float> Prepare()
    {
        yield return Loaded;
        cloudsTransition ??= Make(Layer.Clouds, node => new CloudsTransition(node, flight));
        yield return 0.8f;
        caseTransition ??= Make(Layer.Case, node => new CaseTransition(node, flight));
        yield return 0.9f;
        yield return 1;
    }

    T Make<T>(Layer layer, Func<Node, T> make) where T : Transition
    {
        var node = Scene.Get(layer).Add(new Node(typeof(T).Name));
        return node.Add(make(node));
    }

    void Arrive(Arrival arrival)
    {
        Prefs.Settle();
        Log.Guard(TownShown, arrival);
    }

    // To the board and back

    /// <summary>The level that has been chosen begins behind the closed suitcase.</summary>
    public void SwitchToMatch3() => Travel(ToBoard);

    public void SwitchToTown() => Travel(ToTown);

    /// <summary>The same level anew.</summary>
    public void RestartMatchGame() => Travel(Again);

    /// <summary>A journey that is asked for during another one follows it.</summary>
    void Travel(Func<IEnumerable<Wait>> way)
    {
        if (IsSynchronizing || caseTransition == null || way == travels) return;
        if (travels != null) next = way;
        else Scene.Routines.Start(this, Locked(way), rescue: () =>
        {
            travels = next = null;
            (board.IsActive, town.IsActive) = (false, true);
            caseTransition.CaseHide(() => Arrive(Arrival.FromLevel));
            MessageBox.Show(MessageBox.Error.Unkown, null);
        });
    }

    IEnumerable<Wait> Locked(Func<IEnumerable<Wait>> way)
    {
        using var hold = TouchLocker.Lock("suitcase", fade: 0); // it may take over from a window, whose dusk would lie over the town
        for (travels = way; travels != null; (travels, next) = (next, null))
            yield return Wait.Run(travels());
    }

    IEnumerable<Wait> ToBoard()
    {
        Log.Guard(TownLeft);
        DialogsManager.DestroyAllWindows();
        yield return Wait.Answer(done => caseTransition!.CaseOpen(done));
        yield return Wait.Until(() => atlases.Board == 1);
        town.IsActive = false;
        yield return Wait.Frame; // each of the two is work enough for a frame
        yield return Wait.Run(Raise(board));
        yield return Wait.Seconds(BehindCase);
        SoundController.SwitchSoundEnvirounmentToMatch3();
        yield return Wait.Answer(done => caseTransition!.CaseShow(done));
    }

    IEnumerable<Wait> ToTown()
    {
        SoundController.SwitchSoundEnvirounmentToTown();
        yield return Wait.Answer(done => caseTransition!.CaseClose(done));
        board.IsActive = false;
        DialogsManager.DestroyAllWindows();
        yield return Wait.Frame; // as above
        yield return Wait.Run(Raise(town));
        yield return Wait.Seconds(BehindCase);
        yield return Wait.Answer(done => caseTransition!.CaseHide(done));
        Arrive(Arrival.FromLevel);
    }

    /// <summary>Behind the suitcase: one frame to begin in, and the next to be drawn for the first time. Together they would take too long.</summary>
    IEnumerable<Wait> Raise(Node stage)
    {
        Log.Guard(Covered);
        yield return Wait.Frame;
        stage.Alpha = 0;
        try
        {
            stage.IsActive = true;
            yield return Wait.Frame;
        }
        finally
        {
            stage.Alpha = 1;
        }
        yield return Wait.Frame;
        Log.Guard(Covered);
    }

    IEnumerable<Wait> Again()
    {
        SoundController.SwitchSoundEnvirounmentToMatch3();
        yield return Wait.Answer(done => caseTransition!.CaseRestartOpen(done));
        board.IsActive = false;
        board.IsActive = true;
        yield return Wait.RealSeconds(BehindCaseOnRestart);
        yield return Wait.Answer(done => caseTransition!.CaseRestartClose(done));
    }
}
