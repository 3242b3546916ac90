using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Some lives are missing: when the next one comes, and what all of them cost. The window goes when there is nothing to wait for.</summary>
public sealed class LifesUI : Component, IFrame
{
    const string WindowName = "HealthInProgressWindow";

    static EnergyState Lives => State.Player.EnergyState;
    static bool IsComplete => Lives.IsEnergyFull || Lives.IsEnergyInfinity;
    static int Price => Lives.ToMaxEnergyLeft * GameConfig.m_oneRestoringEnergyCost;

    Action? bought;

    /// <summary>The time to the next life, or how long they are unlimited; nothing when there is nothing to wait for.</summary>
    public static string Countdown() => Lives.IsEnergyInfinity ? Lives.InfinitySecond : Lives.IsEnergyFull ? "" : Misc.LeftTimeToString(Lives.TimeLeftToZero());

    /// <param name="bought">What the player wanted lives for: it follows at once when they have been paid for.</param>
    public static void Show(Action? bought = null)
    {
        DialogsManager.Register(WindowName, Build);
        if (IsComplete)
        {
            HealthCompleteWindow.Show();
            return;
        }
        var window = DialogsManager.GetWindowFSMUI(WindowName);
        window.Window.Get<LifesUI>()!.bought = bought;
        window.Show();
    }

    static Node Build()
    {
        var window = Frames.Window(WindowName, new(395, 128, 885, 592), "ui_lives_title");
        var page = window.Page;
        page.Put("icon/heart", 640, 238, 1.9f);
        page.Edged(new(() => Lives.GetCurrentEnergy().ToString()), 640, 236, 42, 60, Kit.DarkRose);
        page.Ink(new(() => Lives.IsEnergyOver() ? Terms.Text("ui_lives_none") : Terms.Text($"hud_town_restoring_lifes{Lives.ToMaxEnergyLeft}")),
            640, 324, 22, 400, lines: 2);
        page.Ink(new(() => $"{Terms.Text("ui_lives_next")} {Misc.LeftTimeToString(Lives.TimeLeftToZero())}"), 640, 376, 22, 400, color: Kit.Heading);
        page.Bar(new(500, 394, 780, 422), () => 1 - (float)Lives.TimeLeftToZero() / GameConfig.LifeRestoreTime, "rose");
        page.TaggedKey(640, 502, 260, "ui_lives_refill", () => Price, window.Window.Add(new LifesUI()).Refill);
        return window.Node;
    }

    void Refill()
    {
        if (IsComplete) return;
        PurchaseManager.Buy(Price, () =>
        {
            Lives.ChangeEnergy(GameConfig.MaxLifeCount, forceDropTimer: false);
            Context.Current.Get<ISound>().Play("map_coins_use");
            Close();
            bought?.Invoke();
        });
    }

    public void OnFrame(float seconds)
    {
        if (IsComplete) Close();
    }

    void Close() => Node.GetInAncestors<WindowAnimationController>()!.Hide();
}
