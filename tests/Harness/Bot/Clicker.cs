using System.Numerics;
using System.Text;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.MatchGame;
using SparkVale.TownMap;

namespace SparkVale.Harness;

/// <summary>
/// Clicks on whatever can be clicked, in any order, as a child would: levels begin, are won, lost and left at any moment. After each
/// storm of clicks there must be something to do for a player.
/// </summary>
public sealed class Clicker : IDisposable
{
    const float Frame = 1 / 60f;

    /// <summary>No way between two screens takes so long.</summary>
    const int Patience = 30 * 60;

    readonly string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;
    readonly Folder files;
    readonly RandomSource random;
    readonly Main game;
    readonly LevelRoot levels;
    readonly List<string> faults = [];
    int asked;

    /// <summary>How often each window has opened, and each thing has happened in town.</summary>
    public SortedDictionary<string, int> Seen { get; } = [];

    public Clicker(ulong seed)
    {
        random = new(seed);
        files = new(home);
        string data = AppContext.BaseDirectory;
        game = new Main(new Ports(files, new Terms(Path.Combine(data, "terms")), new Log(), () => DateTime.UtcNow), new GameSettings());
        Context.Current.Get<Log>().Written += (level, text) =>
        {
            if (level == LogLevel.Error) faults.Add(text);
        };
        DialogsManager.onSomeWindowOpened += Count;
        game.Town.Map.Happened += (news, _) => Count($"Town: {news}");
        levels = game.Scene.Root.Find("World/Board")!.Get<LevelRoot>()!;
        ShortenLevel(files, turns: 2, quantity: 6);
        Settle();
    }

    void Count(string what) => Seen[what] = Seen.GetValueOrDefault(what) + 1;

    public void Dispose()
    {
        files.Settle();
        Directory.Delete(home, recursive: true);
    }

    /// <summary>The first level in a shorter form, with every booster.</summary>
    /// <param name="taught">The starting booster that it introduces.</param>
    public static void ShortenLevel(IFiles files, int turns, int quantity, BonusActivityModel.BonusType? taught = null)
    {
        var level = LevelSource.Load("1")!;
        var settings = level.m_levelSettings!;
        var boosters = Enum.GetValues<BonusActivityModel.BonusType>().Select(type =>
            new TutorialBonusActivityDescription { m_BonusType = type, m_IsActive = true, m_ShowTutorial = type == taught, m_TutorialLocalizationKey = "m3_lesson_booster2" });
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

    /// <summary>Returns what went wrong: nothing, as a rule.</summary>
    public string? Storm(int clicks)
    {
        // Not always in the same mood, and never for long.
        State.Player.PremiumCurrency = random.Next(500);
        State.Player.GameCurrency = random.Next(300);
        State.Player.Level = 1 + random.Next(60);
        State.Player.EnergyState.ChangeEnergy(random.Next(6), false);
        State.Player.GamePush.IsSettingsOn = false;
        for (int i = 0; i < clicks; i++)
        {
            Act();
            for (int wait = random.Next(3) == 0 ? random.Next(90) : random.Next(4); wait > 0; wait--) game.Advance(Frame);
        }
        Settle();
        CheckTown();
        return faults.FirstOrDefault();
    }

    void Act()
    {
        var buttons = game.Scene.Root.GetInChildren<Button>().Where(button => button.IsReachable).ToArray();
        var input = game.Scene.Input;
        switch (random.Next(20))
        {
            case 0: input.Type(Key.Escape); break;
            case 1: input.Click(new(random.Next(1280), random.Next(720))); break;
            case 2 or 3 when levels.Level == null && game.Hud.IsShown:
                levels.InitFromTown(new() { LevelPath = "1", Number = 1, Stars = random.Next(2), QuestType = (QuestType)random.Next(4), LevelIndex = random.Next(3) });
                game.Synchronizer.SwitchToMatch3();
                break;
            case < 12 when levels.Level is { Game.IsReady: true } level && !TouchLocker.Locked:
                var (from, to, _) = level.Game.PossibleMatchController.Moves()[0];
                input.Click(level.Centre(from));
                input.Click(level.Centre(to));
                break;
            case 12 when levels.Level is { Game.IsReady: true } level && !TouchLocker.Locked:
                asked++;
                new DialogAdapter(level).ShowLocalPushWindow(() => asked--);
                break;
            case 13 or 14 or 15 when levels.Level == null && game.Hud.IsShown && TouchLocker.IsOpen:
                Tend();
                break;
            case var way when buttons.Length > 0:
                var button = buttons[random.Next(buttons.Length)];
                Vector2 at = button.Node.ToWorld(new(button.Area.MidX, button.Area.MidY));
                input.Click(at);
                if (way == 19) input.Click(at);
                break;
        }
    }

    /// <summary>Taps on something in town, and perhaps carries it off.</summary>
    void Tend()
    {
        var things = game.Town.Map.Objects.MapObjects;
        var thing = game.Town.Map.Objects.MovingObject ?? things[random.Next(things.Count)];
        if (random.Next(3) > 0) game.Town.Camera.Look(1 + 5 * random.NextFloat(), Map.Cell2WorldPosition(thing.Move.X, thing.Move.Y));
        game.Advance(Frame);
        var at = game.Town.Land.ToWorld(Ground.OfCell(thing.X, thing.Y));
        var input = game.Scene.Input;
        input.Click(at);
        input.Press(at);
        for (int step = random.Next(12); step > 0; step--)
        {
            input.Move(at += new Vector2(random.Next(-60, 61), random.Next(-60, 61)));
            game.Advance(Frame);
        }
        input.Release(at);
    }

    /// <summary>Everything stands on ground of its own, and nothing sticks to the player's hand.</summary>
    void CheckTown()
    {
        var map = game.Town.Map;
        if (!map.Loaded) return;
        if (random.Next(2) == 0) map.Objects.CancelMovingAndSelection();
        if (map.Objects.MovingObject is { Move.Moving: false } held && map.Objects.SelectedObject != held) faults.Add($"{held} sticks to the hand");
        foreach (var thing in map.Objects.MapObjects)
            if (!thing.NewCreated && thing.Kind.Footprint.Any(step => map.Cells[thing.X + step.X, thing.Y + step.Y] != thing))
                faults.Add($"{thing} has lost its ground");
        if (State.Player.GameCurrency < 0 || State.Player.PremiumCurrency < 0) faults.Add("More was spent than there was");
    }

    /// <summary>Waits until the player can do something: in the town, on the board, or in a window.</summary>
    void Settle()
    {
        for (int frame = 0; frame < Patience; frame++)
        {
            game.Advance(Frame);
            if (WindowsLocker.Locked || game.Synchronizer.IsSynchronizeStarted || game.Synchronizer.IsSynchronizing) continue;
            if (DialogsManager.IsAnyWindowActive())
            {
                if (game.Scene.Get(Layer.Windows).GetInChildren<Button>().Any(button => button.IsReachable)) return;
                continue;
            }
            if (TouchLocker.Locked || !TouchLocker.IsOpen || asked != 0) continue;
            if (levels.Level == null ? game.Hud.IsShown : levels.Level.Game.IsReady) return;
        }
        faults.Add($"Nothing to do: {asked} open questions, holds ({string.Join(", ", Holds.All)}), " +
            $"window {DialogsManager.GetActiveWindow()?.Node.Name}, " +
            $"level {levels.Level?.Game.State}, turn {levels.Level?.Game.MatchLogic.IsActive}, town {game.Hud.IsShown}");
    }
}
