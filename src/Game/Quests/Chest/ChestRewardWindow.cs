using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>A chest falls in or is dug up, opens, and lays out its prizes. Taking them credits all at once; then they fly to the HUD.</summary>
public sealed class ChestRewardWindow(Town town, GameQuestsManager story) : GameWindow
{
    public const string WindowName = "ChestReward";

    /// <summary>Where scrolls can be read again.</summary>
    const string Library = "b_library";

    const float TitleLine = 70, TitleRoom = 700, ChestLine = 590, ChestSize = 1.12f, TakeLine = 652, FadeTime = 0.2f;

    /// <summary>The prizes stand on an arc: its top, how far it falls at so many points from the middle, and the most room for one and all.</summary>
    const float ArcTop = 218, ArcFall = 112, ArcHalf = 340, MostApart = 176, MostWidth = 1060;

    const float LargeSize = 1.3f, PrizeInterval = 0.12f, PrizeLeap = 0.2f;

    static readonly Vector2 mouth = new(Middle, 470);
    static readonly SKRect note = SKRect.Create(820, 436, 430, 160);

    ChestRewardSettings settings;
    Reward[] prizes = [];
    ChestColor color;
    Action? takeReward, notePaid;
    bool isDig, isTaken;
    RewardParams[] icons = [];
    Node stage = null!, around = null!;
    ChestController chest = null!;
    IDisposable? hudAway, dark;

    /// <summary>Null until the prizes are out, and once they are taken.</summary>
    public UISimpleButton? GetRewardButton { get; private set; }

    /// <summary>Where a dug chest leaves the ground, on the canvas.</summary>
    public Vector2 DigPlace { get; set; } = new(Middle, Scene.Size.Height / 2);

    /// <summary>Call it before each <see cref="GameWindow.Show"/>.</summary>
    /// <param name="takeReward">Called when the window has gone; not if it was closed untaken, or the town was left.</param>
    /// <param name="notePaid">Notes in the profile that this chest is taken. It reaches the disk in the same write as the prizes.</param>
    public void Init(IRewards source, ChestColor color, Action? takeReward, bool isDig, Action? notePaid)
    {
        settings = source.GetChestRewards();
        prizes = settings.Prizes();
        this.color = color;
        this.takeReward = takeReward;
        this.isDig = isDig;
        this.notePaid = notePaid;
    }

    /// <summary>The take button.</summary>
    public void StartFly()
    {
        if (GetRewardButton is not { } button) return;
        (GetRewardButton, isTaken) = (null, true);
        button.Node.TakesTouches = false; // it fades with the title
        int[] paid = [.. Enumerable.Range(0, prizes.Length).Where(i => prizes[i].Kind != null)];
        var awards = paid.Select(i => Award.Of(new(prizes[i].Kind!.Value, prizes[i].Quantity)) with { Icon = icons[i].GetIcon().Picture });
        Scene.Routines.Start(this, Fly(Payout.Give(town.Node, awards, notePaid), paid), rescue: Hide);
    }

    /// <summary>The motion reports when the lid flies open.</summary>
    public Playing SetOpenChest() => chest.SetTrigger("Open");

    public Playing CloseChest() => chest.SetTrigger("Close");

    protected override void OnOpening()
    {
        Hold(hudAway = ITownHud.Away(WindowName));
        Hold(dark = TouchLocker.Lock(WindowName, Dusk.Full));
        GetRewardButton = null;
        icons = [];
        isTaken = false;
        stage = Node.Add(new Node("stage")); // beside the page, which grows as a window does
        Scene.Routines.Start(this, Open(), rescue: Hide);
        Tutorial.Trigger(Tutorial.Signal.ChestRewardWindowOpened);
    }

    protected override void OnClosing()
    {
        Scene.Routines.StopAll(this);
        stage.Destroy();
        GetRewardButton = null;
    }

    protected override void OnClosed()
    {
        // In the next frame this window has given back what it holds, and the caller may open it again.
        if (takeReward is { } answer && isTaken) Tween.Delay(0, answer).RealTime.Start(town.Node);
        takeReward = null;
        notePaid = null;
        prizes = [];
    }

    IEnumerable<Wait> Open()
    {
        var rays = stage.Add(new Node("rays"));
        chest = stage.Chest(Middle, ChestLine, ChestSize, color);
        around = stage.Add(new Node("around") { Alpha = 0 });
        stage.Add(new MotionLayers().With(rays, "under"));
        around.Ribbon(string.IsNullOrEmpty(settings.Title) ? "ui_chest_title" : settings.Title, Middle, TitleLine, TitleRoom);
        TweenUUI.ImageOpacity(around, FadeTime).To(1).Start();

        var arrival = isDig ? Motions.Play("Chest.findChest", [chest.Node, DigPlace]) : chest.SetTrigger("showChest");
        yield return Wait.Answer(done => arrival.OnEnd(done));
        var opening = SetOpenChest();
        icons = [.. prizes.Select((prize, i) => AddIcon(prize, PlaceOf(i)))];
        Motions.Play("Chest.openChest_prizes", [Array.ConvertAll(icons, icon => icon.Node), mouth]);
        yield return Wait.Answer(done => opening.OnReport(done));
        yield return Wait.Seconds(prizes.Length * PrizeInterval + PrizeLeap);
        OfferPrizes();
    }

