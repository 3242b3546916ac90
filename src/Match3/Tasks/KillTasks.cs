namespace SparkVale.MatchGame;

/// <summary>An element bursts by itself, or is thrown away by the wave of a blast. A super chip has a blast of its own.</summary>
public sealed class KillGameElementTask(GameControllerBase game, GameElementBaseView view, CellView cell) : TaskBase(game)
{
    public GameElementBaseView GameElement => view;
    public CellView Cell => cell;

    string Preset => State == null || view is SuperElementView ? view.DestroyPreset : "DestroyObjectEffect-Wave";

    protected internal override void Run() => Show(new(this, Preset)
    {
        Sound = view.DestroySound,
        View = view,
        To = cell,
    });

    public override void OnDone(Cue cue)
    {
        game.Stage.Remove(view);
        OnTaskCompleted();
    }
}

/// <summary>A blocker shows what a hit has left of it.</summary>
public class DamageTask(GameControllerBase game, BoardView view, CellView cell, string preset, string? sound) : TaskBase(game)
{
    // Further hits may come before this one is seen.
    readonly Look look = view.Look;

    /// <summary>Nothing is left.</summary>
    public bool IsGone { get; init; }

    /// <summary>Whether the turn waits for it.</summary>
    public bool IsAwaited { get; init; } = true;

    /// <summary>What it has let out.</summary>
    public BoardView? Reveals { get; init; }

    /// <summary>The goals that count it.</summary>
    public string? TargetKey { get; init; }

    /// <summary>Which of its parts was hit.</summary>
    public int Part { get; init; }

    protected internal override void Settle()
    {
        if (TargetKey != null) game.TargetController.UpdateLogicStateTargets(TargetKey);
    }

    protected internal override void Run()
    {
        if (TargetKey != null) game.TargetController.UpdateViewStateTargets(TargetKey);
        if (!IsAwaited) OnTaskCompleted();
        Show(new(this, preset) { Sound = sound, View = view, Look = look, To = cell, Reveals = Reveals, Part = Part });
    }

    public override void OnDone(Cue cue)
    {
        if (IsGone) game.Stage.Remove(view);
        OnTaskCompleted();
    }
}

/// <summary>A lamp shows one grade after the other, however many hits come at once.</summary>
/// <param name="before">The lamp's last upgrade.</param>
public sealed class UpgradeLampTask(GameControllerBase game, GameElementLampView lamp, CellView cell, string preset, UpgradeLampTask? before)
    : DamageTask(game, lamp, cell, preset, "LampLevelUP")
{
    UpgradeLampTask? next;
    bool isDue;

    protected internal override void Run()
    {
        isDue = true;
        if (before is { isDue: true, IsTaskCompleted: false }) before.next = this;
        else base.Run();
        before = null;
    }

    public override void OnMark(Cue cue, Mark mark)
    {
        base.OnMark(cue, mark);
        StartNext();
    }

    public override void OnDone(Cue cue)
    {
        base.OnDone(cue);
        StartNext();
    }

    void StartNext()
    {
        if (!IsTaskCompleted || next is not { } waiting) return;
        next = null;
        waiting.Begin();
    }

    void Begin() => base.Run();
}

/// <summary>A sand bank melts into simple sand, or into nothing when the sand was hit before it came.</summary>
public sealed class KillSandBankTask(GameControllerBase game, GameElementSandBankView bank, CellView cell) : TaskBase(game)
{
    const string Sand = nameof(ElementType.Sand);

    GameElementBaseView? left;
    bool hasMelted;

    protected internal override void Settle()
    {
        if (bank.IsSandHit)
        {
            game.GameFieldControllerStats.AddDestroyStat(Sand);
            game.TargetController.UpdateLogicStateTargets(Sand);
        }
        else left = game.GameObjectsFactory.CreateSand(cell, covered: null);
        cell.ElementView = left;
    }

    protected internal override void Run() => Show(new(this, "SandBank.SandMelts") { Sound = "SandBank", View = bank, To = cell, Reveals = left });

    public override void OnMark(Cue cue, Mark mark)
    {
        Melt();
        base.OnMark(cue, mark);
    }

    public override void OnDone(Cue cue)
    {
        Melt();
        game.Stage.Remove(bank);
        OnTaskCompleted();
    }

    /// <summary>The glass is gone, and the sand with it if that was hit too.</summary>
    void Melt()
    {
        if (hasMelted) return;
        hasMelted = true;
        if (!bank.IsSandHit) return;
        game.TargetController.UpdateViewStateTargets(Sand);
        game.Stage.Play(new(null, "_sandKillExplosion") { Sound = "sand down", View = bank, To = cell });
    }
}

/// <summary>A gift bursts with all four of its cells.</summary>
public sealed class KillGiftTask(GameControllerBase game, IReadOnlyList<CellView> cells) : TaskBase(game)
{
    const string Gift = nameof(ElementType.Gift);

    readonly GameElementBaseView[] parts = [.. cells.Select(cell => cell.ElementView!)];

    protected internal override void Settle() => game.TargetController.UpdateLogicStateTargets(Gift);

    protected internal override void Run()
    {
        game.TargetController.UpdateViewStateTargets(Gift);
        Show(new(this, "_explosionGiftEffect") { View = parts[0], To = cells[0] });
    }

    public override void OnDone(Cue cue)
    {
        foreach (var part in parts) game.Stage.Remove(part);
        OnTaskCompleted();
    }
}

/// <summary>All of a crowd leave together.</summary>
public sealed class KillCrowdTask(GameControllerBase game, IReadOnlyList<CellView> cells) : TaskBase(game)
{
    readonly GameElementBaseView[] crowd = [.. cells.Select(cell => cell.ElementView!)];

    protected internal override void Settle()
    {
        foreach (var cell in cells) cell.ElementView = null;
    }

    protected internal override void Run() => Show(new(this, "Crowd.Destroy") { Sound = "bottomLine", Flying = crowd });

    public override void OnDone(Cue cue)
    {
        foreach (var view in crowd) game.Stage.Remove(view);
        OnTaskCompleted();
    }
}

/// <summary>Sand grows over a cell, and over the element in it.</summary>
public sealed class SpawnSandTask(GameControllerBase game, CellView cell, SandAnimationController.AnimationType type) : TaskBase(game)
{
    GameElementBaseView? sand;

    protected internal override void Settle() => cell.ElementView = sand = game.GameObjectsFactory.CreateSand(cell, cell.ElementView);

    protected internal override void Run() => Show(new(this, "_sandAnimations")
    {
        Sound = "sand spread",
        To = cell,
        Reveals = sand,
        Growth = type,
    });
}
