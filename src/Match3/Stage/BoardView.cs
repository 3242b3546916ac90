namespace SparkVale.MatchGame;

/// <summary>
/// What a picture shows at one moment. The rules may be further on than the picture, so the stage draws what it was told with
/// <see cref="IBoardStage.Add"/> and <see cref="Cue.Look"/>, and never looks into a view by itself.
/// </summary>
/// <param name="Level">How strong or how far it is: layers of a box, petals of a flower, grade of a lamp.</param>
/// <param name="Kind">Which of its family: the kind of a super chip, the direction of a gun.</param>
/// <param name="Count">What it counts: pearls, moves, charges.</param>
public readonly record struct Look(int Level = 0, Color Color = Color.None, int Kind = 0, int Count = 0);

/// <summary>Anything on the board that has a picture: elements, carpets, chains, fences. The picture belongs to the stage.</summary>
public abstract class BoardView
{
    /// <summary>How it looks after all that the rules have done to it.</summary>
    public abstract Look Look { get; }
}