    /// <summary>The last prize has the middle, and the others stand around it from left to right.</summary>
    Vector2 PlaceOf(int prize)
    {
        int count = prizes.Length, slot = prize == count - 1 ? count / 2 : prize < count / 2 ? prize : prize + 1;
        float apart = Math.Min(MostApart, MostWidth / Math.Max(1, count - 1)), aside = (slot - (count - 1) / 2f) * apart;
        float along = aside / Math.Max(ArcHalf, (count - 1) * apart / 2);
        return new(Middle + aside, ArcTop + ArcFall * along * along);
    }

    RewardParams AddIcon(Reward prize, Vector2 at)
    {
        var node = stage.Add(new Node($"{prize.Name}", at.X, at.Y) { Scale = new(prize.OrderPlace == prizes.Length ? LargeSize : 1) });
        Motions.Play("Chest.Shine", [node.Put("ui/glow", 0, 0, size: 0.94f).Node]);
        if (prize.Kind is { } kind)
        {
            var icon = node.Add(new RewardParams { IsInTheDark = true });
            icon.SetParam(kind, prize.Type, prize.Quantity);
            return icon;
        }
        var scroll = node.Add(new ChestRewardScroll { IsInTheDark = true });
        scroll.SetParam(Puzzle?.Scroll ?? new(), prize.Name == RewardName.BuildingScroll ? town.Map.Content.FindObject(settings.Builds!) : null,
            Puzzle is { } puzzle ? LevelGivenBy(puzzle.Reward.BuildingInfo) : 1);
        return scroll;
    }

    /// <summary>An upgrade is shown as what the building will become.</summary>
    int LevelGivenBy(BuildingDescription reward) =>
        (reward.IsUpgrade ? town.Map.Objects.FindExistingObject(reward.Id)?.GetNextLevel()?.Level : null) ?? reward.Level;

    Puzzle? Puzzle => story.CurrentPuzzle;

    void OfferPrizes()
    {
        var offer = around.Add(new Node("offer") { Alpha = 0 });
        if (Array.Exists(prizes, prize => prize.Kind == null) && Puzzle?.Scroll is { Description.Length: > 0 } scroll)
            offer.ScrollNote(note, scroll, town.Map.Objects.FindExistingObject(Library) is { IsBrokenNow: false });
        TweenUUI.ImageOpacity(offer, FadeTime).To(1).Start();
        GetRewardButton = around.Key(Middle, TakeLine, width: 240, "ui_take", StartFly);
        GetRewardButton.Node.Add(new Shortcut(Key.Enter));
        Motions.Play("StartButton.ShowSlow", [GetRewardButton.Node]);
    }

    /// <param name="paid">The prize of each line of the payout.</param>
    IEnumerable<Wait> Fly(Payout payout, int[] paid)
    {
        CloseChest();
        chest.SetTrigger("hideChest");
        TweenUUI.ImageOpacity(around, FadeTime).To(0).Start();
        using var held = Holds.Of(dark!, TouchLocker.Lock("chest's prizes", fade: 0));
        hudAway!.Dispose();
        ITownHud.Instance.SmoothSwitchAllHUDButtons(true);
        foreach (var icon in icons) icon.Hide(hideAmount: true);
        yield return Wait.Until(() => !ITownHud.Instance.IsHudMoving || TownHolds.Hud.IsHeld);

        foreach (var (prize, icon) in prizes.Zip(icons))
            if (prize.Kind == null) Motions.Play("SqueezeRewardWindow", [icon.Node, new Vector2(Middle, Scene.Size.Height / 2)]);
        foreach (int i in paid)
        {
            icons[i].GetIcon().IsEnabled = false; // it flies on, and leaves its light behind
            icons[i].Node.Vanish();
        }
        bool isFree = false;
        payout.Landed += () => isFree = !isDig; // the counters run on meanwhile, but after a dug chest the story takes them away
        payout.Fly(line => PlaceOf(paid[line]));
        yield return Wait.Until(() => isFree || payout.IsOver);
        if (TownHolds.HudAfterScenes.IsHeld) ITownHud.Instance.SmoothSwitchAllHUDButtons(false);
        Hide();
    }
}
