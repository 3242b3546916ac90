using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Settings;

namespace SparkVale.Game.DevTools;

/// <summary>The developers' console, log panel and test scenes. Without the developer switch none of them exists.</summary>
public sealed class DevToolsFeature : IFeature
{
    public void Install(Main game)
    {
        if (Context.Current.Get<GameSettings>().Developer is not { Length: > 0 } code) return;
        Context.Current.Add(new TestingManager());
        var tools = game.Scene.Get(Layer.Tools).Add(new Node("DevTools"));
        tools.Add(new Node("Status")).Add(new GameStatusController(game));
        Context.Current.Add(tools.Add(new Node("Scenes")).Add(new SceneSwitcher()));
        var debug = Context.Current.Add(tools.Add(new Node("Debug")).Add(new CustomDebug(game) { WritesToFile = true }));
        Context.Current.Add(tools.Add(new Node("Save")).Add(new SavePanel(game.Town.Map)));
        if (!code.All(char.IsAsciiDigit)) Log.Warning("The console cannot be opened: the developer code may have digits only");
        DialogsManager.onSomeWindowOpened += name =>
        {
            if (name != "SettingsWindow") return;
            var settings = DialogsManager.Get<SettingsWindow>(); // its page is made anew at each opening, and so is the attempt
            settings.Page.Add(new Node("code", settings.Box.MidX, settings.Box.Bottom)).Add(new EnableConsoleButton(code, debug));
        };
    }
}
