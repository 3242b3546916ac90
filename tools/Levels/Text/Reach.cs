using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>Whether a level has as much of something as its goals ask for.</summary>
static class Reach
{
    /// <summary>Gives the goals that want all of something their number.</summary>
    public static void CountAll(GameFieldDescription level)
    {
        foreach (var goal in level.m_levelSettings!.m_targets ?? [])
            if (goal.m_quantity == LevelText.All) goal.m_quantity = There(level, goal) ?? Lying(level, goal.m_type.ToString());
    }

    static int Lying(GameFieldDescription level, string kind) =>
        Enum.TryParse(kind, out ElementType type) ? level.m_Elements!.Count(element => Holds(element, type)) : 0;

    public static IEnumerable<(string Field, string Reason)> Check(GameFieldDescription level)
    {
        var goals = level.m_levelSettings!.m_targets!;
        for (int i = 0; i < goals.Length; i++)
            if (There(level, goals[i]) is { } there && there < goals[i].m_quantity)
                yield return ($"m_levelSettings.m_targets[{i}]", $"asks for {goals[i].m_quantity} and there are {there}");

        // A fall begins at step 1 and ends when nothing moves: a cell that gets nothing then may stay empty for ever.
        for (int i = 0; i < level.m_Generators!.Length; i++)
            if (level.m_Generators[i].m_StepElements!.Any(step => !step.m_DropElements!.Any(MayDropFirst)))
                yield return ($"m_Generators[{i}]", "has nothing that may drop at every step");

        static bool MayDropFirst(GeneratorDropElementDescription drop) =>
            drop is { ForceOrderId: 1 } or { m_Weight: > 0, MinDropSteps: <= 0, MaxDropSteps: <= 0 };
    }

    /// <summary>How much there is of what a goal asks for; null when there is always more.</summary>
    static int? There(GameFieldDescription level, TargetDescription goal)
    {
        var drops = level.m_Generators!.SelectMany(generator => generator.m_StepElements!).SelectMany(step => step.m_DropElements!).ToList();
        var inBag = (level.m_RandomElements ?? []).SelectMany(element => Enumerable.Repeat(element.Description!, element.Quantity));
        var elements = level.m_Elements!.Concat(inBag).ToList();
        return goal.m_type switch
        {
            TargetBase.Type.Carpet => level.m_Cells!.Count(cell => cell.Carpet != CarpetLevels.None),
            TargetBase.Type.LightStar => elements.Exists(element => Holds(element, ElementType.Lamp)) ? null : 0,
            TargetBase.Type.Gift => Count(ElementType.Gift) / 4,
            TargetBase.Type.PearlBank => elements.Where(element => Holds(element, ElementType.PearlBank)).Sum(element => element.m_pearlCount),
            TargetBase.Type.Bear => Count(ElementType.Bear)
                + Math.Min(level.m_levelSettings!.m_BearCount, Count(ElementType.RandomColorAndBear) ?? 0),
            TargetBase.Type.Color6 when drops.Exists(drop => drop.m_ElementColor == goal.m_color) => null,
            TargetBase.Type.Color6 => elements.Count(element => element.m_colour == goal.m_color),
            // Sand spreads, and a goal grows with it.
            TargetBase.Type.Sand => elements.Exists(element => element.m_type is ElementType.Sand or ElementType.SandBank) ? null : 0,
            var type => Count(Enum.Parse<ElementType>(type.ToString())),
        };

        int? Count(ElementType type) => drops.Exists(drop => drop.m_ElementType == type) ? null : elements.Count(element => Holds(element, type));
    }

    public static bool Holds(ElementDescription element, ElementType type) => element.m_type == type || element.m_storedType == type;
}
