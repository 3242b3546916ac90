namespace SparkVale.Harness;

/// <summary>Something that a player sets out to do. The bot's other steps answer all that comes up on the way.</summary>
/// <param name="Pursue">Does one thing towards it, as an <see cref="IBotStep"/> does. It is asked last, and may be asked after a cut.</param>
public sealed record Aim(string Name, Func<bool> IsReached, Func<bool> Pursue);
