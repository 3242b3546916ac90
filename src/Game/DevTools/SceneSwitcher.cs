using SparkVale.Engine;

namespace SparkVale.Game.DevTools;

/// <summary>The number keys choose between the game and its test scenes. A test scene covers the game, which waits for it where it was.</summary>
public sealed class SceneSwitcher : Component, IFrame
{
    /// <summary>Of several keys in one frame, the one that stands first here counts.</summary>
    static readonly (Key Key, string Name, Func<Component>? Create)[] scenes =
    [
        (Key.One, "MainScene", null),
        (Key.Two, "TrailTestScene", static () => new DemoRoot()),
        (Key.Three, "ParticlesTestScene", static () => new MotionShelf(Exhibit.Particles)),
        (Key.Four, "MagicParticlesScene", static () => new MotionShelf(Exhibit.Magic)),
        (Key.Five, "Bonus_Podlojka", static () => new MotionShelf(Exhibit.Carpets)),
        (Key.Six, "Bonus_Chest", static () => new MotionShelf(Exhibit.Chests)),
    ];

    int? wanted;

    public string Current { get; private set; } = scenes[0].Name;

    protected override void OnEnabled() => Scene.Input.KeyPressed += Hear;
    protected override void OnDisabled() => Scene.Input.KeyPressed -= Hear;

    void Hear(Key key)
    {
        int index = Array.FindIndex(scenes, scene => scene.Key == key);
        if (index >= 0 && !Scene.Root.GetInChildren<TextField>().Any(field => field.IsActive)) wanted = Math.Min(index, wanted ?? index);
    }

    public void OnFrame(float seconds)
    {
        if (wanted is not { } index) return;
        wanted = null;
        (_, Current, var create) = scenes[index];
        Node.Clear();
        if (create == null) return;
        var scene = Node.Add(new Node(Current));
        scene.Add(new GamePause(Current));
        scene.Add(create());
    }
}
