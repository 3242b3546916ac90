using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>Whether a level has as much of something as its goals ask for.</summary>
static class Reach
{
    public static IEnumerable<(string Field, string Reason)> Check(GameFieldDescription level)
    {
        var drops = level.m_Generators!.SelectMany(generator => generator.m_StepElements!).SelectMany(step => step.m_DropElements!).ToList();
        var inBag = (level.m_RandomElements ?? []).SelectMany(element => Enumerable.Repeat(element.Description!, element.Quantity));
        var elements = level.m_Elements!.Concat(inBag).ToList();
        var goals = level.m_levelSettings!.m_targets!;
        for (int i = 0; i < goals.Length; i++)
        {
            var goal = goals[i];
            int? there = goal.m_type switch
            {
                TargetBase.Type.Carpet => level.m_Cells!.Count(cell => cell.Carpet != CarpetLevels.None),
                TargetBase.Type.LightStar => elements.Exists(element => Holds(element, ElementType.Lamp)) ? null : 0,
                TargetBase.Type.Gift => Count(ElementType.Gift) / 4,
                TargetBase.Type.PearlBank => elements.Where(element => Holds(element, ElementType.PearlBank)).Sum(element => element.m_pearlCount),
                TargetBase.Type.Bear => Count(ElementType.Bear)
                    + Math.Min(level.m_levelSettings.m_BearCount, Count(ElementType.RandomColorAndBear) ?? 0),
                TargetBase.Type.Color6 when drops.Exists(drop => drop.m_ElementColor == goal.m_color) => null,
                TargetBase.Type.Color6 => elements.Count(element => element.m_colour == goal.m_color),
                // Sand spreads, and a goal grows with it.
                TargetBase.Type.Sand => elements.Exists(element => element.m_type is ElementType.Sand or ElementType.SandBank) ? null : 0,
                var type => Count(Enum.Parse<ElementType>(type.ToString())),
            };
            if (there < goal.m_quantity) yield return ($"m_levelSettings.m_targets[{i}]", $"asks for {goal.m_quantity} and there are {there}");
        }

        // A fall begins at step 1 and ends when nothing moves: a cell that gets nothing then may stay empty for ever.
        for (int i = 0; i < level.m_Generators!.Length; i++)
            if (level.m_Generators[i].m_StepElements!.Any(step => !step.m_DropElements!.Any(MayDropFirst)))
                yield return ($"m_Generators[{i}]", "has nothing that may drop at every step");

        static bool MayDropFirst(GeneratorDropElementDescription drop) =>
            drop is { ForceOrderId: 1 } or { m_Weight: > 0, MinDropSteps: <= 0, MaxDropSteps: <= 0 };

        int? Count(ElementType type) => drops.Exists(drop => drop.m_ElementType == type) ? null : elements.Count(element => Holds(element, type));
    }

    static bool Holds(ElementDescription element, ElementType type) => element.m_type == type || element.m_storedType == type;
}
