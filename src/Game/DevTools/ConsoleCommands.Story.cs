/*
 * Drives quests, night rounds, events and test dialogs through the game's own managers. Commands
 * that need the player's town hand their body to InTown, which runs it only when any level has
 * been left and the town is there, so they return before anything has changed. AddStars and
 * CompleteQuestTasks both begin with WinLevels, which finishes the levels of the current quest.
 * The finisher and event commands write to the player's progress at once.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.DevTools;

// Levels, quests, events and night rounds, and dialogs to try.
public sealed partial class ConsoleCommands
{
    const int LastSpeaker = 11, MostLines = 14;
    const float QuestWindowDelay = 0.5f;

    static readonly CitizenName[] speakers =
        [.. Enum.GetValues<CitizenName>().Where(name => (int)name <= LastSpeaker && name.HasPortrait())];

    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    /// <summary>Only while the board is played: before that and after it, its windows wait for their answers.</summary>
    public void TaskEnd()
    {
        if (game.Levels.Level?.Game is not { State: MatchGame.GameState.Playing } level) return;
        if (level.TutorialController.CurrentStep != null) level.TutorialController.Clear();
        level.ForceWinMatchGame();
    }

    public void AddStars() => InTown(() =>
    {
        if (WinLevels() is not { } quest) return;
        // The stars are earned before the quest is completed: levels of 3, 2 and 3 stars give 8.
        Player.Earn(Game.Player.Stock.Stars, quest.Levels.Sum(level => level.Stars));
        Story.CompleteQuest();
    });

    public void CompleteQuestTasks() => InTown(() =>
    {
        if (WinLevels() is not { } quest) return;
        Story.CompleteQuest();
        if (quest.State == QuestState.Completed) // one that is not taken yet, or rewarded already, goes its own way
        {
            Story.StartQuestRewardingFromConsole();
            Story.ContinueRewarding();
        }
        Tween.Delay(QuestWindowDelay, () =>
        {
            // Time has passed when this runs, so the quest's state and the town are checked again:
            // the player may have left meanwhile.
            if (quest.State == QuestState.Rewarding && game.Synchronizer.IsInTown && !IsTravelling) DialogsManager.Show<QuestWindowUGUI>();
        }).RealTime.Start();
    });

    /// <returns>The current quest, if there is one.</returns>
    static PuzzleQuest? WinLevels()
    {
        // Without a current puzzle or quest the callers get null and stop, before a tutorial or
        // level is touched.
        if (Story is not { CurrentPuzzle: not null, CurrentQuest: { } quest }) return null;
        Tutorial.ForceStopTutorial();
        foreach (var level in quest.Levels)
        {
            // CompleteLevel takes no argument, so the level to finish must first be made the
            // current one.
            Story.CurrentLevel = level;
            Story.CompleteLevel();
        }
        return quest;
    }

    public static void ClearQuestCache() => GameQuestsConfig.ForceClearQuestCache();

    public static void CompleteFinisher()
    {
        if (GameFinisherController.Instance.GetCurrentFinisherQuest() is not { } round) return;
        foreach (string level in round.FinisherLevels) Player.Finisher.AddCompleteLevel(round.FinisherId, level);
    }

    public static void ResetFinisher()
    {
        Player.Finisher.ClearGameProgress();
        Player.Finisher.ClearDialogProgress();
    }

    public static void CompleteEvents()
    {
        foreach (var running in GameEventController.Instance.ActualEvent)
            foreach (string level in running.EventLevels) Player.Events.AddCompleteLevel(running.EventId, level);
        GameEventController.Instance.Init();
    }

    public static void ResetEvents()
    {
        Player.Events.ClearAllData();
        GameEventController.Instance.Init();
    }

    public void ShowCutscene() => InTown(() =>
    {
        var random = new RandomSource(Entropy.NewSeed());
        CitizenName first = Draw(), second = Draw();
        // The odd lines go to second only if the draw gives 1, so at least half of the dialogs, on
        // average, are monologues. The two independent draws may also name the same citizen.
        CutSceneManager.Instance.PlayDialog(DialogType.Console, Greetings(random, first, random.Next(2) == 1 ? second : first), showSkip: true);

        CitizenName Draw() => speakers[random.Next(speakers.Length)];
    });

    /// <summary>Skipping it does not skip the story's next dialog.</summary>
    public void PlayMeeting() => InTown(() =>
    {
        var random = new RandomSource(Entropy.NewSeed());
        var couple = speakers.ToList();
        // Two places of a shuffled list hold different citizens, which separate draws would not
        // ensure. It takes at least two speakers, and a copy, as the array is shared.
        random.Shuffle(couple);
        var (first, second) = (couple[0], couple[1]);
        var meeting = new CitizensMeetingDescription
        {
            FirstCharacter = first,
            FirstCharacterPosition = new(32, 64),
            SecondCharacter = second,
            SecondCharacterPosition = new(32, 72),
        };
        SpecialCitizensController.Instance.Meetings.TryPlayingMeeting(meeting, Greetings(random, first, second),
            () => CutSceneManager.Instance.ClearSkipValue(DialogType.PlayLine));
    });

    /// <summary>
    /// The speakers take turns by index and even begins: three lines are spoken by even, odd, even
    /// and end in 0, 1, 2. At least one line is drawn.
    /// </summary>
    static DialogDescription Greetings(RandomSource random, CitizenName even, CitizenName odd) => new()
    {
        Dialog = [.. Enumerable.Range(0, random.Next(1, MostLines + 1))
            .Select(i => new DialogMessage(i % 2 == 0 ? even : odd, $"Hello! :) {i}", deletePrevious: false, isTerm: false))],
    };
}
