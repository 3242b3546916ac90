using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Shop;

/// <summary>The card of one decoration: its price, or what it waits for.</summary>
/// <param name="show">Leads to the one that sleeps in town.</param>
public sealed class DecorationItem(DecorationDescription good, Action buy, Action<MapObject> show) : Component
{
    /// <summary>From one card to the next.</summary>
    public const float Step = 197;

    const float Width = 187, Height = 300, Middle = 4 + Width / 2;
    const float NameLine = 38, PictureLine = 128, CaptionLine = 183, FactsLine = 214, KeyLine = 265, KeyWidth = 163;

    /// <summary>In the coordinates of its node.</summary>
    public static readonly SKRect Card = SKRect.Create(4, 8, Width, Height);

    UISimpleButton? infoButton, showButton;
    Node icon = null!;

    public DecorationDescription Description => good;

    /// <summary>The button with the price; null while the decoration is locked, sleeps in town, or all are built. Each refresh makes a new one.</summary>
    public UISimpleButton? BuyButton { get; private set; }

    /// <summary>How long it takes to build stands under its picture, unless a count does.</summary>
    bool TellsTime => good is { Cost.BuildTime: > 0, Count: DecorationDescription.INFINITY, IsLocked: false };

    public bool IsBuyEnabled
    {
        get;
        set
        {
            field = value;
            BuyButton?.AttachedButton.interactable = value;
            showButton?.AttachedButton.interactable = value;
        }
    } = true;

    public bool IsInfoShown
    {
        get;
        set
        {
            field = value;
            infoButton?.Node.IsActive = value;
        }
    } = true;

    /// <summary>Shows price, count and lock as they are now.</summary>
    public void Initialize()
    {
        Node.Clear();
        BuyButton = showButton = null;
        string name = good.Kind.NameTerm;
        Node.Fill("ui/card", Card);
        Node.Ink(name, Middle, NameLine, size: 18, room: 168, lines: 2);
        bool hasCaption = TellsTime || good is { IsLocked: false, Count: > 0 };
        icon = Node.Add(new Node("picture", Middle, PictureLine));
        icon.Add(new MapObjectIcon(good.Kind, 1, new(-66, -62, 66, hasCaption ? 40 : 62)) { IsPale = good.IsLocked || good.Count == 0 });
        infoButton = Node.DotKey(Width - 19, FactsLine - 3, "info",
            () => MessageBox.Show(name, good.Kind.DescriptionTerm, "ui_ok", null, citizenIcon: false));
        infoButton.Node.IsActive = IsInfoShown;
        if (good.Cost.Prestige is > 0 and var prestige) PutPrestige(prestige);
        if (good.IsLocked) PutLock();
        else if (good.Count == 0)
            Node.Key(Middle, KeyLine, KeyWidth, "ui_decor_all_built", tone: Tone.Grey, isSmall: true).AttachedButton.interactable = false;
        else if (good.Sleeper is { } sleeper) PutSleeper(sleeper);
        else PutOffer();
    }

    /// <summary>How much of the card is in sight, from 0 to 1.</summary>
    /// <param name="stripX">The place of the strip: 0 at its beginning, and less the further it is pushed to the left.</param>
    public float GetShownPartSize(float stripWidth, float stripX)
    {
        float left = Node.Position.X + Card.Left + stripX;
        float cutOff = left < 0 ? -left : Math.Max(0, left + Width - stripWidth);
        return Math.Clamp(1 - cutOff / Width, 0, 1);
    }

    /// <summary>The picture shrinks as the card leaves the strip, and is gone when half of the card is.</summary>
    public void ScaleIcon(float shownPart) => icon.Scale = new(Math.Clamp((shownPart - 0.5f) * 2, 0, 1));

    void PutLock()
    {
        if (good.WaitsForUnknownQuest)
            Log.Error($"Decoration {good.Kind.Identifier} wanted quest {good.Cost.RequiredQuestId} to be completed, "
                + "but it's not presented in config (yet).");
        icon.Put("icon/padlock", 0, 6, size: 0.9f);
        Node.Key(Middle, KeyLine, KeyWidth, Words.Plain(good.ShortLock), () => AlertMessage.Show(good.Lock), Tone.Grey, isSmall: true);
    }

    void PutPrestige(int prestige)
    {
        var laurel = Node.Put(Award.PrestigeIcon, 26, FactsLine, size: 0.5f).Node;
        laurel.Add(new Explained(new(-34, -34, 190, 34), "hud_renown_hint"));
        Node.Ink(new("ui_decor_renown", prestige), 46, FactsLine, size: 17, room: 96, SKTextAlign.Left, Kit.Heading);
    }

    void PutSleeper(MapObject sleeper)
    {
        Node.Tag("ui_decor_asleep", Middle, CaptionLine - 9, room: 150);
        showButton = Node.Key(Middle, KeyLine, KeyWidth, "ui_todo_show", () => show(sleeper), Tone.Amber, isSmall: true);
        showButton.AttachedButton.interactable = IsBuyEnabled;
    }

    void PutOffer()
    {
        if (good.Count is > 0 and var left) Node.Tag(new("ui_decor_left", left), Middle, CaptionLine - 9, room: 150);
        else if (TellsTime)
            Node.Ink(new("ui_decor_takes", RewardParams.Duration(good.Cost.BuildTime)), Middle, CaptionLine, size: 16, room: 168,
                color: Kit.Heading);
        var tone = good.IsAffordable ? Tone.Green : Tone.Grey;
        BuyButton = good.Cost.Amount <= 0 ? Node.Key(Middle, KeyLine, KeyWidth, "ui_take", buy, isSmall: true)
            : Node.PriceKey(Middle, KeyLine, KeyWidth, good.Cost.Currency.Icon(), Terms.Number(good.Price), buy, tone);
        BuyButton.AttachedButton.interactable = IsBuyEnabled;
    }
}
