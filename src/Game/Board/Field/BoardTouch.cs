using System.Numerics;
using SparkVale.Engine;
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

    readonly GameController game;
    CellView? held;
    float tapTimer;

    public BoardTouch(GameController game) : base(SKRect.Create(GameFieldController.Columns * Grid.Pitch, GameFieldController.Rows * Grid.Pitch))
    {
        this.game = game;
        Pressed = Press;
        Released = _ => Release();
        Dragged = Drag;
        DragEnded = _ => Release();
        Clicked = Click;
    }

    public void OnFrame(float seconds)
    {
        if (held == null || game.MatchLogic.IsActive || (tapTimer -= seconds) > 0) return;
        game.SelectElementController.CreateSuperArea(held);
        tapTimer = LongTap;
    }

    void Press(Pointer pointer)
    {
        if (Cell(pointer) is not { IsHole: false, Element.CanSelectable: true } cell) return;
        (held, tapTimer) = (cell, LongTap);
        game.SelectElementController.ClearSuperArea();
        game.SwapElementsController.Press(cell);
        game.Stage.Play(new(null, "Press") { View = cell.ElementView });
    }

    void Drag(Pointer pointer)
    {
        var way = pointer.Total / Node.World.M11;
        game.SwapElementsController.Drag(way.X, -way.Y);
    }

    void Release()
    {
        if (held == null) return;
        held = null;
        game.SelectElementController.ClearSuperArea();
        game.SwapElementsController.Release();
    }

    void Click(Pointer pointer)
    {
        if (Cell(pointer) is { IsHole: false } cell) game.SwapElementsController.DetectClick(cell);
        else game.SwapElementsController.CancelClick();
    }

    CellView? Cell(Pointer pointer)
    {
        var (row, column) = Grid.At(pointer.On(Node));
        return game.GameFieldController.GetCellView(row, column);
    }
}
