using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Shop;

/// <summary>The shop of decorations: a strip to push along. What is bought goes into the player's hand, and is paid for when it stands.</summary>
public sealed class DecorationsWindow(Town town) : GameWindow
{
    const float Step = 197, Width = 187, Height = 300;
    const float NameLine = 38, PictureLine = 128, FactsLine = 212, KeyY = 265, KeyWidth = 163;

    static readonly SKRect Shelf = new(50, 350, 1230, 666), Scroller = new(440, 674, 840, 686);

    /// <summary>Lies over the town's counters, and is as bright as those are dark.</summary>
    readonly Node purse = new("purse") { IsActive = false };

    ScrollList list = null!;

    protected override void Build()
    {
        Frame(new(28, 292, 1252, 706), "ui_decor_shop_title");
        Node.Add(purse).Purse();
        purse.Add(new Watch(() =>
        {
            purse.Alpha = TouchLocker.Night;
            purse.IsActive = IsOpen || purse.Alpha > 0;
        }));
        list = Page.List(Shelf, isAcross: true);
        Page.ScrollBar(list, Scroller);
    }

    protected override void OnOpening()
    {
        purse.IsActive = true;
        Fill();
        Tell("enter");
    }

    protected override void OnClosing() => Tell("close");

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
        on.Ink(name, middle, NameLine, size: 18, room: 168, lines: 2);
        on.Add(new Node("picture", middle, PictureLine)).Add(new MapObjectIcon(good.Kind, 1, new(-66, -62, 66, 62))
        {
            IsPale = good.IsLocked || good.Count == 0,
        });
        on.DotKey(Width - 19, FactsLine - 1, "info",
            () => MessageBox.Show(name, $"obj_{good.Kind.Identifier}_description", "ui_ok", null, citizenIcon: false));
        if (good.IsLocked)
        {
            on.Put("icon/padlock", middle, PictureLine + 6, size: 0.9f);
            on.Key(middle, KeyY, KeyWidth, Words.Plain(good.ShortLock), () => AlertMessage.Show(good.Lock), Tone.Grey, isSmall: true);
            return;
        }
        if (good.Count == 0)
        {
            on.Key(middle, KeyY, KeyWidth, "ui_decor_all_built", tone: Tone.Grey, isSmall: true).AttachedButton.interactable = false;
            return;
        }
        if (good.Cost.Prestige is > 0 and var prestige)
        {
            var seal = on.Put("ui/seal", 26, FactsLine, size: 0.6f).Node;
            seal.Add(new TouchArea(new(-34, -34, 80, 34))
            {
                Entered = _ => ToolTip.Instance.Show(seal, "hud_renown_hint"),
                Left = _ => ToolTip.Instance.Hide(seal),
            });
            if (good.Count > 0) on.Ink($"+{prestige}", 46, FactsLine, size: 18, room: 30, SKTextAlign.Left, Kit.Heading);
            else on.Ink(new("ui_decor_renown", prestige), 46, FactsLine, size: 17, room: 120, SKTextAlign.Left, Kit.Heading);
        }
        if (good.Count is > 0 and var left)
            on.Ink(new("ui_decor_left", left), 78, FactsLine, size: 16, room: 70, SKTextAlign.Left, Kit.Heading);
        on.PriceKey(middle, KeyY, KeyWidth, good.Cost.Currency.Icon(), $"{good.Cost.Amount}", () => Buy(good),
            good.IsAffordable ? Tone.Green : Tone.Grey);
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
        Hide();
        town.Map.Objects.CancelMovingAndSelection();
        if (town.Map.BuildingProcess.StartPurchaseProcess(good.Kind) is { } thing) town.LookAt(thing);
        else AlertMessage.Show(Terms.Text("ui_decor_no_room"));
    }
}
