using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>The picture of a kind of thing, as large as its box and its sharpness allow. It comes as soon as its atlas has been read.</summary>
public sealed class MapObjectIcon(string look, SKRect box) : Component, IDrawn
{
    /// <summary>A single cell of road is too small to be shown alone.</summary>
    const string Lane = "lane";

    /// <summary>A picture that is enlarged more than this is blurred.</summary>
    const float Largest = 1.7f;

    static readonly SKColor asleep = new(0xB8, 0xAC, 0xC6, 0x90);

    /// <summary>Its flag or its lilies, which are no part of the picture. They hold still.</summary>
    readonly (MapObjectSharedLevels Part, Vector2 At)[] parts = [];

    /// <summary>Its picture is named in objects.json, and not by a quest or an offer.</summary>
    readonly bool isOfKind;

    Picture? picture;

    public MapObjectIcon(MapObjectKind kind, int level, SKRect box)
        : this(kind.Road ? Lane : (kind.GetLevel(level) ?? kind.Levels[^1]).Frames.FirstOrDefault(""), box)
    {
        isOfKind = true;
        parts = [.. kind.SharedLevels.Where(part => part.Shows is Stir.Pennant or Stir.Pond && part.Levels.Contains(level))
            .Select(part => (part, Ground.OfPart(kind, part.At) / Ground.PictureSize))];
    }

    /// <summary>A small picture is enlarged to fill the box. Otherwise it keeps its size.</summary>
    public bool SpreadSmallIcons { get; init; } = true;

    /// <summary>Pale, for what cannot be had yet.</summary>
    public bool IsPale { get; init; }

    public float Alpha { get; init; } = 1;

    public void Draw(Painter painter)
    {
        if (look == "") return;
        if (picture == null)
        {
            string name = look.TrimEnd('|');
            if (!painter.Pictures.Has(name))
            {
                Log.Error(isOfKind
                    ? $"No picture '{name}' for a map object: see objects.json and tools/Pictures/Town."
                    : "Wrong collection name in custom icon for current quest");
                look = "";
                return;
            }
            picture = painter.Pictures[name];
        }
        if (!painter.Pictures.Load(picture)) return;
        float most = SpreadSmallIcons ? Largest : 1, way = look.EndsWith('|') ? -1 : 1;
        float size = Math.Min(most, Math.Min(box.Width / picture.Size[0], box.Height / picture.Size[1]));
        var aside = new Vector2(picture.Pivot[0] - picture.Size[0] / 2, picture.Pivot[1] - picture.Size[1] / 2) * size;
        painter.Place = new Matrix3x2(size * way, 0, 0, size, box.MidX + aside.X * way, box.MidY + aside.Y) * painter.Place;
        var tint = IsPale ? asleep : SKColors.White.Faded(Alpha);
        painter.Put(picture, tint);
        if (parts.Length == 0 || !painter.Pictures.Load(painter.Pictures["pennant"])) return; // the lilies lie on the same sheet
        var (place, alpha) = (painter.Place, painter.Alpha);
        painter.Alpha *= tint.Alpha / 255f;
        foreach (var (part, at) in parts)
        {
            painter.Place = Matrix3x2.CreateTranslation(at) * place;
            if (part.Shows == Stir.Pennant) Stirs.Pennant(painter, 0, part.Size, part.Colour);
            else Pound.DrawFlowers(painter, 0);
        }
        painter.Alpha = alpha;
    }
}
