using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Some lives are missing: when the next one comes, and what all of them cost. When all are back, the window that says so follows.</summary>
public sealed class LifesUI : ShopWindow, ITimerObserverSubject
{
    const float HeartLine = 238, TextLine = 324, NextLine = 376;

    static readonly SKRect progress = new(500, 394, 780, 422);

    static EnergyState Lives => State.Player.EnergyState;
    static bool IsComplete => Lives.IsEnergyFull || Lives.IsEnergyInfinity;
    static int Price => Lives.ToMaxEnergyLeft * GameConfig.m_oneRestoringEnergyCost;

    Action? bought;

    /// <summary>The window from which the player has come.</summary>
    WindowAnimationController? back;

    /// <summary>The time to the next life, or how long they are unlimited; nothing when there is nothing to wait for.</summary>
    public static string Countdown() =>
        Lives.IsEnergyInfinity ? Lives.InfinitySecond : Lives.IsEnergyFull ? "" : Misc.LeftTimeToString(Lives.TimeLeftToZero());

    /// <param name="bought">What the player wanted lives for: it follows at once when they have been paid for.</param>
    /// <param name="back">Is closed meanwhile, and shown again when the player buys none.</param>
    public static void Open(Action? bought = null, WindowAnimationController? back = null)
    {
        var window = DialogsManager.Get<LifesUI>();
        (window.bought, window.back) = (bought, back);
        back?.Hide();
        if (IsComplete) window.ShowComplete();
        else window.Show();
    }

    public void UpdateTimer(int seconds)
    {
        if (!IsComplete) return;
        Hide();
        ShowComplete();
    }

    void ShowComplete() => DialogsManager.Get<HealthCompleteWindow>().ShowAndReturnTo(back);

    /// <param name="isRepeating">The player comes from the coin shop, where they may have got unlimited lives too.</param>
    public void OnBuyClick(bool isRepeating)
    {
        if (IsComplete && !isRepeating) return;
        if (!IsComplete)
        {
            if (!PurchaseManager.Afford(CurrencyType.Premium, Price, () => OnBuyClick(isRepeating: true), Fsm)) return;
            PurchaseManager.Buy(Price, Refill);
        }
        if (bought is { } next)
        {
            Hide();
            next();
        }
        else if (isRepeating) ShowComplete();
    }

    /// <summary>Reports that one of the two windows of lives is entered or closed.</summary>
    internal static void Tell(string action, bool marksUnlimited = true) => Analytics.SendCityAnalytic(CityEventCategory.Button, new()
    {
        ["Health"] = new Table { [Analytics.Quest] = action, ["Lives"] = marksUnlimited && Lives.IsEnergyInfinity ? -1 : Lives.GetCurrentEnergy() },
    });

    protected override void Build()
    {
        Frame(width: 490, height: 464, "ui_lives_title");
        Page.BigHeart(Middle, HeartLine, Refilled);
        Page.Ink(new(NumberText.Of(() => Lives.ToMaxEnergyLeft, Missing)), Middle, TextLine, size: 22, Room, lines: 2);
        var waiting = Page.Add(new Node("waiting"));
        waiting.Ink(new(NumberText.Of(() => Lives.TimeLeftToZero(), left => $"{Terms.Text("ui_lives_next")} {Misc.LeftTimeToString(left)}")),
            Middle, NextLine, size: 22, Room, color: Kit.Heading);
        waiting.Bar(progress, Refilled, "rose");
        waiting.TaggedKey(Middle, KeyLine, width: 260, "ui_lives_refill", () => Price, () => OnBuyClick(isRepeating: false));
        Page.Add(new Watch(() => waiting.IsActive = !IsComplete));
        Fsm.AddLivesAndCoins();
    }

    protected override void OnEntered()
    {
        EnergyTimer.Instance.Subscribe(this);
        EnergyTimer.Instance.Notify(this);
        Tell("enter");
    }

    protected override void OnCloseClicked()
    {
        Hide();
        Tell("close");
        back?.Show();
    }

    protected override void OnClosing() => EnergyTimer.Instance.Unsubscribe(this);
    protected override void OnDisabled() => EnergyTimer.Instance.Unsubscribe(this);

    /// <summary>How far the next life has come, from 0 to 1.</summary>
    static float Refilled() => IsComplete ? 1 : 1 - (float)Lives.TimeLeftToZero() / GameConfig.LifeRestoreTime;

    static string Missing(int count) =>
        Terms.Text(IsComplete ? "win_health_restored" : $"hud_town_restoring_lifes{count}");

    void Refill()
    {
        Lives.ChangeEnergy(GameConfig.MaxLifeCount, forceDropTimer: false);
        Sound.Play("map_coins_use");
        Analytics.SendCityAnalytic(CityEventCategory.BuyHealth,
            new() { ["quest_id"] = Analytics.Quest, ["premiumCoin"] = State.Player.PremiumCurrency });
    }
}
