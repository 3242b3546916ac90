using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>
/// The haze over the locations that are still asleep, and the clouds along its edge. It lifts when a location opens, and thins
/// for a while over one that is looked at.
/// </summary>
public sealed class TownVeil(Map map) : Component, IFrame, IDrawn
{
    /// <summary>Seconds in which haze comes and goes; the clouds take longer.</summary>
    const float HazeTime = 0.7f, CloudTime = 2.4f;

    /// <summary>What is left of the haze over a location that is looked at.</summary>
    const float Thinned = 0.3f;

    static readonly string[] hazes = [.. Enumerable.Range(0, 9).Select(i => $"veil/{i}0")];
    static readonly string[] puffs = [.. Enumerable.Range(0, 5).Select(i => $"puff-{i}")];

    /// <param name="From">It hangs there while the last open location is this one or a later one, up to <paramref name="To"/>.</param>
    sealed record Cloud(Vector2 At, int Kind, float Size, float Alpha, int From, int To)
    {
        /// <summary>How much of it is there. Each comes and goes on its own, as locations may close faster than clouds do.</summary>
        public float Density { get; private set; }

        public void Advance(int open, float seconds) =>
            Density += Math.Clamp((From <= open && open < To ? 1 : 0) - Density, -seconds / CloudTime, seconds / CloudTime);
    }

    /// <summary>Over a location: how much there is, from which amount to which it goes, and for how long it has.</summary>
    sealed class Haze
    {
        static readonly Func<float, float> ease = Ease.GetEaseFunction(EaseType.easeInOutQuad);

        float from, to, since;

        public float Density { get; private set; }

        public void Jump(float wanted) => Density = from = to = wanted;

        public void Advance(float wanted, float seconds)
        {
            if (to != wanted)
            {
                (from, to) = (Density, wanted);
                since = 0;
            }
            since += seconds;
            Density = float.Lerp(from, to, ease(Math.Min(1, since / HazeTime)));
        }
    }

    readonly Haze[] haze = [.. Enumerable.Range(0, 9).Select(_ => new Haze())];
    Cloud[]? clouds;
    float time;

    /// <summary>What stands in the haze has lost some of its colour.</summary>
    public SKColor TintOf(MapObject thing, float opacity = 1)
    {
        float pale = haze[thing.LocationId / 10].Density;
        return new((byte)(255 - 67 * pale), (byte)(255 - 79 * pale), (byte)(255 - 51 * pale), (byte)(255 * thing.Alpha * opacity));
    }

    /// <summary>The location that is looked at, or 0.</summary>
    public int LookedAt { get; set; }

    /// <summary>The haze over a location that sleeps is thin, as it is being looked at or was until now.</summary>
    public bool IsThin(int location) => location > map.Owner.OpenLocation && haze[location / 10].Density < 1;

    protected override void OnEnabled() => Jump();

    /// <summary>Lies over the closed locations at once, without fading.</summary>
    public void Jump()
    {
        for (int i = 1; i < haze.Length; i++) haze[i].Jump(Wanted(i * 10));
        foreach (var cloud in clouds ?? []) cloud.Advance(map.Owner.OpenLocation, CloudTime);
    }

    float Wanted(int location) => location <= map.Owner.OpenLocation ? 0 : location == LookedAt ? Thinned : 1;

    public void OnFrame(float seconds)
    {
        time = (time + seconds) % Clock.Round;
        for (int i = 1; i < haze.Length; i++) haze[i].Advance(Wanted(i * 10), seconds);
        foreach (var cloud in clouds ?? []) cloud.Advance(map.Owner.OpenLocation, seconds);
    }

    public void Draw(Painter painter)
    {
        clouds ??= Read((Table)Json.Parse(painter.Pictures.Notes("veil"))!);
        var world = painter.Place;
        painter.BeginTogether();
        for (int i = 1; i < haze.Length; i++)
        {
            if (haze[i].Density <= 0) continue;
            painter.Place = Ground.Put(default) * world;
            painter.Put(hazes[i], SKColors.White.Faded(haze[i].Density));
        }
        for (int i = 0; i < clouds.Length; i++)
        {
            var cloud = clouds[i];
            if (cloud.Density <= 0) continue;
            // Each hangs on its own breath of air.
            var (sin, cos) = MathF.SinCos(time * 0.12f + i * 2.4f);
            painter.Place = Ground.Put(cloud.At + new Vector2(sin * 44, cos * 14), cloud.Size) * world;
            painter.Put(puffs[cloud.Kind], SKColors.White.Faded(cloud.Density * cloud.Alpha));
            if (cloud.Kind != 2) continue;
            float glint = 0.5f + 0.5f * MathF.Sin(time * 1.7f + i);
            painter.Place = Ground.Put(cloud.At + new Vector2(cos * 180, sin * 60 - 130)) * world;
            painter.Put("spark", SKColors.White.Faded(cloud.Density * glint));
        }
        painter.EndTogether();
    }

    Cloud[] Read(Table notes) => [.. notes.Get<List<object?>>("clouds")!.Cast<List<object?>>().Select(row =>
    {
        float[] n = [.. row.Select(number => (float)(double)number!)];
        var cloud = new Cloud(new Vector2(n[0], n[1]) * Ground.PictureSize, (int)n[2], n[3], n[4], (int)n[5], (int)n[6]);
        cloud.Advance(map.Owner.OpenLocation, CloudTime);
        return cloud;
    })];
}
