using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Settings;

/// <summary>Sounds, language, and how the game stands on the desktop. What is changed holds at once.</summary>
public sealed class SettingsWindow : GameWindow, IFrame
{
    const float MusicLine = 188, SoundLine = 252, LanguageLine = 324, ScreenLine = 396, QuitLine = 494, VersionLine = 582;
    const float IconX = 408, NameX = 442, SliderX = 584, SwitchX = 848, KeyWidth = 306;

    /// <summary>Seconds after which a hand that has set the volume hears it.</summary>
    const float Echo = 0.2f;

    const string EchoTag = "settings";

    static IDesktop? Desktop => Context.Current.Find<IDesktop>();

    UISimpleToggle? fullScreen;
    Node? quit;

    protected override void Build()
    {
        Frame(new(340, 84, 940, 644), "ui_settings_title");
        Volume(MusicLine, "music", SoundController.MusicLevel, level => SoundController.MusicLevel = level,
            SoundController.isMusicMuted, SoundController.MuteMusic);
        Volume(SoundLine, "sound", SoundController.EffectsLevel, SetEffectsLevel, SoundController.isSfxMuted, SoundController.MuteSfx);
        Row(LanguageLine, "language", "ui_settings_language");
        Page.Key(SliderX + KeyWidth / 2, LanguageLine, KeyWidth, new(() => Terms.Text(LanguageWindow.TermOf(Context.Current.Get<Terms>().Language))),
            DialogsManager.Show<LanguageWindow>, Tone.Amber, isSmall: true);
        if (Desktop is { } desktop)
        {
            Row(ScreenLine, "screen", "ui_settings_full_screen", room: 340);
            fullScreen = Page.Switch(SwitchX, ScreenLine, desktop.IsFullScreen, isOn => desktop.IsFullScreen = isOn);
            quit = Page.Key(Middle, QuitLine, KeyWidth, "ui_settings_quit", desktop.Quit, Tone.Rose, isSmall: true).Node;
        }
        string? version = typeof(Main).Assembly.GetName().Version?.ToString(3);
        Page.Ink(new(() => $"{Terms.Text("spark_vale")} {version}"), Middle, VersionLine, size: 17, Room, color: Kit.Heading);
    }

    /// <summary>A level is left only through its own windows, which tell what that costs.</summary>
    protected override void OnOpening() => quit?.IsActive = Context.Current.Get<Synchronizer>().IsInTown;

    /// <summary>The keyboard switches to the full screen, too.</summary>
    public void OnFrame(float seconds)
    {
        if (fullScreen != null && Desktop is { } desktop && fullScreen.IsOn != desktop.IsFullScreen) fullScreen.IsOn = desktop.IsFullScreen;
    }

    void Row(float y, string sign, string name, float room = 130)
    {
        Page.Put($"sign/{sign}", IconX, y, size: 0.8f);
        Page.Ink(name, NameX, y, size: 24, room, SKTextAlign.Left);
    }

    /// <summary>What is switched off keeps its volume, which can't be changed meanwhile.</summary>
    void Volume(float y, string kind, float level, Action<float> set, bool isMuted, Action<bool> mute)
    {
        Row(y, kind, $"ui_settings_{kind}");
        var slider = Page.Slider(SliderX, y, width: 192, level, set);
        slider.interactable = !isMuted;
        Page.Switch(SwitchX, y, !isMuted, isOn =>
        {
            slider.interactable = isOn;
            mute(!isOn);
        });
    }

    static void SetEffectsLevel(float level)
    {
        SoundController.EffectsLevel = level;
        Tween.Stop(EchoTag);
        Tween.Delay(Echo, () => Sound.Play("star")).Tags(EchoTag).RealTime.Start();
    }
}
