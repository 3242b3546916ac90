using System.Runtime.Intrinsics;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.MatchGame;

/// <summary>Finds what matches on the board.</summary>
public sealed class Matcher(GameControllerBase game)
{
    /// <summary>By bit, from the lowest; see <see cref="PatternsDescription"/>.</summary>
    static readonly (int Row, int Column)[] offsets = [(-2, 0), (-1, 0), (1, 0), (2, 0), (0, 2), (0, 1), (0, -1), (0, -2)];

    const byte None = (byte)Color.None;
    const int Edge = 2, Pitch = GameFieldController.Columns + 2 * Edge;

    /// <summary>The colours of the whole board with an edge around it, so that every cell has all its neighbours.</summary>
    readonly byte[] colors = new byte[(GameFieldController.Rows + 2 * Edge) * Pitch + Edge];

    readonly HashSet<SuperElementType> withoutReward = [];

    /// <summary>A level can do without some super chips: their shapes still match, and earn none.</summary>
    public void PreparePatterns(IEnumerable<TutorialBonusActivityDescription> activities)
    {
        foreach (var activity in activities)
            if (!activity.m_IsActive) withoutReward.UnionWith(RewardsOf(activity.m_BonusType));
    }

    static SuperElementType[] RewardsOf(BonusType type) => type switch
    {
        BonusType.SmallLightning => [SuperElementType.SmallLightning_h, SuperElementType.SmallLightning_v],
        BonusType.FireRing => [SuperElementType.FireRing],
        BonusType.FireSpark => [SuperElementType.FireSpark],
        BonusType.BigLightning => [SuperElementType.BigLightning_h, SuperElementType.BigLightning_v],
        BonusType.FireSphere => [SuperElementType.SphereOfFire],
        _ => [],
    };

    /// <summary>The largest match on the board, the lowest and leftmost of equals.</summary>
    public MatchResult? FindMatch()
    {
        ReadColors();
        CellView? centre = null;
        PatternDesc best = default;
        for (int row = 0; row < GameFieldController.Rows; row++)
            for (uint columns = FindRuns(row); columns != 0; columns &= columns - 1)
            {
                var cell = game.GameFieldController.GetCellView(row, (int)uint.TrailingZeroCount(columns))!;
                int at = Place(cell);
                ref readonly var pattern = ref PatternsDescription.Of(Neighbours(at, colors[at]));
                if (pattern.Size > best.Size && !AreBees(cell.Element, cell, pattern)) (centre, best) = (cell, pattern);
            }
        return centre == null ? null : Describe(centre, best);
    }

    /// <summary>The cells of a row that lie in a line of three, a bit for each column. A whole row is compared at once.</summary>
    uint FindRuns(int row)
    {
        int start = (row + Edge) * Pitch + Edge;
        var own = Vector128.Create(colors, start);
        return ((InLine(1) | InLine(Pitch)) & ~Vector128.Equals(own, Vector128.Create(None))).ExtractMostSignificantBits();

        Vector128<byte> InLine(int step) => Same(-step) & (Same(-2 * step) | Same(step)) | Same(step) & Same(2 * step);
        Vector128<byte> Same(int shift) => Vector128.Equals(own, Vector128.Create(colors, start + shift));
    }

    /// <summary>The match through one of two cells, the first one's before the second's.</summary>
    public MatchResult? FindMatch(CellView first, CellView second)
    {
        ReadColors();
        return FindMatchAt(first) ?? FindMatchAt(second);
    }

    MatchResult? FindMatchAt(CellView cell)
    {
        int at = Place(cell);
        if (colors[at] == None) return null;
        var pattern = PatternsDescription.Of(Neighbours(at, colors[at]));
        return pattern.Size == 0 || AreBees(cell.Element, cell, pattern) ? null : Describe(cell, pattern);
    }

    /// <summary>Takes the board as it is now for the questions that follow.</summary>
    public void ReadColors()
    {
        foreach (var cell in game.GameFieldController.Cells) colors[Place(cell)] = (byte)(cell.Element?.GetColorForMatch() ?? Color.None);
    }

    /// <summary>The shape that the element of a neighbour would make in this cell; size 0 for none.</summary>
    public PatternDesc FindPattern(CellView cell, CellView from)
    {
        byte color = colors[Place(from)];
        if (color == None) return default;
        int own = from.Column < cell.Column ? 0xC0 : from.Column > cell.Column ? 0x30 : from.Row > cell.Row ? 0x0C : 0x03;
        ref readonly var pattern = ref PatternsDescription.Of(Neighbours(Place(cell), color, own));
        return pattern.Size > 0 && AreBees(from.Element, cell, pattern) ? default : pattern;
    }

    /// <param name="own">Neighbours that do not count: the arm from which an element would come.</param>
    int Neighbours(int at, byte color, int own = 0)
    {
        // Without a branch: on a board of chance none could be foreseen, and this is asked for every cell.
        int set = Bit(at - 2, 7) | Bit(at - 1, 6) | Bit(at + 1, 5) | Bit(at + 2, 4)
            | Bit(at + 2 * Pitch, 3) | Bit(at + Pitch, 2) | Bit(at - Pitch, 1) | Bit(at - 2 * Pitch, 0);
        return set & ~own;

        int Bit(int place, int bit) => (colors[place] == color ? 1 : 0) << bit;
    }

    static int Place(CellView cell) => (cell.Row + Edge) * Pitch + cell.Column + Edge;

    MatchResult Describe(CellView centre, in PatternDesc pattern) =>
        new(Cells(centre, pattern), withoutReward.Contains(pattern.Reward) ? SuperElementType.None : pattern.Reward);

    /// <summary>The cells of a shape, its middle first.</summary>
    public CellView[] Cells(CellView centre, in PatternDesc pattern)
    {
        var cells = new CellView[pattern.Size];
        cells[0] = centre;
        int count = 1;
        for (int bit = 7; bit >= 0; bit--)
            if ((pattern.Key >> bit & 1) != 0)
                cells[count++] = game.GameFieldController.GetCellView(centre.Row + offsets[bit].Row, centre.Column + offsets[bit].Column)!;
        return cells;
    }

    /// <summary>No hit ever removes a bee, so that bees alone would match for ever.</summary>
    /// <param name="middle">What stands in the centre, or would.</param>
    bool AreBees(GameElementBase? middle, CellView centre, in PatternDesc pattern) =>
        middle is GameElementBee && Array.TrueForAll(Cells(centre, pattern)[1..], cell => cell.Element is GameElementBee);
}
