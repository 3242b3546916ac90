using SparkVale.Engine;
using SparkVale.Game.Settings;

namespace SparkVale.Harness;

/// <summary>The ways through the windows of the log-in, as a player clicks them.</summary>
public static class AccountClicks
{
    public static void LogIn(this PlayedGame game, string account = "Robin")
    {
        game.Enter();
        DialogsManager.Show<SettingsWindow>();
        game.Press("settings_fb_connect");
        Clickable? key = null;
        game.WaitUntil(() => (key = game.Clickables().Find(target => Clickable.Says(target.Node, account))) != null,
            () => $"{account} was not offered");
        game.Click(key!);
    }

    /// <summary>From the choice between two profiles to the clouds.</summary>
    public static void LoadOtherProfile(this PlayedGame game) => Decide(game, "ui_replace_load", "ui_replace_load");

    /// <summary>The same where the account's town has come further than the player's.</summary>
    public static void KeepLesserProfile(this PlayedGame game) => Decide(game, "ui_replace_keep", "ui_replace_forget_it");

    static void Decide(PlayedGame game, string choice, string confirmation)
    {
        game.Press(choice);
        game.Pass(1);
        game.Type("Confirm");
        game.Press(confirmation);
    }
}
