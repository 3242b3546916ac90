using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>The picture of a citizen over their shadow. It comes as soon as its atlas has been read.</summary>
public sealed class Figure(CitizenTemplate template) : Component, IDrawn
{
    /// <summary>Points of the land from its feet within which all of it lies.</summary>
    const float Reach = 220;

    Picture? shadow;

    public string Picture { get; set; } = template.PicturesOf(SpriteAction.Walk, SpriteSide.Front)[0];
    public bool FlipX { get; set; }

    public bool IsInSight
    {
        get
        {
            var place = Node.World;
            return IsAwake && SKRect.Inflate(Scene.View, Reach * place.M22, Reach * place.M22).Contains(place.M31, place.M32);
        }
    }

    public void Draw(Painter painter)
    {
        if (!IsInSight) return;
        var (body, feet) = (painter.Pictures[Picture], painter.Place);
        shadow ??= painter.Pictures[template.Prefix + "/shadow"];
        if (!painter.Pictures.Load(body) || !painter.Pictures.Load(shadow)) return;
        painter.Place = Matrix3x2.CreateScale(Ground.PictureSize) * feet;
        painter.Put(shadow);
        if (FlipX) painter.Place = Matrix3x2.CreateScale(-1, 1) * painter.Place; // the sun stays where it is
        painter.Put(body);
    }
}
