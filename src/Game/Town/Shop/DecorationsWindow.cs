using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Shop;

/// <summary>The shop of decorations: a strip to push along. What is bought goes into the player's hand, and is paid for when it stands.</summary>
/// <param name="shownPresents">Those that the strip has been to.</param>
public sealed class DecorationsWindow(Town town, HashSet<string> shownPresents) : GameWindow, IFrame
{
    const float ScrollTime = 1, RestTime = 1;

    /// <summary>Seconds in which the purse gives way to the counters of a shop that opens in the place of this one.</summary>
    const float PurseTime = 0.15f;

    /// <summary>They are seen with it: what comes after it is mostly locked.</summary>
    const int CardsBeforePresent = 4;

    static readonly SKRect shelf = new(50, 350, 1230, 666), scroller = new(440, 674, 840, 686);

    /// <summary>Lies over the town's counters, and is as bright as those are dark.</summary>
    readonly Node purse = new("purse") { IsActive = false };

    readonly List<DecorationItem> items = [];
    ScrollList list = null!;
    ScrollBar bar = null!;
    float purseShare = 1;

    /// <summary>In the shop's order; null beyond the last. The strip closes up behind an item whose node is made inactive.</summary>
    public DecorationItem? GetDecorationItem(int index) => items.ElementAtOrDefault(index);

    /// <summary>Whether the player can scroll the strip.</summary>
    public void SwitchScroll(bool enabled)
    {
        list.IsEnabled = enabled;
        bar.Node.IsActive = enabled;
        list.Velocity = 0;
    }

    /// <param name="active">False hides the info buttons.</param>
    public void HideInfo(bool active) => items.ForEach(item => item.IsInfoShown = active);

    /// <param name="active">False disables the buy buttons and the close button.</param>
    public void DisableButton(bool active)
    {
        items.ForEach(item => item.IsBuyEnabled = active);
        Fsm.CloseKey!.AttachedButton.interactable = active;
    }

    /// <summary>Brings an item to the left edge of the strip, as far as that goes.</summary>
    /// <param name="onComplete">Called once, when the player has had time to see it; at once when the shop has no such decoration.</param>
    public void ScrollToDecoration(string identifier, Action? onComplete = null)
    {
        if (items.Find(item => item.Description.Kind.Identifier == identifier) is not { } found)
        {
            onComplete?.Invoke();
            return;
        }
        var (from, to) = (list.Position, Math.Min(found.Node.Position.X, list.End));
        Tween.Value(ScrollTime).From(from).To(to).OnUpdate(position => list.Position = position).Ease(EaseType.easeInOutSine)
            .OnComplete(() => Tween.Delay(RestTime, onComplete).Start()).RealTime.Start();
    }

    /// <summary>Prices, counts and locks as they are now.</summary>
    public void UpdateDecoration() => items.ForEach(item => item.Initialize());

    public void OnFrame(float seconds)
    {
        list.CloseUp();
        foreach (var item in items) item.ScaleIcon(item.GetShownPartSize(shelf.Width, -list.Position));
    }

    protected override void Build()
    {
        Frame(new(28, 292, 1252, 706), "ui_decor_shop_title");
        Node.Add(purse).Purse(Fsm);
        purse.Add(new Watch(() =>
        {
            bool givesWay = !Fsm.Window.TakesTouches && DialogsManager.IsAnyWindowOpen();
            purseShare = Math.Clamp(purseShare + (givesWay ? -1 : 1) * Scene.Clock.RealDelta / PurseTime, 0, 1);
            purse.Alpha = purseShare * TouchLocker.Night;
            purse.TakesTouches = IsOpen && Fsm.Window.TakesTouches && Fsm.CloseKey!.AttachedButton.interactable;
            purse.IsActive = IsOpen || purse.Alpha > 0 && !DialogsManager.IsAnyWindowActive();
        }));
        list = Page.List(shelf, isAcross: true);
        bar = Page.ScrollBar(list, scroller);
        CreateDecoration();
    }

    protected override void OnOpening()
    {
        purse.IsActive = true;
        Tutorial.Trigger(Tutorial.Signal.DecorationsStoreWindowOpened);
        UpdateDecoration();
        ShowPresent();
        Analytics.SendButton("Decoration", "enter");
    }

    protected override void OnCloseClicked()
    {
        Hide();
        Analytics.SendButton("Decoration", "close");
    }

    protected override void OnClosed() => Tutorial.Trigger(Tutorial.Signal.DecorationsStoreWindowClosed);

    /// <summary>A present that waits would be overlooked at the far end of the strip, so the strip goes there once.</summary>
    void ShowPresent()
    {
        if (Tutorial.IsTutorialActive()) return;
        if (items.FindAll(item => item.Description.IsPresent && shownPresents.Add(NameOf(item.Description.Kind))) is not [.., var present]) return;
        ScrollToDecoration(items[Math.Max(0, items.IndexOf(present) - CardsBeforePresent)].Description.Kind.Identifier);
    }

    /// <summary>The second flag is as new as the first was.</summary>
    string NameOf(MapObjectKind present) => $"{present.Identifier} {town.Owner.GrantedCount(present)}";

    void CreateDecoration()
    {
        foreach (var good in DecorationDescription.Prepare(town))
            items.Add(list.Add(new Node(good.Kind.Identifier), DecorationItem.Step).Add(new DecorationItem(good, () => Buy(good), sleeper => town.Show(sleeper, instead: this))));
    }

    void Buy(DecorationDescription good)
    {
        Hide();
        // With dust the player comes back to the card; with coins the purchase goes on by itself.
        Action? retry = good.Cost.Currency == CurrencyType.Premium ? () => Buy(good) : null;
        bool isSold = PurchaseManager.Afford(good.Cost.Currency, good.Price, retry, back: Fsm);
        if (isSold) PutInHand(good);
        Analytics.SendCityAnalytic(CityEventCategory.BuyDecoration, new()
        {
            ["Name"] = good.Kind.Identifier,
            ["Quest"] = Analytics.Quest,
            ["gameCoin"] = State.Current.GameCurrency,
            ["Status"] = isSold ? "Success" : "Fail",
        });
    }

    void PutInHand(DecorationDescription good)
    {
        town.Map.Objects.CancelMovingAndSelection();
        if (town.Map.BuildingProcess.StartPurchaseProcess(good.Kind) is { } thing) town.LookAt(thing);
        else AlertMessage.Show(Terms.Text("ui_decor_no_room"));
    }
}
