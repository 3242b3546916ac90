/*
 * Checks how many effects may sound at once on the board and which of them give way. The test
 * class is itself the sound port: each effect played through Motions.Sound becomes a Voice in a
 * list, in order of play, so an index tells which sound was ended. Whether an effect belongs to
 * the board or is great is asked of the shipped sounds, so the limits are tested against real
 * data.
 */
using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;

namespace SparkVale.Game.Tests.Board;

public sealed class LevelSoundTests : PlayedScene, ISound
{
    sealed class Voice : IPlaying
    {
        public bool IsPlaying { get; private set; } = true;
        public bool IsHeardOut { get; private set; }
        public void Stop(float fade = 0) => IsPlaying = false;
        public void OutlastMute() => IsHeardOut = true;
    }

    readonly SoundPlayer shipped = new(ShippedData.Folder("sound"), TimeProvider.System);
    readonly List<Voice> voices = [];

    IPlaying ISound.Play(string effect, float volume, float pitch, int step)
    {
        voices.Add(new());
        return voices[^1];
    }

    void ISound.PlayMusic(string? set, float? fade) { }
    bool ISound.Has(string effect) => true;
    bool ISound.IsOfBoard(string effect) => shipped.IsOfBoard(effect);
    bool ISound.IsGreat(string effect) => shipped.IsGreat(effect);
    bool ISound.IsMusicMuted { get; set; }
    bool ISound.AreEffectsMuted { get; set; }
    float ISound.MusicLevel { get; set; }
    float ISound.EffectsLevel { get; set; }
    float ISound.EffectsVolume { get; set; }

    [Fact]
    public void The_seventh_sound_ends_the_oldest_small_one_and_those_that_are_over_take_no_room()
    {
        OwnPorts = ports => ports with { Sound = this };
        Start();
        Scene.Root.Add(new Node("level")).Add(new MusicEditor());
        var play = Context.Current.Get<Motions>().Sound;

        // This great sound is voice 0. The ten stopped CellFall voices are 1 to 10, and the first
        // five crystals are 11 to 15, which makes six that play.
        play("ExplosionSuperSF7", 0);
        for (int i = 0; i < 10; i++)
        {
            play("CellFall", 0);
            voices[^1].Stop();
        }
        for (int i = 0; i < 5; i++) play("crystal", 0);
        Assert.True(voices[0].IsPlaying);
        play("crystal", 0);
        // The sixth crystal is voice 16; it ends voice 11, the oldest small one, though voice 0 is
        // older.
        Assert.Equal((true, false, 6), (voices[0].IsPlaying, voices[11].IsPlaying, voices.Count(voice => voice.IsPlaying)));

        // Only when all are great, the oldest of these makes room.
        for (int i = 0; i < 5; i++) play("ExplosionTwoBonusStars", 0);
        // Five great sounds have ended the five crystals, one each, so voice 0 is still there.
        Assert.True(voices[0].IsPlaying);
        play("VictoryInM3", 0);
        Assert.Equal((false, 6), (voices[0].IsPlaying, voices.Count(voice => voice.IsPlaying)));

        // A window neither ends one of them nor takes room.
        play("window_open", 0);
        Assert.Equal(7, voices.Count(voice => voice.IsPlaying));
        voices[^1].Stop();
        // Taken out so that the last assertion, which looks at every voice in the list, covers
        // board sounds alone.
        voices.RemoveAt(voices.Count - 1);

        // Muted, none begins, and those that sound may end.
        ((ISound)this).AreEffectsMuted = true;
        int before = voices.Count;
        play("crystal", 0);
        Assert.Equal((before, 6), (voices.Count, voices.Count(voice => voice.IsPlaying)));
        Assert.All(voices, voice => Assert.True(voice.IsHeardOut));
    }

    [Fact]
    public void What_the_rules_ask_for_belongs_to_the_board()
    {
        var named = Directory.EnumerateFiles(Repository.Path("src/Match3"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), "\"([^\"\n]+)\"")).Select(match => match.Groups[1].Value).Where(shipped.Has).ToHashSet();
        // Guards against a search that finds next to nothing, with which the check below would
        // pass for no reason.
        Assert.InRange(named.Count, 40, 100);
        Assert.All(named, name => Assert.True(shipped.IsOfBoard(name), name));
    }
}
