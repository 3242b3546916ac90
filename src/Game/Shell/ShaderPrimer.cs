using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Shell;

/// <summary>
/// Draws one thing after another in each way that windows and dialogs will, hidden by the splash screen. The GPU's driver compiles a
/// shader for each way when it first meets it, which would later hold up a frame in sight.
/// </summary>
/// <param name="more">What is drawn in a way of its own elsewhere. Each puts one thing around the origin.</param>
sealed class ShaderPrimer(IReadOnlyList<Action<Node>> more) : Component, IFrame, IDrawn
{
    static readonly TextStyle outlined = new(40, Ink.Light);

    /// <summary>Between pixels, as a window's are while it opens.</summary>
    static readonly SKRect clip = new(-1.3f, -1.3f, 1.3f, 1.3f);

    readonly Action<Node>[] samples =
    [
        node => node.Add(new Dusk()),
        node => Write(node, outlined with { Arch = new(100, 10) }),
        node => Write(node, outlined).Node.Scale = new Vector2(1, 1.2f),
        node => Write(node, outlined with { Ink = Ink.Dark }).Layout.WriteUpTo(1),
        node => node.Fill("ui/card", SKRect.Create(-50, -50, 100, 100)).Node.Clip = clip,
        node => node.Put("ui/square", 0, 0).Node.Clip = clip,
        node => node.Put("ui/square", 0, 0, size: 4).Node.Clip = clip,
        node => node.Add(new Sprite("ui/square") { Adds = true }),
        node => node.Add(new Silhouette()),
        .. more,
    ];

    int next;
    bool isIdle;

    static Label Write(Node node, TextStyle style) => node.Add(new Label("Aa", style));

    public void OnFrame(float seconds)
    {
        Node.Clear();
        if (!isIdle || next == samples.Length) return;
        samples[next](Node.Add(new Node("opaque", 640, 360)));
        samples[next++](Node.Add(new Node("fading", 640, 360) { Alpha = 0.3f }));
    }

    /// <summary>Only frames that upload nothing have time to spare. The others may take long, as nothing moves in sight.</summary>
    public void Draw(Painter painter)
    {
        isIdle = !painter.Pictures.IsUploading;
        painter.Pictures.FinishUploads();
    }

    sealed class Silhouette : Component, IDrawn
    {
        public void Draw(Painter painter) => painter.Put("ui/square", blend: Blend.Flat);
    }
}
