using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// Plays the motions of the book. What is seen depends only on how long a motion has run, and callbacks come in the order of their times,
/// so neither a slow frame nor a high time scale changes the result. It sits on the scene's root node.
/// </summary>
public sealed class Motions : Component, ILateFrame
{
    /// <summary>Above this time scale pictures and particles are skipped, as nobody could see them.</summary>
    const float Hurry = 4;

    readonly List<Pose> poses = [];
    readonly Stack<Pose> idle = new();
    readonly Predicate<Pose> retire;
    readonly List<(Pose Pose, (Vector2, Change) Before)> blends = [];
    readonly HashSet<string> sounded = [];
    readonly Particles particles;
    readonly Action<Due, double> act;
    uint seeds;

    public Motions(MotionBook book)
    {
        Book = book;
        particles = new(book.Rules.Particles);
        act = Do;
        retire = Retire;
    }

    public MotionBook Book { get; }

    /// <summary>Plays a sound by name and step: see <see cref="ISound.Play"/>.</summary>
    public new Action<string, int> Sound { get; set; } = (_, _) => { };

    /// <summary>When set, it takes the place of the clock's time scale: for a second player, on a node with layers of its own.</summary>
    public float? OwnScale { get; set; }

    /// <summary>Seconds of game time. Inside a callback: the time for which that was due.</summary>
    public double Now => Game.Now;

    /// <summary>The particles that are alive or scheduled.</summary>
    public int ParticleCount => particles.Count;

    internal MotionClock Game { get; } = new();

    /// <summary>The real-time clock, for what moves while the game is paused: windows, buttons.</summary>
    internal MotionClock Real { get; } = new();

    /// <param name="roles">In the order in which the motion names them. Parts whose role is left out are skipped.</param>
    /// <param name="delay">Seconds until it starts.</param>
    /// <param name="power">Multiplies shifts, turns and changes of size.</param>
    /// <param name="colour">The colour of shards and sparks; by default the node's own, see <see cref="IColoured"/>.</param>
    public Playing Play(string motion, ReadOnlySpan<Role> roles, float delay = 0, float speed = 1, float power = 1, string? colour = null)
    {
        var score = Book[motion];
        var spots = new Spot[score.RoleNames.Length][];
        for (int i = 0; i < spots.Length; i++) spots[i] = i < roles.Length ? roles[i].Spots : [];
        var playing = new Playing(this, score, spots, null, speed, power, colour == null ? null : Book.Glaze(colour), ++seeds * 7919);
        if (delay > 0) playing.Clock.At(playing.Clock.Now + delay, new(Moment.Begin, playing));
        else Begin(playing);
        return playing;
    }

    /// <summary>
    /// Calls back after so many seconds of game time. A motion started in the callback begins at that exact time, even between frames.
    /// </summary>
    public void After(float seconds, Action call) => Game.At(Game.Now + seconds, new(Moment.Call, null, Call: call));

    /// <summary>A node that stays shies away from a blast, the less the further it is from all that goes.</summary>
    /// <param name="near">Cells to the nearest one that is hit.</param>
    public void Push(Node thing, Spot from, Wave wave, float near, float delay)
    {
        const float Weakest = 0.05f;
        if (near > 0 && wave.Push?.At(near) is { } power and > Weakest) Play("MoveLocalEffect-WaveDeform", [thing, from], delay, power: power);
    }

    /// <summary>Where motions had moved the node so many seconds ago, in its parent's coordinates and without shakes.</summary>
    public static Vector2 Place(Node thing, float ago = 0) => thing.Pose?.Place(ago) ?? thing.Position;

    /// <summary>Removes from the node all that motions have done or still do to it.</summary>
    public static void TakeBack(Node thing) => thing.Pose?.Clear();

    /// <summary>Adds the default layers, for nodes that have none of their own, such as windows.</summary>
    protected override void OnCreated()
    {
        if (Node.Get<MotionLayers>() != null) return;
        Node Top(Layer layer) => Scene.Get(layer).Add(new Node("motions"));
        Node.Add(new MotionLayers().With(Top(Layer.Hud), "screen").With(Top(Layer.Case), "under", "over", "top", "cover"));
    }

