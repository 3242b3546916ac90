namespace SparkVale.MatchGame;

/// <summary>
/// A wave runs over cells in which hits wait to be seen, and lets each cell play one of them. What it has missed at its end plays then,
/// so no cell waits for good.
/// </summary>
/// <param name="cells">The middle first.</param>
public abstract class WaveTask(GameControllerBase game, IReadOnlyList<CellView> cells) : TaskBase(game)
{
    readonly bool[] isReached = new bool[cells.Count];

    protected IReadOnlyList<CellView> Cells => cells;

    public override void OnMark(Cue cue, Mark mark)
    {
        if (mark.Kind == MarkKind.Cell) Reach(mark.Index);
    }

    public override void OnDone(Cue cue)
    {
        for (int i = 0; i < isReached.Length; i++) Reach(i);
        OnTaskCompleted();
    }

    void Reach(int cell)
    {
        if (isReached[cell]) return;
        isReached[cell] = true;
        cells[cell].TasksInVisual();
        cells[cell].PlayVisualStates(isOneByOne: true);
    }
}

public enum ExplosionEffectType { Small, Medium, Big, ExtraBig, Horizontal, Vertical, GunRight, GunLeft, GunTop, GunBottom, Gift }

/// <summary>The explosion of a super chip, a gun or a gift.</summary>
public class BlowUpSuperCellTask(GameControllerBase game, IReadOnlyList<CellView> cells, ExplosionEffectType type) : WaveTask(game, cells)
{
    static readonly (string Preset, string Sound)[] effects =
    [
        ("ExplosionEffect-Small", "ExplosionSuperSF4"),
        ("ExplosionEffect-Medium", "ExplosionSuperSF5"),
        ("ExplosionEffect-Big", "ExplosionSuperSF6"),
        ("ExplosionEffect-ExtraBig", "ExplosionSuperSF7"),
        ("ExplosionEffect-Horizontal", "ExplosionSuperSF5HV"),
        ("ExplosionEffect-Vertical", "ExplosionSuperSF5HV"),
        ("ExplosionGunEffect-Right", "frog"),
        ("ExplosionGunEffect-Left", "frog"),
        ("ExplosionGunEffect-Top", "frog"),
        ("ExplosionGunEffect-Bottom", "frog"),
        ("ExplosionEffect-Gift", "ExplosionSuperSF7"),
    ];

    /// <summary>The cells that light up.</summary>
    public IReadOnlyList<CellView> Lit { get; init; } = [];

    /// <summary>Whoever fires and is still there afterwards.</summary>
    protected virtual BoardView? Shooter => null;

    protected internal override void Run() => Show(new(this, effects[(int)type].Preset)
    {
        Sound = effects[(int)type].Sound,
        View = Shooter,
        Look = Shooter?.Look,
        To = Cells[0],
        Cells = Cells,
        Lit = Lit,
    });
}

/// <summary>A gun has left its cell to fire, and is back when the shot is seen.</summary>
public sealed class ShootGunTask(GameControllerBase game, GameElementGunView gun, IReadOnlyList<CellView> cells, GunRotate direction)
    : BlowUpSuperCellTask(game, cells, direction switch
    {
        GunRotate.North => ExplosionEffectType.GunTop,
        GunRotate.South => ExplosionEffectType.GunBottom,
        GunRotate.East => ExplosionEffectType.GunRight,
        _ => ExplosionEffectType.GunLeft,
    })
{
    protected override BoardView Shooter => gun;

    protected internal override void Settle() => Cells[0].ElementView = gun;
}

/// <summary>Two bonus stars meet halfway, become one and take the whole board.</summary>
public sealed class CombineAndBlowUpTwoBonusStarsTask(
    GameControllerBase game, CellView from, GameElementBaseView fromStar, GameElementBaseView toStar, IReadOnlyList<CellView> cells)
    : WaveTask(game, cells)
{
    protected internal override void Run() => Show(new(this, "SuperStarEffect")
    {
        Sound = "ExplosionTwoBonusStars",
        From = from,
        To = Cells[0],
        Flying = [fromStar, toStar],
        Cells = Cells,
    });

    public override void OnDone(Cue cue)
    {
        base.OnDone(cue);
        game.Stage.Remove(fromStar);
        game.Stage.Remove(toStar);
    }
}

/// <summary>A bonus star leaves its meter and lands in a cell; what stood there is hit when it lands.</summary>
/// <param name="isSuspended">It waits until the meter has filled again after the star before it.</param>
public sealed class PlaceStarBonusTask(GameControllerBase game, GameElementBaseView star, CellView cell, bool isSuspended) : WaveTask(game, [cell])
{
    /// <summary>The meter fills for the star that comes next.</summary>
    public const string Filling = "OnFullFillAction";

    const float MostSeconds = 2;

    bool hasLeft;

    protected internal override void Run()
    {
        if (!isSuspended) Fly();
    }

    /// <summary>The star before it has left.</summary>
    public void WaitForMeter() => Show(new(this, Filling) { Seconds = MostSeconds });

    public override void OnDone(Cue cue)
    {
        if (cue.Preset == Filling) Fly();
        else base.OnDone(cue);
    }

    void Fly()
    {
        if (hasLeft) return;
        hasLeft = true;
        Show(new(this, "FlyBonusEffect-Star")
        {
            Sound = "DestroyElementStar",
            View = star,
            To = cell,
            Reveals = star,
            Cells = Cells,
        });
        game.StarBonusController.OnStartFly();
    }
}
