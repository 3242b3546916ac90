using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Some lives are missing: when the next one comes, and what all of them cost. The window goes when there is nothing to wait for.</summary>
public sealed class LifesUI : GameWindow, IFrame
{
    const float HeartLine = 238, TextLine = 324, NextLine = 376;

    static readonly SKRect Progress = new(500, 394, 780, 422);

    static EnergyState Lives => State.Player.EnergyState;
    static bool IsComplete => Lives.IsEnergyFull || Lives.IsEnergyInfinity;
    static int Price => Lives.ToMaxEnergyLeft * GameConfig.m_oneRestoringEnergyCost;

    Action? bought;

    /// <summary>The time to the next life, or how long they are unlimited; nothing when there is nothing to wait for.</summary>
    public static string Countdown() =>
        Lives.IsEnergyInfinity ? Lives.InfinitySecond : Lives.IsEnergyFull ? "" : Misc.LeftTimeToString(Lives.TimeLeftToZero());

    /// <param name="bought">What the player wanted lives for: it follows at once when they have been paid for.</param>
    public static void Open(Action? bought = null)
    {
        if (IsComplete)
        {
            DialogsManager.Show<HealthCompleteWindow>();
            return;
        }
        var window = DialogsManager.Get<LifesUI>();
        window.bought = bought;
        window.Show();
    }

    protected override void Build()
    {
        Frame(width: 490, height: 464, "ui_lives_title");
        Page.BigHeart(Middle, HeartLine);
        Page.Ink(new(() => Terms.Text(Lives.IsEnergyOver() ? "ui_lives_none" : $"hud_town_restoring_lifes{Math.Max(1, Lives.ToMaxEnergyLeft)}")),
            Middle, TextLine, size: 22, Room, lines: 2);
        Page.Ink(new(() => $"{Terms.Text("ui_lives_next")} {Misc.LeftTimeToString(Lives.TimeLeftToZero())}"),
            Middle, NextLine, size: 22, Room, color: Kit.Heading);
        Page.Bar(Progress, () => 1 - (float)Lives.TimeLeftToZero() / GameConfig.LifeRestoreTime, "rose");
        Page.TaggedKey(Middle, KeyLine, width: 260, "ui_lives_refill", () => Price, Refill);
    }

    void Refill()
    {
        if (IsComplete) return;
        PurchaseManager.Buy(Price, () =>
        {
            Lives.ChangeEnergy(GameConfig.MaxLifeCount, forceDropTimer: false);
            Context.Current.Get<ISound>().Play("map_coins_use");
            Hide();
            bought?.Invoke();
        });
    }

    public void OnFrame(float seconds)
    {
        if (IsComplete) Hide();
    }
}
