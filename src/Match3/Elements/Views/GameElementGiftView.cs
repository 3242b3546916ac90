namespace SparkVale.MatchGame;

/// <summary>
/// One of the four cells that a gift covers. The top left one has the picture and the five things; a match beside any of them takes a thing
/// of its colour off, and with the last one the gift explodes over the whole board.
/// </summary>
public sealed class GameElementGiftView(GameControllerBase game, GameElementGift model) : GameElementBaseView(game, model)
{
    readonly List<int> things = [.. Enumerable.Range(0, model.Gift.Colors!.Length)];
    int lastTouch;

    /// <summary>The colours of its things, in their order; fixed for the whole level.</summary>
    public IReadOnlyList<Color> Colors => model.Gift.Colors!;

    public bool IsMainCell => model.IsMainCell;

    /// <summary>Which things are still on it, one bit each.</summary>
    public override Look Look => new(Kind: things.Sum(thing => 1 << thing), Count: things.Count);

    public override void Touch(TouchParams touch)
    {
        var cells = new[] { model.Gift.TopLeftCell, model.Gift.TopRightCell, model.Gift.BottomLeftCell, model.Gift.BottomRightCell }
            .Select(place => game.GameFieldController.GetCellView(place!.Row, place.Column)!).ToArray();
        if (cells[0].ElementView is GameElementGiftView main) main.TakeOff(touch, cells);
    }

    void TakeOff(TouchParams touch, CellView[] cells)
    {
        // One match counts once, however many of the four cells it touches.
        if (touch.Id == lastTouch) return;
        lastTouch = touch.Id;
        int thing = things.FindIndex(thing => Colors[thing] == touch.Color);
        if (thing < 0) return;
        int part = things[thing];
        things.RemoveAt(thing);
        Show(new(cells[0], null), new DamageTask(game, this, cells[0], "Gift.OffItem", sound: null) { Part = part, IsAwaited = false });
        if (things.Count > 0) return;
        game.GameFieldControllerStats.AddDestroyStat("GiftExplosion");
        var blast = new Blast(game, cells[0]);
        blast.AddBoard();
        game.TaskManager.AddTask(new BlowUpSuperCellTask(game, blast.Cells, ExplosionEffectType.Gift));
        blast.Fire();
        game.TaskManager.AddTask(new KillGiftTask(game, cells));
        foreach (var cell in cells)
        {
            cell.ElementView = null;
            game.GameFieldControllerStats.DeleteFromStatistic(ElementModel.StatisticKey);
        }
    }
}
