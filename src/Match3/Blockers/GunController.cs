namespace SparkVale.MatchGame;

/// <summary>Turns the guns that turn, once a move, however many cascades end in it.</summary>
public sealed class GunController(GameControllerBase game)
{
    int lastRotateTurn;

    public void RotateGuns()
    {
        if (lastRotateTurn == game.CurrentTurn) return;
        lastRotateTurn = game.CurrentTurn;
        foreach (var cell in game.GameFieldController.Cells) (cell.ElementView as GameElementGunView)?.Rotate(cell);
    }
}
