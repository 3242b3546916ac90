namespace SparkVale.MatchGame;

/// <summary>What is wrong with a level file, and where.</summary>
public sealed record LevelFault(string File, int Line, string Field, string Reason)
{
    public override string ToString() => $"{File}, line {Line}, {Field}: {Reason}";
}
