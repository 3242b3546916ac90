using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Shop;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Panels;

/// <summary>
/// What can be done with the thing that is selected: a row of keys at the lower edge of the screen. It stands on a node in the
/// middle of that row, over the node of its tray, and that over the one where all fades that has had its time.
/// </summary>
public sealed class BottomPanelController(Town town, Node trayNode, Node going) : Component, IFrame
{
    const float Step = 84;

    readonly PanelActions actions = new(town);
    PanelTray tray = null!;

    /// <summary>It was selected while it was in sight.</summary>
    MapObject? seen;

    /// <inheritdoc cref="PanelTray.Box"/>
    public SKRect? Box => tray.Box;

    Map Map => town.Map;

    protected override void OnCreated() => tray = new(trayNode, going, () => PutBack());

    protected override void OnEnabled()
    {
        Map.Happened += On;
        town.Darkness.Changed += Show;
        Map.BuildingProcess.MoneyIsMissing += OfferMoney;
        Map.BuildingProcess.StreetEnds += OfferStreet;
        Map.BuildingProcess.OnBuildingProcessCompleted += TellConfirmed;
    }

    protected override void OnDisabled()
    {
        Map.Happened -= On;
        town.Darkness.Changed -= Show;
        Map.BuildingProcess.MoneyIsMissing -= OfferMoney;
        Map.BuildingProcess.StreetEnds -= OfferStreet;
        Map.BuildingProcess.OnBuildingProcessCompleted -= TellConfirmed;
        Hide();
    }

    /// <summary>Who has looked elsewhere has done with a thing, unless it is in their hand.</summary>
    public void OnFrame(float seconds)
    {
        if (Map.Objects is not { MovingObject: null or { NewCreated: false, Move.Moving: false }, SelectedObject: { } thing }) return;
        if (town.BoxOf(thing).IntersectsWith(Scene.View)) seen = thing;
        else if (seen == thing && TouchLocker.IsOpen && !town.Camera.IsZooming && !Tutorial.IsTutorialActive()) PutBack();
    }

    static void OfferMoney(CurrencyType currency, int missing, Action? retry) => PurchaseManager.Lacks(currency, missing, retry);

    /// <summary>Who buys the missing dust comes to the shop, where the street goes on.</summary>
    static void OfferStreet(CurrencyType currency, int missing) =>
        PurchaseManager.Lacks(currency, missing, retry: () => DialogsManager.Show<DecorationsWindow>());

    static void TellConfirmed(MapObject thing) => Tutorial.Trigger(Tutorial.Signal.BuildingStarted);

    void On(TownNews news, MapObject thing)
    {
        if (news is TownNews.Selected or TownNews.Unselected)
        {
            seen = null;
            Show();
        }
        if (news == TownNews.Selected) Tutorial.Trigger(Tutorial.Signal.BuildingSelected);
        if (news == TownNews.UpgradeOrdered) PanelActions.ReportUpgrade(thing);
    }

    /// <summary>Puts back what is in the player's hand, and looks at nothing any more.</summary>
    /// <returns>Whether there was anything.</returns>
    public bool PutBack()
    {
        if (town.AreHandsFree) return false;
        Map.Objects.CancelMovingAndSelection();
        town.Darkness.UnselectLocation();
        return true;
    }

    public void Hide()
    {
        tray.Hide();
        foreach (var key in Node.Children.ToArray()) key.Get<IUIButtonAnimator>()!.Hide(destroy: true);
    }

    /// <summary>The key of that name, such as "info", while it is shown: for a tutorial to point at.</summary>
    public UISimpleButton? GetButton(string name) =>
        Node.Children.FirstOrDefault(key => key.IsActive && key.Name == name)?.GetInChildren<UISimpleButton>().First();

    public UISimpleButton? GetCollectionsButton() => GetButton("collections");

    /// <summary>The first key that mends the selected map object, while it is shown.</summary>
    public UISimpleButton? GetFirstUpgradeButton() =>
        Map.Objects.SelectedObject?.Kind.PossibleUpgrades.Select(GetButton).FirstOrDefault(button => button != null);

    /// <summary>Shows the keys of what is selected now.</summary>
    public void Show()
    {
        Hide();
        PanelKey[] keys = Map.Owner.IsVisited ? []
            : Map.Objects.SelectedObject is { } thing ? [.. actions.KeysFor(thing)]
            : town.Darkness.SelectedLocation is { } location ? [.. PanelActions.KeysFor(location)] : [];
        bool isLocation = Map.Objects.SelectedObject == null;
        keys = Array.FindAll(keys, key => !(isLocation ? TownHolds.LocationKeys : TownHolds.Key(key.Name)).IsHeld);
        if (keys.Length > 0) tray.Show(keys.Length * Step);
        for (int i = 0; i < keys.Length; i++)
        {
            var key = Node.Add(new Node(keys[i].Name, (i - (keys.Length - 1) / 2f) * Step, 0));
            keys[i].Put(key);
            key.Add(new HudScalableButtonAnimator(going)).Show();
        }
    }
}
