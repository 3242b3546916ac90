namespace SparkVale.MatchGame;

/// <summary>One starting booster as the window with the goals leaves it.</summary>
/// <param name="BonusQuantity">How many the player has left when the level is played.</param>
/// <param name="BonusActivate">Taken along.</param>
public readonly record struct BonusSettings(Match3StartingBonusType Type, int BonusQuantity, bool BonusActivate);

/// <summary>The starting boosters of this level. The player pays for them with the first move, not before.</summary>
public sealed class IntroductoryBonusesController(GameControllerBase game)
{
    BonusSettings[] settings = [];

    public Match3StartingBonusType MostEffectiveBonus { get; set; }

    public bool IsFirstBonusActive { get; private set; }
    public bool IsSecondBonusActive { get; private set; }
    public bool IsThirdBonusActive { get; private set; }
    public bool IsAnyBonusActive => IsFirstBonusActive || IsSecondBonusActive || IsThirdBonusActive;

    public void SetBonuses(params BonusSettings[] settings)
    {
        this.settings = settings;
        IsFirstBonusActive = IsTaken(Match3StartingBonusType.Lightnings);
        IsSecondBonusActive = IsTaken(Match3StartingBonusType.Star);
        IsThirdBonusActive = IsTaken(Match3StartingBonusType.ExplosionAndStar);
    }

    public bool IsBonusLeft(Match3StartingBonusType type) => Array.Exists(settings, bonus => bonus.Type == type && bonus.BonusQuantity > 0);

    public void ClearingSelectedBonuses() => IsFirstBonusActive = IsSecondBonusActive = IsThirdBonusActive = false;

    public void SaveBonusSettings()
    {
        foreach (var bonus in settings) game.Player.SetStartingBonusCount(bonus.Type, bonus.BonusQuantity);
    }

    /// <summary>Whether the player has chosen it for this level; it may have come to the board already.</summary>
    public bool IsTaken(Match3StartingBonusType type) => Array.Exists(settings, bonus => bonus.Type == type && bonus.BonusActivate);
}
