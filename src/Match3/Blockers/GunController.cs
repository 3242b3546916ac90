namespace SparkVale.MatchGame;

/// <summary>Turns the guns that turn, once a move, however many cascades end in it.</summary>
public sealed class GunController(GameControllerBase game)
{
    int lastRotateTurn;

    public void RotateGuns()
    {
        if (lastRotateTurn == game.CurrentTurn) return;
        lastRotateTurn = game.CurrentTurn;
        foreach (var cell in game.GameFieldController.Cells)
            for (var view = cell.ElementView; view != null; view = view.Inner) // ice does not hold them
                if (view is GameElementGunView gun) gun.Rotate(cell);
    }
}
