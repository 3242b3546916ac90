/*
 * Turns the words of level texts into the game's enum values and element descriptions. The
 * dictionaries are lookup tables, matched exactly and with regard to case, while Element is the
 * parser: it takes a name from the Words it is given, tries the tables, and falls back to a switch
 * for names that need further words. All helpers read from that one cursor, so the order of reads
 * in the code is the order of words in the text. Element and With call each other, which lets
 * containers nest. Words left over stay unread for the caller.
 */
using SparkVale.MatchGame;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.Levels;

/// <summary>The words of level texts and what they mean.</summary>
static class Vocabulary
{
    /// <summary>
    /// Serves twice: a bare colour names a whole chip in Element, and TakeColor reads one as a
    /// property of something else. Element looks here first, so a key added here would hide the
    /// same word in the later tables and in the switch.
    /// </summary>
    public static readonly Dictionary<string, Color> Colors = new()
    {
        ["blue"] = Color.Blue,
        ["green"] = Color.Green,
        ["red"] = Color.Red,
        ["yellow"] = Color.Yellow,
        ["black"] = Color.Black,
        ["white"] = Color.White,
    };

    /// <summary>
    /// "spark", "ring" and "sphere" are keys of Rewards as well, with BonusType values there, so
    /// the table used for the lookup decides which is meant.
    /// </summary>
    public static readonly Dictionary<string, SuperElementType> SuperChips = new()
    {
        ["small-h"] = SuperElementType.SmallLightning_h,
        ["small-v"] = SuperElementType.SmallLightning_v,
        ["spark"] = SuperElementType.FireSpark,
        ["ring"] = SuperElementType.FireRing,
        ["big-h"] = SuperElementType.BigLightning_h,
        ["big-v"] = SuperElementType.BigLightning_v,
        ["sphere"] = SuperElementType.SphereOfFire,
    };

    /// <summary>Elements that need no more than their name.</summary>
    public static readonly Dictionary<string, ElementType> PlainElements = new()
    {
        ["chip"] = ElementType.RandomColor,
        ["stone"] = ElementType.Stone,
        ["granite"] = ElementType.Granite,
        ["diamond"] = ElementType.Diamond,
        ["lamp"] = ElementType.Lamp,
        ["weight"] = ElementType.Weight,
        ["bear"] = ElementType.Bear,
        ["ball"] = ElementType.CrystalBall,
        ["crowd"] = ElementType.Crowd,
        ["sand-bank"] = ElementType.SandBank,
        ["star"] = ElementType.StarBonus,
        ["balloon"] = ElementType.Balloon,
        ["chip-or-bear"] = ElementType.RandomColorAndBear,
        ["bag"] = ElementType.RandomElement,
        ["nothing"] = ElementType.Empty,
    };

    /// <summary>
    /// Goals stand apart from elements even where the words agree: "rock" and "box" have no level
    /// here, the goal is "pearl" but the element "pearls", and "carpet" and "sun" name no element
    /// at all.
    /// </summary>
    public static readonly Dictionary<string, TargetBase.Type> Goals = new()
    {
        ["carpet"] = TargetBase.Type.Carpet,
        ["box"] = TargetBase.Type.Box,
        ["stone"] = TargetBase.Type.Stone,
        ["rock"] = TargetBase.Type.MultilevelStone,
        ["weight"] = TargetBase.Type.Weight,
        ["sun"] = TargetBase.Type.LightStar,
        ["diamond"] = TargetBase.Type.Diamond,
        ["sand"] = TargetBase.Type.Sand,
        ["ball"] = TargetBase.Type.CrystalBall,
        ["pearl"] = TargetBase.Type.PearlBank,
        ["bear"] = TargetBase.Type.Bear,
        ["flower"] = TargetBase.Type.Flower,
        ["gift"] = TargetBase.Type.Gift,
        ["balloon"] = TargetBase.Type.Balloon,
    };

    /// <summary>
    /// Gun reads one of these straight after the word "gun"; any other word ends in an
    /// UnclearException that lists the four keys.
    /// </summary>
    public static readonly Dictionary<string, GunRotate> Directions = new()
    {
        ["north"] = GunRotate.North,
        ["south"] = GunRotate.South,
        ["east"] = GunRotate.East,
        ["west"] = GunRotate.West,
    };

