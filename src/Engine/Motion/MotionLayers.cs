using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// The layers on which motions of this node's descendants draw their pictures and particles: `under`, `over`, `top`, `screen` and
/// `cover`. A layer that is missing here is looked for on the ancestors.
/// </summary>
public sealed class MotionLayers : Component
{
    readonly Dictionary<string, MotionLayer> layers = [];

    /// <param name="names">One node can serve as several layers.</param>
    public MotionLayers With(Node node, params ReadOnlySpan<string> names)
    {
        var layer = node.Add(new MotionLayer());
        foreach (string name in names) layers.Add(name, layer);
        return this;
    }

    internal static MotionLayer? Find(Node? from, string layer)
    {
        for (var node = from; node != null; node = node.Parent)
            if (node.Get<MotionLayers>() is { } here && here.layers.TryGetValue(layer, out var found)) return found;
        return null;
    }
}

/// <summary>Pictures and particles of motions, at one place in the order of drawing. Added light comes last.</summary>
sealed class MotionLayer : Component, IDrawn, ILateFrame
{
    const float FrameSeconds = 0.05f;

    readonly List<Act> shown = [];
    Particles? particles;

    protected override void OnCreated() => Node.Batching = Batching.Together;

    public void Show(Act act) => shown.Add(act);

    public void Take(Particles all) => particles = all;

    /// <summary>A picture that follows a node disappears when that node is destroyed.</summary>
    static bool IsSeen(Act act) =>
        act.Playing.Left > 0 && !(act.Part.Follow && act.At.Thing is { IsAlive: false }) && (act.Playing.Motion.Loop || act.Time() < act.Part.Last);

    public void Draw(Painter painter)
    {
        var (place, alpha, light) = (painter.Place, painter.Alpha, painter.Light);
        foreach (var act in shown) Draw(painter, act, place, alpha);
        painter.Light = light;
        particles?.Draw(painter, this, place, alpha);
    }

    /// <summary>Removes the acts that will not be seen again.</summary>
    public void OnLateFrame(float seconds)
    {
        int kept = 0;
        for (int i = 0; i < shown.Count; i++)
            if (IsSeen(shown[i])) shown[kept++] = shown[i];
        shown.RemoveRange(kept, shown.Count - kept);
    }

    void Draw(Painter painter, Act act, Matrix3x2 place, float alpha)
    {
        var part = act.Part;
        float time = act.Time();
        if (time < 0 || time >= part.Last) return; // within a loop it comes again
        painter.Alpha = alpha * act.Playing.Left * Math.Clamp(part.Alpha?.At(time) ?? 1, 0, 1);
        if (part.Follow && act.At.Thing is { } thing) painter.Alpha *= thing.IsActiveInScene ? thing.Presence : 0;
        if (painter.Alpha <= 0) return;

        var from = part.Follow ? Node.ToLocal(act.At.Seen()) : act.Here;
        var to = act.To;
        var picture = part.Pictures!.Find(painter.Pictures, (int)(time / FrameSeconds) % part.Pictures.Count, act.Glaze);
        var tint = part.TintAt(time, act.Glaze);
        float scale = part.Scale?.At(time) ?? 1, wide = scale * (part.Wide?.At(time) ?? 1), high = scale * (part.High?.At(time) ?? 1);
        float size = part.Size == 0 ? 1 : part.Size / picture.Width, turn = part.Turn?.At(time) ?? 0, way = part.Way?.At(time) ?? 0;
        var at = Vector2.Lerp(from, to, way);
        if (part.Reach)
        {
            // A streak between two places: as long as the way, turned along it.
            float length = (to - from).Length();
            at = Vector2.Lerp(from, to, part.Way == null ? 0.5f : way);
            turn = Angle(to - from);
            (wide, high) = (wide * length / picture.Width, high * size);
        }
        else
        {
            if (part.Along) turn += Angle(to - from);
            (wide, high) = (wide * size, high * size);
        }
        at += new Vector2(part.X?.At(time) ?? 0, (part.Y?.At(time) ?? 0) + (part.Lift?.At(time) ?? 0));
        painter.Light = new(part.White?.At(time) ?? 0, part.Dark?.At(time) ?? 0);
        var blend = part.Add ? Blend.Add : Blend.Normal;
        for (int i = 0; i < part.Copies; i++)
        {
            float angle = part.First + 360f * i / part.Copies;
            var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
            var here = at + new Vector2(cos, sin) * (part.Out?.At(time) ?? 0);
            painter.Place = Places.Put(here, part.Reach ? turn : angle + turn, new(wide, high)) * place;
            if (part.Scroll == null) painter.Put(picture, tint, blend);
            else PutScrolled(painter, picture, act.Scrolled(time), tint, blend);
        }
    }

    /// <summary>The picture is shifted to the right by a share of its width; what leaves it there comes in at the left.</summary>
    static void PutScrolled(Painter painter, Picture picture, float share, SKColor tint, Blend blend)
    {
        float width = picture.Width, height = picture.Size[1], cut = width * (share - MathF.Floor(share));
        float left = -picture.Pivot[0], top = -picture.Pivot[1];
        painter.Slice(picture, new(width - cut, 0, width, height), SKRect.Create(left, top, cut, height), tint, blend);
        painter.Slice(picture, new(0, 0, width - cut, height), SKRect.Create(left + cut, top, width - cut, height), tint, blend);
    }

    internal static float Angle(Vector2 way) => MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
}
