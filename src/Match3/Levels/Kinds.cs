namespace SparkVale.MatchGame;

// Level files hold these as numbers, and statistics and goals know elements by these names: neither may change.

public enum ElementType
{
    Empty = 0, Color6 = 1, Stone = 2, Super = 3, Balloon = 4, Weight = 5, Lamp = 6, StarBonus = 7, Box = 8,
    /// <summary>Becomes a chip when the level is built.</summary>
    RandomColor = 9,
    Granite = 10, Ice = 11, Diamond = 12, Sand = 13, CrystalBall = 14, Gun = 15, PearlBank = 16, Bee = 17, Bear = 18,
    /// <summary>Becomes a chip or a bear when the level is built.</summary>
    RandomColorAndBear = 19,
    ChipMoves = 20, MultilevelStone = 21, Flower = 22, Gift = 23, SandBank = 24, SecretsBox = 25, Crowd = 26,
    /// <summary>Becomes an element out of the level's bag when the level is built.</summary>
    RandomElement = 27,
}

/// <summary>None matches nothing, not even itself.</summary>
public enum Color { None = 0, Blue = 1, Green = 2, Red = 3, Yellow = 4, Black = 5, White = 6 }

public enum SuperElementType
{
    None = 0, SmallLightning_h = 1, SmallLightning_v = 2, FireSpark = 3, FireRing = 4,
    BigLightning_h = 5, BigLightning_v = 6, SphereOfFire = 7, TwoStarBonus = 8,
}

public enum CellType { None = 0, Hole = 1, Fill = 2, Double = 3, DoubleCellCounter = 4 }

public enum BoxLevels { None = 0, Level1 = 1, Level2 = 2, Level3 = 3 }
public enum CarpetLevels { None = 0, Level1 = 1, Level2 = 2, Level3 = 3 }
public enum ChainLevels { None = 0, Level1 = 1, Level2 = 2, Level3 = 3 }
public enum IceLevels { Kill = 0, Level1 = 1, Level2 = 2 }
public enum GraniteLevels { Level_Kill = 0, Level1 = 1, Level2 = 2 }
public enum ChipMovesLevels { Level1 = 0, Level2 = 1, Level3 = 2, Level4 = 3, Level5 = 4 }
public enum StoneLevels { Level1 = 0, Level2 = 1, Level3 = 2 }
public enum FLowerGrade { StartGrade = 0, FirstGrade = 1, SecondGrade = 2, ThirdGrade = 3 }
public enum LampGrades { StartGrade = 0, FirstGrade = 1, SecondGrade = 2, ThirdGrade = 3 }
public enum DiamondLevels { None = 0, Level1 = 1, Level2 = 2, Level3 = 3, Level4 = 4 }
public enum CrowdLevels { Level_Kill = 0, Level_Destroy = 1, Level1 = 2 }
public enum CrystalBallType { None = 0, Colored = 1, Transparent = 2 }
public enum FenceType { None = 0, Destructible = 1, Indestructible = 2 }
public enum SandType { None = 0, Simple = 1, Generative = 2 }
public enum GunType { None = 0, Static = 1, RotateClockwise = 2, RotateAntiClockwise = 3 }

/// <summary>The direction in which a gun fires.</summary>
public enum GunRotate { None = 0, North = 1, South = 2, East = 3, West = 4 }

public enum LevelType { TurnsLimit = 0, None_OldTimer = 1 }
public enum Match3StartingBonusType { Lightnings = 0, Star = 1, ExplosionAndStar = 2 }

public enum TutorialGameStepElementHighlightedObjectType { Goal = 0, SwapBonus = 1, BombBonus = 2, Star = 3, Steps = 4, Points = 5, None = 6 }
public enum TutorialSingleArrowType { Top = 0, Right = 1, Bottom = 2, Left = 3 }
public enum HighlightedCellType { Active = 0, Blocked = 1 }

public static class BonusActivityModel
{
    /// <summary>What a level can switch on and off: rewards of matches, the star and its meter, boosters, points.</summary>
    public enum BonusType
    {
        SmallLightning = 0, FireRing = 1, FireSpark = 2, BigLightning = 3, FireSphere = 4, Star = 5,
        FirstLevelBonus = 21, SecondLevelBonus = 22,
        FirstInroductoryBonus = 31, SecondIntroductoryBonus = 32, ThirdIntroductoryBonus = 33,
        Points = 41,
    }
}
