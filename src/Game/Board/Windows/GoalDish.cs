using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The goals of the level side by side, each with what is left of it.</summary>
public static class GoalDish
{
    /// <summary>Between a picture and its number, and between two goals.</summary>
    const float Beside = 74, Apart = 200;

    /// <summary>The length of the line between two goals.</summary>
    const float Border = 76;

    /// <summary>The room of the pictures and numbers.</summary>
    /// <param name="y">Of its middle.</param>
    public static SKRect PicturesAt(float y) => SKRect.Create(425, y - 42, 430, 84);

    /// <param name="dish">Emptied first: the level may be another one than last time.</param>
    /// <param name="y">Of its middle.</param>
    /// <param name="isDivided">A line parts two goals.</param>
    public static void Fill(Node dish, LevelScreen level, float y, SKColor? ink = null, bool isDivided = false)
    {
        dish.Clear();
        dish.Fill("ui/dish", 425, y - 56, 430, 112);
        var goals = level.Game.TargetController.Targets;
        if (isDivided && goals.Count > 1) dish.Add(new Node("border", 640, y - Border / 2) { Turn = 90 }).Add(new Line(Border));
        for (int i = 0; i < goals.Count; i++)
        {
            float x = 640 - Beside / 2 + (i - (goals.Count - 1) / 2f) * Apart;
            dish.Put(level.Looks.Goal(goals[i]), x, y, 1.05f).Node.Add(new Explained(new(-38, -38, 38, 38), Description(goals[i])));
            dish.Add(new Node("Left", x + Beside, y) { Scale = new(1.27f) }).Add(new TargetUIFormatter(goals[i], ink));
        }
    }

    /// <summary>The term that says what to do for a goal.</summary>
    public static string Description(TargetBase goal) => "match3.targets.descriptions." + goal.TargetType switch
    {
        TargetBase.Type.Gift => "Gift",
        TargetBase.Type.CrystalBall => "crystalballTarget",
        TargetBase.Type.PearlBank => "pearlBankTarget",
        TargetBase.Type.MultilevelStone => "stone",
        var type => type.ToString().ToLowerInvariant(),
    } + ".small";
}
