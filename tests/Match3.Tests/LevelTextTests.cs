/*
 * Holds the text form of levels to the records that the game plays, and holds the game's own
 * levels to what a player needs of them. Some tests read a drawing or a broken text and look at
 * the record or the faults that come out; others read levels through LevelFolder.Read, which is
 * given paths for the examples and an empty list for the levels of the game. Faults do not come
 * back as exceptions: the caller hands in a list, and the readers add to it. The last tests play,
 * draw or rate whole levels.
 */
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class LevelTextTests
{
    const string Good = """
        moves: 20
        goals: 3 box
        colours: blue, green
        Z = box 2 with red

        board:
          . Z .
          . Z Z
        """;

    static readonly string exampleFolder = Path.Combine(LevelFolder.Root(), "tests/Match3.Tests/Levels");

    [Fact]
    public void What_is_written_is_what_the_game_reads()
    {
        string[] examples = Directory.GetFiles(exampleFolder);
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(examples, faults);
        Assert.Empty(faults);
        // Without this a file that is passed over in silence would go unnoticed, and an empty
        // result would let the loop below pass.
        Assert.Equal(examples.Length, levels.Count);
        foreach (var (name, level, _) in levels)
        {
            string json = LevelFile.Write(level);
            Assert.True(LevelFile.TryRead(name, json, out var read, out var fault), fault?.ToString());
            // Comparing text with text covers whatever the writer puts out, so a value that
            // TryRead drops or changes shows up here without a list of fields to keep up to date.
            Assert.Equal(json, LevelFile.Write(read));
        }
    }

    [Fact]
    public void A_drawing_says_where_everything_is()
    {
        var level = LevelText.Read("""
            goals: 5 red
            colours: red, blue 3
            portal: a1 c2
            drops b: nothing
            drops from 5: red
            G = gift red red red red red

            board:
              r|b2_   .
                ~
              . G G .
              . G G .

            carpets:
              . . 3   .
              . . . .
              1 . . .
            """);
        // The record is 12 columns wide however narrow the drawing is, and row 0 is the lowest.
        // Row r, column c is therefore at r * 12 + c: the top row of three starts at 24, and the
        // gift in rows 0 and 1 covers 1, 2, 13 and 14.
        var elements = level.m_Elements!;
        Assert.Equal([Color.Red, Color.Blue, Color.None], elements[24..27].Select(element => element.m_colour));
        Assert.Equal(ElementType.Empty, elements[26].m_type);
        // Cells stand at even places of a drawn row and what is between them at odd ones. The
        // blank at place 6 makes column 3 a hole, the dot at place 8 is column 4, and the columns
        // beyond the drawing are holes too.
        Assert.Equal("   # #######", string.Concat(level.m_Cells![24..36].Select(cell => cell.IsHole ? '#' : ' ')));
        Assert.Equal([(0, 0, 1), (2, 2, 3)],
            level.m_Cells.Where(cell => cell.Carpet > 0).Select(cell => (cell.m_row, cell.m_column, (int)cell.Carpet)));
        // The bar stands between a3 and b3. The ~ is on a line of its own under b3, so it parts b2
        // from b3, and the lower cell is the first.
        Assert.Equal(
            [(FenceType.Indestructible, 2, 0, 2, 1), (FenceType.Destructible, 1, 1, 2, 1)],
            level.m_Fences!.Select(fence =>
                (fence.m_Type, fence.m_FirstElementRow, fence.m_FirstElementColumn, fence.m_SecondElementRow, fence.m_SecondElementColumn)));
        Assert.Equal((ChainLevels.Level2, 1, 2),
            (level.m_Chains![0].m_Level, level.m_Chains[0].m_FirstElementColumn, level.m_Chains[0].m_SecondElementColumn));
        // The four cells of a gift share one top left cell, which is the one in the higher row:
        // row 1, not row 0.
        Assert.All([1, 2, 13, 14],
            i => Assert.Equal((1, 1), (elements[i].m_giftDescription!.TopLeftCell!.Row, elements[i].m_giftDescription!.TopLeftCell!.Column)));
        // A generator sits on the highest cell of its column: row 2, but row 1 in column 3, where
        // row 2 is a hole. Column 1 has none because of "drops b: nothing". The second step comes
        // from "drops from 5".
        Assert.Equal([(2, 0, 2), (2, 2, 2), (1, 3, 2), (2, 4, 2)], level.m_Generators!
            .Select(generator => (generator.m_Row, generator.m_Column, generator.m_StepElements!.Length)).OrderBy(generator => generator.m_Column));
        Assert.Equal((0, 0, 1, 2),
            (level.m_Portals![0].m_EntryRow, level.m_Portals[0].m_EntryColumn, level.m_Portals[0].m_ExitRow, level.m_Portals[0].m_ExitColumn));
    }

    [Theory]
    [InlineData("moves: 20", "moves: some", 1, "moves")]
    [InlineData("moves: 20", "movs: 20", 1, "movs")]
    [InlineData("moves: 20", "moves: 20 30", 1, "moves")]
    [InlineData("moves: 20", "portal: a1 d9", 1, "portal")]
    [InlineData("moves: 20", "portal: a1 a1", 1, "m_Portals[0]")]
    [InlineData("moves: 20", "drops from 3: boxes", 1, "drops from 3")]
    [InlineData("moves: 20", "limits: granite board 2", 1, "limits")]
    [InlineData("moves: 20", "lesson 0: m3_lesson_box", 1, "lesson 0")]
    [InlineData("goals: 3 box", "goals: 4 box", 2, "m_levelSettings.m_targets[0]")]
    [InlineData("goals: 3 box", "goals: 3 boxes", 2, "goals")]
    [InlineData("goals: 3 box", "goals: 1 box, 1 red, 1 blue", 2, "m_levelSettings.m_targets")]
    [InlineData("colours: blue", "moves: 5\ncolours: blue", 3, "moves")]
    [InlineData("colours: blue, green", "", 1, "m_Generators")]
    [InlineData("Z = box 2", "Z = box 4", 4, "Z")]
    [InlineData("Z = box 2 with red", "carpets:\n  . 1 .\n  . . .", 9, "board")]
    [InlineData("Z = box 2 with red", "| = box 2 with red", 4, "|")]
    [InlineData("  . Z .", "  .  Z .", 6, "board")]
    [InlineData("  . Z .\n  . Z Z", "  .:Z .\n  .:Z Z", 2, "m_levelSettings.m_targets[0]")]
    [InlineData("board:", "bord:", 6, "bord")]
    public void A_fault_is_named_with_its_line(string right, string wrong, int line, string field)
    {
        var faults = new List<LevelFault>();
        Assert.Null(LevelText.Read("test", Good.Replace(right, wrong), faults));
        // One wrong piece may lead to further faults, so the expected one only has to be among
        // them.
        Assert.Contains(faults, fault => (fault.Line, fault.Field) == (line, field));
    }

    [Fact]
    public void Every_level_of_the_game_is_good_and_can_be_won()
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read([], faults);
        Assert.Empty(faults);
        Assert.All(levels, level =>
        {
            // Twenty games with the last player of the list: none may get stuck, and one win is
            // enough.
            var score = Rating.Play(level.Level, Player.All[^1], games: 20);
            Assert.Equal(0, score.Stuck);
            Assert.True(score.Wins > 0, $"Nobody wins level {level.Name}");
        });
    }

    /// <summary>A cell under three holes would stay empty after its first match, and look broken.</summary>
    [Fact]
    public void Something_can_fall_into_every_cell_of_every_level() => Assert.All(LevelFolder.Read([], []), written =>
    {
        var level = written.Level;
        // Starts with the cells that are fed from outside, by a generator or the exit of a portal,
        // and grows by each cell that is checked below.
        HashSet<(int Row, int Column)> fed =
        [
            .. level.m_Generators!.Select(generator => (generator.m_Row, generator.m_Column)),
            .. (level.m_Portals ?? []).Select(portal => (portal.m_ExitRow, portal.m_ExitColumn)),
        ];
        // Descending order goes from the top row down, so the row above has been dealt with before
        // a cell asks for it.
        foreach (var (row, column) in level.m_Cells!.Where(cell => !cell.IsHole).Select(cell => (cell.m_row, cell.m_column)).OrderDescending())
        {
            // Add returns false for a cell that is fed from outside. Otherwise one of three cells
            // above must be fed: for row 3, column 4 these are columns 3 to 5 of row 4. Add also
            // enters the cell itself before it is judged, which does no harm, as the assertion
            // ends the test at the first cell that is not fed.
            bool isFed = !fed.Add((row, column)) || Enumerable.Range(column - 1, 3).Any(above => fed.Contains((row + 1, above)));
            Assert.True(isFed, $"Nothing reaches row {row}, column {column} of level {written.Name}");
        }
    });

    [Fact]
    public void Any_board_can_be_written_down()
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            var play = new Playthrough(RandomLevel.Create(seed), seed, new InstantStage());
            play.Game.Open();
            Assert.NotEmpty(BoardText.Draw(play.Game.GameFieldController));
        }
    }

    [Fact]
    public void Every_level_of_the_game_is_rated_as_it_stands_and_fair()
    {
        var table = RatingTable.Read();
        var levels = LevelFolder.Read([], []).Select(level => (level.Name, Seal: RatedLevel.SealOf(level.Text))).ToArray();
        var rated = table.Select(level => (level.Name, level.Seal)).ToArray();
        // Looks both ways, to find levels that are missing from the table and entries whose level
        // is gone. A level with a new seal turns up in both, hence Distinct.
        string changed = string.Join(", ", levels.Except(rated).Concat(rated.Except(levels)).Select(level => level.Name).Distinct());
        Assert.True(changed == "", $"Rate them with dotnet run -c Release --project tools/Levels -- table: {changed}");
        // The comparison above ignores order and repetition; this one does not.
        Assert.Equal(levels, rated);
        Assert.Empty(Fairness.Check(table));
    }
}
