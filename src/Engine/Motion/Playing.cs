namespace SparkVale.Engine;

/// <summary>
/// A motion that is being played. Each answer comes exactly once, at its time to the fraction of a frame: who goes on in the
/// answer loses nothing. A motion that is stopped answers no more.
/// </summary>
public sealed class Playing
{
    readonly Motions player;
    Action? reported, ended;
    Action<int>? reached, arrived;
    List<(string Name, Action Call)>? events;
    List<Node>? ghosts;
    double start, cutAt = double.MaxValue;
    float fade;
    bool diesOut;

    /// <param name="outer">The motion of which this one is a part.</param>
    internal Playing(Motions player, Motion motion, Spot[][] roles, Playing? outer, float speed, float power, Glaze? glaze, uint seed)
    {
        (this.player, Motion, Roles, Top, Power, Glaze, Seed) = (player, motion, roles, outer?.Top ?? this, power, glaze, seed);
        Clock = outer?.Clock ?? (motion.Real ? player.Real : player.Game);
        Rate = speed * motion.Length / Paced();
    }

    public Motion Motion { get; }

    /// <summary>It has come to its end or was stopped.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Seconds of the game from its start to its end.</summary>
    public float Length => Motion.Length / Rate;

    internal MotionClock Clock { get; }
    internal Spot[][] Roles { get; }

    /// <summary>The motion that the game has asked for.</summary>
    internal Playing Top { get; }

    /// <summary>As a part of another: for which of its things.</summary>
    internal int? Number { get; init; }

    /// <summary>A picture that was made to play it.</summary>
    internal Node? Ghost { get; init; }

    /// <summary>Seconds of the motion in a second of the game.</summary>
    internal float Rate { get; }

    internal float Power { get; }
    internal Glaze? Glaze { get; }
    internal uint Seed { get; }

    internal bool IsCut => cutAt < double.MaxValue;

    internal string? Sound { get; private set; }

    /// <summary>Some sounds rise: with the number of a cascade, or the grade of a lamp.</summary>
    internal int SoundStep { get; private set; }

    /// <param name="instead">Heard in place of its first sound, unless it is one of its sounds anyway.</param>
    public Playing Sounding(string? instead, int step = 0)
    {
        foreach (var sound in Motion.Sounds) if (sound.Name == instead) instead = null;
        (Sound, SoundStep) = (instead, step);
        return this;
    }

    /// <summary>Whoever waits for the motion may go on.</summary>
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

    /// <summary>The wave has reached the thing of that number in the role `cells`; nearer ones come first.</summary>
    public Playing OnReach(Action<int> call)
    {
        reached += call;
        return this;
    }

    /// <summary>The thing of that number has come to where it was sent.</summary>
    public Playing OnArrival(Action<int> call)
    {
        arrived += call;
        return this;
    }

    /// <summary>One of the events that the motion has by name.</summary>
    public Playing On(string name, Action call)
    {
        (events ??= []).Add((name, call));
        return this;
    }

    /// <summary>Ends it, or takes back what it has left changed.</summary>
    /// <param name="seconds">In which all that it does fades; missing: as short as the eye allows.</param>
    public void Stop(float? seconds = null)
    {
        if (IsCut) return;
        fade = seconds ?? player.Book.Rules.Blend;
        cutAt = Clock.Now;
        IsOver = true;
        player.Stop(this, fade);
    }

    /// <summary>Stops it, but the particles that are in the air live to their end.</summary>
    public void DieOut()
    {
        if (IsCut) return;
        diesOut = true;
        Stop();
    }

    /// <summary>Takes away the pictures that were made to play parts of it.</summary>
    public void Clear()
    {
        foreach (var ghost in ghosts ?? []) ghost.Destroy();
        ghosts = null;
    }

    internal void Add(Node ghost) => (ghosts ??= []).Add(ghost);

    /// <summary>What it shows belongs to the same part of the scene as its things, even when they have gone.</summary>
    internal Node? Stage { get; private set; }

    internal void Begin(double time)
    {
        start = time;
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

    /// <summary>When the motion has come so far.</summary>
    internal double Time(float seconds) => start + seconds / Rate;

    internal bool IsPast => !Motion.Loop && Clock.Now >= Time(Motion.Length);

    /// <summary>How much is left to be seen of what it shows.</summary>
    internal float Left => Top.IsCut ? Math.Max(0, 1 - (float)(Clock.Now - Top.cutAt) / Math.Max(Top.fade, 0.001f)) : 1;

    /// <summary>As <see cref="Left"/>, for a particle that is born at that time.</summary>
    internal float LeftOf(double birth) => !Top.diesOut ? Left : birth <= Top.cutAt ? 1 : 0;

    /// <summary>How many whole rounds of a loop have passed at that time.</summary>
    internal uint Round(double time) => Motion.Loop ? (uint)Math.Max(0, (time - start) / Length + 0.001) : 0;

    // Who plays which role

    internal bool Lacks(int role) => role >= 0 && Roles[role].Length == 0;

    internal int Count(MotionPart part) => IsFan(part) ? Roles[part.ToRole].Length : Roles[part.AtRole].Length;

    internal Spot Item(MotionPart part, int number) => Roles[part.AtRole][IsFan(part) ? 0 : number];

    internal Spot Goal(MotionPart part, int number) => Roles[part.ToRole] is var goals ? goals[Math.Min(number, goals.Length - 1)] : default;

    /// <summary>A picture at one place that goes to many goes to each of them.</summary>
    bool IsFan(MotionPart part) => part is { Show: not null, ToRole: >= 0 } && Roles[part.AtRole].Length == 1 && Roles[part.ToRole].Length > 1;

    /// <summary>The motion's length; some are stretched to the way that their first thing has to go.</summary>
    float Paced()
    {
        if (Motion.Pace is not { } pace) return Motion.Length;
        var flight = Motion.Parts.First(static part => part.Way != null);
        if (Lacks(flight.AtRole) || Lacks(flight.ToRole)) return Motion.Length;
        float way = (Goal(flight, 0).Home - Item(flight, 0).Home).Length();
        return pace[1] + (pace[3] - pace[1]) * Math.Clamp((way - pace[0]) / (pace[2] - pace[0]), 0, 1);
    }
}
