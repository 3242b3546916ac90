using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Tutorials;

namespace SparkVale.Game.Player;

/// <summary>Which music plays where, how loud everything is, and what the player has switched off.</summary>
public static class SoundController
{
    const string Music = "isMusicMuted", Effects = "isSoundMuted";
    const int StirsAtLocation = 30, WakesAtLocation = 50;

    static ISound Sound => Context.Current.Get<ISound>();

    public static bool isMusicMuted => Prefs.defaultPrefs.Get(Music, false);
    public static bool isSfxMuted => Prefs.defaultPrefs.Get(Effects, false);

    // Without a value, a switch is turned over.

    public static void MuteMusic() => MuteMusic(!isMusicMuted);
    public static void MuteSfx() => MuteSfx(!isSfxMuted);

    public static void MuteMusic(bool isMuted)
    {
        Prefs.defaultPrefs.Set(Music, isMuted);
        Apply();
    }

    public static void MuteSfx(bool isMuted)
    {
        Prefs.defaultPrefs.Set(Effects, isMuted);
        Apply();
    }

    /// <summary>From 0 to 1.</summary>
    public static float MusicLevel
    {
        get => Prefs.defaultPrefs.Get("musicLevel", 1f);
        set
        {
            Prefs.defaultPrefs.Set("musicLevel", value);
            Apply();
        }
    }

    /// <inheritdoc cref="MusicLevel"/>
    public static float EffectsLevel
    {
        get => Prefs.defaultPrefs.Get("soundLevel", 1f);
        set
        {
            Prefs.defaultPrefs.Set("soundLevel", value);
            Apply();
        }
    }

    /// <summary>As the player has left it.</summary>
    public static void Apply()
    {
        (Sound.IsMusicMuted, Sound.AreEffectsMuted) = (isMusicMuted, isSfxMuted);
        (Sound.MusicLevel, Sound.EffectsLevel) = (MusicLevel, EffectsLevel);
    }

    /// <summary>The town's waltz wakes up with its quarters. Before the curse the town is wide awake.</summary>
    public static string TownMusic => !Tutorial.IsTutorialPlayed(Tutorial.Type.MapFlashback) ? "Map" : State.Current.LastOpenLocationId switch
    {
        < StirsAtLocation => "MapAsleep",
        < WakesAtLocation => "MapStirring",
        _ => "Map",
    };

    public static void SwitchSoundEnvirounmentToTown() => Sound.PlayMusic(TownMusic, 4);
    public static void SwitchSoundEnvirounmentToMatch3() => Sound.PlayMusic("Puzzle");
    public static void SwitchSoundMatch3ToVictory() => Sound.PlayMusic("VictoryCreateSuperCell", 1);
    public static void SwitchSoundEnvironmentToTownDestroy() => Sound.PlayMusic("DestroyTown", 1);
}
