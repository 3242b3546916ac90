namespace SparkVale.MatchGame;

/// <summary>Lets full lamps throw their stars when the cascade is over, and then take the hits they have missed.</summary>
public sealed class LampsController(GameControllerBase game)
{
    readonly List<GameElementLampView> cellsWithLamps = [];

    /// <summary>How many stars each lamp throws.</summary>
    public int LightStarsCount { get; set; } = 1;

    /// <summary>They act in the order in which they have come.</summary>
    public void AddLamp(GameElementLampView lamp) => cellsWithLamps.Add(lamp);

    public bool IsNeedFlySuns() => cellsWithLamps.Exists(lamp => lamp.IsNeedFlySuns);
    public bool IsNeedUpgradeLamp() => cellsWithLamps.Exists(lamp => lamp.IsNeedUpdate);

    public void FlySuns()
    {
        foreach (var lamp in cellsWithLamps)
            if (lamp.IsNeedFlySuns) lamp.LightUpField(game.GameFieldController.FindCell(lamp)!, Math.Max(1, LightStarsCount));
    }

    public void UpgradeLampLevels()
    {
        foreach (var lamp in cellsWithLamps)
            if (lamp.IsNeedUpdate) lamp.TakeSavedHits(game.GameFieldController.FindCell(lamp)!);
    }
}
