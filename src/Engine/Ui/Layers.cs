namespace SparkVale.Engine;

/// <summary>What lies over what, from below. A blocker keeps hands off all that is below it.</summary>
public enum Layer : byte { World, Hud, TouchBlocker, Clouds, Splash, Windows, Case, WindowsBlocker, Tools }

public static class Layers
{
    static readonly Layer[] all = Enum.GetValues<Layer>();

    /// <summary>The thing that carries all of a layer.</summary>
    public static Node Get(this Scene scene, Layer layer)
    {
        if (scene.Root.Find(layer.ToString()) is { } found) return found;
        foreach (var each in all) scene.Root.Add(new Node(each.ToString()));
        return scene.Get(layer);
    }
}
