/*
 * Lights a picture over the stone only where a moving band falls on it. Adorn hangs one Shimmer on
 * the foot, set up from the kind's "runes" table. Its tween moves place from -1 to 1, and Draw
 * reads that to cut the picture into one full strip with fainter ones on both sides. Each finished
 * sweep starts the next.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Buildings;

/// <summary>A stone over whose runes a band of light sweeps, again and again, with a pause of varying length between.</summary>
public sealed class Runes(MapObject thing, Town town) : Adorned(thing, town)
{
    protected override void Adorn(Node foot) =>
        foot.Add(new Node("Runes") { Scale = new(Ground.PictureSize) }).Add(new Shimmer(MapObject.Kind.Data.Get<Table>("runes")!));

    sealed class Shimmer(Table data) : Component, IDrawn
    {
        /// <summary>A soft edge is so many strips, each fainter than the one before.</summary>
        const int EdgeStrips = 4;

        readonly string lit = data.GetText("picture");
        readonly bool horizontal = data.GetBool("horizontal", true);
        readonly RandomSource random = new(Entropy.NewSeed());

        /// <summary>As shares of the picture.</summary>
        readonly float width = (float)data.GetNumber("width", 0.1), fadeWidth = (float)data.GetNumber("fadeWidth", 0.05);

        /// <summary>Where the band begins, from -1 to 1; the picture reaches from 0 to 1.</summary>
        float place = -1;

        protected override void OnEnabled() => Sweep();
        /// <summary>
        /// Without this the tween's end would call Sweep again, and the chain would go on.
        /// </summary>
        protected override void OnDisabled() => Tween.Stop(Node);

        public void Draw(Painter painter)
        {
            var picture = painter.Pictures[lit];
            if (!painter.Pictures.Load(picture)) return;
            Strip(painter, picture, place, width, alpha: 1);
            float strip = fadeWidth / EdgeStrips;
            for (int i = 0; i < EdgeStrips; i++)
            {
                // Takes the middle of each strip: four strips get 0.875, 0.625, 0.375 and 0.125,
                // from the band outwards.
                float alpha = 1 - (i + 0.5f) / EdgeStrips;
                Strip(painter, picture, place - (i + 1) * strip, strip, alpha);
                Strip(painter, picture, place + width + i * strip, strip, alpha);
            }
        }

        void Sweep()
        {
            double pause = data.GetNumber("delay", 2) + data.GetNumber("randomDelay", 1) * random.NextFloat();
            Tween.Value((float)data.GetNumber("time", 10), (float)pause).From(-1).To(1)
                .OnUpdate(value => place = value).OnComplete(Sweep).Start(Node);
        }

        void Strip(Painter painter, Picture picture, float start, float length, float alpha)
        {
            // Cuts the strip to the picture: a start of -0.05 with length 0.1 leaves 0 to 0.05,
            // and one wholly outside ends with from >= to.
            var (from, to) = (Math.Max(0, start), Math.Min(1, start + length));
            if (from >= to) return;
            var (wide, high) = (picture.Rect[2] / picture.Scale, picture.Rect[3] / picture.Scale);
            // Upright, shares count from the bottom while the picture's y goes down, so the band
            // climbs.
            SKRect part = horizontal ? new(from * wide, 0, to * wide, high) : new(0, (1 - to) * high, wide, (1 - from) * high);
            part.Offset(picture.Offset[0], picture.Offset[1]);
            var target = part;
            target.Offset(-picture.Pivot[0], -picture.Pivot[1]);
            painter.Slice(picture, part, target, SKColors.White.WithAlpha((byte)(255 * alpha)));
        }
    }
}
