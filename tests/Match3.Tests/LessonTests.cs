/*
 * Plays the levels of the level folder, not boards drawn for a test, and checks that their lessons
 * hold. The first test opens each level that shows a swap under many seeds, makes that swap with
 * two clicks and compares the outcome with what the matcher foresaw. The other two hand the levels
 * to Curriculum and compare the terms it finds with the word lists on disk. A failure can
 * therefore come from an edited level or csv file as well as from the code.
 */
using SparkVale.Adapters;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class LessonTests
{
    /// <summary>
    /// Most chips around a lesson come by chance. They must not make something else of the swap that it shows, and the super chip that comes
    /// of it has to stand where the next step says.
    /// </summary>
    [Fact]
    public void A_lesson_keeps_its_promise_on_every_board()
    {
        // The seeds are the fixed numbers 1 to 200, so each run tries the same boards, and one of
        // them may go wrong by chance.
        const int Boards = 200, MostMissed = 1;
        foreach (var level in LevelFolder.Read([], []).Where(level => (level.Level.m_Tutorial?.m_Steps ?? []).Any(ShowsSwap)))
        {
            // Being a set, it holds one entry however often the same promise is made. A match of 3
            // on one seed and of 4 on another leaves two entries, and the level fails.
            var promises = new HashSet<(SuperElementType Reward, int Size)>();
            int missed = 0, crowded = 0;
            for (ulong seed = 1; seed <= Boards; seed++)
            {
                var player = new Unseen();
                var game = new GameController(new(), level.Level, new InstantStage(), player, player, seed);
                game.Open();
                // Read from the step that is current right after Open, so a level that shows a
                // swap has to show it in its first step.
                var swap = game.TutorialController.CurrentStep!.m_DoubleArrows![0];
                var first = game.GameFieldController.GetCellView(swap.m_FirstElementY, swap.m_FirstElementX)!;
                var second = game.GameFieldController.GetCellView(swap.m_SecondElementY, swap.m_SecondElementX)!;
                game.Matcher.ReadColors();
                // Either chip may be the one that completes a match, so both directions are asked
                // before the swap changes the board. A size of 0 means that this direction gives
                // none.
                foreach (var pattern in new[] { game.Matcher.FindPattern(first, second), game.Matcher.FindPattern(second, first) })
                    if (pattern.Size > 0) promises.Add((pattern.Reward, pattern.Size));
                if (first.Element is GameElementSuper && second.Element is GameElementSuper) promises.Add(default); // they need no match
                game.SwapElementsController.DetectClick(first);
                game.SwapElementsController.DetectClick(second);
                // The turn count proves that the swap was accepted; a refused one would leave it
                // at 0.
                Assert.Equal(1, game.CurrentTurn);
                if (game.TutorialController.CurrentStep is not { } next) missed++;
                else if (next.m_HighlightedCells!.Count(cell => IsSuper(game, cell)) > 1) crowded++;
            }
            if (level.Level.m_Tutorial!.m_Steps!.Length > 1) Assert.InRange(missed, 0, MostMissed); // a lesson of one step has no next
            Assert.True(crowded <= MostMissed, $"Level {level.Name} lights a second super chip on {crowded} boards");
            Assert.True(promises.Count == 1, $"Level {level.Name} makes {string.Join(" or ", promises)}");
        }

        static bool ShowsSwap(TutorialStepDescription step) => step.m_DoubleArrows is { Length: > 0 };

        static bool IsSuper(GameController game, TutorialHighlightedCellDescription cell) =>
            game.GameFieldController.GetCellView(cell.m_CellRow, cell.m_CellColumn)!.Element is GameElementSuper;
    }

    [Fact]
    public void What_is_taught_comes_back() => Assert.Empty(Curriculum.Check(LevelFolder.Read([], [])));

    [Fact]
    public void Every_night_level_teaches_something_of_its_own_and_every_lesson_has_its_words()
    {
        var levels = LevelFolder.Read([], []);
        string[] terms = [.. levels.SelectMany(level => Curriculum.Terms(level.Level))];
        Assert.Distinct(terms);
        Assert.All(levels.Where(level => level.Name.StartsWith("night")), level => Assert.NotEmpty(Curriculum.Terms(level.Level)));
        // Except takes away the keys before the first comma of each line, so a file may hold more
        // keys than the levels use but may lack none.
        foreach (string file in Directory.GetFiles(Path.Combine(LevelFolder.Root(), "content/terms"), "*.csv"))
            Assert.Empty(terms.Except(File.ReadLines(file).Select(line => line.Split(',')[0])));
    }
}
