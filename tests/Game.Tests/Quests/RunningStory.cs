/*
 * Plays the story with a GameQuestsManager alone. Begin saves, starts the game anew and hooks up
 * two callbacks, whose actions a town would otherwise call when its scenes are over. Step looks at
 * the state of the puzzle and the quest and does the one thing that moves it on, and StepUntil
 * repeats this. Passing Begin as its second argument restarts the game after each step, while
 * Rewards lives on, so that a reward given again after a restart shows up twice.
 */
using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Tests.Player;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Quests;

/// <summary>The story without a town: the test answers its events by hand.</summary>
public abstract class RunningStory : PlayerTest
{
    /// <summary>
    /// Handed out by the manager of the current run, so Begin drops them along with it.
    /// </summary>
    Action? take, finish;

    protected GameQuestsManager Story { get; private set; } = null!;

    /// <summary>The ids of the quests whose reward was shown, in this run and all before.</summary>
    protected List<string> Rewards { get; } = [];

    /// <summary>The game starts from what the last frame has left on the disk.</summary>
    protected void Begin()
    {
        Prefs.SaveChanged();
        Start();
        Context.Current.Get<IAnalytics>(() => new NoAnalytics());
        (take, finish) = (null, null);
        // The second check knows every building but b_castle, so that a test can write a story
        // with an unknown one.
        Story = Context.Current.Add(new GameQuestsManager(new(LevelSource.Exists, id => id != "b_castle")));
        Context.Current.Add<IStory>(Story);
        Story.QuestStateChangedCallback += (_, action) => take = action;
        Story.QuestRewardedCallback += (_, action) => finish = action;
        Story.LoadUsed();
        Story.IsMapLoaded = true;
        Story.Update();
    }

    /// <summary>
    /// Each level pays 10 and one star, and the sums in the tests rest on that.
    /// </summary>
    protected void Win(params string[] levels) => Story.HandleMatch3Result(new(QuestType.PlayLine, "", 0,
        Array.ConvertAll(levels, id => new LevelResult { LevelId = id, Result = 1, StarCount = 1, GameCurrencyCount = 10 }), []));

    /// <summary>Does the one thing that the story waits for.</summary>
    protected void Step()
    {
        // The puzzle's states go before the quest's, and the comparison below relies on the order
        // of the enum.
        if (Story.CurrentState == PuzzleState.NeedDigging) Story.CompleteDiggingAndRewarding();
        else if (Story.CurrentState == PuzzleState.DiggedAndRewarded) Story.ReadComics();
        else if (Story.CurrentState > PuzzleState.DiggedAndRewarded) Story.CompleteRecipe();
        else if (Story.CurrentQuest?.State == QuestState.WaitingDialog) take!();
        else if (Story.CurrentQuest?.State == QuestState.Started) Win(Story.FindFirstPossibleMatch3Level()!.ID);
        else if (Story.CurrentQuest?.State == QuestState.Rewarding && !Player.WasCurrentQuestRewarded)
        {
            // The reward takes two steps, first marked as given and then handed over, so a restart
            // can fall between them.
            Rewards.Add(Story.CurrentQuest.ID);
            Player.WasCurrentQuestRewarded = true;
        }
        else if (Story.CurrentQuest?.State == QuestState.Rewarding) Story.OnPuzzleQuestRewarded();
        else
        {
            // After a restart finish is null until the manager calls back again, which this update
            // gives it the chance to do.
            Story.Update();
            finish!();
        }
        Story.Update();
    }

    protected void StepUntil(Func<bool> condition, Action? between = null)
    {
        // A story that no longer moves fails here with its state, instead of running forever.
        for (int steps = 0; !condition(); steps++)
        {
            Assert.True(steps < 1000, $"Stuck in {Story.CurrentState} at {Story.CurrentQuest?.ID}, {Story.CurrentQuest?.State}");
            Step();
            between?.Invoke();
        }
    }
}
