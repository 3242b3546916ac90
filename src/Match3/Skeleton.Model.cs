#pragma warning disable CS9113 // Each class moves into a file of its own when it is written, and this file goes with the last one.
namespace SparkVale.MatchGame;

public sealed class GeneratorController(GameControllerBase game)
{
    public void Regenerate() { }
    public void GenerateForOneStep(FallingStep step) { }
    public bool IsCellIsGeneratorCell(CellView cell) => false;
}

public sealed class PortalsController(GameControllerBase game)
{
    /// <summary>Carries what can go from an entry to its exit; true when something went.</summary>
    public bool CheckPortals(FallingStep step) => false;

    /// <summary>Where the entry in this cell leads; null without one.</summary>
    public CellView? GetExit(CellView cell) => null;
}

public sealed class RandomColorsController(GameControllerBase game)
{
    /// <summary>What a random colour, a colour or a bear, or a random element turns out to be, in the same place.</summary>
    public ElementDescription Resolve(ElementDescription description) => description;
}

public sealed class RandomElementController(GameControllerBase game);

public sealed class StarBonusController(GameControllerBase game)
{
    public bool IsLogicStateFull => false;
    public bool IsPlaceStarNearTarget => false;
    public void OffStarBonus() { }

    /// <summary>A super chip goes off.</summary>
    public void AddReward(int points) { }

    /// <summary>Turns what super chips have earned together into energy; its flight waits in the visual state, if there is one.</summary>
    public void CalculateReward(CellView cell, VisualState? state) { }

    /// <summary>Pays for stars and places them; their tasks are collected.</summary>
    public void PlaceStars(List<CellView> candidates) { }

    /// <summary>Places one that costs nothing.</summary>
    public void PlaceOnField(CellView cell) { }

    public List<CellView> FindVictimWithColorNear(bool isFindTargetColor, List<CellView> except) => [];
    public List<CellView> FindVictim(List<CellView> except) => [];
    public List<CellView> FindRemoveElement(Color color) => [];
}
