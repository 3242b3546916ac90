namespace SparkVale.Engine;

/// <summary>Plays motions on its node by short names: for the kind "Lamp", the trigger "LevelUp" is the motion "Lamp.LevelUp".</summary>
public sealed class Triggers(string kind) : Component
{
    readonly Dictionary<string, Role> roles = [];

    /// <summary>Sets a role for all triggers. The first role is this node unless it is set here.</summary>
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

    /// <summary>The duration of the trigger's motion, in seconds.</summary>
    public float Length(string trigger) => Find(trigger).Length;

    Motion Find(string trigger) => Motions.Book[$"{kind}.{trigger}"];
}
