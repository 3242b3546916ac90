using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>
/// Keeps a cascade from becoming noise: only so many of the board's sounds are heard at once. A new one ends the oldest small one; a great
/// blast makes room only when all are great. Sounds of windows and of the HUD don't count: the sound index says whose each one is.
/// </summary>
public sealed class MusicEditor : Component
{
    const int Most = 6;

    /// <summary>Seconds in which a sound that has to make room dies away.</summary>
    const float Fade = 0.08f;

    /// <summary>With this sound the music of the victory begins.</summary>
    const string Victory = "VictoryCreateSuperCell";

    readonly ISound sound = Context.Current.Get<ISound>();
    readonly List<(IPlaying Sound, bool IsGreat)> playing = [];
    Action<string, int>? before;
    bool isVictory;

    protected override void OnEnabled()
    {
        var motions = Context.Current.Get<Motions>();
        (before, motions.Sound) = (motions.Sound, PlaySound);
    }

    protected override void OnDisabled() => Context.Current.Get<Motions>().Sound = before!;

    void PlaySound(string name, int step)
    {
        if (name == Victory)
        {
            if (!isVictory) Player.SoundController.SwitchSoundMatch3ToVictory();
            isVictory = true;
            return;
        }
        if (!sound.IsOfBoard(name))
        {
            before!(name, step);
            return;
        }
        if (sound.AreEffectsMuted || sound.Play(name, step: step) is not { } started) return;
        started.OutlastMute();
        playing.RemoveAll(static earlier => !earlier.Sound.IsPlaying);
        playing.Add((started, sound.IsGreat(name)));
        if (playing.Count <= Most) return;
        int oldest = Math.Max(0, playing.FindIndex(static earlier => !earlier.IsGreat));
        playing[oldest].Sound.Stop(Fade);
        playing.RemoveAt(oldest);
    }
}
