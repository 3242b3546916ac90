using System.Numerics;
using System.Text;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.DevTools;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.MatchGame;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>
/// Clicks on whatever can be clicked, in any order, as a child would: levels begin, are won, lost and left at any moment. After each
/// storm of clicks there must be something to do for a player.
/// </summary>
public sealed class Clicker : PlayedGame
{
    /// <summary>The further a player is, the more of the town and the shop is open. Levels 6, 20, 50 and 110 end a puzzle.</summary>
    /// <remarks>Null is a new player in the test town, which has the buildings that the story lacks.</remarks>
    static readonly Profile?[] starts =
    [
        .. ((int[])[1, 30, 6, 10, 20, 50, 60, 80, 100, 110, 111, 40]).Select(Profiles.AtLevel),
        Profiles.AfterIntro, Profiles.AfterOnboarding, null,
    ];

    /// <summary>The story has no wishes for buildings, so one is brought along.</summary>
    static readonly CharacterDesire wish = new()
    {
        QuestId = "loc01q05",
        Character = Quests.CitizenName.Councillor,
        Timeout = 1,
        RewardAmount = 7,
        PossibleBuildings =
            [new() { BuildingId = "d_bench", MinBuildingsCount = 1, MaxBuildingsCount = 2, CitizenPhraseLocalizationId = "help_h07_book" }],
    };

    /// <summary>Each use takes one.</summary>
    static readonly Stock[] boosters = [Stock.Hammers, Stock.FirstBooster, Stock.SecondBooster, Stock.ThirdBooster];

    static readonly string[] wonders = ["b_laboratory", "b_academy", "b_treeOfLife"];

    readonly RandomSource random;
    readonly int[] had = new int[boosters.Length];
    int asked;

    /// <summary>How often each window has opened, and each thing has happened in town.</summary>
    public SortedDictionary<string, int> Seen { get; } = [];

    /// <param name="server">Without one the game is played offline.</param>
    public Clicker(ulong seed, LocalServer? server = null)
    {
        random = new(seed);
        (Seed, Language) = (seed, seed / 2 % 2 == 0 ? "en" : "ru");
        OverrideContent($"{GameCharacterDesiresConfig.Name}.json", Json.Write(new Table { ["data"] = new List<object?> { wish.ToHashtable() } }));
        Errors.Allow("Could not find unoccupied layer"); // the added wish, and three requests
        Errors.Allow("Mails count can't be 0"); // an empty letter box is opened too
        Errors.Allow("Could not find quest object"); // the window of a quest's reward is opened too early, and pays
        Errors.Allow("Notification window not implemented"); // what a low mark for the game logs
        this.UseDesktopShops();
        server?.Serve(this);
        if (starts[seed % (ulong)starts.Length] is { } profile) Start(profile);
        else StartAmongWonders();
        server?.Records.Links["facebook:101"] = StandIn.Neighbours.All[0].GameId; // a log-in finds another profile
        server?.Order("gift?type=hammer&count=1"); // it comes with the next start
        ShortenLevel(Files, turns: 2, quantity: 6);
        Settle();
    }

    void StartAmongWonders()
    {
        this.UseTestTown();
        Errors.Allow("not presented in config"); // the shop's decorations wait for quests of the real story
        Start();
        foreach (string wonder in wonders) Game.Town.Map.BuildOnFreeGround(wonder);
    }

    protected override Scene Build(Game.Ports ports)
    {
        var scene = base.Build(ports);
        asked = 0;
        DialogsManager.onSomeWindowOpened += Count;
        Game.Town.Map.Happened += (news, _) => Count($"Town: {news}");
        return scene;
    }

    void Count(string what) => Seen[what] = Seen.GetValueOrDefault(what) + 1;

