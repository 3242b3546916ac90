using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Settings;

/// <summary>Sounds, language, and how the game stands on the desktop. What is changed holds at once.</summary>
public static class SettingsWindow
{
    const string Name = "SettingsWindow", LanguageName = "LanguageWindow";

    /// <summary>Seconds after which a hand that has set the volume hears it.</summary>
    const float Echo = 0.2f;

    const string EchoTag = "settings";

    static IDesktop? Desktop => Context.Current.Find<IDesktop>();

    public static void Show()
    {
        DialogsManager.Register(Name, Build);
        DialogsManager.Register(LanguageName, BuildLanguages);
        DialogsManager.GetWindowFSMUI(Name).Show();
    }

    static Node Build()
    {
        var window = Frames.Window(Name, new(340, 84, 940, 644), "ui_settings_title");
        var page = window.Page;
        Sound(page, 188, "music", "ui_settings_music", SoundController.MusicLevel, level => SoundController.MusicLevel = level,
            SoundController.isMusicMuted, SoundController.MuteMusic);
        Sound(page, 252, "sound", "ui_settings_sound", SoundController.EffectsLevel, level =>
        {
            SoundController.EffectsLevel = level;
            Tween.Stop(EchoTag);
            Tween.Delay(Echo, () => Context.Current.Get<ISound>().Play("star")).Tags(EchoTag).RealTime.Start();
        }, SoundController.isSfxMuted, SoundController.MuteSfx);
        Row(page, 324, "language", "ui_settings_language");
        page.Key(737, 324, 306, new(() => NameOf(Context.Current.Get<Terms>().Language)), () => DialogsManager.GetWindowFSMUI(LanguageName).Show(),
            Tone.Amber, isSmall: true);
        if (Desktop is { } desktop)
        {
            Row(page, 396, "screen", "ui_settings_full_screen", room: 340);
            var full = page.Switch(848, 396, desktop.IsFullScreen, isOn => desktop.IsFullScreen = isOn);
            var quit = page.Key(640, 494, 306, "ui_settings_quit", desktop.Quit, Tone.Rose, isSmall: true);
            // Some keys of the keyboard change it, too.
            page.Add(new Watch(() =>
            {
                if (full.IsOn != desktop.IsFullScreen) full.IsOn = desktop.IsFullScreen;
            }));
            // From a level the way leads through its own windows, which tell what that costs.
            window.OnStartShowWindow = () => quit.Node.IsActive = Context.Current.Get<Synchronizer>().IsInTown;
        }
        page.Ink(new(() => $"{Terms.Text("spark_vale")} {typeof(Main).Assembly.GetName().Version?.ToString(3)}"), 640, 582, 17, 400, color: Kit.Heading);
        return window.Node;
    }

    static void Row(Node page, float y, string sign, string name, float room = 130)
    {
        page.Put($"sign/{sign}", 408, y, 0.8f);
        page.Ink(name, 442, y, 24, room, SKTextAlign.Left);
    }

    /// <summary>What is switched off keeps its volume, and cannot be heard while it is set.</summary>
    static void Sound(Node page, float y, string sign, string name, float level, Action<float> set, bool isMuted, Action<bool> mute)
    {
        Row(page, y, sign, name);
        var slider = page.Slider(584, y, 192, level, set);
        slider.interactable = !isMuted;
        page.Switch(848, y, !isMuted, isOn =>
        {
            slider.interactable = isOn;
            mute(!isOn);
        });
    }

    // The language

    static string NameOf(string language) => Terms.Text($"ui_language_{language[..2]}");

    static Node BuildLanguages()
    {
        var languages = Context.Current.Get<Terms>().Languages;
        const float top = 250, step = 70;
        var window = Frames.Bare(LanguageName, 640, top + step);
        Dusk.Over(window.Page, Dusk.Full);
        window.Frame(new(440, top, 840, top + 96 + languages.Count * step), "ui_settings_language");
        for (int i = 0; i < languages.Count; i++)
        {
            string language = languages[i];
            var key = window.Page.Key(640, top + 94 + i * step, 290, new(() => NameOf(language)), () =>
            {
                DeviceSettings.Language = language;
                window.Hide();
            }, Tone.Amber, isSmall: true);
            var tick = key.Node.Find("cap")!.Put("sign/tick", -112, 0, 0.7f).Node;
            window.Page.Add(new Watch(() => tick.IsActive = Context.Current.Get<Terms>().Language == language));
        }
        return window.Node;
    }
}
