/*
 * Builds a scene on which the controls can be seen and pressed in their variants. Open fills
 * Context.Current with the log, terms, scene and motions, registers the builders of two windows as
 * templates, and then has Keys and Messages lay out the Hud layer. Some of those keys open the two
 * windows or a message box. Settings and Library each fill the page of a new window and return its
 * node.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Showcase;

/// <summary>A scene with every control on it.</summary>
public static class Gallery
{
    public static Scene Open(string data)
    {
        // Comes first, since the lines below add to this context.
        Context.Current = new Context();
        // Subscribed before terms and motions are loaded, so that a message written meanwhile is
        // printed too.
        Context.Current.Add(new Log()).Written += (level, text) => Console.WriteLine($"{level}: {text}");
        Context.Current.Add(new Terms(Path.Combine(data, "terms")));
        var scene = Context.Current.Add(new Scene(() => DateTime.UtcNow));
        Context.Current.Add(scene.Root.Add(new Motions(MotionBook.Load(Path.Combine(data, "motion")))));
        // Hands over the methods, not finished windows. The last part of each path is the name by
        // which Keys asks for the window.
        Templates.Add("Windows/UUI/SettingsWindow", Settings);
        Templates.Add("Windows/UUI/LibraryWindow", Library);

        scene.Get(Layer.World).Put("scene/evening", 0, 0);
        Keys(scene.Get(Layer.Hud));
        Messages(scene.Get(Layer.Hud));
        return scene;
    }

    static void Keys(Node on)
    {
        on.Fill("ui/panel", 30, 70, 620, 620);
        // Moves on by 96 for each tone, and the rows after the loop start from where it stops.
        // Four tones would put them at 514 and 604, inside the panel, which ends at 70 + 620 =
        // 690.
        int y = 130;
        foreach (var tone in Enum.GetValues<Tone>())
        {
            on.Key(150, y, 190, "ui_play", () => { }, tone);
            on.Key(340, y, 160, "ui_play", () => { }, tone, isSmall: true);
            on.RoundKey(470, y, "gear", () => { }, tone);
            on.DotKey(540, y, "info", () => { }, tone);
            y += 96;
        }
        on.Key(150, y, 190, "ui_play").AttachedButton.interactable = false;
        on.Key(340, y, 160, "ui_play", isSmall: true).AttachedButton.interactable = false;
        on.PriceKey(520, y, 163, "dust", "15", () => { }).ToolTipText = "ui_play";
        on.ThingKey(90, y + 90, "mail", () => { }).Node.Badge("3", 23, -23);
        on.ThingKey(180, y + 90, "map", () => { }).Node.Badge("2/4", 23, -23, isGreen: true);

        // The window is looked up at the press, not while the keys are laid out.
        on.Key(960, 640, 260, "ui_settings_title", () => DialogsManager.GetWindowFSMUI("SettingsWindow").Show(), Tone.Amber);
        on.Key(960, 540, 260, "ui_library_title", () => DialogsManager.GetWindowFSMUI("LibraryWindow").Show(), Tone.Amber);
    }

    static void Messages(Node on)
    {
        on.Key(960, 440, 260, "error_title", () => MessageBox.Show(MessageBox.Error.ConnectionProblem, null), Tone.Rose);
        on.Key(960, 340, 260, "win_cancel_desire_title", () => MessageBox.Show("win_cancel_desire_title", "win_cancel_desire_description",
            "okey", "win_cancel_desire_button", null, () => MessageBox.Show(MessageBox.Error.Unkown, null), showExitButton: true), Tone.Rose);
    }

    static Node Settings()
    {
        var window = Frames.Window("SettingsWindow", new(340, 84, 940, 644), "ui_settings_title");
        // The page counts from the same corner as the window's own frame, so what stands on it
        // lies between 340 and 940 across.
        var page = window.Page;
        foreach (var (y, sign, name) in new[] { (188, "music", "ui_settings_music"), (252, "sound", "ui_settings_sound") })
        {
            page.Put("sign/" + sign, 408, y, 0.8f);
            page.Ink(name, 442, y, 24, 130, SKTextAlign.Left);
            var slider = page.Slider(584, y, 192, 0.5f, _ => { });
            // Each turn of the loop has its own slider, so a switch governs only the one in its
            // row.
            page.Switch(848, y, true, isOn => slider.interactable = isOn);
        }
        page.Put("sign/language", 408, 324, 0.8f);
        page.Ink("ui_settings_language", 442, 324, 24, 130, SKTextAlign.Left);
        page.Key(737, 324, 306, "ui_language_en", () => { }, Tone.Amber, isSmall: true);
        string[] links = ["settings_fb_connect", "settings_to_fb_group", "ui_settings_licence", "ui_settings_report"];
        // Two columns, filled row by row: the last link, i = 3, lands at 512 + 256 = 768 across
        // and 422 + 74 = 496 down.
        for (int i = 0; i < links.Length; i++)
            page.Key(512 + i % 2 * 256, 422 + i / 2 * 74, 244, links[i], () => { }, Tone.Grey, isSmall: true);
        page.Bar(new(400, 560, 880, 588), () => 0.6f, "violet", "60 %");
        return window.Node;
    }

    static Node Library()
    {
        var window = Frames.Window("LibraryWindow", new(254, 84, 1026, 650), "ui_library_title");
        var page = window.Page;
        page.Fill("ui/card", 300, 202, 680, 400);
        var list = page.List(new(318, 214, 928, 590));
        page.ScrollBar(list, new(944, 220, 958, 584));
        // Forty rows of 76 are 3040 high and the list shows 376, so there is plenty to scroll.
        for (int i = 0; i < 40; i++)
        {
            var row = list.Add(new Node($"row {i}"), 76);
            row.Fill("ui/row", 0, 0, 610, 70);
            // A copy for each row: the text is a function, and all the functions would share the
            // one i, which ends at 40.
            int number = i;
            row.Ink(new(() => $"Row {number}"), 84, 35, 21, 340, SKTextAlign.Left);
            row.Key(528, 32, 136, "read_button_library_window", () => { }, Tone.Grey, isSmall: true);
        }
        return window.Node;
    }
}
