using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>Plays the motion that shows a cue, and answers the cue in time. Every cue is answered, even when nothing can be shown.</summary>
sealed partial class EffectsManager(BoardStage stage, Motions motions, EffectPresets presets)
{
    public const string Fall = "MoveObjectByLineTask", Teleport = "Teleport";

    readonly Dictionary<Cue, Playing> playing = [];
    readonly HashSet<string> missing = [];
    readonly Dictionary<(string Preset, string Sound), string> found = [];
    readonly EffectPreset fall = presets[Fall];
    readonly Cadence cadence = new(motions);
    readonly Landings landings = new(motions);

    /// <summary>What has fallen out of each cell last, and when.</summary>
    readonly Dictionary<CellView, (BoardView View, double Time)> gone = [];

    /// <summary>The star meter's pulse is not over yet.</summary>
    bool isSwallowing;

    /// <summary>The middle of the blast whose wave is just reaching a cell.</summary>
    CellView? centre;

    public void Play(Cue cue)
    {
        if (IsFall(cue))
        {
            PlayFall(cue);
            return;
        }
        var preset = presets[cue is { Preset: "SwapEffect", IsOnTop: false } ? "SwapEffect.Bottom" : cue.Preset];
        string name = preset.Motion ?? FindMotion(cue);
        if (name == "" || !motions.Book.Has(name))
        {
            if (name != "" && missing.Add(name)) Log.Error($"EffectsManager: can't find '{name}' effect");
            Wait(cue);
            return;
        }
        var motion = motions.Book[name];
        cadence.Hear(cue, motion.Cascade);
        float delay = cue.Delay + cadence.Delay(cue, preset);
        if (cue.Reveals != null && (cue.Reveals == cue.View || preset.RoleNames[0] == "Reveals"))
        {
            if (delay > 0) motions.After(delay, () => Reveal(cue));
            else Reveal(cue);
        }
        var made = Prepare(cue, preset);
        if (preset.With != null) motions.Play(preset.With, Fill(cue, presets[preset.With], made), cue.Delay);
        string? colour = cue.Look is { Color: not Color.None and var filled } ? filled.Name() : null;
        var played = playing[cue] = motions.Play(name, Fill(cue, preset, made), delay, motion.Cascade ? cadence.Speed : 1, colour: colour);
        played.Sounding(preset.Then == null ? cue.Sound : preset.Sound, motion.Cascade ? cadence.Step : cue.Look?.Level ?? 0);

        bool isChanged = cue is not { View: not null, Look: not null }, isChangedLater = false;
        foreach (var (what, _) in motion.Events)
            switch (what)
            {
                case "look":
                    isChangedLater = true;
                    played.On(what, Change);
                    break;
                case "reveal": played.On(what, () => Reveal(cue)); break;
                case "release": played.On(what, () => Release(cue)); break;
            }
        if (!isChangedLater) Change();
        if (motion.Wave != null && cue.Cells.Count > 0) HearWave(cue, preset, played);
        AnswerInTime(cue, preset, played, End);
        if (motion.Wave?.Push != null) Push(cue, motion.Wave, delay, played.Length / motion.Length);

        void Change()
        {
            if (isChanged) return;
            isChanged = true;
            stage.Change(cue.View!, cue.Look!.Value);
        }

        void End()
        {
            Change();
            made?.Destroy();
            Finish(cue, isPlaced: preset.Begins != null);
        }
    }

    /// <summary>
    /// When a cue with a motion is answered: a wave, and a way across the board, at the motion's report; a swarm with its last arrival; and
    /// all else at the motion's end, though the board may go on at the report. One without a motion just waits: see <see cref="Wait"/>.
    /// </summary>
    void AnswerInTime(Cue cue, EffectPreset preset, Playing played, Action end)
    {
        int left = cue.Flying.Count;
        if (preset.Then != null || preset.Answers || left > 0)
            played.OnArrival(i =>
            {
                bool isLast = --left <= 0; // the nearest may overtake those that left before it
                if (cue.IsOver) return; // the first of a swarm has told it all
                Arrive(cue, preset, i);
                if (preset.Answers && isLast) Finish(cue);
            });
        if (cue.Cells.Count > 0 || cue.Moves) played.OnReport(end);
        else
        {
            if (!preset.Answers) played.OnReport(() => stage.Mark(cue, new(MarkKind.Progress)));
            played.OnEnd(end);
        }
    }

