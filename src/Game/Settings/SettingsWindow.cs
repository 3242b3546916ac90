/*
 * Builds the settings page at each opening and passes changes straight on to the sound, the device
 * settings or the desktop. OnOpening first collects the buttons from Keys and counts the switches,
 * because the height of the frame and the place of the buttons depend on both, and then lays out
 * the rows from top to bottom. The full-screen switch stays in a field, so that OnFrame can bring
 * it in line with the desktop while the window is open.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Settings;

/// <summary>Sounds, language, the account, and the ways to the game's makers. What is changed holds at once.</summary>
public sealed class SettingsWindow : GameWindow, IFrame
{
    const float MusicBelowTop = 104, SoundBelowTop = 168, LanguageBelowTop = 240, SwitchesBelowTop = 310, VersionAboveBottom = 54;
    const float SwitchStep = 62;
    const float IconX = 408, NameX = 442, SliderX = 584, SwitchX = 848, KeyWidth = 306;

    /// <summary>The buttons under the switches stand in two columns.</summary>
    const float SmallKeyWidth = 246, ColumnsApart = 256, KeysBelowRows = 72, KeyStep = 64;

    /// <summary>Seconds after which a hand that has set the volume hears it.</summary>
    const float Echo = 0.2f;

    const string EchoTag = "settings";

    /// <summary>
    /// The addresses are functions: Keys calls them to see whether a button is due, and the button
    /// calls them again when pressed, so an error report describes the state at that moment.
    /// </summary>
    static (string Term, Func<string?> Address)[] Ways =>
    [
        (SocialPlatformSelector.Instance.socialType == SocialType.Odnoklassniki ? "settings_to_ok_group" : "settings_to_fb_group",
            () => SettingsLinks.Community),
        ("ui_settings_licence", () => SettingsLinks.Licence),
        ("ui_settings_report", SettingsLinks.FormErrorReport),
    ];

    static IDesktop? Desktop => Context.Current.Find<IDesktop>();

    /// <summary>There is something to switch only once the player has asked for reminders.</summary>
    static bool HasReminders => Context.Current.Get<INotifications>().IsAllowed && State.Player.GamePush.IsAnyOn;

    /// <summary>
    /// Null until an opening finds a desktop, which is why OnFrame checks it.
    /// </summary>
    UISimpleToggle? fullScreen;

    static string Language => Context.Current.Get<Terms>().Language;

    protected override void OnOpening()
    {
        // Made an array because the number of keys is needed for the height, before any of them is
        // placed.
        var keys = Keys().ToArray();
        int switches = (Desktop != null ? 1 : 0) + (HasReminders ? 1 : 0);
        // The keys start below the last row that is there: at 240 + 72 = 312 without switches, at
        // 310 + 72 = 382 with one, and at 310 + 62 + 72 = 444 with two.
        float firstKey = (switches > 0 ? SwitchesBelowTop + (switches - 1) * SwitchStep : LanguageBelowTop) + KeysBelowRows;
        Page.Clear();
        // The division rounds up, so that an odd last key gets a row: five keys take (5 + 1) / 2 =
        // 3 rows.
        Frame(width: 600, height: firstKey + (keys.Length + 1) / 2 * KeyStep + VersionAboveBottom - 14, "ui_settings_title");
        Volume(Box.Top + MusicBelowTop, "music", SoundController.MusicLevel, level => SoundController.MusicLevel = level,
            SoundController.isMusicMuted, ChangeMusic);
        Volume(Box.Top + SoundBelowTop, "sound", SoundController.EffectsLevel, SetEffectsLevel, SoundController.isSfxMuted, ChangeSfx);
        Row(Box.Top + LanguageBelowTop, "language", "ui_settings_language");
        Page.Key(SliderX + KeyWidth / 2, Box.Top + LanguageBelowTop, KeyWidth, new(() => Terms.Text(LanguageWindow.TermOf(Language))),
            DialogsManager.Show<LanguageWindow>, Tone.Amber, isSmall: true).Flag(KeyWidth, () => Language);
        // Moves down only when the reminders take a row, so a full-screen switch without them
        // stands in the first place. The conditions here must match those counted in switches, or
        // the rows and the keys overlap.
        float line = Box.Top + SwitchesBelowTop;
        if (HasReminders)
        {
            // The setting holds the muted state, so it is turned round both on reading and on
            // writing.
            Switch(line, "bell", "ui_settings_reminders", !DeviceSettings.AreRemindersMuted, isOn => DeviceSettings.AreRemindersMuted = !isOn);
            line += SwitchStep;
        }
        if (Desktop is { } desktop)
            fullScreen = Switch(line, "screen", "ui_settings_full_screen", desktop.IsFullScreen, isOn => desktop.IsFullScreen = isOn);
        foreach (var (i, (words, action, tone)) in keys.Index())
        {
            // Even keys go left (-0.5) and odd ones right (0.5), each 128 from the middle. A last
            // key that is alone in its row gets 0: of three keys, the third stands in the middle.
            float column = i == keys.Length - 1 && i % 2 == 0 ? 0 : i % 2 - 0.5f;
            Page.Key(Middle + column * ColumnsApart, Box.Top + firstKey + i / 2 * KeyStep, SmallKeyWidth, words, action, tone, isSmall: true);
        }
        Page.Ink(Words.Plain($"ver. {Version.Application}  ·  bundle version {Version.BundleVersion}"), Middle, Box.Bottom - VersionAboveBottom,
            size: 17, Room, color: Kit.Heading);
    }

    /// <summary>Only those that lead somewhere. A level is left through its own windows, which tell what that costs.</summary>
    IEnumerable<(Words Words, Action Action, Tone Tone)> Keys()
    {
        bool isInTown = Context.Current.Get<Synchronizer>().IsInTown;
        if (SocialService.IsOffered && isInTown)
            yield return (SocialService.ConnectWords, Connect, Tone.Grey);
        foreach (var (term, address) in Ways)
            if (Links.CanOpen(address())) yield return (term, () => Links.Open(address()), Tone.Grey);
        if (Desktop is { } desktop && isInTown) yield return ("ui_settings_quit", desktop.Quit, Tone.Rose);
    }

    void Connect()
    {
        if (SocialService.CurrentSocial.IsLoggedIn) SocialService.CurrentSocial.Disconnect();
        else SocialService.CurrentSocial.Connect(isConnected =>
        {
            // The answer may come after the window is gone, so it hides only while alive.
            if (isConnected && IsAlive) Hide();
        });
    }

    /// <summary>The keyboard switches to the full screen, too.</summary>
    public void OnFrame(float seconds)
    {
        // Sets the switch only when the two differ, so a frame without a change leaves it alone.
        if (fullScreen != null && Desktop is { } desktop && fullScreen.IsOn != desktop.IsFullScreen) fullScreen.IsOn = desktop.IsFullScreen;
    }

    /// <summary>
    /// The default room ends the name at 442 + 130 = 572, just before the slider at 584. A row
    /// without a slider can give more, as Switch does: 442 + 340 = 782, before the switch at 848.
    /// </summary>
    void Row(float y, string sign, string name, float room = 130)
    {
        Page.Put($"sign/{sign}", IconX, y, size: 0.8f);
        Page.Ink(name, NameX, y, size: 24, room, SKTextAlign.Left);
    }

    UISimpleToggle Switch(float y, string sign, string name, bool isOn, Action<bool> change)
    {
        Row(y, sign, name, room: 340);
        return Page.Switch(SwitchX, y, isOn, change);
    }

    /// <summary>What is switched off keeps its volume, which can't be changed meanwhile.</summary>
    void Volume(float y, string kind, float level, Action<float> set, bool isMuted, Action<bool> mute)
    {
        Row(y, kind, $"ui_settings_{kind}");
        var slider = Page.Slider(SliderX, y, width: 192, level, set);
        slider.interactable = !isMuted;
        // The switch shows that the sound is on, while mute expects the opposite, hence the
        // negations.
        Page.Switch(SwitchX, y, !isMuted, isOn =>
        {
            slider.interactable = isOn;
            mute(!isOn);
        });
    }

    static void ChangeMusic(bool isMuted)
    {
        SoundController.MuteMusic(isMuted);
        Log.Info($"isMusicMute: {isMuted}");
    }

    static void ChangeSfx(bool isMuted)
    {
        SoundController.MuteSfx(isMuted);
        Log.Info($"isSfxMute: {isMuted}");
    }

    static void SetEffectsLevel(float level)
    {
        SoundController.EffectsLevel = level;
        // Each change drops the sound still waiting from the one before, so dragging the slider
        // plays a single star, 0.2 seconds after the last change. Stop and Tags must use the same
        // tag for this.
        Tween.Stop(EchoTag);
        Tween.Delay(Echo, () => Sound.Play("star")).Tags(EchoTag).RealTime.Start();
    }
}