    /// <summary>The first level in a shorter form, with every booster.</summary>
    /// <param name="taught">The starting booster that it introduces.</param>
    public static void ShortenLevel(IFiles files, int turns, int quantity, BonusActivityModel.BonusType? taught = null)
    {
        var level = LevelSource.Load("1")!;
        var settings = level.m_levelSettings!;
        var boosters = Enum.GetValues<BonusActivityModel.BonusType>().Select(type => new TutorialBonusActivityDescription
        {
            m_BonusType = type,
            m_IsActive = true,
            m_ShowTutorial = type == taught,
            m_TutorialLocalizationKey = "m3_lesson_booster2",
        });
        level = level with
        {
            m_levelSettings = settings with
            {
                m_Turns = turns,
                m_targets = [settings.m_targets![0] with { m_quantity = quantity }],
                m_MostEffectiveIntroBonus = Match3StartingBonusType.Star,
            },
            m_Tutorial = new() { m_GlobalSettings = new() { m_BonusesActivity = [.. boosters] } },
        };
        files.Replace("ab_testing_LEVELs/1.json", Encoding.UTF8.GetBytes(LevelFile.Write(level)));
    }

    /// <summary>Throws if something goes wrong.</summary>
    public void Storm(int clicks)
    {
        // Not always in the same mood, and never for long.
        State.Player.PremiumCurrency = random.Next(500);
        State.Player.GameCurrency = random.Next(300);
        State.Player.EnergyState.ChangeEnergy(random.Next(6), false);
        State.Player.GamePush.IsSettingsOn = false;
        for (int i = 0; i < clicks; i++)
        {
            Act();
            for (int wait = random.Next(3) == 0 ? random.Next(90) : random.Next(4); wait > 0; wait--) Advance();
        }
        Settle();
        CheckTown();
    }

    /// <summary>Plays sensibly for a while, now and then on the next day: the next storm falls into whatever the story shows by then.</summary>
    public void PlayOn()
    {
        if (random.Next(10) == 0) Restart(after: TimeSpan.FromDays(1));
        double end = Scene.Clock.Now + random.Next(30);
        new PlayerBot(this) { IsHelpful = random.Next(2) == 0 }.PlayUntil(() => Scene.Clock.Now >= end);
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        for (int i = 0; i < boosters.Length; i++)
        {
            int has = State.Player[boosters[i]];
            if (Screen != null && has < had[i] - 1) Fail($"Of {had[i]} {boosters[i]} {has} are left");
            had[i] = has;
        }
    }

    void Act()
    {
        if (Screen != null && random.Next(2) == 0 && TakePack()) return;
        switch (random.Next(20))
        {
            case 0 when Screen is { Game.IsReady: true } level && level.Hud.Place(TutorialGameStepElementHighlightedObjectType.BombBonus) is { } hammer:
                State.Player.PremiumCurrency = State.Player.BombBonusCount = had[0] = 0; // the way to more leads through the coin shop
                Hands.Click(new(hammer.MidX, hammer.MidY));
                break;
            case 1 when IsTownAtRest && !IsBeingTaught && random.Next(3) == 0:
                OpenAsConsole();
                break;
            case 2 or 3 when Screen == null && Game.Hud.IsShown:
                var type = (QuestType)random.Next(4);
                Levels.InitFromTown(new() { LevelPath = "1", Number = 1, Stars = random.Next(2), QuestType = type, LevelIndex = random.Next(3) });
                Game.Synchronizer.SwitchToMatch3();
                break;
            case < 12 when Screen is { Game.IsReady: true } level && !TouchLocker.Locked:
                var (from, to) = level.Game.PossibleMatchController.Moves()[0];
                Hands.Click(level.Centre(from));
                Hands.Click(level.Centre(to));
                break;
            case 12 when Screen is { Game.IsReady: true } level && !TouchLocker.Locked:
                asked++;
                new DialogAdapter(level).ShowLocalPushWindow(() => asked--);
                break;
            case 13 or 14 or 15 when Screen == null && Game.Hud.IsShown && TouchLocker.IsOpen:
                Tend();
                break;
            case >= 16 when Screen != null
                && (FindButton("ui_m3_give_up") ?? FindButton("ui_m3_give_up_sure") ?? FindButton("ui_exit_replay")) is { } key:
                State.Player.EnergyState.ChangeEnergy(1, false); // with the last life a booster is advised
                Click(key);
                break;
            default:
                ActAtRandom(random);
                break;
        }
    }

