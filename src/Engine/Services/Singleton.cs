using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// A component that exists once per game: the one found in the scene, or else a new one on the node "Singleton". Once one was destroyed,
/// <see cref="Instance"/> is null: code that can run while the game ends must check for that.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    public static T Instance => Seat<T>.Current switch
    {
        { Taken: { IsAlive: true } taken } => taken,
        { IsClosed: true } => null!,
        var seat => seat.Take(static scene => scene.Root.Find("Singleton") ?? scene.Root.Add(new Node("Singleton"))),
    };

    /// <summary>The instance was created by <see cref="Instance"/>, and not found in the scene.</summary>
    public static bool IsInstantiated => Seat<T>.Current.IsCreated;

    protected override void OnDestroyed() => Seat<T>.Current.IsClosed = true;
}

/// <summary>As <see cref="Singleton{T}"/>, but on a node of its own, and created again after it was destroyed.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    public static T Instance => Seat<T>.Current.Taken is { IsAlive: true } taken
        ? taken
        : Seat<T>.Current.Take(scene => scene.Root.Add(new Node("_" + typeof(T).Name)));
}

/// <summary>Holds the instance of a singleton for the running game.</summary>
sealed class Seat<T> where T : Component, new()
{
    public static Seat<T> Current => Context.Current.Get(static () => new Seat<T>());

    public T? Taken { get; private set; }
    public bool IsCreated { get; private set; }

    /// <summary>An instance was destroyed, and no other will be created.</summary>
    public bool IsClosed { get; set; }

    /// <param name="place">Gives the node for a new instance.</param>
    public T Take(Func<Scene, Node> place)
    {
        var scene = Context.Current.Get<Scene>();
        var found = scene.Root.GetInChildren<T>(inactiveToo: true).FirstOrDefault();
        IsCreated = found == null;
        return Taken = found ?? place(scene).Add(new T());
    }
}
