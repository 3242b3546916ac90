/*
 * Shows the number of lives and whether they are restored or unlimited. Show registers Build under
 * the window's name before it asks DialogsManager for that name, so the two calls must keep their
 * order. Build passes the changing texts as functions that read the player's energy state, so they
 * are not fixed when the page is laid out.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>No life is missing, or none is taken for a while: then it tells for how long.</summary>
public static class HealthCompleteWindow
{
    const string Name = "HealthCompleteWindow";

    static EnergyState Lives => State.Player.EnergyState;

    public static void Show()
    {
        DialogsManager.Register(Name, Build);
        DialogsManager.GetWindowFSMUI(Name).Show();
    }

    static Node Build()
    {
        var window = Frames.Window(Name, new(395, 160, 885, 560), "ui_lives");
        var page = window.Page;
        page.Put("icon/heart", 640, 268, 1.9f);
        page.Edged(new(() => Lives.GetCurrentEnergy().ToString()), 640, 266, 42, 60, Kit.DarkRose);
        page.Ink(new(() => Lives.IsEnergyInfinity ? Terms.Text("infinity_health", Lives.InfinitySecond) : Terms.Text("win_health_restored")),
            640, 352, 24, 410, color: Kit.Heading);
        page.Ink("hud_heart_hint", 640, 402, 19, 400, lines: 2);
        page.Key(640, 484, 240, "ui_ok", window.Hide);
        return window.Node;
    }
}
