/*
 * Times a whole frame, advancing and drawing, for two crowded scenes. The local Measure begins a
 * bare scene, lets the caller fill it and hands the frame to Time; both scenes are drawn into one
 * Recording. The first scene has many nodes, some of them moved by the Moving component, and the
 * second has many pictures and texts.
 */
using SparkVale.Engine;

namespace SparkVale.Bench;

/// <summary>What a frame costs the main thread when the scene is as full as it may become, from the first clock to the last drawing call.</summary>
sealed class FullScene : Measurement
{
    static readonly string[] pictures = ["red_0", "blue_0", "icon/coin-40", "red_1", "icon/dust-40", "tree", "blue_1", "fx-confetti-1"];

    public override string Name => "scene";
    public override string About => "a frame of 3,000 things of which 300 move, and one of 1,500 pictures with 30 texts";

    public override int Run(string[] args)
    {
        using var recording = new Recording();

        Measure("3,000 things, 300 move", scene =>
        {
            for (int i = 0; i < 300; i++)
            {
                // Twenty groups to a row: group 25 stands at x 30 + 5 * 63 = 345 and y 25 + 47 =
                // 72. A group and its nine children make ten nodes, so 300 groups make 3,000.
                var group = scene.Root.Add(new Node("", 30 + i % 20 * 63, 25 + i / 20 * 47));
                for (int j = 1; j < 10; j++) group.Add(new Node("", j % 3 * 18, j / 3 * 14)).Add(new Sprite(pictures[0]) { Width = 12 });
                // One child in each group moves; the remainder runs from 0 to 8 and so fits the
                // nine children.
                group.Children[i % 9].Add(new Moving());
            }
        });
        Measure("1,500 pictures and 30 texts", scene =>
        {
            for (int i = 0; i < 30; i++)
            {
                var panel = scene.Root.Add(new Node("", 15 + i % 6 * 213, 15 + i / 6 * 144));
                // 30 panels of 50 make the 1,500 pictures. Steps of 7 through eight names reach
                // them all, and neighbours in a row differ.
                for (int j = 0; j < 50; j++)
                    panel.Add(new Node("", j % 10 * 18, j / 10 * 24)).Add(new Sprite(pictures[j * 7 % pictures.Length]) { Width = 16 });
                panel.Add(new Node("", 90, 60)).Add(new Label("Spark Vale wakes up", 18, Ink.Light));
            }
        });
        return 0;

        void Measure(string what, Action<Scene> fill)
        {
            var scene = BareScene.Begin();
            fill(scene);
            Time(what, () =>
            {
                scene.Advance(1 / 60.0);
                recording.Draw(scene);
            }, 500);
        }
    }

    sealed class Moving : Component, IFrame
    {
        public void OnFrame(float seconds)
        {
            Node.Turn += 90 * seconds;
            // The remainder keeps the node within 40 units however long the timing runs; at 10
            // units a second it starts again every four seconds.
            Node.Position = new(Node.Position.X, (Node.Position.Y + 10 * seconds) % 40);
        }
    }
}