    public void OnLateFrame(float seconds)
    {
        sounded.Clear();
        Real.Advance(Scene.Clock.RealDelta, act);
        Game.Advance(OwnScale * Scene.Clock.RealDelta ?? seconds, act);
        foreach (var pose in poses) pose.Compose();
        poses.RemoveAll(retire);
        particles.Advance();
    }

    bool Retire(Pose pose)
    {
        if (!pose.IsDone()) return false;
        idle.Push(pose);
        return true;
    }

    void Do(Due due, double time)
    {
        var playing = due.Playing;
        if (playing == null) due.Call!();
        else if (!playing.Top.IsCut || due.What == Moment.Reach)
            switch (due.What)
            {
                case Moment.Begin: Begin(playing); break;
                case Moment.Part when playing.Motion.Loop && playing.Motion.Parts[due.Number].Particles != null: SprayRound(due, time); break;
                case Moment.Part: Start(playing, playing.Motion.Parts[due.Number], due.Item, time); break;
                case Moment.Sound: MakeSound(playing, due.Number); break;
                case Moment.End:
                    foreach (var pose in poses) pose.Ended(playing);
                    playing.Ghost?.Destroy();
                    if (playing.Top == playing) playing.Clear();
                    playing.End();
                    break;
                default: playing.Tell(due.What, due.Number); break;
            }
    }

    /// <summary>A loop sprays anew in each round, until it is stopped or its node is destroyed. An inactive node sprays nothing.</summary>
    void SprayRound(Due due, double time)
    {
        var playing = due.Playing!;
        var part = playing.Motion.Parts[due.Number];
        var spot = playing.Item(part, due.Item);
        if (playing.Top.IsOver || spot.IsGone) return;
        playing.Clock.At(time + playing.Length, due);
        if (spot.Near is not { IsActiveInScene: false }) Start(playing, part, due.Item, time);
    }

    void MakeSound(Playing playing, int number)
    {
        var sounds = playing.Motion.Sounds;
        string name = number == 0 && playing.Sound is { } other ? other : sounds.Length > 0 ? sounds[number].Name : "";
        if (name == "") return;
        if (Scene.Clock.CurrentScale <= Hurry || sounded.Add(name)) Sound(name, playing.Top.SoundStep);
    }

    void Begin(Playing playing)
    {
        var (motion, clock) = (playing.Motion, playing.Clock);
        float entry = motion.Anywhere ? new Dice(playing.Seed).Roll() * playing.Length : 0;
        playing.Begin(clock.Now - entry - motion.Prewarm / playing.Rate);
        int cells = Array.IndexOf(motion.RoleNames, "cells");
        float furthest = 0;
        if (motion.Wave is { End: 0 } && cells >= 0)
            foreach (var cell in playing.Roles[cells]) furthest = Math.Max(furthest, Distance(playing, cell));
        for (int p = 0; p < motion.Parts.Length; p++)
        {
            var part = motion.Parts[p];
            if (playing.Lacks(part.ToRole)) continue;
            for (int i = 0, count = playing.Count(part); i < count; i++)
            {
                int times = part.Outermost ? playing.SidesOf(part, i) : 1;
                if (times == 0) continue;
                float start = part.Start + part.Each * i * Math.Min(1, part.Most / (float)count);
                if (part.Waits) start += motion.Wave!.Reaches(Distance(playing, playing.Item(part, i)), furthest);
                if (part.Move != null) Move(playing, part, i, playing.Time(start));
                else for (; times > 0; times--) clock.At(playing.Time(start), new(Moment.Part, playing, p, i));
                if (part is { Move: not null, Way.End: 1 })
                    clock.At(playing.Time(start + part.Way.Length), new(Moment.Arrival, playing.Top, playing.Number ?? i));
            }
        }
        foreach (var (pose, before) in blends) pose.Blend(before, clock, Book.Rules.Blend);
        blends.Clear();

        for (int i = 0; i < motion.Sounds.Length; i++) clock.At(playing.Time(motion.Sounds[i].Time), new(Moment.Sound, playing, i));
        if (motion.Sounds.Length == 0 && playing.Top == playing) clock.At(playing.Time(0), new(Moment.Sound, playing));
        for (int i = 0; i < motion.Events.Length; i++) clock.At(playing.Time(motion.Events[i].Time), new(Moment.Event, playing, i));
        if (motion.Wave is { } wave && cells >= 0)
            for (int i = 0; i < playing.Roles[cells].Length; i++)
                clock.At(playing.Time(wave.Reaches(Distance(playing, playing.Roles[cells][i]), furthest)), new(Moment.Reach, playing, i));
        if (motion.Loop) return;
        clock.At(playing.Time(motion.Report ?? motion.Length), new(Moment.Report, playing));
        clock.At(playing.Time(motion.Length), new(Moment.End, playing));
    }

