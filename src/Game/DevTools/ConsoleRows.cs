/*
 * Describes the console's buttons as data: IntroduceActions yields the rows, and Arrange gives
 * each named one its place. IntroduceActions is an iterator, so saves, server levels, windows and
 * tutorials are looked up anew whenever the rows are enumerated, and the two loading rows are left
 * out when there is nothing to load. Commands run only when an action is invoked, not while the
 * rows are built.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Server;

namespace SparkVale.Game.DevTools;

/// <summary>A button of the console: it runs its action, or lists its parameters.</summary>
public sealed record ConsoleRow(string Name, Action? Action = null)
{
    /// <summary>
    /// The action takes no argument, so whatever it is to work on must already be bound into it, as
    /// Each does with the name.
    /// </summary>
    public sealed record Parameter(string Name, Action Action, Tone Tone = Tone.Amber);

    public bool IsActive { get; init; } = true;
    public bool IsBlack { get; init; }

    /// <summary>The place after its button stays empty.</summary>
    public bool AddsEmptySpace { get; init; }

    /// <summary>
    /// If OtherParameters is filled too, both arrays must have the same order, since entries belong
    /// together by index.
    /// </summary>
    public Parameter[] Parameters { get; init; } = [];

    /// <summary>A second button beside each parameter.</summary>
    public Parameter[] OtherParameters { get; init; } = [];

    /// <summary>The rows that get a button, each with the number of its place. A row without a name gets none.</summary>
    public static IEnumerable<(int Place, ConsoleRow Row)> Arrange(IEnumerable<ConsoleRow> rows)
    {
        // Places count from 0. Rows A, B with an empty space, one without a name, and C get the
        // places 0, 1 and 3 for A, B and C: the nameless row uses up none.
        int place = 0;
        foreach (var row in rows.Where(row => !string.IsNullOrEmpty(row.Name)))
        {
            yield return (place, row);
            place += row.AddsEmptySpace ? 2 : 1;
        }
    }
}

/// <summary>The rows of the console, in their order.</summary>
static class ConsoleRows
{
    /// <summary>
    /// ResetTutorial receives these as they stand. It treats "all" as a case of its own and parses
    /// any other as a Tutorial.Type, ignoring case; a name that does not parse is only logged as an
    /// error.
    /// </summary>
    static readonly string[] resettable =
    [
        "all", "FirstQuest", "SecondQuest", "ThirdQuest", "FourthQuest", "Coins", "FifthQuest", "EnterName", "Puzzle", "GoddessHide",
        "Dust", "Prestige",
    ];

    /// <summary>The names that are known so far. Asking starts the next listing.</summary>
    public static string[] ServerLevels() => ServerIO.Instance.IsConfigured ? ServerIO.Instance.ServerLoadLevelController.GetLevelsName() : [];

    /// <summary>
    /// The order of the yields is the order of the places, so a row put in between moves all the
    /// later ones.
    /// </summary>
    public static IEnumerable<ConsoleRow> IntroduceActions(ConsoleCommands commands, CustomDebug debug)
    {
        yield return new("Call push notification", ConsoleCommands.CallPushNotification);
        yield return new("Clear push settings", ConsoleCommands.ClearPushSettings);
        yield return new("Fill Resources", commands.FillResources);
        yield return new("Empty Resources", commands.EmptyResources);
        yield return new("Empty Match3 Resources", ConsoleCommands.EmptyMatch3Resources);
        yield return new("Fill Energy", ConsoleCommands.FillEnergy);
        yield return new("Complete Finiseher", ConsoleCommands.CompleteFinisher);
        yield return new("Reset Finiseher", ConsoleCommands.ResetFinisher);
        yield return new("Complete Events", ConsoleCommands.CompleteEvents);
        yield return new("Reset Events", ConsoleCommands.ResetEvents);
        yield return new("Add Stars", commands.AddStars);
        yield return new("∞ Infinity Energy", ConsoleCommands.InfinityEnergy);
        yield return new("Clear Quest Config", ConsoleCommands.ClearQuestCache);
        yield return new("Skip Tutorial", ConsoleCommands.SkipTutorial);
        yield return new("Reset Tutorial") { Parameters = Each(resettable, commands.ResetTutorial) };
        yield return new("+1000 Coins", ConsoleCommands.Add1000Coins);
        yield return new("Upgrade Selected", commands.Upgrade);
        yield return new("Select object in Hierarchy", ConsoleCommands.FindObjectInHierarchy);
        yield return new("Downgrade Selected", commands.Downgrade);
        yield return new("Set Upgrade Time To 30 Seconds", commands.SetUpgradeTimeTo30Seconds);
        yield return new("Remove Selected", commands.Remove);
        yield return new("Finish Now", commands.Finish);
        yield return new("Reset Friends Timers", ConsoleCommands.ResetFriendsTimers);
        yield return new("Update unplayed locations", commands.UpdateTownByDefaultState);
        yield return new("Reset Game", commands.Reset) { IsBlack = true };
        yield return new("Open all locations", ConsoleCommands.OpenAllLocations);
        // An inactive row still keeps its place, as Arrange looks only at the name.
        yield return new("I'm BOT", commands.MakeMeBOT) { IsActive = false };
        yield return new("I'm not BOT", commands.MakeMeHuman) { IsActive = false };
        // This destroys the console that the row itself belongs to. CreateConsole can build
        // another, because it checks whether the old one is alive.
        yield return new("Remove Console", debug.RemoveConsole);
        yield return new("Restart", commands.RestartGame);
        yield return new("Task End", commands.TaskEnd) { IsBlack = true };
        yield return new("Show Cutscene", commands.ShowCutscene);
        yield return new("Complete Quest Tasks", commands.CompleteQuestTasks);
        yield return new("Play Meeting", commands.PlayMeeting);
        yield return new("Clear Ads", ConsoleCommands.ClearAds);
        yield return new("Clear starterPack", ConsoleCommands.ClearStarterPack);
        yield return new("Clear Daily bonus", ConsoleCommands.ResetDailyBonus);
        yield return new("Log Panel", debug.ActiveLogPanel);
        // The label gets an ending that the command does not: for a save "a" the button reads
        // "a.txt", but LoadLevel is given "a". Both arrays come from the same saves, so each
        // Delete stands beside its own save.
        if (Prefs.DebugSaveNames() is { Length: > 0 } saves)
            yield return new("Load")
            {
                IsBlack = true,
                Parameters = [.. saves.Select(name => new ConsoleRow.Parameter($"{name}.txt", () => commands.LoadLevel(name)))],
                OtherParameters = [.. saves.Select(name => new ConsoleRow.Parameter("Delete", () => ConsoleCommands.DeleteLevel(name), Tone.Rose))],
            };
        yield return new("Save", () => SavePanel.Instance.ActivatePanel(isServer: false)) { IsBlack = true };
        yield return new("SaveToServer", () => SavePanel.Instance.ActivatePanel(isServer: true))
        {
            IsBlack = true,
            IsActive = ServerIO.Instance.IsConfigured,
        };
        // The listing arrives later than it is asked for, so this row may be missing at one
        // enumeration and present at the next.
        if (ServerLevels() is { Length: > 0 } levels)
            yield return new("LoadLevelFromServer") { IsBlack = true, Parameters = Each(levels, commands.LoadLevelFromServer) };
        // Parsing cannot fail here, as the names come from the same enum.
        yield return new("Game Mode")
        {
            Parameters = Each(Enum.GetNames<GameMode>(), mode => GameStatus.SwitchToGameState(Enum.Parse<GameMode>(mode))),
        };
        yield return new("Window or Tutorial")
        {
            Parameters =
            [
                .. Each(ConsoleCommands.Windows, commands.OpenWindow),
                .. Each(ConsoleCommands.Tutorials, commands.StartTutorial, Tone.Green),
            ],
        };
    }

    /// <summary>
    /// The names are read at once into an array, while run is called only when a parameter's action
    /// is invoked, with that parameter's own name.
    /// </summary>
    static ConsoleRow.Parameter[] Each(IEnumerable<string> names, Action<string> run, Tone tone = Tone.Amber) =>
        [.. names.Select(name => new ConsoleRow.Parameter(name, () => run(name), tone))];
}