    /// <summary>The way through a portal is a fall out of its exit.</summary>
    static bool IsFall(Cue cue) => cue.Preset is Fall or Teleport;

    void PlayFall(Cue cue)
    {
        cadence.Hear(cue, rises: false);
        Reveal(cue);
        Prepare(cue, fall);
        if (cue.From == null || cue.Preset == Teleport) ComeOut(cue);
        else gone[cue.From] = (cue.View!, motions.Now);
        if (cue.Preset == Teleport) motions.Play(Teleport, Fill(cue, presets[cue.IsBackwards ? "Teleport.Backwards" : Teleport], null));
        for (var view = cue.View; view != null; view = InnerOf(view)) stage.Find(view)?.Get<ElementMove>()!.Fall(stage.Place(cue.To!), cue.Seconds);
        Wait(cue);
    }

    /// <summary>Out of a generator or a portal, and close behind what leaves its cell at the same time.</summary>
    void ComeOut(Cue cue)
    {
        var gap = new Vector2(0, cue.IsBackwards ? motions.Book.Rules.Cell : -motions.Book.Rules.Cell);
        var (before, time) = gone.GetValueOrDefault(cue.To!);
        var ahead = time == motions.Now ? stage.Find(before)?.Get<ElementMove>() : null;
        for (var view = cue.View; view != null; view = InnerOf(view))
        {
            if (stage.Find(view) is not { } thing) continue;
            thing.Position = stage.Place(cue.To!) + gap;
            var move = thing.Get<ElementMove>()!;
            if (ahead == null) move.StartMove();
            else move.StartBehind(ahead, gap);
        }
    }

    /// <summary>Some motions are for one kind of thing alone, which its sound tells.</summary>
    string FindMotion(Cue cue)
    {
        if (cue.Sound == null) return cue.Preset;
        if (!found.TryGetValue((cue.Preset, cue.Sound), out string? name))
            found[(cue.Preset, cue.Sound)] = name = motions.Book.Has($"{cue.Preset}:{cue.Sound}") ? $"{cue.Preset}:{cue.Sound}" : cue.Preset;
        return name;
    }

    /// <summary>Super chips that the wave will set off tremble until it is there.</summary>
    void HearWave(Cue cue, EffectPreset preset, Playing played)
    {
        var kindled = new Playing?[cue.Cells.Count];
        for (int i = 1; i < kindled.Length; i++)
            if (stage.Stands(cue.Cells[i]) is SuperElementView) kindled[i] = motions.Play("Super-Kindled", [stage.Find(cue.Cells[i])!]);
        played.OnReach(i =>
        {
            if (cue.IsOver) kindled[i]?.Stop(); // it was cut short
            else if (preset.Draws == null || !cue.Cells[i].HasVisualStates) Reach(cue, i, kindled[i]);
            else motions.Play(preset.Draws, [At(cue.Cells[i]), Between(cue)]).OnArrival(_ => Reach(cue, i, kindled[i]));
        });
    }

    public void Stop(Cue cue)
    {
        if (!playing.Remove(cue, out var stopped)) return;
        stopped.Stop(0);
        if (cue is { View: { } view, Look: { } look }) stage.Change(view, look);
    }

    public void StopAll()
    {
        foreach (var stopped in playing.Values) stopped.Stop(0);
        playing.Clear();
    }

    /// <summary>No motion shows it.</summary>
    void Wait(Cue cue)
    {
        if (cue.Preset == "NoPossibilityOfSwap") stage.Find(cue.View)?.Get<ElementMove>()?.ImpossibleSwap(cue.Way);
        if (cue.Sound != null) motions.Sound(cue.Sound, 0);
        motions.After(cue.Delay + cue.Seconds, () =>
        {
            if (!cue.IsOver) Finish(cue);
        });
    }

    /// <param name="isPlaced">It has come from elsewhere into its cell.</param>
    void Finish(Cue cue, bool isPlaced = false)
    {
        playing.Remove(cue);
        Reveal(cue);
        if ((cue.Moves || isPlaced) && cue is { View: { } view, To: { } cell })
            for (var moved = view; moved != null; moved = InnerOf(moved))
            {
                if (isPlaced) stage.Lower(moved);
                stage.Stand(moved, cell);
                if (stage.Find(moved) is not { } thing) continue;
                if (IsFall(cue)) landings.Reach(moved, thing, cell);
                else thing.Get<ElementMove>()?.StartMove();
            }
        stage.End(cue);
    }

