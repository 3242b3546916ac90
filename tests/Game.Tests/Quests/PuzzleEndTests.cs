/*
 * Follows the story from the finished jigsaw of loc00 through digging, the chest and the picture
 * story to quest loc01q00. The tests share a starting point just before the digging, let a
 * PlayerBot play on and stop it at a condition. They then check the map, the purse and the story's
 * state, in two of them after cutting the game off. Ports, content and expected errors are set
 * before the step that uses them.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using static SparkVale.Tutorials.Tutorial.Signal;

namespace SparkVale.Game.Tests.Quests;

/// <summary>From the whole jigsaw of the first puzzle to the first quest of the second.</summary>
public sealed class PuzzleEndTests : PlayedGame
{
    /// <summary>
    /// Names no earlier profile and is reached by playing until the puzzle waits to be dug.
    /// </summary>
    static readonly Profile beforeDigging = new(null, game => new PlayerBot(game).PlayUntil(() => Story.CurrentState == PuzzleState.NeedDigging));

    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static bool IsReading => DialogsManager.IsWindowActive(ComicsWindowUGUI.WindowName);
    static (int Coins, int Dust) Owned => (State.Player[Stock.Coins], State.Player[Stock.Dust]);

    [Fact]
    public void TheHoleMovesAsideForWhatThePlayerHasPutThere()
    {
        Start(beforeDigging);
        var (map, place) = (Game.Town.Map, Story.CurrentPuzzle!.DigPosition);
        // The bench is built on the very cell where the digging is planned, so the hole has to
        // find another place.
        map.Objects.Build(map.Content.FindObject("d_bench")!, (int)place.X, (int)place.Y, level: 1);
        Sprite? hole = null;
        // The condition also stores the sprite it finds, so the bot stops as soon as the hole is
        // drawn and the test knows where it lies.
        new PlayerBot(this).PlayUntil(() =>
            (hole = Game.Town.Picture.Under.GetInChildren<Sprite>().FirstOrDefault(sprite => sprite.Picture == "ui/hole")) != null);
        // Searches 17 by 17 cells centred on the planned place. A radius of 1.1 times the gap
        // between neighbours takes in the hole's cell and the six next to it, and nothing farther.
        // The query runs anew at each use, so it reads the map as it is at the assertion.
        var around = from x in Enumerable.Range((int)place.X - 8, 17)
                     from y in Enumerable.Range((int)place.Y - 8, 17)
                     where Vector2.Distance(Ground.OfCell(x, y), hole!.Node.Position) < 1.1f * Vector2.Distance(Ground.OfCell(1, 0), Ground.OfCell(0, 0))
                     select map.Cells[x, y];
        Assert.Equal(7, around.Count()); // its own cell and those around it
        Assert.All(around, thing => Assert.True(thing is null or { Kind.IsFlat: true }, thing?.Identifier));
    }

    [Fact]
    public void TheHudComesBackAfterTheLastQuestAlsoWhereAnotherOneIsLeftOut()
    {
        // Must match the shipped text exactly, spaces included, because Replace returns the text
        // unchanged when nothing matches.
        const string Second = "\"id\": \"loc00q02\"";
        OverrideContent("default_quests.json", ShippedData.Text("default_quests.json").Replace(Second, $"{Second}, \"enable\": false"));
        Start();
        new PlayerBot(this).PlayUntil(() => Story.CurrentState == PuzzleState.NeedDigging);
        WaitUntil(() => Game.Hud.IsShown, patience: 10);
    }

    [Fact]
    public void TheNextQuestBeginsWhenThePictureStoryHasClosed()
    {
        List<string> unloaded = [];
        List<Tutorial.Signal> signals = [];
        OwnPorts = ports => ports with { UnloadAtlas = unloaded.Add };
        Start(beforeDigging);
        // Subscribed after the start, so signals from the way to the digging are not in the list.
        Tutorial.Instance.Signalled += signals.Add;
        new PlayerBot(this).PlayUntil(() => IsReading);
        Pass(5);
        Assert.Equal((PuzzleState.ReadComics, "loc00"), (Story.CurrentState, Story.CurrentPuzzle!.ID));
        // Compares order and number: one click to dig, then one chest opened, then one reward
        // taken.
        Assert.Equal([PuzzleWindowDigButtonClicked, ChestRewardWindowOpened, RewardTaken],
            signals.Where(signal => signal is PuzzleWindowDigButtonClicked or ChestRewardWindowOpened or RewardTaken));

        // Cut off while the page is open, the story must show it again and move on after it is
        // closed.
        CutOff();
        WaitUntil(() => IsReading);
        Click(DialogsManager.Get<ComicsWindowUGUI>().ComicsButton);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal("loc01q00", Story.CurrentQuest!.ID);
        Assert.Contains("comics00", unloaded);

        // Showing the finished puzzle's pages once more must leave both the quest and its state as
        // they are.
        var state = Story.CurrentState; // as the library opens it
        DialogsManager.Get<ComicsWindowUGUI>().Puzzle = Story.Config.GetPuzzleById("loc00");
        DialogsManager.Show<ComicsWindowUGUI>();
        Click(DialogsManager.Get<ComicsWindowUGUI>().ComicsButton);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(("loc01q00", state), (Story.CurrentQuest!.ID, Story.CurrentState));
    }

    /// <summary>Each run lasts a little longer than the one before, so the cuts fall into every step.</summary>
    [Fact]
    public void CutOffAgainAndAgainItPaysOnceAndShowsThePictureStory()
    {
        Start(beforeDigging);
        var before = Owned;
        var chest = Story.CurrentPuzzle!.Reward;
        bool hasRead = false;
        // The runs last 0.5, 1.1, 1.7 and so on, each continuing from the last cut, until the
        // story leaves loc00.
        for (double seconds = 0.5; Story.CurrentPuzzle!.ID == "loc00"; seconds += 0.6)
        {
            double cut = Scene.Clock.Now + seconds;
            // Remembers across runs that the page was seen, and stops once it has closed again or
            // the time for this run is up.
            new PlayerBot(this).PlayUntil(() => (hasRead |= IsReading) && !IsReading || Scene.Clock.Now > cut);
            CutOff();
            // Before the digging nothing may be paid; in any other state the whole chest must be
            // there, exactly once. Coins without dust, or a second payment, fails.
            Assert.Equal(Story is { CurrentState: PuzzleState.NeedDigging } ? before
                : (before.Coins + chest.PremiumCurrencyCount, before.Dust + chest.GameCurrencyCount), Owned);
            Assert.True(seconds < 20, $"Stuck in {Story.CurrentState}");
        }
        Assert.True(hasRead);
        // One goddess at level 1 shows that the repeated cuts neither built a second one nor
        // raised the first.
        Assert.Equal(1, Assert.Single(Game.Town.Map.Objects.MapObjects, thing => thing.Identifier == "goddess").CurrentLevel.Level);
    }

    [Fact]
    public void APictureStoryThatIsMissingIsNamedAndPassedOver()
    {
        Start(beforeDigging);
        // Changed on the loaded puzzle, after the start, so the missing pages are noticed only
        // when the story comes to show them.
        Story.CurrentPuzzle!.CutsceneID = "../comics00";
        Errors.Expect("no picture story '../comics00'");
        new PlayerBot(this).PlayUntil(() => Story.CurrentPuzzle.ID == "loc01" && IsTownAtRest);
    }
}
