/*
 * Shows one key for each language in Terms and applies the one that is pressed. OnOpening rebuilds
 * the page, with the current language in amber and ticked; a key hands its language to Choose,
 * which stores it in DeviceSettings and hides the window.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Settings;

/// <summary>A button for each language, over the settings.</summary>
public sealed class LanguageWindow : GameWindow
{
    const float FirstKeyBelowTop = 100, Step = 70, Foot = 14, KeyWidth = 290, TickX = 108;

    static readonly SKColor selected = new(251, 134, 0), unselected = new(10, 99, 173);

    /// <summary>The term of a language's name.</summary>
    public static string TermOf(string language) => $"ui_language_{language[..2]}";

    protected override void OnOpening()
    {
        var terms = Context.Current.Get<Terms>();
        Page.Clear();
        Dusk.Over(Page, Dusk.Full);
        // Two languages give 100 + 2 * 70 + 14 = 254, and each further one adds a step.
        Frame(width: 400, height: FirstKeyBelowTop + terms.Languages.Count * Step + Foot, "ui_settings_language");
        foreach (var (i, language) in terms.Languages.Index())
        {
            float y = Box.Top + FirstKeyBelowTop + i * Step;
            bool isChosen = terms.Language == language;
            var key = Page.Key(Middle, y, KeyWidth, TermOf(language), () => Choose(language), isChosen ? Tone.Amber : Tone.Grey, isSmall: true);
            key.Flag(KeyWidth, () => language, border: isChosen ? selected : unselected);
            if (isChosen) key.Node.Find("cap")!.Put("sign/tick", TickX, 0, size: 0.7f);
        }
    }

    void Choose(string language)
    {
        // Asked before the language changes; the default name is written only after the new
        // language is set.
        bool isUnnamed = State.Player.IsUnnamed;
        DeviceSettings.Language = language;
        if (isUnnamed) State.Player.Name = Terms.Text("spark_vale");
        Hide();
    }
}
