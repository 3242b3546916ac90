using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Harness;

/// <summary>The start-up of whatever needs an empty scene, and not the whole game. It gives this thread a new context.</summary>
public static class BareScene
{
    /// <summary>With terms, motions and sound, but without a player.</summary>
    public static Scene Begin(ErrorLog? errors = null, ISound? sound = null)
    {
        var services = FreshContext.Begin(errors);
        services.Add(ShippedData.Terms());
        return AddScene(services.Add(sound ?? new SilentSound()), () => DateTime.UnixEpoch);
    }

    /// <summary>With all ports, the content, and the player's profile.</summary>
    public static Scene Begin(Ports ports, GameSettings? settings = null)
    {
        var services = FreshContext.Begin();
        ports.AddTo(services);
        services.Add(settings ?? new());
        var scene = AddScene(ports.Sound, ports.Wall);
        services.Add(new Content(ports.ContentFolder));
        services.Add(new State(scene.Clock));
        return scene;
    }

    /// <summary>Ports with seeded ids, of which all but these do nothing.</summary>
    /// <param name="wall">If left out, the day stands still.</param>
    public static Ports Ports(IFiles files, ErrorLog errors, Func<DateTime>? wall = null) =>
        new(files, ShippedData.Terms(), errors.Log, wall ?? (() => PlayedScene.FirstNoon)) { Entropy = new(new(1)) };

    static Scene AddScene(ISound sound, Func<DateTime> wall)
    {
        var scene = Context.Current.Add(new Scene(wall));
        Context.Current.Add(scene.Root.Add(new Motions(ShippedData.Motions) { Sound = (name, step) => sound.Play(name, step: step) }));
        DialogsManager.Register<MessageBox>(MessageBox.WindowName);
        return scene;
    }
}
