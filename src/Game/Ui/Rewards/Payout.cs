using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>
/// A reward that is credited and saved, and that the counters do not show until it has flown there. It lasts only while its
/// owner is active: when the window closes or the town is left, the icons go and the counters catch up.
/// </summary>
public sealed class Payout : IDisposable
{
    /// <summary>Seconds between the pieces of a line, and between the lines.</summary>
    const float PiecesApart = 0.07f, LinesApart = 0.12f;

    const float LoneSize = 1.1f, HandfulSize = 0.65f;

    /// <summary>The width with which a prize arrives, and the seconds in which it comes down to that.</summary>
    const float PrizeWidth = 56, PrizeTime = 0.4f;

    readonly Payouts all = Payouts.Instance;
    readonly Award[] awards;

    /// <summary>For each line: what its counter does not show yet.</summary>
    readonly int[] held;

    readonly List<(Node Piece, Playing Flight)> pieces = [];
    Action? done;
    int flying;

    Payout(Node owner, Award[] awards)
    {
        (Owner, this.awards) = (owner, awards);
        held = [.. awards.Select(award => award.Credit())];
        all.Add(this);
    }

    internal Node Owner { get; }

    /// <summary>All is at its targets, whose counters still run. It doesn't come for a flight that is cut off.</summary>
    public event Action? Landed;

    /// <summary>All has arrived, or it was cut off.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Credits the awards and writes the profile. <see cref="Fly(Vector2, Action?)"/> shows them, at once or later.</summary>
    /// <param name="owner">The window or the town. It must be active by the end of this frame.</param>
    /// <param name="notePaid">Notes in the profile that this was paid. The note reaches the disk in the same write.</param>
    public static Payout Give(Node owner, IEnumerable<Award> awards, Action? notePaid = null)
    {
        var payout = new Payout(owner, [.. awards]);
        notePaid?.Invoke();
        Prefs.SaveChanged();
        return payout;
    }

    /// <summary>As <see cref="Give"/>, in the middle of a larger change: the profile is written with all of that, at the end of the frame.</summary>
    public static Payout Begin(Node owner, IEnumerable<Award> awards) => new(owner, [.. awards]);

    /// <param name="from">On the canvas.</param>
    /// <param name="done">Called once: when all has arrived, or when the flight is cut off.</param>
    public void Fly(Vector2 from, Action? done = null) => Fly(_ => from, done);

    /// <param name="from">Where the line of that number starts on the canvas.</param>
    /// <param name="done">Called once: when all has arrived, or when the flight is cut off.</param>
    public void Fly(Func<int, Vector2> from, Action? done = null)
    {
        this.done += done;
        if (IsOver || awards.Length == 0) End();
        else if (pieces.Count == 0)
            for (int line = 0; line < awards.Length; line++) FlyLine(line, from(line));
    }

    /// <summary>A prize of the town flies on as wide as it has lain there, and only shrinks on its way.</summary>
    public void Fly(Vector2 from, float width, Action done)
    {
        Fly(_ => from, done);
        foreach (var (piece, _) in pieces)
        {
            var picture = piece.Get<Sprite>()!;
            (piece.Scale, picture.Width) = (Vector2.One, width);
            TweenUUI.LayoutElement(() => picture.Width, now => picture.Width = now, PrizeTime).To(PrizeWidth).Start(piece);
        }
    }

    void FlyLine(int line, Vector2 from)
    {
        var award = awards[line];
        var (target, motions) = (all.Find(award.Target), Context.Current.Get<Motions>());
        for (int i = 0; i < award.Pieces; i++)
        {
            int behind = award.Pieces - 1 - i;
            var piece = all.Sky.Put(award.Icon, from.X, from.Y, award.Pieces == 1 ? LoneSize : HandfulSize).Node;
            float delay = line * LinesApart + i * PiecesApart;
            var flight = target == null
                ? motions.Play("Prize.Vanish", [piece], delay)
                : motions.Play(award.Flight, [piece, target.Node], delay);
            pieces.Add((piece, flight.OnEnd(() => Arrive(piece, line, behind))));
            flying++;
        }
    }

    /// <summary>Each piece brings its share. The last one ends the payout when its counter has had time to roll.</summary>
    void Arrive(Node piece, int line, int behind)
    {
        piece.Destroy();
        held[line] -= held[line] / (behind + 1);
        var landing = all.Find(awards[line].Target)?.Receive();
        if (--flying > 0) return;
        Log.Guard(Landed);
        if (landing == null) End();
        else landing.OnEnd(End);
    }

    internal long Held(RewardBase.Target target)
    {
        long sum = 0;
        for (int line = 0; line < awards.Length; line++)
            if (awards[line].Target == target) sum += held[line];
        return sum;
    }

    internal void End()
    {
        var answer = done;
        Dispose();
        answer?.Invoke();
    }

    /// <summary>Ends it without an answer. The player keeps all, and the counters show it.</summary>
    public void Dispose()
    {
        (IsOver, done) = (true, null);
        all.Remove(this);
        foreach (var (piece, flight) in pieces)
        {
            flight.Stop();
            piece.Destroy();
        }
        pieces.Clear();
    }
}
