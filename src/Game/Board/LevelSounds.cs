using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>Keeps a cascade from becoming noise: only so many sounds are heard at once, and a new one ends the oldest.</summary>
public sealed class LevelSounds : Component
{
    const int Most = 6;

    /// <summary>Seconds in which a sound that has to make room dies away.</summary>
    const float Fade = 0.08f;

    /// <summary>With this sound the music of the victory begins.</summary>
    const string Victory = "VictoryCreateSuperCell";

    readonly ISound sound = Context.Current.Get<ISound>();
    readonly Queue<IPlaying> playing = new();
    Action<string, int>? before;
    bool isVictory;

    protected override void OnEnabled()
    {
        var motions = Context.Current.Get<Motions>();
        (before, motions.Sound) = (motions.Sound, Play);
    }

    protected override void OnDisabled() => Context.Current.Get<Motions>().Sound = before!;

    void Play(string name, int step)
    {
        if (name == Victory)
        {
            if (!isVictory) Player.SoundController.SwitchSoundMatch3ToVictory();
            isVictory = true;
            return;
        }
        if (sound.Play(name, step: step) is not { } started) return;
        playing.Enqueue(started);
        while (playing.TryPeek(out var oldest) && (!oldest.IsPlaying || playing.Count > Most)) playing.Dequeue().Stop(Fade);
    }
}
