namespace SparkVale.Harness;

/// <summary>One answer to "what would a player do now?". A feature that asks something of the player brings one.</summary>
public interface IBotStep
{
    /// <summary>
    /// Does one thing, such as a click, if it is due; false if it is not. It never waits: the bot asks again after each frame, so
    /// that its owner can stop or cut off the game at any moment. For the same reason it keeps nothing that a restart would end.
    /// </summary>
    bool Act(PlayerBot bot);
}

public static class BotSteps
{
    /// <summary>The most urgent first: in each frame the first step that is due acts. A new step adds one line.</summary>
    public static List<IBotStep> All() =>
    [
        new WaitForLives(),
        new AnswerLevelWindows(),
        new ReadDialog(),
        new FollowTutorial(),
        new DigUpChest(),
        new TakeChest(),
        new AnswerLetters(),
        new TakeDailyBonus(),
        new PlaySideStory(),
        new ReadPictureStory(),
        new TakeRank(),
        new AnswerRequest(),
        new FinishToDoList(),
        new DeclineStarterPack(),
        new ChangeSkin(),
        new Harvest(),
        new CloseWindow(),
        new WinAtOnce(),
        new MakeMove(),
        new PickUpPrize(),
        new ClickStoryPopup(),
        new StartNextLevel(),
        new PutDown(),
    ];
}
