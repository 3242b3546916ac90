namespace SparkVale.MatchGame;

/// <summary>Lets full lamps throw their stars when the cascade is over, and then take the hits they have missed.</summary>
public sealed class LampsController(GameControllerBase game)
{
    /// <summary>How many stars each lamp throws.</summary>
    public int LightStarsCount { get; set; } = 1;

    public bool IsNeedFlySuns() => HasLamps && Lamps.Any(lamp => lamp.View.IsNeedFlySuns);
    public bool IsNeedUpgradeLamp() => HasLamps && Lamps.Any(lamp => lamp.View.IsNeedUpdate);

    public void FlySuns()
    {
        foreach (var (view, cell) in Lamps)
            if (view.IsNeedFlySuns) view.LightUpField(cell, Math.Max(1, LightStarsCount));
    }

    public void UpgradeLampLevels()
    {
        foreach (var (view, cell) in Lamps) view.TakeSavedHits(cell);
    }

    bool HasLamps => game.GameFieldControllerStats.GetCountFromStatistic(nameof(ElementType.Lamp)) > 0;

    IEnumerable<(GameElementLampView View, CellView Cell)> Lamps =>
        from cell in game.GameFieldController.Cells
        where cell.ElementView is GameElementLampView
        select ((GameElementLampView)cell.ElementView!, cell);
}
