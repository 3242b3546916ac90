/*
 * Adds scenes of windows and of the town to All. Each entry is a function that runs when a strip
 * is made: it puts nodes on the Stand it is given, starts named motions at set times and returns a
 * View with the area, the span of time and the layout of the frames. The times in a scene depend
 * on each other and on that span, so they have to be changed together.
 */
using SparkVale.Engine;

namespace SparkVale.Strips;

static partial class Scenes
{
    static View Whole(float from, float to, int frames, int columns, float zoom) => new(640, 360, 1280, 720, from, to, frames, columns, zoom);

    static void Windows()
    {
        All["window"] = stand =>
        {
            stand.Put("backdrop/feast-square", 0, 0, "ground");
            var shade = stand.Panel("ui/panel", 640, 360, 1400, 840, "screen");
            shade.Get<Panel>()!.Tint = new(0x2B, 0x1B, 0x3D, 0xB0);
            var window = stand.Panel("ui/window", 640, 364, 530, 560);
            // Lets the parts be placed in the scene's coordinates and still hang on the window, so
            // that they move with it.
            Node On(Node node) { node.SetParent(window, keepPlace: true); return node; }
            Node[] title = [On(stand.Panel("ui/ribbon", 640, 98, 300, 72)), On(stand.Word("Level 24", 640, 94, 32))];
            Node[] content =
            [
                On(stand.Panel("ui/dish", 640, 250, 430, 112)), On(stand.Put("red_0", 520, 250, "window")), On(stand.Word("18", 582, 250, 28)),
                On(stand.Put("blue_0", 660, 250, "window")), On(stand.Word("12", 722, 250, 28)),
                On(stand.Put("icon/mallet", 528, 416, "window")), On(stand.Put("icon/swap", 752, 416, "window")),
            ];
            Node[] key = [On(stand.Panel("key/green-large", 640, 540, 250, 80)), On(stand.Word("Play", 640, 534, 34))];
            // The motion takes its targets by position, with title, content and key as separate
            // groups. Hiding needs just the window and the shade, since the rest hangs on the
            // window.
            stand.Play("Window.ShowWindow", 0, window, title, content, key, shade);
            stand.Play("Window.HideWindow", 0.8f, window, shade);
            return new(640, 360, 760, 720, 0.02f, 0.98f, 17, 6, 0.3f);
        };
        All["button"] = stand =>
        {
            var key = stand.Panel("key/green-large", 0, 0, 200, 80);
            // Here the place is not kept, so 0, -6 is counted from the key, which itself stands at
            // the origin.
            stand.Word("Play", 0, -6, 32).SetParent(key);
            stand.Play("Button.Hover", 0.05f, key);
            stand.Play("Button.Press", 0.3f, key);
            stand.Play("Button.Release", 0.42f, key);
            return new(0, 0, 240, 110, 0, 0.7f, 15, 5, 1.1f, "FFF3DC");
        };
        All["suitcase"] = stand =>
        {
            // The backdrops change at 0.75, late in the first motion and just before ShowOut
            // starts at 0.8.
            stand.Hide(stand.Put("backdrop/feast-square", 0, 0, "ground"), 0.75f);
            stand.Show(stand.Put("scene/start", 0, 0, "ground"), 0.75f);
            Node left = stand.Put("scene/leaf-left", 640, 360, "window"), right = stand.Put("scene/leaf-right", 640, 360, "window"),
                clasp = stand.Put("scene/clasp", 640, 360, "window");
            stand.Play("Case.ShowIn", 0, left, right, clasp);
            stand.Play("Case.ShowOut", 0.8f, left, right, clasp);
            return Whole(0.1f, 1.4f, 15, 5, 0.21f);
        };
        All["chest"] = stand =>
        {
            var chest = stand.Put("ui/chest", 640, 560, "window");
            stand.Play("Chest.showChest", 0, chest);
            stand.Play("Chest.Open", 0.75f, chest);
            // The picture changes half a second into Open, which starts at 0.75.
            stand.Becomes(chest, "ui/chest-open", 1.25f);
            (string, float, float)[] prizes =
                [("icon/coin", 300, 330), ("icon/heart", 462, 240), ("icon/mallet", 818, 240), ("icon/swap", 980, 330), ("icon/dust", 640, 200)];
            // The prizes appear at 0.76, just after their motion starts at 0.75, so that they are
            // not seen at rest first.
            Node[] things = [.. prizes.Select(prize => stand.Show(stand.Put(prize.Item1, prize.Item2, prize.Item3, "window", 1.4f), 0.76f))];
            stand.Play("Chest.openChest_prizes", 0.75f, things, chest);
            return Whole(0.1f, 2.34f, 20, 5, 0.21f) with { Ground = "3D2A5E" };
        };
    }

    static void Town()
    {
        All["house-done"] = stand =>
        {
            // The house stays out of sight until 1.12, when Done, started at 0.75, is under way on
            // both nodes.
            Node scaffold = stand.Put("house:scaffold", 0, -40), house = stand.Show(stand.Put("house:1", 0, -40), 1.12f);
            stand.Play("MapObjectUpgrade.Appear", 0, scaffold);
            stand.Play("Upgradeable.Done", 0.75f, scaffold, house);
            stand.Play("BuildDoneEffect", 1.05f, house, new Vector2(-110, -300), new Vector2(120, -330), new Vector2(0, -380));
            return new(0, -80, 640, 640, 0.05f, 2.9f, 20, 5, 0.42f, "93BE5A");
        };
        All["prize"] = stand =>
        {
            stand.Put("house:1", -60, -70);
            stand.Panel("ui/counter", -140, -300, 150, 40, "screen");
            var icon = stand.Put("icon/coin-40", -205, -300, "screen");
            var number = stand.Word("1840", -130, -300, 22, "screen");
            string[] pictures = ["icon/coin", "icon/star", "icon/dust"];
            // The prizes appear at 0.05, 0.13 and 0.21, each lower and further left. The loop
            // below repeats the formula for the motions, so both must change together.
            Node[] prizes =
                [.. pictures.Select((picture, i) => stand.Show(stand.Put(picture, -60 - i * 60, -20 + i * 24, "top"), 0.05f + 0.08f * i))];
            for (int i = 0; i < 3; i++) stand.Play("Prize.Animate", 0.05f + 0.08f * i, prizes[i]);
            // Just the coin is collected. The icon's motion and the step from 1840 to 1865 wait
            // for the end of its flight, so a change in the flight's length moves them too.
            stand.Play("Prize.Collect", 1.7f, prizes[0], icon).OnEnd(() =>
            {
                prizes[0].IsActive = false;
                stand.Play("Prize.Arrive", 0, icon);
                number.Name = "1865";
            });
            return new(0, -60, 560, 560, 0.1f, 2.9f, 20, 5, 0.48f, "93BE5A");
        };
    }
}
