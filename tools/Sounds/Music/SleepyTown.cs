using static Sounds.Music.Notation;

namespace Sounds.Music;

/// <summary>The town's waltz before the town is awake: the same tune, which gains pace and players as the quarters open.</summary>
public static class SleepyTown
{
    const double Bar = Theme.Bar, Half = 8 * Bar, Part = 2 * Half;

    /// <summary>32 slow bars: the bones of A on a music box, then A itself on a celesta, over a choir that hums.</summary>
    public static Piece Asleep()
    {
        var led = Voicing.Lead([.. Chords(Theme.ChordsA, Bar), .. Chords(Theme.ChordsA, Bar, Part)], 3, 52, 66);
        return new Piece("MapAsleep", 72, Bar, 2 * Part) { Rubato = Breath }
            .Add("music box", Band.MusicBox, Tune(Theme.TuneSparse, Bar).Up(12).Phrased(Half, Bar, .35, .5), -22.5, .1, -6)
            .Add("celesta", Band.Celesta, Tune(Theme.TuneA, Bar, Part).Up(12).Phrased(Half, Bar, .3, .45), -23, -.1, -6)
            .Add("harp", Band.Harp, Arrange.Broken(led, "0! . 2", 1, .3, 3), -27, 0, -8)
            .Add("bass", Band.Bass, Arrange.Bass(led, "1:3", .4), -28, 0, -18, 5)
            .Add("choir", Band.Choir, Arrange.Held(led, .3), -31, 0, -4, 15);
    }

    /// <summary>32 bars: the lute has found A, and a kalimba tries B. The flute still sleeps.</summary>
    public static Piece Stirring()
    {
        var led = Voicing.Lead([.. Chords(Theme.ChordsA, Bar), .. Chords(Theme.ChordsB, Bar, Part)], 3, 52, 66);
        return new Piece("MapStirring", 82, Bar, 2 * Part) { Rubato = Breath }
            .Add("lute", Band.Lute, Tune(Theme.TuneA, Bar).Phrased(Half, Bar), -21.5, -.12, -10)
            .Add("kalimba", Band.Kalimba, Tune(Theme.TuneB, Bar, Part).Phrased(Half, Bar, .4, .6), -22.5, .12, -7)
            .Add("harp", Band.Harp, Arrange.Broken(led, "0! 1 2", 1, .34, 1.6), -26.5, 0, -8)
            .Add("bass", Band.Bass, Arrange.Bass(led, "1:3"), -26.5, 0, -18, 5)
            .Add("strings", Band.Strings, Arrange.Held([.. led.Where(voiced => voiced.Chord.Beat >= Part)], .35), -32, 0, -8, 15);
    }

    /// <summary>The tempo rises and falls with every four bars.</summary>
    static double Breath(double beat) => 1 + .012 * Math.Sin(2 * Math.PI * beat / (4 * Bar));
}
