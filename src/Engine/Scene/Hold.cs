using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// Something that several callers can hold at once, such as a lock. Each gets a token with its reason and gives it back by
/// disposing of it: twice does no harm, and nobody can give back another's.
/// </summary>
/// <param name="name">What is held, as <see cref="Holds.All"/> reports it.</param>
/// <param name="isListed">False for what leaves the player free, and so may be held for as long as anybody likes.</param>
public sealed class Hold(string name, bool isListed = true)
{
    readonly List<Token> tokens = [];

    public string Name => name;
    public bool IsHeld => tokens.Count > 0;

    /// <summary>The reason of each token, the oldest first.</summary>
    public IEnumerable<string> Reasons => tokens.Select(token => token.Reason);

    /// <summary>Raised with true when the first token is taken, and with false when the last is given back.</summary>
    public event Action<bool>? Changed;

    /// <param name="released">Called once, when this token is given back.</param>
    public IDisposable Take(string reason, Action? released = null)
    {
        var token = new Token(this, reason, released);
        tokens.Add(token);
        if (tokens.Count == 1)
        {
            if (isListed) Holds.Current.Held.Add(this);
            Log.Guard(Changed, true);
        }
        return token;
    }

    void GiveBack(Token token, Action? released)
    {
        if (!tokens.Remove(token)) return;
        bool wasLast = !IsHeld;
        if (wasLast) Holds.Current.Held.Remove(this);
        Log.Guard(released);
        if (wasLast && !IsHeld) Log.Guard(Changed, false);
    }

    sealed class Token(Hold hold, string reason, Action? released) : IDisposable
    {
        public string Reason => reason;

        public void Dispose() => hold.GiveBack(this, released);
    }
}

/// <summary>All holds of the running game, of every kind.</summary>
public sealed class Holds
{
    internal static Holds Current => Context.Current.Get(static () => new Holds());

    internal List<Hold> Held { get; } = [];

    /// <summary>Every listed token that is out now, as "camera: intro". Empty when nothing keeps the player from playing.</summary>
    public static IEnumerable<string> All => Current.Held.SelectMany(hold => hold.Reasons.Select(reason => $"{hold.Name}: {reason}"));

    /// <summary>Several tokens as one, for a single <c>using</c>. They are given back in reverse order.</summary>
    public static IDisposable Of(params IDisposable[] tokens) => new Several(tokens);

    sealed class Several(IDisposable[] tokens) : IDisposable
    {
        public void Dispose()
        {
            for (int i = tokens.Length - 1; i >= 0; i--) tokens[i].Dispose();
        }
    }
}
