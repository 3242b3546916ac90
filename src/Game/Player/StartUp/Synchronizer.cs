using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Player;

/// <summary>
/// Brings the player to the town, from there to the board, and back. The scene always changes behind clouds or the suitcase, and
/// nothing can be touched until it has.
/// </summary>
/// <param name="town">Active while the town is shown.</param>
/// <param name="board">Active while a level is played: it begins when this wakes up.</param>
public sealed class Synchronizer(Node town, Node board, ITownFlight flight, Atlases atlases) : Component
{
    /// <summary>Seconds for which the first picture stands still, so that it can be seen.</summary>
    const float FirstLook = 0.7f;

    /// <summary>The town has a moment to find its feet: in a tenth of a second two pass for it.</summary>
    const float SettlingSpeed = 20, Settling = 0.1f;

    /// <summary>The new scene is drawn for a moment behind the closed suitcase.</summary>
    const float BehindCase = 0.5f, BehindCaseOnRestart = 1;

    SplashScreen? splash;
    CloudsTransition clouds = null!;
    CaseTransition suitcase = null!;
    Func<IEnumerable<Wait>>? travels, next;

    /// <summary>The profile is being fetched and the town is not ready.</summary>
    public bool IsSynchronizing { get; private set; }

    /// <summary>On the way between town and board.</summary>
    public bool IsSynchronizeStarted => travels != null;

    /// <summary>Once more, as soon as this one is over.</summary>
    public bool SynchronizationRequired { get; set; }

    /// <summary>No cover is in the way.</summary>
    public bool IsAnimationStoped => clouds is not { IsRunning: true } && suitcase is not { IsRunning: true };

    /// <summary>The town can be seen and touched: told each time.</summary>
    public event Action? TownShown;

    /// <summary>The player goes to the board, or the town is about to be covered.</summary>
    public event Action? TownLeft;

    protected override void OnCreated()
    {
        splash = new SplashScreen(Scene);
        Scene.Routines.Start(this, Begin());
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

    /// <summary>Fetches the profile on show and shows its town, once the board is left and no window is open.</summary>
    public void Synchronize()
    {
        if (IsSynchronizing) return;
        IsSynchronizing = true;
        Scene.Routines.Start(this, Fetch());
    }

    IEnumerable<Wait> Fetch()
    {
        yield return Wait.Until(() => !board.IsActive && !TouchLocker.Locked);
        using (TouchLocker.Lock("synchronisation"))
        {
            SynchronizationRequired = false;
            TownLeft?.Invoke();
            if (splash != null) splash.Progress = 0.1f;
            else yield return Answer(clouds.CloudsIn);
            town.IsActive = false;
            yield return Answer(done => State.Current.Synchronize(Pieces.Term("spark_vale"), done));

            yield return Wait.Until(() =>
            {
                float ready = atlases.Town;
                if (splash != null) splash.Progress = 0.1f + 0.6f * ready;
                return ready == 1;
            });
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
                Scene.Clock.Scale = SettlingSpeed;
                yield return Wait.RealSeconds(Settling);
                Scene.Clock.Scale = Main.timeScale;
                splash.SelfDelete();
                splash = null;
            }
            yield return Answer(clouds.CloudsOut);
        }
        IsSynchronizing = false;
        TownShown?.Invoke();
        Scene.Routines.Start(this, atlases.ReadAhead());
        if (SynchronizationRequired) Synchronize();
    }

    /// <summary>What is needed once for the whole run, a piece a frame. Returns how far the bar has come.</summary>
    IEnumerable<float> Prepare()
    {
        yield return 0.7f;
        clouds = Make(Layer.Clouds, node => new CloudsTransition(node, flight));
        yield return 0.8f;
        suitcase = Make(Layer.Case, node => new CaseTransition(node, flight));
        yield return 0.9f;
        yield return 1;
    }

    T Make<T>(Layer layer, Func<Node, T> make) where T : Transition
    {
        var node = Scene.Get(layer).Add(new Node(typeof(T).Name));
        return node.Add(make(node));
    }

    /// <summary>The level that has been chosen begins behind the closed suitcase.</summary>
    public void SwitchToMatch3() => Travel(ToBoard);

    public void SwitchToTown() => Travel(ToTown);

    /// <summary>The same level anew.</summary>
    public void RestartMatchGame() => Travel(Again);

    /// <summary>Who asks for another way before the last one has quite ended is not forgotten.</summary>
    void Travel(Func<IEnumerable<Wait>> way)
    {
        if (IsSynchronizing || way == travels) return;
        if (travels != null) next = way;
        else Scene.Routines.Start(this, Locked(way));
    }

    IEnumerable<Wait> Locked(Func<IEnumerable<Wait>> way)
    {
        using var hold = TouchLocker.Lock("suitcase");
        try
        {
            for (travels = way; travels != null; (travels, next) = (next, null))
                foreach (var wait in travels()) yield return wait;
        }
        finally
        {
            travels = next = null;
        }
    }

    IEnumerable<Wait> ToBoard()
    {
        TownLeft?.Invoke();
        DialogsManager.DestroyAllWindows();
        yield return Answer(suitcase.CaseOpen);
        yield return Wait.Until(() => atlases.Board == 1);
        town.IsActive = false;
        board.IsActive = true;
        yield return Wait.Seconds(BehindCase);
        SoundController.SwitchSoundEnvirounmentToMatch3();
        yield return Answer(suitcase.CaseShow);
    }

    IEnumerable<Wait> ToTown()
    {
        SoundController.SwitchSoundEnvirounmentToTown();
        yield return Answer(suitcase.CaseClose);
        board.IsActive = false;
        town.IsActive = true;
        DialogsManager.DestroyAllWindows();
        yield return Wait.Seconds(BehindCase);
        yield return Answer(suitcase.CaseHide);
        TownShown?.Invoke();
    }

    IEnumerable<Wait> Again()
    {
        SoundController.SwitchSoundEnvirounmentToMatch3();
        yield return Answer(suitcase.CaseRestartOpen);
        board.IsActive = false;
        board.IsActive = true;
        yield return Wait.RealSeconds(BehindCaseOnRestart);
        yield return Answer(suitcase.CaseRestartClose);
    }

    static Wait Answer(Action<Action> operation)
    {
        bool hasCome = false;
        operation(() => hasCome = true);
        return Wait.Until(() => hasCome);
    }
}
