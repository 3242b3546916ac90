/*
 * Lays the exhibits out in centred rows over a shaded backdrop and repeats their motions.
 * OnCreated builds the scene and calls Show once per exhibit. Show then schedules its own next
 * round through motions, so each place loops at the pace of its own motion.
 */
using SparkVale.Engine;
using SparkVale.Game.Board;

namespace SparkVale.Game.DevTools;

/// <summary>A test scene: motions side by side, each over its name, again and again while the game stands still.</summary>
public sealed class MotionShelf(Exhibit[] exhibits) : Component
{
    const int InRow = 4;
    const float Middle = 640, MiddleLine = 360, Apart = 290, RowsApart = 300, NameBelow = 80, HintLine = 690, Shade = 0.7f;

    /// <summary>Seconds for which an exhibit is seen before its motion, and after it.</summary>
    const float Rest = 0.6f;

    Motions motions = null!;

    protected override void OnCreated()
    {
        Node.Add(new Node("Backdrop")).Add(new Backdrop(Scenery.OrchardRow));
        Dusk.Over(Node, Shade);
        var stage = Node.Add(new Node("Stage"));
        var layers = new MotionLayers().With(stage.Add(new Node("Under")), "under");
        var shelf = stage.Add(new Node("Shelf"));
        stage.Add(layers.With(stage.Add(new Node("Over")), "over", "top", "screen", "cover"));
        // Must be set before the loop below, as Show schedules on it at once.
        motions = stage.Add(new Motions(Motions.Book) { OwnScale = Main.timeScale });

        var rows = exhibits.Chunk(InRow).ToArray();
        foreach (var (down, row) in rows.Index())
            foreach (var (across, exhibit) in row.Index())
            {
                // Each row is centred by its own length: five exhibits give x = 205, 495, 785 and
                // 1075 at y = 210, and the fifth stands alone at x = 640, y = 510.
                float x = Middle + (across - (row.Length - 1) / 2f) * Apart, y = MiddleLine + (down - (rows.Length - 1) / 2f) * RowsApart;
                Caption(exhibit.Motion, x, y + NameBelow);
                Show(shelf.Add(new Node(exhibit.Motion, x, y)), exhibit);
            }
        Caption("The key 1 leads back to the game", Middle, HintLine);
    }

    void Caption(string text, float x, float y) => Node.Ink(Words.Plain(text), x, y, size: 17, Apart, color: SKColors.White);

    void Show(Node place, Exhibit exhibit)
    {
        // Drops the last round's thing, so that the motion starts on a fresh node.
        place.Clear();
        var thing = place.Add(new Node("thing"));
        var sprite = exhibit.Picture == "" ? null : thing.Add(new Sprite(exhibit.Picture));
        motions.After(Rest, () =>
        {
            // An exhibit with After needs a Picture too, or there is no sprite to change.
            if (exhibit.After != null) sprite!.Picture = exhibit.After;
            motions.Play(exhibit.Motion, [thing]).OnEnd(() => motions.After(Rest, () => Show(place, exhibit)));
        });
    }
}