    /// <summary>What matches may earn.</summary>
    public static readonly Dictionary<string, BonusType> Rewards = new()
    {
        ["small"] = BonusType.SmallLightning,
        ["ring"] = BonusType.FireRing,
        ["spark"] = BonusType.FireSpark,
        ["big"] = BonusType.BigLightning,
        ["sphere"] = BonusType.FireSphere,
    };

    /// <summary>
    /// The three "start-" words are keys of StartingBoosters too, under another enum, so a change
    /// to one of them has to be made in both tables to keep them in step.
    /// </summary>
    public static readonly Dictionary<string, BonusType> Boosters = new()
    {
        ["swap"] = BonusType.FirstLevelBonus,
        ["hammer"] = BonusType.SecondLevelBonus,
        ["start-lightnings"] = BonusType.FirstInroductoryBonus,
        ["start-star"] = BonusType.SecondIntroductoryBonus,
        ["start-blast"] = BonusType.ThirdIntroductoryBonus,
    };

    public static readonly Dictionary<string, Match3StartingBonusType> StartingBoosters = new()
    {
        ["start-lightnings"] = Match3StartingBonusType.Lightnings,
        ["start-star"] = Match3StartingBonusType.Star,
        ["start-blast"] = Match3StartingBonusType.ExplosionAndStar,
    };

    /// <summary>
    /// Words have their own sense here: "hammer" is BombBonus, though SecondLevelBonus in Boosters,
    /// and "moves" is the panel Steps, though in Element it begins a chip that carries moves.
    /// </summary>
    public static readonly Dictionary<string, TutorialGameStepElementHighlightedObjectType> Panels = new()
    {
        ["goals"] = TutorialGameStepElementHighlightedObjectType.Goal,
        ["swap"] = TutorialGameStepElementHighlightedObjectType.SwapBonus,
        ["hammer"] = TutorialGameStepElementHighlightedObjectType.BombBonus,
        ["star"] = TutorialGameStepElementHighlightedObjectType.Star,
        ["moves"] = TutorialGameStepElementHighlightedObjectType.Steps,
        ["points"] = TutorialGameStepElementHighlightedObjectType.Points,
    };

    public static readonly Dictionary<string, TutorialSingleArrowType> Sides = new()
    {
        ["above"] = TutorialSingleArrowType.Top,
        ["right"] = TutorialSingleArrowType.Right,
        ["below"] = TutorialSingleArrowType.Bottom,
        ["left"] = TutorialSingleArrowType.Left,
    };

    /// <summary>What the letters of a drawn board mean when the level does not say otherwise.</summary>
    public static readonly Dictionary<char, string> Letters = new()
    {
        ['.'] = "chip",
        ['_'] = "nothing",
        ['b'] = "blue",
        ['g'] = "green",
        ['r'] = "red",
        ['y'] = "yellow",
        ['k'] = "black",
        ['w'] = "white",
        ['h'] = "small-h",
        ['v'] = "small-v",
        ['H'] = "big-h",
        ['V'] = "big-v",
        ['o'] = "ring",
        ['+'] = "spark",
        ['@'] = "sphere",
        ['*'] = "star",
        ['s'] = "stone",
        ['n'] = "rock 1",
        ['m'] = "rock 2",
        ['M'] = "rock 3",
        ['x'] = "box 1",
        ['X'] = "box 2",
        ['%'] = "box 3",
        ['Q'] = "granite",
        ['D'] = "diamond",
        ['S'] = "sand",
        ['B'] = "sand-bank",
        ['L'] = "lamp",
        ['O'] = "weight",
        ['T'] = "bear",
        ['c'] = "ball",
        ['C'] = "crowd",
        ['?'] = "bag",
        ['/'] = "chip-or-bear",
    };

