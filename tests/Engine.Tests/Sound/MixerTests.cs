/*
 * Checks the mixer by listening to it: Hear mixes the next stretch of sound, and the tests compare
 * its samples with the level they expect. Each call moves the mixer on, so the calls form the
 * timeline of a test, and one whose result is dropped just lets time pass. Samples lie in pairs
 * for two channels, which is why lengths are doubled and a sample is compared with the one two
 * places before it.
 */
namespace SparkVale.Engine.Tests.Sound;

public sealed class MixerTests
{
    const float Master = Mixer.Master;

    readonly Mixer mixer = new();

    [Fact]
    public void A_loop_closes_to_the_sample()
    {
        short[] samples = [.. Enumerable.Range(0, 2 * 777).Select(i => (short)(i * 7))];
        mixer.PlayMusic(new Clip(samples), 0);
        var heard = Hear(0.1f);
        // A sample lost or added at the seam would shift all that follow, and as neighbours in the
        // clip differ by 7, the comparison would notice.
        for (int i = 0; i < heard.Length; i++) Assert.Equal(samples[i % samples.Length] / 32767f * Master, heard[i], 1e-5f);
    }

    [Fact]
    public void Pieces_fade_into_each_other_and_one_that_is_asked_for_again_comes_back()
    {
        Clip town = Steady(0.25f), board = Steady(-0.25f);
        mixer.PlayMusic(town, 2);
        var beginning = Hear(0.1f); // with nothing before it, it begins at once, but for a crack
        Assert.Equal(0.25f * Master, beginning[^1], 0.001f);
        // Each sample stands beside the previous one of its channel, and the very first beside
        // silence. A start without a short ramp would show as a step above 0.002.
        Assert.All(beginning.Skip(2).Zip(beginning).Prepend((beginning[0], 0)), pair => Assert.Equal(pair.Second, pair.First, 0.002f));
        mixer.PlayMusic(board, 2);
        // Halfway through the fade both pieces weigh the same, so 0.25 and -0.25 cancel out.
        Assert.Equal(0, Hear(1)[^1], 0.01f);
        mixer.PlayMusic(town, 2);
        Hear(3);
        Assert.Equal(0.25f * Master, Hear(0.1f)[^1], 0.001f);
        mixer.PlayMusic(null, 1);
        Hear(1.1f);
        Assert.Equal(0, Hear(0.1f)[^1]);
    }

    [Fact]
    public void Music_steps_back_for_a_stinger_and_returns()
    {
        mixer.PlayMusic(Steady(0.25f), 0);
        // The stinger is a second of silence, so only the music is heard: 0.25 × 0.25 = 0.0625.
        mixer.Play(new Voice(Steady(0, seconds: 1)) { Duck = 0.25f });
        Hear(0.5f);
        Assert.Equal(0.0625f * Master, Hear(0.1f)[^1], 0.001f);
        Hear(1.6f);
        Assert.Equal(0.25f * Master, Hear(0.1f)[^1], 0.001f);
    }

    [Fact]
    public void Each_mute_silences_its_own_kind_without_a_click()
    {
        mixer.PlayMusic(Steady(0.25f), 0);
        mixer.Play(new Voice(Steady(0.125f), loops: true));
        Hear(0.1f);
        // The first volume belongs to the effects and the second to the music.
        mixer.SetVolumes(0, 1);
        var heard = Hear(0.2f);
        Assert.Equal(0.25f * Master, heard[^1], 0.001f);
        Assert.All(heard.Skip(2).Zip(heard), pair => Assert.Equal(pair.Second, pair.First, 0.001f));
        mixer.SetVolumes(1, 0);
        Assert.Equal(0.125f * Master, Hear(0.2f)[^1], 0.001f);
    }

    [Fact]
    public void What_outlasts_a_mute_is_heard_to_its_end()
    {
        mixer.Play(new Voice(Steady(0.125f), loops: true));
        // It lasts half a second: 0.3 have been heard at the first check, and the next 0.4 run
        // past its end. The loop is only muted and returns afterwards.
        mixer.Play(new Voice(Steady(0.25f)) { OutlastsMute = true });
        Hear(0.1f);
        mixer.SetVolumes(1, 1, areEffectsMuted: true);
        Assert.Equal(0.25f * Master, Hear(0.2f)[^1], 0.001f);
        Assert.Equal(0, Hear(0.4f)[^1]);
        mixer.SetVolumes(1, 1);
        Assert.Equal(0.125f * Master, Hear(0.2f)[^1], 0.001f);
    }

    [Fact]
    public void Even_the_loudest_moment_stays_within_the_limit()
    {
        // Five voices are negative and 25 positive, so unlimited they would add up to 20 × 0.9 × 4
        // = 72, before the master volume.
        for (int i = 0; i < 30; i++) mixer.Play(new Voice(Steady(i % 7 == 0 ? -0.9f : 0.9f), volume: 4, pitch: 1.03f));
        Assert.All(Hear(0.1f), sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void A_loud_tone_is_turned_down_without_being_bent_and_the_music_comes_back()
    {
        mixer.PlayMusic(Steady(0.01f), 0);
        Hear(0.1f);
        // The whole-number division i / 2 gives both channels the same sine. At volume 3 its peak
        // is about 2.7 times full scale.
        mixer.Play(new Voice(new Clip([.. Enumerable.Range(0, Mixer.Rate).Select(i => (short)(30_000 * Math.Sin(i / 2 * 0.1)))]), volume: 3));
        // Only the last 9600 samples count, when the limiter has settled. A sine with its tops cut
        // off would have a higher mean than its peak divided by √2.
        var heard = Hear(0.4f)[^9600..];
        Assert.Equal(Limiter.Ceiling, heard.Max(), 0.01f);
        Assert.Equal(Limiter.Ceiling / Math.Sqrt(2), Math.Sqrt(heard.Average(sample => sample * sample)), 0.01); // still a sine
        Assert.Equal(0.01f * Master, Hear(1.5f)[^1], 0.001f);
    }

    [Fact]
    public void A_file_that_cannot_be_read_is_silent_and_ends()
    {
        var lost = new Clip("no such file");
        // IsWhole must turn true even when reading fails, or the wait below would never end.
        lost.Read();
        while (!lost.IsWhole) Thread.Yield();
        mixer.PlayMusic(lost, 0);
        mixer.Play(new Voice(lost, loops: true));
        Assert.All(Hear(0.1f), sample => Assert.Equal(0, sample));
    }

    static Clip Steady(float level, float seconds = 0.5f)
    {
        var samples = new short[(int)(seconds * Mixer.Rate) * 2];
        // The cast drops the fraction, so 0.25 becomes 8191 and not 8191.75; the comparisons need
        // their tolerance.
        Array.Fill(samples, (short)(level * short.MaxValue));
        return new(samples);
    }

    float[] Hear(float seconds)
    {
        var samples = new float[(int)(seconds * Mixer.Rate) * 2];
        mixer.Mix(samples);
        return samples;
    }
}