    /// <summary>Things begin where they come from, and what leaves the board leaves it at once.</summary>
    /// <returns>A picture for what flies and had none.</returns>
    Node? Prepare(Cue cue, EffectPreset preset)
    {
        if (cue.View is not { } view)
        {
            if (!preset.Rises) return null;
            var made = stage.Pictures.Create(cue);
            Rise(made);
            made.WorldPosition = stage.Pictures.Board.ToWorld(stage.Place(cue.From!));
            return made;
        }
        for (var moved = view; moved != null; moved = InnerOf(moved))
        {
            if (stage.Find(moved) is not { } thing) continue;
            if (IsFall(cue)) landings.Fall(moved);
            else if (cue.Moves || preset.Rises || preset.Begins != null) thing.Get<ElementMove>()?.ForceStop();
            if (preset.Begins == "Counter") thing.WorldPosition = stage.Pictures.Counter(cue).WorldPosition;
            if (preset.Rises) Rise(thing);
            if (preset.Rises && preset.Begins == null) stage.Calm(moved);
            if (cue.Moves) stage.Enter(moved, cue.To!);
            if (cue.IsOnTop) thing.ToFront();
        }
        return null;
    }

    /// <summary>From the board to above the panels, as large as it was.</summary>
    void Rise(Node thing)
    {
        if (thing.Parent == stage.Pictures.Sky) return;
        thing.SetParent(stage.Pictures.Sky, keepPlace: true);
        thing.Scale = stage.Pictures.Board.Scale;
    }

    /// <param name="kindled">It has trembled until now.</param>
    void Reach(Cue cue, int cell, Playing? kindled)
    {
        kindled?.Stop();
        centre = cue.Cells[0];
        stage.Mark(cue, new(MarkKind.Cell, cell));
        centre = null;
    }

    void Arrive(Cue cue, EffectPreset preset, int thing)
    {
        if (preset.Then != null) Receive(cue, preset);
        if (cue.Flying.Count > 0) stage.Mark(cue, new(MarkKind.Arrived, thing));
    }

    /// <summary>Goals answer each thing that arrives, the star meter a whole swarm at once.</summary>
    void Receive(Cue cue, EffectPreset preset)
    {
        if (preset.Answers && isSwallowing) return;
        var received = motions.Play(preset.Then!, [stage.Pictures.Counter(cue)]).Sounding(cue.Sound);
        if (!preset.Answers) return;
        isSwallowing = true;
        received.OnReport(() => isSwallowing = false);
    }

    /// <summary>What it shows comes into sight, at its end at the latest.</summary>
    void Reveal(Cue cue)
    {
        if (cue.Reveals != null) stage.Reveal(cue.Reveals);
    }

    /// <summary>What was held inside jumps out.</summary>
    void Release(Cue cue)
    {
        if (cue.Reveals != null && stage.Reveal(cue.Reveals) is { } thing) motions.Play("Released", [thing]);
    }

    /// <summary>What stays shies away from a blast, the less the further it is from all that goes.</summary>
    /// <param name="pace">Seconds of the game for a second of the blast's motion.</param>
    void Push(Cue cue, Wave wave, float delay, float pace)
    {
        IReadOnlyList<CellView> hit = cue.Cells.Count > 0 ? cue.Cells : [cue.To ?? cue.From!];
        float furthest = 0;
        for (int i = 0; i < hit.Count; i++) furthest = Math.Max(furthest, Distance(hit[i], hit[0]));
        foreach (var (cell, view) in stage.Standing)
        {
            float near = float.MaxValue;
            for (int i = 0; i < hit.Count; i++) near = Math.Min(near, Distance(cell, hit[i]));
            // A bonus star that lands leaves the others alone.
            if (view is not GameElementSandView && (view is not BonusStarElementView || cue.View is not BonusStarElementView))
                motions.Push(stage.Find(view)!, At(hit[0]), wave, near, delay + pace * wave.Reaches(Distance(cell, hit[0]), furthest));
        }
    }

    static float Distance(CellView a, CellView b) => MathF.Sqrt((a.Row - b.Row) * (a.Row - b.Row) + (a.Column - b.Column) * (a.Column - b.Column));

    /// <summary>What is under or inside a thing goes where it goes.</summary>
    static GameElementBaseView? InnerOf(BoardView view) => (view as GameElementBaseView)?.Inner;
}
