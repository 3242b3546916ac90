/*
 * Plays sounds through a SoundPlayer and judges them by the samples that Mix writes into a buffer.
 * Two kinds of time are at work: the HandClock, moved by hand, decides about gaps, repeats and
 * lengths, while a worker reads the files in real time. IsHeard and Read therefore wait for the
 * worker before a loudness is compared, and Peak then gives the loudest sample of one play. Tests
 * that need special settings write their own sounds.json into a temporary folder and make a new
 * player for it.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Tests;

/// <summary>The real sounds, as the build left them beside the game.</summary>
public sealed class SoundTests
{
    /// <summary>
    /// Stands still unless a test moves it, so two plays in a row happen at the same moment for the
    /// player.
    /// </summary>
    readonly HandClock clock = new();
    SoundPlayer sound;

    public SoundTests()
    {
        // Any line written to the log fails the test, so a file that can't be read does not pass
        // as silence.
        FreshContext.Begin().Add(new Log()).Written += (_, text) => Assert.Fail(text);
        sound = new(Path.Combine(AppContext.BaseDirectory, "sound"), clock);
    }

    [Theory]
    [InlineData("CellFall")]
    [InlineData("VictoryInM3")]
    [InlineData("laboratory_building_tesla")]
    public void Effects_are_heard(string effect)
    {
        Assert.True(sound.Has(effect));
        Assert.NotNull(sound.Play(effect));
        Assert.True(IsHeard());
    }

    [Fact]
    public void Music_is_heard_and_an_unknown_name_is_not()
    {
        // Has asks for effects only: this name is music, which PlayMusic finds all the same.
        Assert.False(sound.Has("Puzzle"));
        sound.PlayMusic("Puzzle");
        Assert.True(IsHeard());
    }

    [Fact]
    public void A_change_of_music_takes_as_long_as_the_last_one_unless_it_is_told_otherwise()
    {
        sound.PlayMusic("Map", fade: 60);
        Assert.True(IsHeard());
        // No fade is given, so the 60 seconds from above apply. After the 3 seconds mixed next the
        // music is still fading; a short default would have left silence.
        sound.PlayMusic(null);
        sound.Mix(new float[2 * SoundPlayer.Rate * 3]);
        Assert.True(IsHeard());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Each_mute_silences_only_its_own_kind(bool isMusic)
    {
        // First the other kind is muted and this one must be heard, then the reverse. Without the
        // first half a player that is silent altogether would pass.
        if (isMusic) sound.PlayMusic("Puzzle");
        else sound.Play("laboratory_building_tesla");
        (sound.IsMusicMuted, sound.AreEffectsMuted) = (!isMusic, isMusic);
        Assert.True(IsHeard());

        (sound.IsMusicMuted, sound.AreEffectsMuted) = (isMusic, !isMusic);
        var second = new float[2 * SoundPlayer.Rate];
        sound.Mix(second);
        // The first half of this second is left out, so a sound may fade away after it is muted.
        Assert.InRange(second[SoundPlayer.Rate..].Max(Math.Abs), 0, 1e-4f);
    }

    [Fact]
    public void Effects_keep_their_gap_and_end_after_their_length_while_a_loop_waits_to_be_stopped()
    {
        var fall = sound.Play("CellFall");
        Assert.True(fall!.IsPlaying);
        // The clock has not moved since the first play, so the gap refuses the second.
        Assert.Null(sound.Play("CellFall"));
        clock.Milliseconds += 1000; // it lasts less than half of that
        Assert.False(fall.IsPlaying);
        Assert.NotNull(sound.Play("CellFall"));

        var hum = sound.Play("laboratory_building_tesla");
        clock.Milliseconds += 3_600_000;
        // An hour ends no loop. Stop does so at once for IsPlaying, without a step of the clock or
        // a mix.
        Assert.True(hum!.IsPlaying);
        hum.Stop(0.5f);
        Assert.False(hum.IsPlaying);
    }

    [Fact]
    public void What_comes_again_at_once_is_softer_and_may_climb()
    {
        using var folder = new TempFolder();
        foreach (string name in (string[])["low", "high"])
            File.Copy(Path.Combine(AppContext.BaseDirectory, $"sound/fx/{(name == "low" ? "TapHammer" : "CreateSuperCellSound.1")}.ogg"), Path.Combine(folder.Path, $"{name}.ogg"));
        File.WriteAllText(Path.Combine(folder.Path, "sounds.json"), """
            {"effects": {"soft": {"files": [["low.ogg"]], "again": 6}, "climbs": {"files": [["low.ogg"], ["high.ogg"]], "climbs": true}}}
            """);
        sound = new(folder.Path, clock);
        Read("soft");
        Read("climbs");
        // Read plays mostly the first step, with a second of clock between plays. These two follow
        // each other at one moment and so reach the second step, which has a file of its own.
        Peak("climbs");
        Peak("climbs"); // the second step is read as well
        Thread.Sleep(200);
        // Mixes away whatever still sounds, or it would add to the peaks measured below. The clock
        // then moves on so that the next play counts as a first one.
        sound.Mix(new float[8 * SoundPlayer.Rate]);
        clock.Milliseconds += 1000;

        float first = Peak("soft"), again = Peak("soft");
        // An "again" of 6 must halve the peak of a play that follows at once.
        Assert.Equal(first / 2, again, tolerance: 0.02f * first);
        float low = Peak("climbs"), high = Peak("climbs");
        Assert.NotEqual(low, high, tolerance: 0.1f * low);
        // A pause of 300 milliseconds is enough for the climb to start from the low step again.
        clock.Milliseconds += 300;
        Assert.Equal(low, Peak("climbs"), tolerance: 0.001f);
    }

    [Fact]
    public void A_set_of_music_takes_its_pieces_in_turn_and_goes_on_with_the_one_that_plays()
    {
        using var folder = new TempFolder();
        string[] takes = ["DestroyMatchOrOneElement.1.a", "DestroyMatchOrOneElement.8.a"];
        foreach (string take in takes) File.Copy(Path.Combine(AppContext.BaseDirectory, $"sound/fx/{take}.ogg"), Path.Combine(folder.Path, $"{take}.ogg"));
        File.WriteAllText(Path.Combine(folder.Path, "sounds.json"), $$"""
            {"effects": {}, "music": {"Board": {"fade": 0, "pieces": [
                {"file": "{{takes[0]}}.ogg", "starts": [0]}, {"file": "{{takes[1]}}.ogg", "starts": [0]}] } } }
            """);
        sound = new(folder.Path, clock);
        float[] heard = [.. Enumerable.Range(0, 4).Select(_ => Turn())];
        // Four turns take the two pieces as 0, 1, 0, 1, so turns 0 and 2 sound alike, and 1 and 3.
        // The next line makes sure that the pieces can be told apart.
        Assert.Equal((heard[0], heard[1]), (heard[2], heard[3]));
        Assert.NotEqual(heard[0], heard[1]);

        float Turn()
        {
            sound.PlayMusic("Board");
            Assert.True(IsHeard());
            Thread.Sleep(200);
            float first = Loudest();
            // Asking for the set that already plays must not move on to the next piece, so the
            // loudness stays the same.
            sound.PlayMusic("Board");
            Assert.Equal(first, Loudest());
            sound.PlayMusic(null);
            // The result is not needed; the mix clears what is left of the piece before the next
            // turn.
            Loudest();
            return first;
        }

        float Loudest()
        {
            var second = new float[2 * SoundPlayer.Rate];
            sound.Mix(second);
            return second.Max(Math.Abs);
        }
    }

    [Fact]
    public void An_effect_can_be_switched_off_and_its_volume_varies_within_its_own_spread()
    {
        using var folder = new TempFolder();
        File.Copy(Path.Combine(AppContext.BaseDirectory, "sound/fx/TapHammer.ogg"), Path.Combine(folder.Path, "knock.ogg"));
        File.WriteAllText(Path.Combine(folder.Path, "sounds.json"), """
            {"effects": {"even": {"files": [["knock.ogg"]]}, "varied": {"files": [["knock.ogg"]], "spread": 0.25},
                         "off": {"files": [["knock.ogg"]], "off": true}}}
            """);
        sound = new(folder.Path, clock);
        Assert.Null(sound.Play("off"));
        Read("even");
        float full = Peak("even");
        // A spread of 0.25 allows shares from 0.75 to 1.25, checked with 0.01 to spare. Twelve
        // plays must also differ by more than 0.2, or a volume that never varies would pass.
        float[] shares = [.. Enumerable.Range(0, 12).Select(_ => Peak("varied") / full)];
        Assert.Equal(full, Peak("even"), tolerance: 0.001f);
        Assert.All(shares, share => Assert.InRange(share, 0.74f, 1.26f));
        Assert.True(shares.Max() - shares.Min() > 0.2f);
    }

    /// <summary>Of an effect that nothing else is heard with.</summary>
    float Peak(string effect)
    {
        // Four seconds in stereo, long enough that the short effects used here are over before the
        // next play.
        var seconds = new float[4 * SoundPlayer.Rate];
        sound.Play(effect);
        sound.Mix(seconds);
        return seconds.Max(Math.Abs);
    }

    /// <summary>Waits until a worker has read the effect's file to its end.</summary>
    void Read(string effect)
    {
        sound.Play(effect);
        Assert.True(IsHeard());
        // A file read in part may give a lower peak, so it is played until two peaks in a row are
        // equal: 0.2, 0.5, 0.5 would end at the third. The clock moves a second between plays, or
        // "again" would soften them.
        for (float before = -1, now; (now = Peak(effect)) != before; before = now)
        {
            clock.Milliseconds += 1000;
            Thread.Sleep(50);
        }
        clock.Milliseconds += 1000;
    }

    /// <summary>
    /// A worker reads the file, and a busy machine gets half a minute for it. Each try mixes only a moment, as an effect that is not read
    /// after a quarter of a second of sound is dropped.
    /// </summary>
    bool IsHeard()
    {
        // 48 stereo frames, so all 200 tries together use 9600. A longer buffer would sooner use
        // up the quarter of a second.
        var samples = new float[96];
        for (int tries = 0; tries < 200; tries++, Thread.Sleep(tries < 50 ? 10 : 200))
        {
            sound.Mix(samples);
            if (samples.Any(sample => Math.Abs(sample) > 0.001f)) return true;
        }
        return false;
    }
}
