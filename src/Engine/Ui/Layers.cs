namespace SparkVale.Engine;

/// <summary>The scene's layers, from the lowest up. A blocker takes all pointer input from the layers below it.</summary>
public enum Layer : byte { World, Hud, TouchBlocker, Clouds, Splash, Windows, Tutorial, Case, WindowsBlocker, Tools }

public static class Layers
{
    static readonly Layer[] all = Enum.GetValues<Layer>();

    /// <summary>The parent node of everything on a layer.</summary>
    public static Node Get(this Scene scene, Layer layer)
    {
        if (scene.Root.Find(layer.ToString()) is { } found) return found;
        foreach (var each in all) scene.Root.Add(new Node(each.ToString()));
        return scene.Get(layer);
    }
}
