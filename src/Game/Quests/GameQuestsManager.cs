using System.Numerics;
using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>
/// Which level comes next, and what the player gets for the levels that were won. It stands on the town: each time that wakes up,
/// whatever the board has left behind is paid.
/// </summary>
public sealed class GameQuestsManager(LevelRoot levels, Synchronizer synchronizer) : Component
{
    /// <summary>In the profile: the result that is paid, until its store is gone.</summary>
    const string Paid = "paidMatch3Result";

    bool hasPlayed, hasQuitLevel;

    static Game.Player.GameState Player => State.Player;

    /// <summary>Says so once when the game was closed in the middle of a level.</summary>
    public void TellOfQuitLevel()
    {
        if (hasQuitLevel) AlertMessage.Show(Terms.Text("ui_level_quit"));
        hasQuitLevel = false;
    }

    protected override void OnEnabled()
    {
        HandleMatch3Result();
        if (Node.Get<Town>() is { } town && !State.Current.IsAlien) OpenLocations(town);
    }

    /// <summary>As long as no scene of the story opens them, locations open with their first quest. The two at the gate always are.</summary>
    static void OpenLocations(Town town)
    {
        var last = town.Map.Content.Plan.Locations.Last(place => place.Id <= 20 || town.Owner.HasFinished(place.DesignName + "q00"));
        if (Player.LastOpenLocationId == last.Id) return;
        Player.LastOpenLocationId = (byte)last.Id;
        town.Map.OnLocationsChanged();
    }

    /// <summary>Null after the last one, and in somebody else's town.</summary>
    public PuzzleQuest? CurrentQuest => State.Current.IsAlien ? null : Context.Current.Get<GameQuestsConfig>().QuestAt(Player.Level);

    /// <summary>Where the building of the quest stands, in the town's plane.</summary>
    public Vector2? GetCurrentQuestObjectPosition() =>
        Node.Get<Town>()!.Map.Objects.FindExistingObject(CurrentQuest?.Building ?? "") is { } building ? Map.Cell2WorldPosition(building.X, building.Y) : null;

    /// <summary>The play key: the next level, or what there is to do without a life.</summary>
    public void StartFirstPossibleMatch3Level()
    {
        if (Player.EnergyState.IsEnergyOver()) LifesUI.Open(bought: StartFirstPossibleMatch3Level);
        else if (FindFirstPossibleMatch3Level() is { } level)
        {
            hasPlayed = true;
            levels.InitFromTown(level);
            synchronizer.SwitchToMatch3();
        }
        else MessageBox.Show(MessageBox.Error.Unkown, null);
    }

    /// <summary>The level at the player's number. Who has won them all meets them again, from the first one on.</summary>
    static LoadMatch3Game? FindFirstPossibleMatch3Level()
    {
        string[] names = LevelSource.StoryLevels();
        int place = (Math.Max(1, Player.Level) - 1) % Math.Max(1, names.Length);
        return FindWhole([.. names[place..], .. names[..place]], Player.Level);
    }

    /// <summary>
    /// The level that can follow without a way through the town; null after the last one, as of a level that is played twice in a visit
    /// only the last result counts.
    /// </summary>
    public static LoadMatch3Game? GetNextLevel(LoadMatch3Game won)
    {
        string[] names = LevelSource.StoryLevels();
        return FindWhole(names[(Array.IndexOf(names, won.LevelPath) + 1)..], won.Number + 1);
    }

    /// <summary>The first of them that can be read, under the number that the player sees.</summary>
    static LoadMatch3Game? FindWhole(string[] names, int number) =>
        Array.Find(names, name => LevelSource.Load(name) != null) is not { } found ? null : new()
        {
            LevelPath = found,
            Number = number,
            Stars = 1,
            ShowExitToTownButton = true,
            ShowPlayNextLevelButton = true,
            ElementLevels = Enum.GetValues<ItemLevel.ElementKey>().ToDictionary(key => Enum.Parse<Color>($"{key}"), Player.ElementLevels.GetLevelByKey),
        };

    /// <summary>
    /// Pays what was won, exactly once wherever the program may be killed. Money and the note of what was paid reach the disk in one
    /// piece, and only then the result is deleted; a result that is found once more is known by the note.
    /// </summary>
    void HandleMatch3Result()
    {
        var table = Prefs.Load(Match3ResultAdapter.Store).GetData();
        // Nobody has played since the start, so the program was closed in the middle of a level.
        hasQuitLevel = !hasPlayed && table.GetInt("UsedLives") > 0 && !Player.EnergyState.IsEnergyInfinity;
        if (table.Has("QuestType"))
        {
            string result = Json.Write(table);
            if (Player.Get(Paid, "") == result) hasQuitLevel = false;
            else
            {
                Pay(JsonHelper.FromJson<LevelResult>(table.GetText("LevelsComplete")) ?? []);
                Player.Set(Paid, result);
            }
            if (!Prefs.Settle()) return; // the disk is full: the note stays, and with it the result
            Prefs.Remove(Match3ResultAdapter.Store);
        }
        if (Player.Get(Paid, "") != "") Player.Set(Paid, "");
    }

    static void Pay(LevelResult[] won)
    {
        foreach (var level in won)
        {
            Player.GameCurrency += Math.Max(0, level.GameCurrencyCount);
            Player.QuestStars += Math.Max(0, level.StarCount);
            Player.Level++;
        }
    }
}
