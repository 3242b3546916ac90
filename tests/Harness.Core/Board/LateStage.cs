/*
 * Stands in for a screen and answers the cues of a game after random delays. Play draws a frame
 * for each mark of a cue and for its end; what falls on frame zero is answered within the call,
 * and the rest waits in a queue until Step reaches its frame. Answer passes marks on, and at a
 * cue's end first updates Views and Hidden. The seed and the order of calls decide all delays.
 */
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>
/// Answers in any order a real stage might: late, at once, partly both, cells in any order, some never, some twice. It also keeps
/// account of the pictures, as a screen would.
/// </summary>
public sealed class LateStage(int seed) : IBoardStage
{
    const int MostFrames = 20;

    readonly Random random = new(seed);
    /// <summary>
    /// Holds absolute frames; a null mark is the end of its cue. Within a frame marks come in
    /// random order, and ends come last because random.Next() stays below int.MaxValue.
    /// </summary>
    readonly PriorityQueue<(Cue Cue, Mark? Mark), (int Frame, int Tie)> due = new();
    int frame;

    /// <summary>Where each picture stands, as far as the stage has been told.</summary>
    public Dictionary<BoardView, CellView> Views { get; } = [];

    /// <summary>Pictures that no cue has revealed yet.</summary>
    public HashSet<BoardView> Hidden { get; } = [];

    public List<string>? Log { get; init; }

    public bool HasCuesLeft => due.Count > 0;

    public void Add(BoardView view, CellView at, bool isHidden)
    {
        Log?.Add($"add {view.GetType().Name}{view.GetHashCode() % 1000} {at}");
        if (!Views.TryAdd(view, at)) throw new InvalidOperationException($"{view} was added twice.");
        if (isHidden) Hidden.Add(view);
    }

    public void Remove(BoardView view)
    {
        Log?.Add($"remove {view.GetType().Name}{view.GetHashCode() % 1000}");
        Hidden.Remove(view);
        if (!Views.Remove(view)) throw new InvalidOperationException($"{view} was removed twice, or never added.");
    }

    /// <summary>
    /// Answers already queued for a stopped cue still arrive.
    /// </summary>
    public void Stop(Cue cue) { }

    public void Play(Cue cue)
    {
        static string Tag(object? view) => $"{view?.GetType().Name}{view?.GetHashCode() % 1000}";

        Log?.Add($"play {cue.Preset} {Tag(cue.View)} {cue.From}->{cue.To} reveals {Tag(cue.Reveals)} {string.Join(' ', cue.Flying.Select(Tag))}");
        int style = random.Next(8), last = 0;
        int When() => style == 0 || random.Next(10) == 0 ? 0 : 1 + random.Next(MostFrames);
        var marks = new List<(Mark Mark, int Frame)>();
        for (int i = 0; i < cue.Cells.Count; i++)
            if (random.Next(20) > 0) marks.Add((new(MarkKind.Cell, i), When()));
        for (int i = 0; i < cue.Flying.Count; i++) marks.Add((new(MarkKind.Arrived, i), When()));
        if (random.Next(2) == 0) marks.Add((new(MarkKind.Progress), When()));
        if (marks.Count > 0 && random.Next(4) == 0) marks.Add(marks[0]);
        foreach (var (_, at) in marks) last = Math.Max(last, at);
        // The end never comes before the last mark. With marks at frames 3 and 7, style 1 ends at
        // 7, and a higher style with a roll of 4 ends at 11.
        int done = style == 0 ? 0 : style == 1 ? last : last + random.Next(MostFrames);
        var shuffled = marks.ToArray();
        random.Shuffle(shuffled);
        foreach (var (mark, at) in shuffled) Deliver(cue, mark, at);
        Deliver(cue, null, done);
        if (random.Next(10) == 0) Deliver(cue, null, done + 1);
    }

    public void Step()
    {
        frame++;
        // The queue is looked at afresh each time, as an answer may lead to another Play. Whatever
        // that queues is due in a later frame, so the loop ends.
        while (due.TryPeek(out _, out var when) && when.Frame <= frame)
        {
            var (cue, mark) = due.Dequeue();
            Answer(cue, mark);
        }
    }

    void Deliver(Cue cue, Mark? mark, int frames)
    {
        if (frames == 0) Answer(cue, mark);
        else due.Enqueue((cue, mark), (frame + frames, mark == null ? int.MaxValue : random.Next()));
    }

    void Answer(Cue cue, Mark? mark)
    {
        if (mark is { } m)
        {
            cue.Mark(m);
            return;
        }
        // A second end must not move or reveal pictures again. The account is brought up to date
        // before Done, so whatever Done sets off already finds it right.
        if (!cue.IsOver)
        {
            if (cue is { Moves: true, View: GameElementBaseView moved, To: { } cell })
                for (GameElementBaseView? view = moved; view != null; view = view.Inner) Views[view] = cell;
            if (cue.Reveals is { } revealed) Hidden.Remove(revealed);
        }
        cue.Done();
    }
}
