namespace SparkVale.MatchGame;

/// <summary>
/// The texts under which elements are counted, goals ask for them and generators limit them: "Stone", "Color6_Blue", "Box_Level1".
/// They are asked for at every hit, so each exists once.
/// </summary>
public static class GameFieldControllerStatsKeyGenerator
{
    static readonly string[] types = Enum.GetNames<ElementType>();

    /// <summary>These are never counted by their kind alone.</summary>
    static readonly bool[] needMore = [.. Enum.GetValues<ElementType>().Select(type => type is ElementType.Empty or ElementType.Color6
        or ElementType.Super or ElementType.Box or ElementType.RandomColor or ElementType.Ice or ElementType.RandomColorAndBear
        or ElementType.SecretsBox or ElementType.RandomElement)];

    static readonly string[][] colored = [.. types.Select(Keys<Color>)];
    static readonly string[]
        supers = Keys<SuperElementType>("Super"), stones = Keys<StoneLevels>("MultilevelStone"), boxes = Keys<BoxLevels>("Box"),
        ices = Keys<IceLevels>("Ice"), granites = Keys<GraniteLevels>("Granite"), diamonds = Keys<DiamondLevels>("Diamond"),
        crowds = Keys<CrowdLevels>("Crowd"), carpets = Keys<CarpetLevels>("Carpet"), chains = Keys<ChainLevels>("Chain"),
        fences = Keys<FenceType>("Fence");

    public static string GenerateKey(ElementType type) =>
        needMore[(int)type] ? throw new ArgumentException("Unable to generate key: wrong element type.", nameof(type)) : types[(int)type];

    public static string GenerateKey(ElementType type, Color color) => colored[(int)type][(int)color];
    public static string GenerateKey(SuperElementType type) => supers[(int)type];
    public static string GenerateKey(StoneLevels level) => stones[(int)level];
    public static string GenerateKey(BoxLevels level) => boxes[(int)level];
    public static string GenerateKey(IceLevels level) => ices[(int)level];
    public static string GenerateKey(GraniteLevels level) => granites[(int)level];
    public static string GenerateKey(DiamondLevels level) => diamonds[(int)level];
    public static string GenerateKey(CrowdLevels level) => crowds[(int)level];
    public static string GenerateKey(CarpetLevels level) => carpets[(int)level];
    public static string GenerateKey(ChainLevels level) => chains[(int)level];
    public static string GenerateKey(FenceType type) => fences[(int)type];

    // The values of all these kinds count from 0 without a gap.
    static string[] Keys<T>(string kind) where T : struct, Enum => [.. Enum.GetNames<T>().Select(name => $"{kind}_{name}")];
}
