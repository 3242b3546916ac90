/*
 * Plays a tour whose sound goes into a buffer instead of a device and measures each frame of it.
 * Heard puts its own player into the game's ports, and after each step mixes a sixtieth of a
 * second and keeps its leg, mean square and peak. Run then prints one line for each leg and one
 * for the whole, and returns 1 if a peak reached full scale.
 */
using SparkVale.Engine;

namespace SparkVale.Bench;

/// <summary>Listens to the real mix of a round through town and levels, with both sliders at the top.</summary>
sealed class Loudness : Measurement
{
    public override string Name => "loudness";
    public override string About => "the level and the peaks of the whole mix, in town and on the board [LEVELS]";

    public override int Run(string[] arguments)
    {
        using var tour = new Heard();
        tour.Play(Number(arguments, 0, 8));
        foreach (var leg in tour.Frames.GroupBy(frame => frame.Leg)) Print(leg.Key, [.. leg]);
        Print("all", tour.Frames);
        return tour.Frames.Exists(frame => frame.Peak >= 1) ? 1 : 0;
    }

    /// <summary>
    /// Power is averaged before the logarithm is taken: a mean square of 0.01 gives -20 dB, a peak
    /// of 0.5 gives -6.0 dB.
    /// </summary>
    static void Print(string what, List<(string Leg, double Power, float Peak)> frames) => Console.WriteLine(
        $"{what,-13}{frames.Count * PlayedScene.Frame,5:0} s: {10 * Math.Log10(frames.Average(frame => frame.Power)):0.0} dB RMS, " +
        $"peak {20 * Math.Log10(frames.Max(frame => frame.Peak)):0.0} dB, " +
        $"at the limiter's ceiling in {frames.Count(frame => frame.Peak > 0.88f) * 100.0 / frames.Count:0.0} % of the frames");

    sealed class Heard : Tour
    {
        readonly float[] samples = new float[2 * SoundPlayer.Rate / 60];
        readonly SoundPlayer player;

        public Heard()
        {
            player = new(ShippedData.Folder("sound"), new GameClock(this));
            OwnPorts = ports => ports with { Sound = player };
        }

        public List<(string Leg, double Power, float Peak)> Frames { get; } = [];

        protected override void Step(double seconds)
        {
            base.Step(seconds);
            Thread.Sleep(1); // sounds are read on other threads
            player.Mix(samples);
            // Adding the frame also moves GameClock on, so it must come after the mix.
            Frames.Add((Leg, samples.Average(sample => (double)sample * sample), samples.Max(Math.Abs)));
        }

        sealed class GameClock(Heard tour) : TimeProvider
        {
            public override long TimestampFrequency => 60;
            /// <summary>
            /// The count of frames is the time: after 90 frames the player's clock stands at 1.5 s,
            /// however long the sleeps took.
            /// </summary>
            public override long GetTimestamp() => tour.Frames.Count;
        }
    }
}
