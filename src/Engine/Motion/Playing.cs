using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// A motion that is being played. Each callback comes exactly once, at its exact time even between frames. A motion that was stopped
/// calls none of them any more, except those of a wave that runs already, as cells wait for them.
/// </summary>
public sealed class Playing
{
    /// <summary>Seconds for a way of no length.</summary>
    const float AtOnce = 0.001f;

    readonly Motions player;
    Action? reported, ended;
    Action<int>? reached, arrived;
    List<(string Name, Action Call)>? events;
    List<Node>? ghosts;
    double start, cutAt = double.MaxValue;
    float fade;
    bool diesOut, hasBegun, isLastRound;

    /// <param name="outer">The motion of which this one is a part.</param>
    internal Playing(Motions player, Motion motion, Spot[][] roles, Playing? outer, float speed, float power, Glaze? glaze, uint seed)
    {
        this.player = player;
        Motion = motion;
        Roles = roles;
        Top = outer?.Top ?? this;
        Power = power;
        Glaze = glaze;
        Seed = seed;
        Clock = outer?.Clock ?? (motion.Real ? player.Real : player.Game);
        Rate = motion.Length > 0 ? speed * motion.Length / Paced() : speed;
    }

    public Motion Motion { get; }

    /// <summary>It has come to its end or was stopped.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Its duration in seconds, at the speed at which it is played.</summary>
    public float Length => Motion.Length / Rate;

    internal MotionClock Clock { get; }
    internal Spot[][] Roles { get; }

    /// <summary>The outermost motion: the one that the game started.</summary>
    internal Playing Top { get; }

    /// <summary>For an inner motion: the index of its spot in the outer motion's role.</summary>
    internal int? Number { get; init; }

    /// <summary>The temporary node that was made to play it.</summary>
    internal Node? Ghost { get; init; }

    /// <summary>Seconds of the motion in a second of the game.</summary>
    internal float Rate { get; }

    internal float Power { get; }
    internal Glaze? Glaze { get; }
    internal uint Seed { get; }

    internal bool IsCut => cutAt < double.MaxValue;

    internal string? Sound { get; private set; }

    /// <summary>The step of sounds that rise in pitch, such as the number of a cascade.</summary>
    internal int SoundStep { get; private set; }

    /// <param name="instead">Played in place of the motion's first sound, unless it is one of its sounds anyway.</param>
    public Playing Sounding(string? instead, int step = 0)
    {
        foreach (var sound in Motion.Sounds) if (sound.Name == instead) instead = null;
        (Sound, SoundStep) = (instead, step);
        return this;
    }

    /// <summary>Called at the motion's `report` time, or else at its end: the moment from which the game may go on.</summary>
    public Playing OnReport(Action call)
    {
        reported += call;
        return this;
    }

    public Playing OnEnd(Action call)
    {
        ended += call;
        return this;
    }

    /// <summary>Called with the index of each spot of the role `cells` when the wave reaches it, the nearest first.</summary>
    public Playing OnReach(Action<int> call)
    {
        reached += call;
        return this;
    }

    /// <summary>Called with the index of each node that arrives at its target.</summary>
    public Playing OnArrival(Action<int> call)
    {
        arrived += call;
        return this;
    }

    /// <summary>Called at the motion's event of that name.</summary>
    public Playing On(string name, Action call)
    {
        (events ??= []).Add((name, call));
        return this;
    }

    /// <summary>Stops the motion, or undoes what it has left changed after its end.</summary>
    /// <param name="seconds">The time in which its effects fade out; by default the book's short blend time.</param>
    public void Stop(float? seconds = null)
    {
        if (IsCut) return;
        fade = Math.Max(seconds ?? player.Book.Rules.Blend, Motion.Fade);
        cutAt = Clock.Now;
        IsOver = true;
        player.Stop(this, fade);
    }

    /// <summary>Stops it where it is: its nodes stay as they are seen now, until their owner moves them or takes them back.</summary>
    public void Freeze()
    {
        if (IsCut) return;
        FrozenAt = cutAt = Clock.Now;
        fade = 0;
        IsOver = true;
        player.Hold(this);
    }

    /// <summary>The time after which its curves no longer change.</summary>
    internal double FrozenAt { get; private set; } = double.MaxValue;

    /// <summary>
    /// Lets it play to its end, a loop to the end of its round; one that is yet to begin does so first. Of its callbacks only those of its
    /// wave still come, as cells wait for them.
    /// </summary>
    public void PlayOut()
    {
        reported = ended = null;
        arrived = null;
        events = null;
        isLastRound = true;
        if (hasBegun) EndRound();
    }

    void EndRound()
    {
        if (Motion.Loop && !IsCut) Clock.At(Time((Round(Clock.Now) + 1) * Motion.Length), new(Moment.Call, null, Call: DieOut));
    }

