using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Shop;

/// <summary>The shop of decorations: a strip to push along. What is bought goes into the player's hand, and is paid for when it stands.</summary>
public sealed class DecorationsWindow(Town town, ScrollList list) : Component
{
    const string Name = "DecorShopWindow";
    const float Step = 197, Width = 187, Height = 300;

    public static void Register(Town town) => DialogsManager.Register(Name, () => Build(town));

    public static void Show() => DialogsManager.GetWindowFSMUI(Name).Show();

    static Node Build(Town town)
    {
        var window = Frames.Window(Name, new(28, 292, 1252, 706), "ui_decor_shop_title");
        var page = window.Page;
        // Lies over that of the town, and is as bright as that one is dark.
        var purse = window.Node.Add(new Node("purse") { IsActive = false });
        purse.Purse();
        purse.Add(new Watch(() =>
        {
            purse.Alpha = TouchLocker.Night;
            purse.IsActive = window.isActiveWindow || purse.Alpha > 0;
        }));
        var list = page.List(new(50, 350, 1230, 666), isAcross: true);
        page.ScrollBar(list, new(440, 674, 840, 686));
        var shop = window.Node.Add(new DecorationsWindow(town, list));
        window.OnStartShowWindow = () =>
        {
            purse.IsActive = true;
            shop.Fill();
            Tell("enter");
        };
        window.OnStartHideWindow = () => Tell("close");
        return window.Node;
    }

    static void Tell(string action) =>
        Analytics.SendCityAnalytic(CityEventCategory.Button, new() { ["Decoration"] = new Table { [Analytics.Quest] = action } });

    /// <summary>Prices, counts and locks as they are today.</summary>
    void Fill()
    {
        float position = list.Position;
        list.Clear();
        foreach (var good in DecorationDescription.Prepare(town)) PutCard(list.Add(new Node(good.Kind.Identifier), Step), good);
        list.Position = position;
    }

    void PutCard(Node on, DecorationDescription good)
    {
        const float middle = 4 + Width / 2;
        string name = $"obj_{good.Kind.Identifier}_name";
        on.Fill("ui/card", 4, 8, Width, Height);
        on.Ink(name, middle, 38, 18, 168, lines: 2);
        on.Add(new Node("picture", middle, 128)).Add(new MapObjectIcon(good.Kind, 1, new(-66, -62, 66, 62))
        {
            IsPale = good.IsLocked || good.Count == 0,
        });
        on.DotKey(Width - 19, 211, "info", () => MessageBox.Show(name, $"obj_{good.Kind.Identifier}_description", "ui_ok", null, citizenIcon: false));
        if (good.IsLocked)
        {
            string key = good.ShortLock;
            on.Put("icon/padlock", middle, 134, 0.9f);
            on.Key(middle, 265, 163, new(() => key), () => AlertMessage.Show(good.Lock), Tone.Grey, isSmall: true);
            return;
        }
        if (good.Count == 0)
        {
            on.Key(middle, 265, 163, "ui_decor_all_built", tone: Tone.Grey, isSmall: true).AttachedButton.interactable = false;
            return;
        }
        if (good.Cost.Prestige is > 0 and var prestige)
        {
            var seal = on.Put("ui/seal", 26, 212, 0.6f).Node;
            seal.Add(new TouchArea(new(-34, -34, 80, 34)) { Entered = _ => ToolTip.Instance.Show(seal, "hud_renown_hint"), Left = _ => ToolTip.Instance.Hide(seal) });
            on.Ink($"{prestige}", 46, 212, 18, 30, SKTextAlign.Left, Kit.Heading);
        }
        if (good.Count is > 0 and var left) on.Ink(new(() => Terms.Text("ui_decor_left", left)), 78, 212, 16, 70, SKTextAlign.Left, Kit.Heading);
        on.PriceKey(middle, 265, 163, good.Cost.Currency.Icon(), $"{good.Cost.Amount}", () => Buy(good), good.IsAffordable ? Tone.Green : Tone.Grey);
    }

    void Buy(DecorationDescription good)
    {
        Analytics.SendCityAnalytic(CityEventCategory.BuyDecoration, new()
        {
            ["Name"] = good.Kind.Identifier,
            ["Quest"] = Analytics.Quest,
            ["gameCoin"] = State.Current.GameCurrency,
            ["Status"] = good.IsAffordable ? "Success" : "Fail",
        });
        if (!good.IsAffordable)
        {
            PurchaseManager.Lacks(good.Cost.Currency, good.Cost.Amount - town.Owner.GetBalance(good.Cost.Currency));
            return;
        }
        Node.Get<WindowAnimationController>()!.Hide();
        town.Map.Objects.CancelMovingAndSelection();
        if (town.Map.BuildingProcess.StartPurchaseProcess(good.Kind) is { } thing) town.LookAt(thing);
        else AlertMessage.Show(Terms.Text("ui_decor_no_room"));
    }
}
