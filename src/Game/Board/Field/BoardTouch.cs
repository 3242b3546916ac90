using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>
/// The player's hand on the board. What lies under it answers at once; the rules hear of swipes and clicks. A super chip that is held
/// shows what it would hit.
/// </summary>
public sealed class BoardTouch : TouchArea, IFrame
{
    /// <summary>Seconds until a chip that is held shows what it would hit, and until that is looked at again.</summary>
    const float LongTap = 0.15f;

    /// <summary>A chip follows the hand this share of its way, and at most so many points.</summary>
    const float Following = 0.25f, MostFollowing = 12;

    readonly GameController game;
    readonly Func<CellView, Node?> find;
    CellView? held;
    Pointer? hand, over;
    ElementMove? pulled;
    float tapTimer;

    /// <param name="find">The thing that is seen in a cell.</param>
    public BoardTouch(GameController game, Func<CellView, Node?> find)
        : base(SKRect.Create(GameFieldController.Columns * Grid.Pitch, GameFieldController.Rows * Grid.Pitch))
    {
        (this.game, this.find) = (game, find);
        Pressed = Press;
        Released = Release;
        Dragged = Drag;
        DragEnded = Release;
        Clicked = Click;
        Entered = pointer => over = pointer;
        Left = _ => over = null;
        game.SwapElementsController.Swapping += TellWhatStarsWaitFor;
    }

    /// <summary>The cell under the pointer, while a click on it would do something.</summary>
    public CellView? Pointed => over is { IsPressed: false } && game.IsReady && Cell(over) is { IsHole: false } cell && Answers(cell) ? cell : null;

    bool Answers(CellView cell) =>
        game.BonusController.ActiveBonus?.CanTake(cell) ?? game.SelectElementController.IsCanSelect(cell);

    protected override void OnCreated() => Node.Add(new Hover(() => Pointed, find));

    public void OnFrame(float seconds)
    {
        if (held == null || HasMoved || game.MatchLogic.IsActive || (tapTimer -= seconds) > 0) return;
        game.SelectElementController.CreateSuperArea(held);
        tapTimer = LongTap;
    }

    /// <summary>The hand has begun to swipe: it doesn't ask what the chip would hit.</summary>
    bool HasMoved => pulled is { Pull: var pull } && pull != default;

    public override bool IsClickable(Pointer pointer) => Cell(pointer) is { IsHole: false } cell && Answers(cell);

    void Press(Pointer pointer)
    {
        if (held != null || Cell(pointer) is not { IsHole: false, Element.CanSelectable: true } cell) return; // a second finger only rests there
        held = cell;
        hand = pointer;
        tapTimer = LongTap;
        game.SelectElementController.ForceClear();
        game.SwapElementsController.SelectedCell = cell;
        game.Stage.Play(new(null, "Press") { View = cell.ElementView });
        pulled = find(cell)?.Get<ElementMove>();
    }

    void Drag(Pointer pointer)
    {
        if (pointer != hand) return;
        if (pulled != null) pulled.Pull = pointer.Total * Math.Min(Following, MostFollowing / Math.Max(1, pointer.Total.Length()));
        var at = pointer.On(Node);
        var (fromMiddle, way) = (at - Grid.Of(held!), at - Node.ToLocal(pointer.Position - pointer.Total));
        game.SwapElementsController.Drag(fromMiddle.X, -fromMiddle.Y, way.X, -way.Y);
        if (game.SwapElementsController.SelectedCell == null) LetGo(); // that was a swipe, or nothing can be moved now
    }

    void Release(Pointer pointer)
    {
        if (pointer != hand) return;
        LetGo();
        game.SelectElementController.ClearSuperArea(held!);
        game.SwapElementsController.SelectedCell = null;
        (held, hand) = (null, null);
    }

    void LetGo()
    {
        if (pulled != null) pulled.Pull = default;
        pulled = null;
    }

    void Click(Pointer pointer)
    {
        var clicked = Cell(pointer);
        if (clicked != Cell(pointer.Position - pointer.Total)) return; // the hand has slipped into the next cell
        if (clicked is { IsHole: false }) game.SwapElementsController.DetectClick(clicked);
        else game.SwapElementsController.CancelClick();
    }

    /// <summary>Who swaps a star with a super chip hopes for a great bang, and would think it broken: only the super chip goes off.</summary>
    static void TellWhatStarsWaitFor(CellView from, CellView to)
    {
        if ((from.Element, to.Element) is (GameElementBonusStar, GameElementSuper) or (GameElementSuper, GameElementBonusStar))
            AlertMessage.Show(Terms.Text("m3_star_waits"));
    }

    CellView? Cell(Pointer pointer) => Cell(pointer.Position);

    /// <param name="at">On the canvas.</param>
    CellView? Cell(Vector2 at)
    {
        var (row, column) = Grid.At(Node.ToLocal(at));
        return game.GameFieldController.GetCellView(row, column);
    }
}
