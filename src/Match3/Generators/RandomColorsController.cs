namespace SparkVale.MatchGame;

/// <summary>Decides what the level's file has left to chance.</summary>
public sealed class RandomColorsController(GameControllerBase game)
{
    (Color Color, long Weight)[] settings = [];
    int wantedBears, bearDraws;

    public void InitGlobalSettings(GameFieldDescription level)
    {
        settings = [.. (level.m_RandomColors ?? []).Where(color => color.m_weight > 0)
            .GroupBy(color => color.m_color, (color, entries) => (color, entries.Sum(entry => (long)entry.m_weight)))];
        if (settings.Length == 0) settings = [.. ColorsOf(level).Select(color => (color, 1L))];
        wantedBears = level.m_levelSettings?.m_BearCount ?? 0;
        bearDraws = level.m_Elements!.Count(
            element => element is { m_type: ElementType.RandomColorAndBear } or { m_storedType: ElementType.RandomColorAndBear });
    }

    /// <summary>For a level that names none: those of its chips and of what it drops, and without these all.</summary>
    static IEnumerable<Color> ColorsOf(GameFieldDescription level)
    {
        var placed = level.m_Elements!.Where(element => element.m_type == ElementType.Color6).Select(element => element.m_colour);
        var dropped = level.Drops.Where(drop => drop.m_ElementType == ElementType.Color6).Select(drop => drop.m_ElementColor);
        Color[] used = [.. placed.Union(dropped).Where(LevelRules.IsColor)];
        return used.Length > 0 ? used : Enum.GetValues<Color>().Where(color => color != Color.None);
    }

    /// <summary>What a random colour, or a colour or a bear, turns out to be, in the same place.</summary>
    /// <param name="isMatchAvoided">The level has not begun, and no match may be ready on the board.</param>
    public ElementDescription Resolve(ElementDescription description, bool isMatchAvoided = false)
    {
        if (description.m_type == ElementType.RandomColorAndBear && IsBear()) return description with { m_type = ElementType.Bear };
        var cell = game.GameFieldController.GetCellView(description.m_Row, description.m_Column)!;
        var color = DrawColor(color => !isMatchAvoided || !IsMatch(cell, color));
        return description with { m_type = ElementType.Color6, m_colour = color };
    }

    /// <summary>Bears come by chance, but as soon as no more draws than bears are left, each draw is one.</summary>
    bool IsBear()
    {
        int draw = game.Random.Next(Math.Max(1, bearDraws - 1));
        bearDraws--;
        if (draw >= wantedBears) return false;
        wantedBears--;
        return true;
    }

    /// <summary>A colour by the level's weights out of those that fit; out of all of them when none fits.</summary>
    Color DrawColor(Func<Color, bool> fits)
    {
        var colors = Array.FindAll(settings, color => fits(color.Color));
        if (colors.Length == 0) colors = settings;
        long draw = game.Random.Next(colors.Sum(color => color.Weight));
        int drawn = 0;
        while ((draw -= colors[drawn].Weight) >= 0) drawn++;
        return colors[drawn].Color;
    }

    /// <summary>Gives the chips in these cells other colours, so that nothing matches yet and something can.</summary>
    public void Recolor(IReadOnlyList<CellView> cells, bool isHidden)
    {
        const int Tries = 50;
        for (int i = 0; i < Tries; i++)
        {
            foreach (var cell in cells)
            {
                game.GameFieldControllerStats.DeleteFromStatistic(cell.Element!.StatisticKey);
                game.Stage.Remove(cell.ElementView!);
                cell.ElementView = null;
            }
            foreach (var cell in cells)
                cell.ElementView = game.GameObjectsFactory.CreateGameElement(
                    Resolve(new() { m_type = ElementType.RandomColor, m_Row = cell.Row, m_Column = cell.Column }, isMatchAvoided: true), isHidden);
            if (game.PossibleMatchController.HasPossibleMatches()) return;
        }
    }

    bool IsMatch(CellView cell, Color color) =>
        Count(cell, color, 0, 1) + Count(cell, color, 0, -1) >= 2 || Count(cell, color, 1, 0) + Count(cell, color, -1, 0) >= 2;

    /// <summary>How many of this colour follow from the cell in one direction.</summary>
    int Count(CellView cell, Color color, int row, int column)
    {
        var next = game.GameFieldController.GetCellView(cell.Row + row, cell.Column + column);
        return next?.Element?.GetColorForMatch() == color ? 1 + Count(next, color, row, column) : 0;
    }
}
