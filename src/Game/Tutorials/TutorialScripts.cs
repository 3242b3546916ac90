using SparkVale.Tutorials.Scripts;

namespace SparkVale.Tutorials;

/// <summary>Which script plays each tutorial.</summary>
static class TutorialScripts
{
    /// <summary>Null for an id that has none.</summary>
    public static Base? AddTutorialOfType(Tutorial.Type type) => type switch
    {
        // The onboarding
        Tutorial.Type.MapIntro => new MapIntro(),
        Tutorial.Type.MapFlashback => new MapFlashback(),
        Tutorial.Type.FirstQuestNew => new FirstQuestNew(),
        Tutorial.Type.Puzzle => new Puzzle(),
        Tutorial.Type.SecondQuestNew => new SecondQuestNew(),
        Tutorial.Type.ThirdQuestNew => new ThirdQuestNew(),
        Tutorial.Type.DailyBonus => new DailyBonusTutorial(),
        Tutorial.Type.PuzzleCompleted => new PuzzleCompleted(),
        Tutorial.Type.RestoreAllDecoration => new RestoreAllDecoration(),
        Tutorial.Type.NewLocationStart => new NewLocationStart(),
        Tutorial.Type.ToDoList => new ToDoList(),
        Tutorial.Type.Decoration => new Decoration(),

        // Hints that come again
        Tutorial.Type.StarAlert => new AlertTutorial(),
        Tutorial.Type.Match3IntroBonus => new Match3IntroBonuses(),

        // The older ones, which only the console starts
        Tutorial.Type.FirstQuest => new FirstQuest(),
        Tutorial.Type.SecondQuest => new SecondQuest(),
        Tutorial.Type.ThirdQuest => new ThirdQuest(),
        Tutorial.Type.FourthQuest => new FourthQuest(),
        Tutorial.Type.FifthQuest => new FifthQuest(),
        Tutorial.Type.Coins => new Coins(),
        Tutorial.Type.Dust => new Dust(),
        Tutorial.Type.RewardHouses => new RewardHouses(),
        Tutorial.Type.Restoration => new Restoration(),
        Tutorial.Type.Prestige => new Prestige(),
        Tutorial.Type.Digging => new Digging(),
        Tutorial.Type.EnterName => new EnterName(),
        Tutorial.Type.Watermill => new Watermill(),
        Tutorial.Type.DragObject => new DragObject(),

        _ => null,
    };
}
