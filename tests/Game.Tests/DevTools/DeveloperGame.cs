/*
 * Gives the console tests a game with the developer code in its settings, and the steps to enter
 * the code, open the console and press a row. Settings count from the start of the game, so Serve,
 * which replaces them, has to be called before it.
 */
using SparkVale.Engine;
using SparkVale.Game.DevTools;
using SparkVale.Game.Settings;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.DevTools;

/// <summary>A game that is started with the developer switch.</summary>
public abstract class DeveloperGame : PlayedGame
{
    protected const string Code = "3141";

    protected DeveloperGame() => Settings = new() { Developer = Code };

    protected static CustomDebug Debug => CustomDebug.Instance;

    protected static string Alerts => string.Concat(AlertMessage.All.SelectMany(alert => alert.GetInChildren<Label>()).Select(label => label.Text));

    protected LocalServer Serve()
    {
        var server = new LocalServer();
        server.Serve(this);
        // The code is repeated because these settings take the place of the constructor's.
        Settings = new() { Developer = Code, Server = LocalServer.Address, Key = LocalServer.Key };
        return server;
    }

    protected void EnterCode(string digits)
    {
        foreach (char digit in digits)
            Click(DialogsManager.Get<SettingsWindow>().Page.Find("code")!.Children.Single(key => Clickable.Says(key, $"{digit}")));
    }

    protected void OpenConsole()
    {
        Debug.CreateConsole();
        Click(Debug.Console!.Node.Find("edge/Console")!);
    }

    /// <summary>Opens the console and clicks on a row, and then on one of its parameters.</summary>
    protected void Run(string row, string? parameter = null)
    {
        OpenConsole();
        var sheet = Debug.Console!.Node.Children[^1];
        Click(sheet.Find(row)!);
        if (parameter == null) return;
        var list = sheet.GetInChildren<ScrollList>().Single();
        var key = list.Content.GetInChildren<UISimpleButton>().First(key => key.Node.Name == parameter).Node;
        // Scrolls the key into view, but not beyond the end of the list: with an end of 300, a key
        // at 450 gives 300. Advance lets the new position take effect before the click.
        list.Position = Math.Min(list.End, key.Parent!.Position.Y);
        Advance();
        Click(key);
    }
}
