using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shell;

namespace SparkVale.Tutorials;

/// <summary>The violet night that rolls over the town from both sides, shows a snoring moon, and sinks away again.</summary>
public sealed class DarkCaseTransition : IDisposable
{
    const float MoonLine = 310, LullabyLine = 520, LullabyRoom = 760, Margin = 40;

    readonly Node root, night, stars, moon, lullaby;
    readonly Node[] left, right;

    public DarkCaseTransition(Scene scene)
    {
        root = scene.Get(Layer.Clouds).Add(new Node("DarkCaseTransition"));
        root.Add(new Cover());
        night = root.Add(new Node("night"));
        night.Add(new Night());
        (left, right) = CloudBank.Heap(root);
        stars = root.Add(new Node("stars", Scene.Size.Width / 2, Scene.Size.Height / 2));
        moon = root.Put("sleeping-moon", Scene.Size.Width / 2, MoonLine).Node;
        float seen = scene.View.Width / Cover.Fill(scene.View).Size; // in a tall window the sides are cut off
        float room = Math.Min(LullabyRoom, seen - 2 * Margin);
        lullaby = root.Edged("Tutorial/good_night", Scene.Size.Width / 2, LullabyLine, size: 38, room, Kit.Plum).Node;
    }

    /// <summary>Ends when nothing of the town can be seen.</summary>
    public IEnumerable<Wait> Close() => Play("DarkCase.Close");

    public IEnumerable<Wait> Open() => Play("DarkCase.Open");

    public void Dispose() => root.DestroyNow();

    IEnumerable<Wait> Play(string motion)
    {
        var playing = Context.Current.Get<Motions>().Play(motion, [night, left, right, stars, moon, lullaby]);
        yield return Wait.Answer(done => playing.OnReport(done));
    }

    sealed class Night : Component, IDrawn, IPainted
    {
        static readonly SKColor violet = new(0x2A, 0x18, 0x52);

        public void Draw(Painter painter) => painter.Paint(this);

        public void Paint(SKCanvas canvas, float alpha) => canvas.DrawColor(violet.Faded(alpha), SKBlendMode.SrcOver);
    }
}
