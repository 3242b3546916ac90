using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Tutorials;

/// <summary>The violet night that rolls over the town from both sides, covers it for a moment, and sinks away again.</summary>
public sealed class DarkCaseTransition : IDisposable
{
    const int Columns = 4, Rows = 5;
    const float CloudSize = 1.9f;

    static readonly Vector2 apart = new(200, 190);

    readonly Node root, night, stars;
    readonly Node[] left, right;

    public DarkCaseTransition(Scene scene)
    {
        root = scene.Get(Layer.Clouds).Add(new Node("DarkCaseTransition"));
        root.Add(new Cover());
        night = root.Add(new Node("night"));
        night.Add(new Night());
        (left, right) = (Heap(-1), Heap(1));
        stars = root.Add(new Node("stars", Scene.Size.Width / 2, Scene.Size.Height / 2));
    }

    /// <summary>Ends when nothing of the town can be seen.</summary>
    public IEnumerable<Wait> Close() => Play("DarkCase.Close");

    public IEnumerable<Wait> Open() => Play("DarkCase.Open");

    public void Dispose() => root.DestroyNow();

    IEnumerable<Wait> Play(string motion)
    {
        var playing = Context.Current.Get<Motions>().Play(motion, [night, left, right, stars]);
        yield return Wait.Answer(done => playing.OnReport(done));
    }

    /// <summary>The outermost come first.</summary>
    Node[] Heap(int side) =>
    [
        .. from column in Enumerable.Range(0, Columns).Reverse()
           from row in Enumerable.Range(0, Rows)
           select root.Put("cloud", Scene.Size.Width / 2 + side * (60 + column * apart.X + row % 2 * 70), row * apart.Y - 20, CloudSize).Node,
    ];

    sealed class Night : Component, IDrawn, IPainted
    {
        static readonly SKColor violet = new(0x2A, 0x18, 0x52);

        public void Draw(Painter painter) => painter.Paint(this);

        public void Paint(SKCanvas canvas, float alpha) => canvas.DrawColor(violet.Faded(alpha), SKBlendMode.SrcOver);
    }
}
