using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>
/// A component of which a game has one, known to everybody by its type: that of the scene, or else a new one on the thing "Singleton".
/// Once that one has been destroyed there is none any more, and <see cref="Instance"/> is null: who may be asked while the game ends must look.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    public static T Instance => Seat<T>.Current.Taken switch
    {
        { IsAlive: true } taken => taken,
        null => Seat<T>.Current.Take(scene => scene.Root.Find("Singleton") ?? scene.Root.Add(new Node("Singleton"))),
        _ => null!,
    };
}

/// <summary>As <see cref="Singleton{T}"/>, but on a thing of its own, and with a new one in place of one that was destroyed.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    public static T Instance => Seat<T>.Current.Taken is { IsAlive: true } taken
        ? taken
        : Seat<T>.Current.Take(scene => scene.Root.Add(new Node("_" + typeof(T).Name)));
}

/// <summary>Who sits there in the running game.</summary>
sealed class Seat<T> where T : Component, new()
{
    public static Seat<T> Current => Context.Current.Get(static () => new Seat<T>());

    public T? Taken { get; private set; }

    /// <param name="place">Makes the thing for a new one.</param>
    public T Take(Func<Scene, Node> place)
    {
        var scene = Context.Current.Get<Scene>();
        return Taken = scene.Root.GetInChildren<T>(inactiveToo: true).FirstOrDefault() ?? place(scene).Add(new T());
    }
}