    /// <summary>An element in words: "red", "box 2 with red", "gun east blue 3 clockwise".</summary>
    public static ElementDescription Element(Words words)
    {
        // The name is consumed before any lookup and never put back. With "box 2 with red", this
        // takes "box", the switch reads 2, and With takes "with" and calls Element again for
        // "red". If no word is left, Take throws and says that an element is lacking.
        string name = words.Take("an element");
        if (Colors.TryGetValue(name, out var color)) return new() { m_type = ElementType.Color6, m_colour = color };
        if (SuperChips.TryGetValue(name, out var super)) return new() { m_type = ElementType.Super, m_SuperType = super };
        if (PlainElements.TryGetValue(name, out var plain)) return new() { m_type = plain };
        // Initialisers and arguments run as written, so "flower red 2" must give the colour before
        // the petals, and a container has read all its own words before With looks for "with". The
        // casts bind before the "- 1", so "rock 2" becomes StoneLevels value 1 and "moves 5"
        // becomes ChipMovesLevels value 4, whereas the numbers of boxes and flowers are cast
        // unshifted. A gift takes exactly five colours, and repeats are allowed.
        return name switch
        {
            "rock" => new() { m_type = ElementType.MultilevelStone, m_stoneLevel = (StoneLevels)words.Number("a level", 1, 3) - 1 },
            "flower" => new()
            {
                m_type = ElementType.Flower,
                m_colour = TakeColor(words),
                m_flowerLevel = (FLowerGrade)words.Number("a number of petals", 0, 3),
            },
            "moves" => new()
            {
                m_type = ElementType.ChipMoves,
                m_colour = TakeColor(words),
                m_levelChipMoves = (ChipMovesLevels)words.Number("a number of moves", 1, 5) - 1,
            },
            "bee" => new() { m_type = ElementType.Bee, m_colour = TakeColor(words) },
            "pearls" => new() { m_type = ElementType.PearlBank, m_pearlCount = words.Number("a number of pearls", 1, 100) },
            "gun" => new() { m_type = ElementType.Gun, m_gunDescription = Gun(words) },
            "gift" => new()
            {
                m_type = ElementType.Gift,
                m_giftDescription = new() { Colors = [.. Enumerable.Range(0, 5).Select(_ => TakeColor(words))] },
            },
            "box" => With(words, new() { m_type = ElementType.Box, m_BoxLevel = (BoxLevels)words.Number("a level", 1, 3) }),
            "sand" => With(words, new() { m_type = ElementType.Sand, m_sandType = SandType.Simple }),
            "sand-source" => new() { m_type = ElementType.Sand, m_sandType = SandType.Generative },
            "secret" => With(words, new() { m_type = ElementType.SecretsBox, m_containerColour = TakeColor(words) }),
            _ => throw new UnclearException($"\"{name}\" is no element"),
        };
    }

    /// <summary>
    /// Fails with an UnclearException that lists the known colours, or that says a colour is
    /// lacking when the line has ended.
    /// </summary>
    public static Color TakeColor(Words words) => words.Take("a colour", Colors);

    /// <summary>
    /// The order is fixed: direction, colour, charges, then an optional turn. "gun east blue 3
    /// clockwise" gives East, Blue, 3 and RotateClockwise. Without a turn word TryTake consumes
    /// nothing, the gun is Static, and whatever follows is left to the caller.
    /// </summary>
    static GunDescription Gun(Words words) => new()
    {
        Rotate = words.Take("a direction", Directions),
        TouchColor = TakeColor(words),
        ChargeCount = words.Number("a number of charges", 1, 99),
        Type = words.TryTake("clockwise") ? GunType.RotateClockwise : words.TryTake("anticlockwise") ? GunType.RotateAntiClockwise : GunType.Static,
    };

    /// <summary>
    /// The content is optional: if the next word is not "with", nothing is consumed and the
    /// container comes back as it was built.
    /// </summary>
    static ElementDescription With(Words words, ElementDescription container)
    {
        // The content is read by a full call of Element, so a later "with" belongs to the
        // innermost container: in "box 2 with sand with red" the chip goes into the sand, and the
        // sand into the box. Unclear content throws before the container is touched.
        if (words.TryTake("with")) ElementDescription.SetElementToContainer(Element(words), container);
        return container;
    }
}
