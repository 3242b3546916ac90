namespace SparkVale.MatchGame;

/// <summary>One starting booster as the window with the goals leaves it.</summary>
/// <param name="BonusActivate">Taken along.</param>
public readonly record struct BonusSettings(Match3StartingBonusType Type, bool BonusActivate);

/// <summary>The starting boosters of this level. The player pays for them with the first move, not before.</summary>
public sealed class IntroductoryBonusesController(GameControllerBase game)
{
    BonusSettings[] settings = [];
    bool isPaid;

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

    /// <summary>Whether the player has one now: the shop may have brought some since the level began.</summary>
    public bool IsBonusLeft(Match3StartingBonusType type) => game.Player.GetStartingBonusCount(type) > 0;

    public void ClearingSelectedBonuses() => IsFirstBonusActive = IsSecondBonusActive = IsThirdBonusActive = false;

    /// <summary>Takes one of each chosen booster from the player, once in a level.</summary>
    public void SaveBonusSettings()
    {
        if (isPaid) return;
        isPaid = true;
        foreach (var bonus in settings)
            if (bonus.BonusActivate) game.Player.TakeStartingBonus(bonus.Type);
    }

    /// <summary>Whether the player has chosen it for this level; it may have come to the board already.</summary>
    public bool IsTaken(Match3StartingBonusType type) => Array.Exists(settings, bonus => bonus.Type == type && bonus.BonusActivate);
}
