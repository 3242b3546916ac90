namespace SparkVale.MatchGame;

/// <summary>
/// The texts under which elements are counted, goals ask for them and generators limit them: "Stone", "Color6_Blue", "Box_Level1".
/// They are asked for at every hit, so each exists once.
/// </summary>
public static class GameFieldControllerStatsKeyGenerator
{
    static readonly string[] Types = Enum.GetNames<ElementType>();

    /// <summary>These are never counted by their kind alone.</summary>
    static readonly bool[] NeedMore = [.. Enum.GetValues<ElementType>().Select(type => type is ElementType.Empty or ElementType.Color6
        or ElementType.Super or ElementType.Box or ElementType.RandomColor or ElementType.Ice or ElementType.RandomColorAndBear
        or ElementType.SecretsBox or ElementType.RandomElement)];

    static readonly string[][] Colored = [.. Types.Select(Keys<Color>)];
    static readonly string[]
        Supers = Keys<SuperElementType>("Super"), Stones = Keys<StoneLevels>("MultilevelStone"), Boxes = Keys<BoxLevels>("Box"),
        Ices = Keys<IceLevels>("Ice"), Granites = Keys<GraniteLevels>("Granite"), Diamonds = Keys<DiamondLevels>("Diamond"),
        Crowds = Keys<CrowdLevels>("Crowd"), Carpets = Keys<CarpetLevels>("Carpet"), Chains = Keys<ChainLevels>("Chain"),
        Fences = Keys<FenceType>("Fence");

    public static string GenerateKey(ElementType type) =>
        NeedMore[(int)type] ? throw new ArgumentException("Unable to generate key: wrong element type.", nameof(type)) : Types[(int)type];

    public static string GenerateKey(ElementType type, Color color) => Colored[(int)type][(int)color];
    public static string GenerateKey(SuperElementType type) => Supers[(int)type];
    public static string GenerateKey(StoneLevels level) => Stones[(int)level];
    public static string GenerateKey(BoxLevels level) => Boxes[(int)level];
    public static string GenerateKey(IceLevels level) => Ices[(int)level];
    public static string GenerateKey(GraniteLevels level) => Granites[(int)level];
    public static string GenerateKey(DiamondLevels level) => Diamonds[(int)level];
    public static string GenerateKey(CrowdLevels level) => Crowds[(int)level];
    public static string GenerateKey(CarpetLevels level) => Carpets[(int)level];
    public static string GenerateKey(ChainLevels level) => Chains[(int)level];
    public static string GenerateKey(FenceType type) => Fences[(int)type];

    // The values of all these kinds count from 0 without a gap.
    static string[] Keys<T>(string kind) where T : struct, Enum => [.. Enum.GetNames<T>().Select(name => $"{kind}_{name}")];
}
