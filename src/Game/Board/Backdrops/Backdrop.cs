using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Board;

/// <summary>
/// What lies behind the board: a view of the town, with clouds and motes that drift over it. The view reaches beyond the canvas, and is
/// enlarged only for a window that shows even more. Its atlas is in memory only as long as the level.
/// </summary>
public sealed class Backdrop(Scenery scenery) : AtlasLoan(scenery.Atlas), IDrawn, IFrame, ILayout
{
    /// <summary>Seconds in which the closed suitcase still hides the level: so long the atlas is read without holding up a frame.</summary>
    const float Unseen = 0.35f;

    const int CloudCount = 5;
    const float CloudWidth = 440;

    /// <summary>What the view covers, around the middle of the canvas.</summary>
    static readonly SKSize area = new(1800, 1040);

    readonly string[] clouds = [.. Enumerable.Range(1, 3).Select(number => $"{scenery.Picture}/cloud-{number}")];
    Picture? view;
    float time;

    public void OnFrame(float seconds) => time = (time + seconds) % Clock.Round;

    public void OnLayout()
    {
        float size = Math.Max(1, Math.Max(Scene.View.Width / area.Width, Scene.View.Height / area.Height));
        Node.Scale = new(size);
        Node.Position = new Vector2(Scene.Size.Width, Scene.Size.Height) / 2 * (1 - size);
    }

    public void Draw(Painter painter)
    {
        view ??= painter.Pictures[scenery.Picture];
        if (time < Unseen && !painter.Pictures.Load(view)) return;
        painter.Put(view);
        var (place, alpha) = (painter.Place, painter.Alpha);
        for (int i = 0; i < CloudCount; i++) PutCloud(painter, i, place, alpha);
        foreach (var motes in scenery.Motes)
            for (int i = 0; i < motes.Count; i++) PutMote(painter, motes, i, place, alpha);
    }

    /// <summary>Lower clouds are further away: smaller and slower. All pass below the top of any board, on which they would sit like a lid.</summary>
    void PutCloud(Painter painter, int number, Matrix3x2 place, float alpha)
    {
        float far = number / (float)CloudCount, way = area.Width + CloudWidth;
        float x = Wrap(Spread(number, 0.382f) * way + time * (7 - 5 * far), (Scene.Size.Width - way) / 2, way);
        painter.Place = Places.Put(new(x, 220 + 190 * far), 0, new(0.95f - 0.55f * far)) * place;
        painter.Alpha = alpha * scenery.Clouds;
        painter.Put(clouds[number % clouds.Length]);
    }

    void PutMote(Painter painter, Motes motes, int number, Matrix3x2 place, float alpha)
    {
        const float Sway = 14, Edge = 60;
        float own = Spread(number, 0.618f), phase = time * (0.5f + 0.5f * own) + number * 2.4f, height = motes.Bottom - motes.Top;
        var drift = motes.Speed * (time * (0.7f + 0.6f * own));
        if (motes.Speed != default) drift.X += Sway * MathF.Sin(phase * 0.8f);
        float x = Wrap(Spread(number, 0.755f) * area.Width + drift.X, (Scene.Size.Width - area.Width) / 2, area.Width);
        float y = Wrap(Spread(number, 0.57f) * height + drift.Y, motes.Top, height);
        float shine = motes.Glows ? 0.55f + 0.45f * MathF.Sin(phase) : 0.85f;
        var picture = painter.Pictures[motes.Picture];
        painter.Place = Places.Put(new(x, y), motes.Glows ? 0 : phase * 50, new(motes.Size * (0.6f + 0.4f * own) / picture.Width)) * place;
        painter.Alpha = alpha * shine * Math.Min(1, Math.Min(y - motes.Top, motes.Bottom - y) / Edge);
        painter.Put(picture, motes.Tint, motes.Glows ? Blend.Add : Blend.Normal);
    }

    /// <summary>From 0 to 1, evenly but in no order that the eye finds.</summary>
    static float Spread(int number, float step) => (number * step + 0.5f) % 1;

    static float Wrap(float value, float start, float length) => start + value - length * MathF.Floor(value / length);
}
