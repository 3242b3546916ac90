namespace SparkVale.Harness;

/// <summary>A clock that stands still until the test moves it.</summary>
public sealed class HandClock : TimeProvider
{
    public long Milliseconds { get; set; }
    public override long TimestampFrequency => 1000;
    public override long GetTimestamp() => Milliseconds;
}
