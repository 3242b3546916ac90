/*
 * Lays out a bare scene with keys, counters and three windows, each piece made by the calls that a
 * real screen would use. Open registers the windows by name, then puts the keys on the left of the
 * HUD and the doors on the right. A door shows its window through DialogsManager by that name, so
 * both must use the same constant. Services such as sound, motions and terms come from
 * Context.Current.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using static SparkVale.Engine.Buttons;

namespace SparkVale.Harness;

/// <summary>A scene with all that screens are made of. Whoever builds a window finds here how each piece is used.</summary>
public static class Gallery
{
    public const string Controls = "ControlsWindow", List = "ListWindow", Words = "WordsWindow";

    public static Scene Open(ErrorLog? errors = null, ISound? sound = null)
    {
        var scene = BareScene.Begin(errors, sound);
        DialogsManager.Register<ControlsWindow>(Controls);
        DialogsManager.Register<ListWindow>(List);
        DialogsManager.Register<WordsWindow>(Words);

        scene.Get(Layer.World).Put("backdrop/feast-square", 0, 0);
        var hud = scene.Get(Layer.Hud);
        AddKeys(hud);
        AddDoors(hud);
        return scene;
    }

    static void AddKeys(Node on)
    {
        on.Fill("ui/panel", 30, 78, 600, 612);
        on.Tag("ui_m3_goals", 330, 81, 200);
        float y = 146;
        foreach (var tone in Enum.GetValues<Tone>())
        {
            on.Key(152, y, 190, "ui_play", Ring, tone);
            on.Key(344, y, 160, "ui_play", Ring, tone, isSmall: true);
            on.RoundKey(476, y, "gear", Ring, tone);
            on.DotKey(552, y, "info", Ring, tone).ToolTipText = "Quests/loc01_goal";
            y += 96;
        }
        // After the loop y is one row below the last tone, so the disabled keys follow the
        // coloured ones however many tones the enum has.
        on.Key(152, y, 190, "ui_play").AttachedButton.interactable = false;
        on.Key(344, y, 160, "ui_play", isSmall: true).AttachedButton.interactable = false;
        on.PriceKey(522, y, 163, "dust", "15", Ring);
        on.ThingKey(90, y + 96, "mail", Ring).Node.Badge("3", 23, -23);
        on.ThingKey(180, y + 96, "map", Ring).Node.Badge("2/4", 23, -23, isGreen: true);
        on.PriceKey(522, y + 96, 163, "coin", "60").AttachedButton.interactable = false;

        // The sound is looked up at the click and not while the keys are made, so the function
        // captures nothing and can be static.
        static void Ring() => Context.Current.Get<ISound>().Play("star");
    }

    static void AddDoors(Node on)
    {
        // One object serves the display and the click: the first click takes Has from 1840 to
        // 3074, and the counter reads it through GetValue.
        var coins = new Coins();
        on.Counter(720, 160, "coin", coins, () => coins.Has += 1234);
        on.Counter(920, 110, "heart", new Coins { Has = 5 }, null);

        (string, Tone, Action)[] doors =
        [
            ("ui_settings_title", Tone.Amber, () => Show(Controls)),
            ("ui_library_title", Tone.Amber, () => Show(List)),
            ("ui_library_scrolls", Tone.Amber, () => Show(Words)),
            ("error_title", Tone.Rose, () => MessageBox.Show(MessageBox.Error.ConnectionProblem, null)),
            ("win_cancel_desire_title", Tone.Rose, () => MessageBox.Show("win_cancel_desire_title", "win_cancel_desire_description",
                "okey", "win_cancel_desire_button", null, null, showExitButton: true)),
        ];
        // The five doors stand at 130, 226, 322, 418 and 514. A sixth would come to 610 and
        // collide with the firework key at 620.
        for (int i = 0; i < doors.Length; i++) on.Key(960, 130 + i * 96, 220, doors[i].Item1, doors[i].Item3, doors[i].Item2);

        // Motions is taken from the context that is current now, and the click keeps it, unlike
        // Ring, which asks again each time.
        var motions = Context.Current.Get<Motions>();
        on.Key(960, 620, 280, "ui_play", () => motions.Play("Firework", [new System.Numerics.Vector2(1150, 250)], colour: "yellow"));

        static void Show(string window) => DialogsManager.GetWindowFSMUI(window).Show();
    }

    sealed class Coins : Counter
    {
        public int Has { get; set; } = 1840;
        protected override int GetValue() => Has;
    }

    sealed class ControlsWindow : GameWindow
    {
        protected override void Build()
        {
            Frame(new(340, 84, 940, 664), "ui_settings_title");
            foreach (var (y, sign, name) in new[] { (188, "music", "ui_settings_music"), (252, "sound", "ui_settings_sound") })
            {
                Page.Put("sign/" + sign, 408, y, 0.8f);
                Page.Ink(name, 442, y, 24, 130, SKTextAlign.Left);
                // The slider is kept because the switch beside it enables and disables it. Each
                // pass of the loop has its own, so the music switch leaves the sound slider alone.
                var slider = Page.Slider(584, y, 192, 0.5f, _ => { });
                Page.Switch(848, y, true, isOn => slider.interactable = isOn);
            }
            Page.Put("sign/language", 408, 324, 0.8f);
            Page.Ink("ui_settings_language", 442, 324, 24, 130, SKTextAlign.Left);
            // The label is a function because its text depends on the language that the click
            // changes. The term ends in the first two characters of Language, so a shorter name
            // would throw.
            Page.Key(737, 324, 306, new(() => Terms.Translate("ui_language_" + Terms.Language[..2])), NextLanguage, Tone.Amber, isSmall: true);
            Page.Field(640, 398, 500, "Spark Vale", mostLetters: 20);
            // The bar and the ring take functions, which here return fixed numbers. The caption is
            // separate text and has to be kept in step with the 0.6 by hand.
            Page.Bar(new(390, 442, 890, 470), () => 0.6f, "violet", "60 %");
            Page.Add(new Node("ring", 450, 540)).Add(new Ring(() => 0.68f));
            Page.Key(700, 560, 240, "ui_play", Hide);
        }
    }

    static Terms Terms => Context.Current.Get<Terms>();

    /// <summary>
    /// Takes the first language that is not the current one, so with two languages the key goes
    /// back and forth. First throws if there is no other.
    /// </summary>
    static void NextLanguage() => Terms.Language = Terms.Languages.First(language => language != Terms.Language);

    sealed class ListWindow : GameWindow
    {
        protected override void Build()
        {
            Frame(new(254, 84, 1026, 650), "ui_library_title");
            Page.Fill("ui/card", 300, 202, 680, 400);
            var list = Page.List(new(318, 214, 928, 590));
            Page.ScrollBar(list, new(944, 220, 958, 584));
            Page.Tabs(312, 203, 214, ["ui_library_comics", "ui_library_books", "ui_library_scrolls"], Fill);

            // Refills the one list that the tabs share: 12 rows for tab 0, 24 for tab 1 and 36 for
            // tab 2. Without Clear they would be added below the rows of the tab before.
            void Fill(int tab)
            {
                list.Clear();
                for (int i = 0; i < 12 * (tab + 1); i++)
                {
                    var row = list.Add(new Node(), 76);
                    row.Fill(i == 1 ? "ui/row-chosen" : "ui/row", 0, 0, 610, 70);
                    // Five pictures and five titles come round again and again, so row 7 shows
                    // scroll02.
                    row.Put($"scroll0{i % 5}", 44, 35, 0.72f);
                    row.Ink($"Quests/loc0{i % 5}_scroll", 84, 35, 21, 340, SKTextAlign.Left);
                    row.Key(528, 32, 136, "read_button_library_window", Hide, i == 1 ? Tone.Green : Tone.Grey, isSmall: true);
                }
            }
        }
    }

    /// <summary>Words with pictures, colours and sizes among them, on pages.</summary>
    sealed class WordsWindow : GameWindow
    {
        protected override void Build()
        {
            Frame(new(254, 84, 1026, 650), "ui_library_scrolls");
            var list = Page.List(new(300, 150, 980, 550), isAcross: true);
            // The 680 is the width of the list, 980 - 300, so that one page fills it. The dots
            // belong to the window's page and not to the list.
            var paging = Node.Add(new ContentPaging(list, 680, Page.Add(new Node("dots", 640, 590))));
            for (int i = 1; i <= 3; i++)
            {
                var page = new Node();
                page.Portrait(new(10, 20, 186, 216), "danyTheHelper_portrait_warm");
                page.Ink($"Quests/loc02q0{i}line01", 210, 110, 25, 450, SKTextAlign.Left, lines: 5);
                // IsRich goes with the tags in this text for pictures, colours and size. The word
                // for the reward is translated inside the function, while the two amounts are
                // fixed.
                page.Ink(new(() => $"{Terms.Translate("ui_quest_reward")} <sprite=icon/coin-40> <color=#A3203A><b>60</b></color> "
                    + "<sprite=icon/dust-40> <size=36><color=#FFFFFF><material=x>260</material></color></size>"), 340, 320, 25, 640).IsRich = true;
                paging.AddPage(page);
            }
        }
    }
}
