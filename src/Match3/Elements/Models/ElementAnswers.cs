/*
 * Keeps one shared, unchanging row per element kind: a set of yes/no flags and two bit sets of the
 * kinds it may change places with. GameElementBase picks its row by type on construction and
 * answers the rules' questions from it, and models whose state matters override some of those
 * answers. The rows are built once, by Describe, from the kind sets that stand before them.
 */
using static SparkVale.MatchGame.ElementTraits;
using static SparkVale.MatchGame.ElementType;

namespace SparkVale.MatchGame;

/// <summary>Yes to one of the questions of <see cref="GameElementBase"/>.</summary>
[Flags]
enum ElementTraits
{
    None = 0,
    Dies = 1 << 0,
    DropsDown = 1 << 1,
    Selectable = 1 << 2,
    Shuffled = 1 << 3,
    EntersPortal = 1 << 4,
    LetsHitsThrough = 1 << 5,
    TouchesOthers = 1 << 6,
    Touchable = 1 << 7,
    TakesHammer = 1 << 8,
    TakesSun = 1 << 9,
    TakesStar = 1 << 10,
    Rises = 1 << 11,
    EntersExit = 1 << 12,

    /// <summary>Stands where it was put.</summary>
    Fixed = TouchesOthers | Touchable | TakesHammer,

    /// <summary>Can be moved and falls.</summary>
    Loose = Fixed | DropsDown | Selectable | EntersPortal,
}

/// <summary>What is true of a kind of element at any time, and with which kinds it may change places.</summary>
sealed class ElementAnswers(ElementTraits traits, ulong swapsWith = 0, ulong swapsWithViaBonus = 0)
{
    /// <summary>
    /// Static fields are set in the order they stand and Describe reads these sets, so they must
    /// stay above the table; below it, the rows would be built from zeros.
    /// </summary>
    static readonly ulong
        swappable = Kinds(Color6, Stone, Super, Balloon, Weight, StarBonus, ChipMoves, MultilevelStone, Flower),
        moved = swappable | Kinds(CrystalBall, SandBank, SecretsBox),
        movedOrEmpty = moved | Kinds(Empty),
        viaBonusWithBox = Kinds(Color6, Stone, Super, StarBonus, Box, MultilevelStone),
        viaBonus = viaBonusWithBox | Kinds(ChipMoves, Flower);

    /// <summary>
    /// Lists the exceptions: a kind not named here, Ice for one, counts as fit.
    /// </summary>
    static readonly ulong neverInPossibleMatch = Kinds(Empty, Lamp, Box, Granite, Diamond, Sand, Gun, PearlBank, Flower, Gift, Crowd);

    /// <summary>
    /// A row is found by its kind's number, which works only while ElementType runs from 0 without
    /// gaps.
    /// </summary>
    static readonly ElementAnswers[] all = [.. Enum.GetValues<ElementType>().Select(Describe)];

    public static ElementAnswers Of(ElementType type) => all[(int)type];
    public static bool FitsPossibleMatch(ElementType type) => (neverInPossibleMatch & Kinds(type)) == 0;

    /// <summary>
    /// One shared bit is enough, so ask for a single flag: Has(Loose) would be true even of a Fixed
    /// kind.
    /// </summary>
    public bool Has(ElementTraits trait) => (traits & trait) != 0;
    /// <summary>
    /// Reads this side's set alone: a crystal ball accepts a balloon, but a balloon does not accept
    /// a crystal ball.
    /// </summary>
    public bool SwapsWith(ElementType other) => (swapsWith & Kinds(other)) != 0;
    public bool SwapsWithViaBonus(ElementType other) => (swapsWithViaBonus & Kinds(other)) != 0;

    /// <summary>
    /// A new kind needs an arm here, or building the table throws. An omitted set is 0, so Bear can
    /// be selected but dragged onto nothing, while ~0ul lets SecretsBox change places with every
    /// kind through the bonus.
    /// </summary>
    static ElementAnswers Describe(ElementType type) => type switch
    {
        Color6 => new(Loose | Dies | Shuffled | TakesSun | TakesStar, movedOrEmpty, viaBonus),
        Stone => new(Loose | Dies | TakesStar, moved, viaBonus),
        Super => new(Loose | Dies | Shuffled, movedOrEmpty, viaBonus),
        Balloon => new(TouchesOthers | Touchable | Selectable | LetsHitsThrough | Rises | EntersExit, swappable),
        Weight => new(Loose | LetsHitsThrough, swappable | Kinds(SandBank)),
        StarBonus => new(Loose | LetsHitsThrough, moved, viaBonus),
        Box => new(Fixed, 0, viaBonusWithBox),
        Lamp or Granite or Diamond or Sand or Gun or PearlBank => new(Fixed),
        Ice => new(DropsDown | EntersPortal | TakesHammer),
        CrystalBall => new(Loose | LetsHitsThrough | EntersExit, movedOrEmpty),
        Bee => new(Loose | Shuffled | TakesSun | EntersExit,
            Kinds(Empty, Color6, Stone, Super, StarBonus, CrystalBall, Bee, ChipMoves, MultilevelStone, Flower)),
        Bear => new(Loose | LetsHitsThrough),
        ChipMoves => new(Loose | Dies | Shuffled | TakesSun | Rises, movedOrEmpty),
        MultilevelStone => new(Loose | Dies, moved, viaBonus),
        Flower => new(Dies | DropsDown | Selectable | EntersPortal | LetsHitsThrough | TakesHammer | Rises | EntersExit, movedOrEmpty, viaBonus),
        Gift => new(TouchesOthers | Touchable),
        SandBank => new(Loose | Dies | LetsHitsThrough | Rises | EntersExit, moved & ~Kinds(SandBank)),
        SecretsBox => new((Loose | Shuffled | LetsHitsThrough | TakesSun | Rises | EntersExit) & ~Touchable, movedOrEmpty, ~0ul),
        Crowd => new(Dies | Touchable | TakesHammer),
        Empty or RandomColor or RandomColorAndBear or RandomElement => new(TouchesOthers | Touchable), // none of them stands on a board
    };

    static ulong Kinds(params ReadOnlySpan<ElementType> types)
    {
        // Bit n stands for kind number n: numbers 1 and 3 give 10. Numbers must stay below 64,
        // since a larger shift wraps round onto another kind's bit.
        ulong set = 0;
        foreach (var type in types) set |= 1ul << (int)type;
        return set;
    }
}