    /// <summary>Stops the motion, but lets the particles that are already alive finish.</summary>
    public void DieOut()
    {
        if (IsCut) return;
        diesOut = true;
        Stop();
    }

    /// <summary>Destroys the temporary nodes that were made for its inner motions.</summary>
    internal void Clear()
    {
        foreach (var ghost in ghosts ?? []) ghost.Destroy();
        ghosts = null;
    }

    internal void Add(Node ghost) => (ghosts ??= []).Add(ghost);

    /// <summary>The node whose layers it draws on, kept in case the nodes of its roles are destroyed.</summary>
    internal Node? Stage { get; private set; }

    internal void Begin(double time)
    {
        (start, hasBegun) = (time, true);
        if (isLastRound) EndRound();
        Stage = Top.Stage;
        foreach (var spots in Roles)
            for (int i = 0; i < spots.Length; i++)
            {
                Stage ??= spots[i].Near?.GetInAncestors<MotionLayers>()?.Node;
                spots[i] = spots[i].Kept();
            }
    }

    internal void End()
    {
        IsOver = true;
        ended?.Invoke();
    }

    internal void Tell(Moment what, int number)
    {
        switch (what)
        {
            case Moment.Report: reported?.Invoke(); break;
            case Moment.Reach: reached?.Invoke(number); break;
            case Moment.Arrival: arrived?.Invoke(number); break;
            case Moment.Event:
                foreach (var (name, call) in events ?? [])
                    if (name == Motion.Events[number].Name) call();
                break;
        }
    }

    /// <summary>The clock's time at so many seconds into the motion.</summary>
    internal double Time(float seconds) => start + seconds / Rate;

    internal bool IsPast => !Motion.Loop && Clock.Now >= Time(Motion.Length);

    /// <summary>Its opacity: 1 while it runs, fading to 0 after a stop. One with a `fade` of its own also comes in so.</summary>
    internal float Left => Shown(Math.Min(Clock.Now, Top.cutAt))
        * (Top.IsCut ? Math.Max(0, 1 - (float)(Clock.Now - Top.cutAt) / Math.Max(Top.fade, 0.001f)) : 1);

    float Shown(double time) => Top.Motion.Fade > 0 ? Math.Clamp((float)(time - Top.start) / Top.Motion.Fade, 0, 1) : 1;

    /// <summary>As <see cref="Left"/>, for a particle that is born at that time.</summary>
    internal float LeftOf(double birth) => !Top.diesOut ? Left : birth <= Top.cutAt ? 1 : 0;

    /// <summary>How many whole rounds of a loop have passed at that time.</summary>
    internal uint Round(double time) => Motion.Loop ? (uint)Math.Max(0, (time - start) / Length + 0.001) : 0;

    // Who plays which role

    internal bool Lacks(int role) => role >= 0 && Roles[role].Length == 0;

    internal int Count(MotionPart part) => IsFan(part) ? Roles[part.ToRole].Length : Roles[part.AtRole].Length;

    internal Spot Item(MotionPart part, int number) => Roles[part.AtRole][IsFan(part) ? 0 : number];

    internal Spot Goal(MotionPart part, int number) => Roles[part.ToRole][Math.Min(number, Roles[part.ToRole].Length - 1)];

    /// <summary>To how many sides of the target it is the furthest of its role: the first of equals.</summary>
    internal int SidesOf(MotionPart part, int number)
    {
        const float Beside = 10;
        var ways = Array.ConvertAll(Roles[part.AtRole], spot => spot.Home - Goal(part, 0).Home);
        return Furthest(way => way.X) + Furthest(way => -way.X) + Furthest(way => way.Y) + Furthest(way => -way.Y);

        int Furthest(Func<Vector2, float> side) =>
            Math.Abs(side(ways[number])) > Beside && ways.Index().MaxBy(way => side(way.Item)).Index == number ? 1 : 0;
    }

    /// <summary>One picture with several targets is shown once for each target.</summary>
    bool IsFan(MotionPart part) => part is { Show: not null, ToRole: >= 0 } && Roles[part.AtRole].Length == 1 && Roles[part.ToRole].Length > 1;

    /// <summary>The motion's length. With a `pace` it depends on the distance that the first node travels.</summary>
    float Paced()
    {
        if (Motion.Pace is not { } pace) return Motion.Length;
        var flight = Motion.Parts.First(static part => part.Way != null);
        if (Lacks(flight.AtRole) || Lacks(flight.ToRole)) return Motion.Length;
        float way = (Goal(flight, 0).Home - Item(flight, 0).Home).Length();
        var (near, shortest, far, longest) = (pace[0], pace[1], pace[2], pace[3]);
        float share = near == far ? 0 : Math.Clamp((way - near) / (far - near), 0, 1);
        return Math.Max(float.Lerp(shortest, longest, share), AtOnce);
    }
}
