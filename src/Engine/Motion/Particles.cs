using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// All particles of a <see cref="Motions"/>. A position is computed from start, speed, drag and gravity, so a dropped frame changes
/// nothing. The more particles there are, the fewer a new spray gets.
/// </summary>
sealed class Particles(int most)
{
    struct Particle
    {
        public Act Act;
        public Spray Spray;
        public MotionLayer Layer;
        public double Birth;
        public bool IsPlaced;
        public float Life, Speed, Size, Turn, Spin;
        public Vector2 Start, Direction;
        public int Picture;
        public SKColor Tint;
    }

    /// <summary>Loops may use this share of the particles; the rest is kept for reactions to the player.</summary>
    const float LoopShare = 0.6f;

    static readonly float[] allAround = [0, 360];

    readonly Particle[] all = new Particle[most];

    public int Count { get; private set; }

    public void Add(Act act, Spray spray, MotionLayer layer)
    {
        layer.Take(this);
        var playing = act.Playing;
        int room = playing.Motion.Loop ? (int)(most * LoopShare) : most;
        int count = Math.Min(room - Count, Math.Max(1, (int)MathF.Round(spray.Count * Math.Min(1, 1.6f * (1 - Count / (float)room)))));
        var dice = new Dice(act.Seed);
        float lasts = playing.Motion.Loop ? float.MaxValue : playing.Motion.Length - act.Part.Start;
        // Angles are counted from the way that leads away from the part's `from`; what stands there itself bursts all around.
        float straight = MotionLayer.Angle(act.Away);
        var angles = act.Part.From != null && act.Away == default ? allAround : spray.Angle;
        for (int i = 0; i < count; i++)
        {
            // Every roll is made for every particle, so that the random sequence stays aligned.
            float born = spray.Over * (i + dice.Roll()) / count, life = dice.Roll(spray.Life), spread = (i + 0.8f * dice.Roll()) / count;
            float angle = straight - angles[0] - (angles[1] - angles[0]) * spread;
            var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
            var direction = new Vector2(cos, sin);
            float speed = dice.Roll(spray.Speed), distance = dice.Roll(spray.From);
            float size = dice.Roll(spray.Size), turn = dice.Roll(spray.Turn), spin = dice.Roll(spray.Spin);
            var box = new Vector2(dice.Roll() - 0.5f, dice.Roll() - 0.5f);
            int picture = (int)(dice.Roll() * spray.Variants.Count), shade = (int)(dice.Roll() * spray.Shades.Length);
            double birth = act.Start + born / playing.Rate;
            if (born > lasts || birth + life / playing.Rate <= playing.Clock.Now) continue; // a prewarmed loop begins in the past
            var start = direction * distance + new Vector2(act.Part.X?.Start ?? 0, act.Part.Y?.Start ?? 0);
            if (spray.Box is [var wide, var high]) start += box * new Vector2(wide, high);
            all[Count++] = new()
            {
                Act = act,
                Spray = spray,
                Layer = layer,
                Birth = birth,
                Life = life,
                Speed = speed,
                Size = size,
                Turn = -turn,
                Spin = -spin,
                Start = start,
                Direction = direction,
                Picture = picture,
                Tint = spray.Shades[shade].Of(act.Glaze),
            };
        }
    }

    /// <summary>Starts new particles where their node was at their birth, and removes the dead ones.</summary>
    public void Advance()
    {
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var p = ref all[i];
            var playing = p.Act.Playing;
            float age = (float)(playing.Clock.Now - p.Birth);
            if (age * playing.Rate >= p.Life || playing.LeftOf(p.Birth) <= 0) continue;
            if (!p.IsPlaced && age >= 0)
            {
                p.IsPlaced = true;
                p.Start += p.Act.Part.Follow ? p.Layer.Node.ToLocal(p.Act.At.Seen(age)) : p.Act.Here;
                if (p.Spray.Twin && p.Act.At.Thing is { IsAlive: true } thing) TakeAfter(ref p, thing.World);
            }
            if (kept < i) all[kept] = p;
            kept++;
        }
        Array.Clear(all, kept, Count - kept);
        Count = kept;
    }

    /// <summary>A twin is born with the turn and the size that its node has.</summary>
    static void TakeAfter(ref Particle p, Matrix3x2 world)
    {
        Vector2 across = new(world.M11, world.M12), down = new(world.M21, world.M22);
        p.Turn += MotionLayer.Angle(across);
        p.Size *= (across.Length() + down.Length()) / 2;
    }

    static float Drag(Spray spray) => Math.Max(spray.Drag, 0.001f);

    /// <summary>Where it is at that age when nothing pulls it.</summary>
    static Vector2 Free(in Particle p, float age)
    {
        float drag = Drag(p.Spray), slow = (1 - MathF.Exp(-drag * age)) / drag;
        return p.Start + p.Direction * (p.Speed * slow) + new Vector2(0, p.Spray.Gravity * (age - slow) / drag);
    }

    /// <summary>Seconds since its spray began.</summary>
    static float Born(in Particle p) => (float)(p.Birth - p.Act.Start) * p.Act.Playing.Rate;

    /// <summary>How far the field has moved it by that age: in steps from its birth, as the force depends on where it is.</summary>
    static Vector2 Carried(in Particle p, VectorField field, float age)
    {
        const float Step = 1 / 60f;
        var centre = p.Act.Part.To == null ? p.Act.Here : p.Act.To;
        float born = Born(p);
        Vector2 way = default;
        for (float time = 0; time < age; time += Step)
            way += field.GetVector(Free(p, time) + way - centre, born + time, Math.Min(Step, age - time));
        return way;
    }

    public void Draw(Painter painter, MotionLayer layer, Matrix3x2 place, float alpha)
    {
        foreach (ref readonly var p in all.AsSpan(0, Count))
        {
            if (p.Layer != layer || !p.IsPlaced) continue;
            var spray = p.Spray;
            float age = (float)(p.Act.Playing.Clock.Now - p.Birth) * p.Act.Playing.Rate, k = age / p.Life;
            float moving = spray.Field?.Moving(Born(p), age) ?? age;
            var at = Free(p, moving);
            if (spray.Field != null) at += Carried(p, spray.Field, moving);
            if (spray.Pull != null) at = Vector2.Lerp(at, p.Act.To, spray.Pull.At(k));
            float turn = p.Turn + p.Spin * age;
            if (spray.Aim)
            {
                float drag = Drag(spray), left = MathF.Exp(-drag * moving);
                var speed = p.Direction * (p.Speed * left) + new Vector2(0, spray.Gravity * (1 - left) / drag);
                turn = MathF.Atan2(speed.Y, speed.X) * (180 / MathF.PI);
            }
            var picture = spray.Variants.Find(painter.Pictures, p.Picture, p.Act.Glaze);
            float size = p.Size / picture.Width * (spray.Grow?.At(k) ?? 1);
            painter.Alpha = alpha * p.Act.Playing.LeftOf(p.Birth) * Math.Clamp(spray.Alpha?.At(k) ?? 1, 0, 1);
            painter.Place = Places.Put(at, turn, new(size)) * place;
            var tint = spray.Mix == null ? p.Tint : Shade.Mix(spray.Shades, p.Act.Glaze, spray.Mix.At(k));
            painter.Put(picture, tint, spray.Add ? Blend.Add : Blend.Normal);
        }
    }
}
