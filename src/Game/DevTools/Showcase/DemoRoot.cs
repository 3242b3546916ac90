/*
 * Builds the showcase and holds what its effects share: the board, the field of items, the player
 * of motions and the random source. OnCreated sets up the board first, then the panel with its
 * buttons and slider, and applies the speed last, because that needs both the player and the
 * label. A button calls its effect directly; the effect reads cells from Field, plays through
 * motions and changes the grid in callbacks.
 */
using System.Globalization;
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;

namespace SparkVale.Game.DevTools;

/// <summary>
/// The showcase: a button for each effect of the board, played on a demo grid. It has a player of motions of its own, which runs at the
/// chosen speed while the game stands still, and whose callbacks end with the scene.
/// </summary>
public sealed partial class DemoRoot : Component
{
    /// <summary>At a higher speed the game shows no particles.</summary>
    const float Fastest = 4;

    /// <summary>
    /// The 21 buttons make columns of 11 and 10. The panel has room for two columns, so a 23rd
    /// button would land outside it.
    /// </summary>
    const int KeysInColumn = 11;
    const float KeyWidth = 196, FirstKey = 84, ColumnsApart = 202, SpeedLine = 618, TargetSize = 108;
    static readonly SKRect panel = new(816, 20, 1268, 700);

    /// <summary>Of the board on the canvas; the others are in the board's coordinates.</summary>
    static readonly Vector2 corner = new(170, -44), targetPlace = new(-88, 250), starPlace = new(-88, 470);

    /// <summary>
    /// Freshly seeded for each showcase, and shared with the field, so effects and refills draw
    /// from one sequence.
    /// </summary>
    readonly RandomSource random = new(Entropy.NewSeed());
    Motions motions = null!;
    Node board = null!, meter = null!;
    Node[] arrows = [];
    SpriteRndSelector target = null!;
    Label speedText = null!;

    public GameField Field { get; private set; } = null!;
    public string SpeedText => speedText.Text;

    /// <summary>
    /// The order here is the order on the panel, down the first column and then the second.
    /// </summary>
    public (string Name, Action Play)[] Buttons =>
    [
        ("1 Hint", InvokeShakeHintEffect), ("2 Fall", FallEffect),
        ("3.1 collapse and fly", InvokeCollapseAndFlyEffect), ("3.2 Destroy Effect", DestroyEffect),
        ("5. Collapse to superchip", SuperChipEffect), ("6. Destroy pod", DestroyPod), ("7. Open Chest", DestroyChest),
        ("8.1 Swap - One way", Invoke8SwapOneWayEffect), ("8.2 Swap - In Out", Invoke8SwapInOutEffect),
        ("Explosion Demo", ExplosionDemo),
        ("Explosion Small", Explosion4Effect), ("Explosion Medium", Explosion5Effect),
        ("Explosion Horizontal", ExplosionHorizontalEffect), ("Explosion Vertical", ExplosionVerticalEffect),
        ("Explosion  Big", ExplosionBigEffect), ("Explosion Extra Big", ExplosionExtraBigEffect),
        ("Fill Star", StarEffect), ("Explosion Star", StarEffect2), ("SuperStar", SuperStarEffect),
        ("Arrows", ArrowsEffect), ("Hammer", HammerEffect),
    ];

    protected override void OnCreated()
    {
        Dusk.Over(Node, 0);
        Node.Add(new Node("Backdrop")).Add(new Backdrop(Scenery.OrchardRow));
        BuildBoard();
        Node.Fill("ui/window", panel);
        // The whole-number division gives the column, 0 or 1, and so an x of 941 or 1143, which is
        // 101 to either side of the panel's middle.
        foreach (var (i, (name, play)) in Buttons.Index())
            Node.ToolKey(panel.MidX + (i / KeysInColumn - 0.5f) * ColumnsApart, FirstKey + i % KeysInColumn * ToolKit.KeyStep, KeyWidth, name, play);
        Node.Ink(Words.Plain("Speed"), panel.Left + 68, SpeedLine, size: 20, room: 70);
        speedText = Node.Ink("", panel.Right - 60, SpeedLine, size: 20, room: 60);
        // The slider works in parts of the highest speed: a speed of 1 stands at 0.25, and a part
        // of 0.5 gives 2.
        Node.Slider(panel.Left + 122, SpeedLine, width: 220, Main.timeScale / Fastest, part => ChangeGameSpeed(part * Fastest));
        Node.Ink(Words.Plain("The key 1 leads back to the game"), panel.MidX, SpeedLine + 36, size: 16, panel.Width, color: Kit.Heading);
        ChangeGameSpeed(Main.timeScale);
    }

    void BuildBoard()
    {
        var stage = Node.Add(new Node("Stage"));
        board = stage.Add(new Node("Board", corner.X, corner.Y));
        // The tray asks by row and column, the field by column and row, hence the swap.
        board.Add(new Tray((row, column) => GameField.IsValidPos(column, row)));
        board.Fill("ui/panel", SKRect.Create(targetPlace.X - TargetSize / 2, targetPlace.Y - TargetSize / 2, TargetSize, TargetSize));
        arrows = [.. Enumerable.Range(0, GameField.Size).Select(column => board.Put("catcher-bottom", Grid.X(column), Grid.Y(0)).Node)];
        meter = board.Add(new Node("Meter", starPlace.X, starPlace.Y) { Scale = new(1.4f) });
        // Without a start time the whole sum is null and the ring shows 0; a quarter of a second
        // after the start it shows 0.5. The motions are read only when the ring asks, as they are
        // created further down.
        meter.Add(new Ring(() => (float)((motions.Now - fillsSince) / FillTime ?? 0)));
        var layers = new MotionLayers().With(board.Add(new Node("Under")), "under");
        Field = new(board.Add(new Node("Items")), random);
        stage.Add(layers.With(board.Add(new Node("Over")), "over").With(board.Add(new Node("Top")), "top", "screen", "cover"));
        motions = stage.Add(new Motions(Motions.Book) { Sound = Motions.Sound });
        // The target shares the items' parent but is in no cell, so refills and searches pass it
        // by.
        target = Field.InstantiateObject(targetPlace).Get<SpriteRndSelector>()!;
        Field.Refill();
    }

    /// <summary>
    /// Changes only this player's speed, not the game's. The invariant culture keeps the decimal
    /// point, as in 1.50.
    /// </summary>
    public void ChangeGameSpeed(float speed) => (motions.OwnScale, speedText.Text) = (speed, speed.ToString("0.00", CultureInfo.InvariantCulture));
}