    /// <summary>In the middle of a level: takes the next step towards a pack of coins.</summary>
    bool TakePack()
    {
        var key = FindButton("ui_no_coins_shop");
        if (DialogsManager.IsWindowActive(nameof(StoreSheet))) key = FindButton("ui_take");
        else if (DialogsManager.IsWindowActive(CoinsUI.WindowName) && DialogsManager.Get<CoinsUI>().Items.ToArray() is [_, ..] packs)
            key = Clickable.Of(Scene, packs[random.Next(packs.Length)].AcceptButton.AttachedButton);
        if (key == null) return false;
        if (DialogsManager.IsWindowActive(nameof(StoreSheet))) Count("Level: a pack of coins");
        Click(key);
        return true;
    }

    /// <summary>One of the windows that no button of the story opens. Those of a quest need one.</summary>
    void OpenAsConsole()
    {
        if (Quests.GameQuestsSingleton.Instance.QuestsManager.CurrentQuest == null) return;
        string[] names = [.. ConsoleCommands.Windows];
        DialogsManager.GetWindowFSMUI(names[random.Next(names.Length)]).Show();
    }

    /// <summary>Clicks on something in town, and perhaps on a key of its panel, or carries it off. Wonders come first, but a neighbour has none.</summary>
    void Tend()
    {
        bool wantsHouse = random.Next(2) == 0;
        var things = Game.Town.Map.Objects.MapObjects.ToList();
        if (wantsHouse) things = things.FindAll(thing => wonders.Contains(thing.Identifier)) is [_, ..] own ? own : things.FindAll(thing => thing.HasDoor);
        var thing = Game.Town.Map.Objects.MovingObject ?? things[random.Next(things.Count)];
        var (x, y) = thing.Move.Place;
        if (random.Next(3) > 0) Game.Town.Camera.Look(1 + 5 * random.NextFloat(), Map.Cell2WorldPosition(x, y));
        Advance();
        var at = (wantsHouse ? PointOn(thing) : null) ?? Game.Town.Land.ToWorld(Ground.OfCell(x, y));
        Hands.Click(at);
        if (wantsHouse)
        {
            Pass(0.5);
            if (Game.Hud.BottomPanel.Node.GetInChildren<Button>().ToArray() is [_, ..] keys) Click(keys[random.Next(keys.Length)].Node.WorldPosition);
            return;
        }
        Hands.Press(at);
        for (int step = random.Next(12); step > 0; step--)
        {
            Hands.Move(at += new Vector2(random.Next(-60, 61), random.Next(-60, 61)));
            Advance();
        }
        Hands.Release(at);
    }

    /// <summary>Everything stands on ground of its own, and nothing sticks to the player's hand.</summary>
    void CheckTown()
    {
        var map = Game.Town.Map;
        if (!map.Loaded) return;
        if (random.Next(2) == 0) map.Objects.CancelMovingAndSelection();
        if (map.Objects.MovingObject is { Move.Moving: false } held && map.Objects.SelectedObject != held) Fail($"{held} sticks to the hand");
        foreach (var thing in map.Objects.MapObjects)
            if (!thing.NewCreated && thing.Kind.Footprint.Any(step => map.Cells[thing.X + step.X, thing.Y + step.Y] != thing))
                Fail($"{thing} has lost its ground");
        if (State.Player.GameCurrency < 0 || State.Player.PremiumCurrency < 0) Fail("More was spent than there was");
    }

    /// <summary>Waits until the player can do something: in the town, on the board, or in a window.</summary>
    void Settle()
    {
        Advance();
        WaitUntil(CanDoSomething, () => $"the player found nothing to do, with {asked} open questions", patience: 30);
    }

    bool CanDoSomething()
    {
        if (WindowsLocker.Locked || Game.Synchronizer.IsSynchronizeStarted || Game.Synchronizer.IsSynchronizing) return false;
        if (IsBeingTaught) return true;
        if (DialogsManager.IsAnyWindowActive() || Quests.CutSceneManager.Instance.IsDialogPlaying)
            return Scene.Get(Layer.Windows).GetInChildren<Button>().Any(button => button.IsReachable);
        return TouchLocker.IsOpen && asked == 0 && (Screen == null ? Game.Hud.IsShown : Screen.Game.IsReady);
    }

    static void Fail(string fault) => throw new InvalidOperationException(fault);
}