    /// <summary>In cells, from the motion's middle.</summary>
    float Distance(Playing playing, Spot spot) =>
        (spot.Home - playing.Roles[0][0].Home).Length() / (Book.Rules.Cell * (playing.Stage?.World.M11 ?? 1));

    void Move(Playing playing, MotionPart part, int item, double start)
    {
        var spot = playing.Item(part, item);
        if (spot.Thing is not { IsAlive: true } thing) return;
        if (thing.Pose is not { } pose)
        {
            poses.Add(pose = idle.TryPop(out var rested) ? rested : new());
            pose.Take(thing);
        }
        if (playing.Motion.Group != null) CutRivals(pose, playing);
        var move = new Act(playing, part, spot, start, Seed(playing, part, item), GlazeOf(playing, spot));
        move.Aim(item, thing.Parent);
        pose.Add(move);
    }

    void CutRivals(Pose pose, Playing begun)
    {
        if (pose.Cut(act => act.Playing.Motion.Group == begun.Motion.Group && act.Playing != begun) is { } before) blends.Add((pose, before));
    }

    /// <summary>Starts a part that adds something to the scene: a picture, particles, or another motion.</summary>
    void Start(Playing playing, MotionPart part, int item, double start)
    {
        var spot = playing.Item(part, item);
        var glaze = part.Colour == null ? GlazeOf(playing, spot) : Book.Glaze(part.Colour);
        var layer = MotionLayers.Find(spot.Ground ?? playing.Stage ?? Node, part.Layer);
        if (part.Inner is { } inner)
        {
            var ghost = part.Show == null ? null : Ghost(part, spot, layer, glaze);
            if (ghost != null) playing.Top.Add(ghost);
            var roles = new Spot[inner.RoleNames.Length][];
            Array.Fill(roles, []);
            roles[0] = [ghost ?? spot];
            if (part.ToRole >= 0) roles[1] = [playing.Goal(part, item)];
            Begin(new(this, inner, roles, playing, playing.Rate, playing.Power, glaze, Seed(playing, part, item))
            {
                Number = playing.Number ?? item,
                Ghost = ghost,
            });
        }
        else if (layer != null && Scene.Clock.CurrentScale <= Hurry)
        {
            var act = new Act(playing, part, spot, start, Seed(playing, part, item) + playing.Round(start) * 7727, glaze);
            act.Aim(item, layer.Node);
            if (part.Particles == null) layer.Show(act);
            else particles.Add(act, part.Particles, layer);
        }
    }

    /// <summary>Makes a temporary node with the part's picture, for an inner motion to move.</summary>
    Node Ghost(MotionPart part, Spot spot, MotionLayer? layer, Glaze glaze)
    {
        var ghost = (layer?.Node ?? Node).Add(new Node(part.Show!));
        ghost.WorldPosition = spot.Seen();
        ghost.Add(new Sprite(Variants.Name(part.Show!, glaze.Name)) { Width = part.Size, Tint = part.TintAt(0, glaze), Adds = part.Add });
        return ghost;
    }

    Glaze GlazeOf(Playing playing, Spot spot) => playing.Glaze ?? Book.Glaze(spot.Thing?.Get<IColoured>()?.Colour);

    static uint Seed(Playing playing, MotionPart part, int item) => playing.Seed + (uint)(part.Number * 131 + item * 17);

    internal void Hold(Playing playing)
    {
        playing.Clear();
        foreach (var pose in poses) pose.Hold(playing);
    }

    internal void Stop(Playing playing, float fade)
    {
        playing.Clear();
        foreach (var pose in poses)
        {
            if (pose.Cut(act => act.Playing.Top == playing) is not { } before) continue;
            if (fade > 0) pose.Blend(before, playing.Clock, fade);
            else pose.Compose();
        }
    }
}
