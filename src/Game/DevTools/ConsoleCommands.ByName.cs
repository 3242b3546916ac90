using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.Tutorials;
using GoddessHide = SparkVale.Tutorials.Scripts.GoddessHide;

namespace SparkVale.Game.DevTools;

// Tutorials, and the windows that a player seldom or never reaches.
public sealed partial class ConsoleCommands
{
    /// <summary>These find their data themselves. Any other window is given its data by whoever opens it in the game, and is left to them.</summary>
    static readonly string[] windows =
    [
        "LeaderboardWindow", "EnterNameWindowUUI", "RateTheGameWindow", "MailWindow",
        QuestWindowUGUI.WindowName, QuestRewardWindow.WindowName, PuzzleWindowUGUI.WindowName, PuzzleCompleteWindow.WindowName,
        Library.LibraryWindow.WindowName, AchievementsUI.WindowName,
    ];

    public static IEnumerable<string> Windows => windows.Intersect(DialogsManager.Names);

    /// <summary>That of the starting boosters is left out: it runs beside a level, and comes by itself.</summary>
    public static IEnumerable<string> Tutorials => Enum.GetValues<Tutorial.Type>()
        .Where(type => type != Tutorial.Type.Match3IntroBonus && TutorialScripts.AddTutorialOfType(type) != null).Select(type => $"{type}")
        .Append(nameof(GoddessHide));

    public void OpenWindow(string name) => InTown(() =>
    {
        DialogsManager.GetActiveWindow()?.Hide();
        DialogsManager.GetWindowFSMUI(name).Show();
    });

    /// <summary>Some swap the whole town, so the profile is kept first. The script without an id runs under that of another old one.</summary>
    public void StartTutorial(string name) => InTown(() =>
    {
        Player.SaveGameState($"before-{name}-{Scene.Clock.UtcNow:yyyyMMdd-HHmmss}");
        if (name == nameof(GoddessHide)) TutorialRunner.Instance.StartInTown(new GoddessHide(), Tutorial.Type.Watermill);
        else Tutorial.DebugTutorial(Enum.Parse<Tutorial.Type>(name));
    });

    public static void SkipTutorial() => Tutorial.ForceStopTutorial();

    /// <summary>What is due anew begins at once: it brings back the HUD that only a played tutorial shows.</summary>
    public void ResetTutorial(string name)
    {
        if (name == "all")
        {
            Tutorial.CancelTutorial();
            Tutorial.ResetTutorials();
        }
        else if (!Enum.TryParse<Tutorial.Type>(name, ignoreCase: true, out var type))
            Log.Error(new ArgumentException($"No tutorial has the id '{name}'"));
        else
        {
            Log.Error($"Reset Tutorial {type}"); // no fault: so the log panel shows it
            Tutorial.ResetTutorial(type);
        }
        if (game.Synchronizer.IsInTown && IsOwnProfile) Tutorial.LaunchTutorialsOnTownLoad();
    }
}
