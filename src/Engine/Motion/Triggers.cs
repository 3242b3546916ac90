namespace SparkVale.Engine;

/// <summary>
/// What a thing can do by name: the triggers of a kind are the motions that begin with its name, as "Lamp.LevelUp".
/// </summary>
public sealed class Triggers(string kind) : Component
{
    readonly Dictionary<string, Role> roles = [];

    /// <summary>Something else that takes part. The first role is the thing itself where nothing else is said.</summary>
    public Triggers With(string role, Role things)
    {
        roles[role] = things;
        return this;
    }

    public Playing Pull(string trigger, float delay = 0, float speed = 1)
    {
        var names = Find(trigger).RoleNames;
        var given = new Role[names.Length];
        for (int i = 0; i < names.Length; i++) given[i] = roles.TryGetValue(names[i], out var role) ? role : i == 0 ? Node : Array.Empty<Spot>();
        return Motions.Play($"{kind}.{trigger}", given, delay, speed);
    }

    /// <summary>Seconds from its start to its end.</summary>
    public float Length(string trigger) => Find(trigger).Length;

    Motion Find(string trigger) => Motions.Book[$"{kind}.{trigger}"];
}
