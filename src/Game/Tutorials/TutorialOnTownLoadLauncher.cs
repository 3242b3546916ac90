using SparkVale.Game.Player;
using SparkVale.Quests;
using Id = SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.Tutorials;

/// <summary>Decides at each arrival in town which part of the onboarding is due, so that it goes on wherever the game was closed.</summary>
public static class TutorialOnTownLoadLauncher
{
    const string FirstPuzzle = "loc00", FirstQuest = "loc00q01";

    static readonly string[] taughtQuests = [FirstQuest, "loc00q02", "loc00q03"];

    /// <summary>In the order in which they are tried.</summary>
    static readonly (Id Id, Func<bool> IsDue)[] onboarding =
    [
        (Id.MapIntro, Always),
        (Id.MapFlashback, Always),
        (Id.FirstQuestNew, Always),
        (Id.Puzzle, Always),
        (Id.SecondQuestNew, Always),
        (Id.ThirdQuestNew, Always),
        (Id.DailyBonus, () => IsFinished("loc00q03") || Story.CurrentQuest is { ID: "loc00q03", State: >= QuestState.Rewarded }),
        (Id.PuzzleCompleted, () => Story.CurrentState >= PuzzleState.NeedDigging || Story.CurrentQuest?.ID == "loc01q00"),
        (Id.RestoreAllDecoration, () => Story.CurrentQuest?.ID == "loc01q00"),
        (Id.NewLocationStart, () => Story.CurrentQuest?.ID == "loc01q00"),
        (Id.ToDoList, () => IsFinished("loc01q01")),
        (Id.Decoration, () => IsFinished("loc01q03")),
    ];

    /// <summary>The story has the quests that the onboarding leads through.</summary>
    public static bool HasStory => Array.TrueForAll(taughtQuests, id => Story.Config.GetQuestById(id) != null);

    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    public static void TryToLaunchTutorials()
    {
        if (!HasStory) return;

        // A profile from before the onboarding, and a story that begins in the older way.
        if (Story.CurrentPuzzle?.ID != FirstPuzzle && !Tutorial.IsTutorialPlayed(Id.FirstQuestNew)) Tutorial.CompleteAllTutorials();
        if (Story.Config.GetQuestById(FirstQuest)!.InitCharacter == CitizenName.Goddess && !Tutorial.IsTutorialPlayed(Id.MapIntro))
            Tutorial.CompleteSomeTutorials(
                Id.MapIntro, Id.MapFlashback, Id.FirstQuestNew, Id.Puzzle, Id.SecondQuestNew, Id.ThirdQuestNew, Id.FourthQuest, Id.PuzzleCompleted);

        if (State.Current.IsAlien || Tutorial.IsTutorialActive()) return;
        Tutorial.StartTutorial(Array.Find(onboarding, one => !Tutorial.IsTutorialPlayed(one.Id) && one.IsDue()).Id);
    }

    static bool Always() => true;

    static bool IsFinished(string quest) => Story.GetQuestCompleteTotalCount(quest) > 0;
}
