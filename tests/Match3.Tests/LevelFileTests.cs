/*
 * Checks how LevelFile reads, refuses and writes level JSON. A small level is drawn as text once
 * and turned into JSON; most tests then replace one value in it through Change and hand the result
 * to TryRead. Bad values must be refused with the name and line of the field, while odd but
 * harmless ones must load and survive some play. The remaining tests cover the defaults of drop
 * limits, the copying of generator steps and input that is no level at all.
 */
using System.Text.Json.Nodes;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>Level files also come from outside: whatever is in them, the board is built from all of it or from nothing.</summary>
public sealed class LevelFileTests
{
    /// <summary>
    /// Paths in the notation of Change, down to the first drop of the first generator's first step.
    /// </summary>
    const string Setting = "m_Generators[0].m_StepElements[0]", Drop = Setting + ".m_DropElements[0]";

    /// <summary>
    /// Holds one of each thing that the paths below reach into, so removing a gun, gift, portal,
    /// fence or bag line breaks those paths. Elements are indexed by row times 12 plus column, with
    /// row 0 at the bottom: G stands in row 2, column 3, which is 2 * 12 + 3 = 27, P follows at 28,
    /// and the upper left cell of the gift is 12 + 3 = 15.
    /// </summary>
    static readonly string good = Write("""
        goals: 3 red
        colours: red, blue
        bag: 2 stone
        portal: a1 b1
        G = gun east red 2
        P = pearls 2
        T = gift red red red red red

        board:
          . . . G P
          . ? L T T
          r b|. T T

        ice:
          . . . . .
          1 . . . .
          . . . . .
        """);

    /// <summary>
    /// Each case gives the path to change, the JSON to put there and the field that the fault must
    /// name. The last can differ from the first: a wrong m_row is reported for the whole cell, and
    /// a gun description of null for its Rotate. The colour 4294967297 is 2^32 + 1, which cut down
    /// to 32 bits would pass as 1, so it has to be refused before any such narrowing.
    /// </summary>
    [Theory]
    [InlineData("m_Cells", "null", "m_Cells")]
    [InlineData("m_Cells[107]", "null", "m_Cells[107]")]
    [InlineData("m_Cells[3].m_row", "-1", "m_Cells[3]")]
    [InlineData("m_Elements", "[]", "m_Elements")]
    [InlineData("m_Elements[0].m_Column", "1", "m_Elements[0]")]
    [InlineData("m_Elements[0].m_type", "-1", "m_Elements[0].m_type")]
    [InlineData(Drop + ".m_ElementColor", "0", Drop + ".m_ElementColor")]
    [InlineData("m_Elements[0].m_colour", "4294967297", "m_Elements[0].m_colour")]
    [InlineData("m_Elements[0].m_colour", "\"red\"", "m_Elements[0].m_colour")]
    [InlineData("m_Elements[27].m_gunDescription.ChargeCount", "0", "m_Elements[27].m_gunDescription.ChargeCount")]
    [InlineData("m_Elements[27].m_gunDescription", "null", "m_Elements[27].m_gunDescription.Rotate")]
    [InlineData("m_Elements[0]", """{"m_type":3,"m_SuperType":8}""", "m_Elements[0].m_SuperType")]
    [InlineData("m_Cells[0].m_CarpetDescription", """{"m_Level":4}""", "m_Cells[0].m_CarpetDescription.m_Level")]
    [InlineData(Drop + ".m_ElementType", "15", Drop + ".m_ElementType")]
    [InlineData("m_Elements[28].m_pearlCount", "0", "m_Elements[28].m_pearlCount")]
    [InlineData("m_Elements[15].m_giftDescription.Colors", "[1]", "m_Elements[15].m_giftDescription.Colors")]
    [InlineData("m_Elements[15].m_giftDescription.TopRightCell.Column", "9", "m_Elements[15].m_giftDescription")]
    [InlineData("m_Generators", "[]", "m_Generators")]
    [InlineData("m_Generators[0].m_Row", "8", "m_Generators[0]")]
    [InlineData("m_Generators[0].m_StepElements[0].m_DropElements[0].m_Weight", "-5", "m_Generators[0].m_StepElements[0].m_DropElements[0].m_Weight")]
    [InlineData("m_Portals[0].m_ExitRow", "5", "m_Portals[0]")]
    [InlineData("m_Ice[0].m_row", "99", "m_Ice[0]")]
    [InlineData("m_Fences[0].m_FirstElementRow", "2", "m_Fences[0]")]
    [InlineData("m_RandomElements[0].Quantity", "2000000000", "m_RandomElements")]
    [InlineData("m_RandomElements[0].Quantity", "0", "m_RandomElements")]
    [InlineData("m_levelSettings.m_targets", "null", "m_levelSettings.m_targets")]
    [InlineData("m_levelSettings.m_targets[0].m_quantity", "0", "m_levelSettings.m_targets[0].m_quantity")]
    [InlineData("m_levelSettings.m_targets[0].m_type", "6", "m_levelSettings.m_targets[0].m_type")]
    [InlineData("m_levelSettings.m_IndexOfTier", "10", "m_levelSettings.m_IndexOfTier")]
    [InlineData("m_levelSettings.m_LightStarsCount", "0", "m_levelSettings.m_LightStarsCount")]
    public void A_bad_file_is_refused_as_a_whole(string path, string value, string field)
    {
        Assert.False(LevelFile.TryRead("7.json", Change(path, value), out var level, out var fault));
        // Nothing half read may come out beside a fault.
        Assert.Null(level);
        Assert.Equal(("7.json", field), (fault.File, fault.Field));
        // Lines count from 1, so 0 would mean that the field was not found in the text.
        Assert.True(fault.Line > 0);
    }

    /// <summary>
    /// Values that are unusual but must not stop a level: empty or null lists, records with most
    /// fields left out, and numbers at the edge of their range. A weight of 2147483647 is the
    /// largest int, so adding any other weight to it in 32 bits would overflow. Accepting the file
    /// is only half of the test, as such sums are met during play.
    /// </summary>
    [Theory]
    [InlineData(Setting + ".m_DropElements", """[{"m_ElementType":1,"m_ElementColor":1,"ForceOrderId":1}]""")]
    [InlineData(Setting + ".m_DropElements", "[]")]
    [InlineData("m_Generators[0].m_StepElements", "null")]
    [InlineData(Drop, """{"m_Weight":9,"m_ElementType":8,"m_ElementBoxLevel":2}""")]
    [InlineData(Drop, """{"m_Weight":9,"m_ElementType":12,"ContainerDescription":{"ContainerType":25,"ContainerColor":1}}""")]
    [InlineData(Drop, """{"m_Weight":9,"m_ElementType":27}""")]
    [InlineData(Drop + ".m_Weight", "2147483647")]
    [InlineData("m_RandomColors[0].m_weight", "2147483647")]
    [InlineData("m_RandomColors", "null")]
    [InlineData(Drop, """{"m_ElementType":1,"m_ElementColor":99}""")]
    [InlineData("m_Catchers", "[]")]
    [InlineData("m_Cells[107]", """{"m_type":1}""")]
    [InlineData("m_Fences[0]", "{}")]
    [InlineData("m_Chains", """[{"m_FirstElementRow":8}]""")]
    [InlineData("m_Ice[0]", """{"m_row":8}""")]
    [InlineData("m_Elements[27].m_gunDescription.Type", "0")]
    [InlineData("m_Elements[28].m_pearlCount", "5000")]
    [InlineData("m_Elements[0]", """{"m_type":25}""")]
    [InlineData("m_Elements[0]", """{"m_type":28}""")]
    [InlineData("m_Elements[0]", """{"m_type":1}""")]
    [InlineData("m_Elements[0]", """{"m_type":8,"m_BoxLevel":1,"m_storedType":28}""")]
    [InlineData("m_Generators[1]", """{"m_Row":2,"m_StepElements":[{"m_DropElements":[{"m_Weight":1,"m_ElementType":2}]}]}""")]
    [InlineData("m_levelSettings.m_targets", """[{"m_type":4,"m_color":1,"m_quantity":9},{"m_type":6}]""")]
    [InlineData("m_levelSettings.m_Turns", "-1")]
    [InlineData("m_levelSettings.m_Turns", "2147483647")]
    [InlineData("m_Tutorial.m_Steps", """[{"m_GameStepId":"0","m_HighlightedCells":[{"m_CellRow":40}]}]""")]
    public void An_odd_file_is_accepted_and_can_be_played(string path, string value)
    {
        Assert.True(LevelFile.TryRead("7.json", Change(path, value), out var level, out var fault), $"{fault}");
        // Ten seeds, because a single board may never draw the odd drop or reach the odd cell.
        // Play has to return null for each of them.
        for (int seed = 0; seed < 10; seed++) Assert.Null(Comparison.Play(level, seed, mostActions: 20, out _));
    }

    [Fact]
    public void A_limit_without_numbers_lets_one_stand_on_the_board_and_a_zero_stays_a_zero()
    {
        // The first limit leaves its numbers out and the second gives zeros, which a reader that
        // takes 0 for "not given" would mix up.
        const string Limits = """[{"m_DropElements":[{"m_type":1},{"m_type":1,"m_Max":0,"m_GameMaxDrop":0}]}]""";
        Assert.True(LevelFile.TryRead("7.json", Change("m_GlobalGeneratorsSettings", Limits), out var level, out var fault), $"{fault}");
        // The values are checked after a second reading. If Write left out zeros as defaults, they
        // would come back here as 1 and -1.
        Assert.True(LevelFile.TryRead("7.json", LevelFile.Write(level), out var again, out _));
        Assert.Equal([(1, -1), (0, 0)], again.m_GlobalGeneratorsSettings![0].m_DropElements!.Select(limit => (limit.m_Max, limit.m_GameMaxDrop)));
    }

    [Fact]
    public void A_copy_of_what_a_generator_drops_has_the_same_records_and_shares_none()
    {
        GeneratorStepElementDescription step = new()
        {
            m_Turn = 3,
            m_DropElements = [new() { m_Weight = 1 }, new() { m_Weight = 2, ContainerDescription = new() { ContainerColor = Color.Red } }],
        };
        var copy = step.Copy();
        Assert.Equal(step.m_Turn, copy.m_Turn);
        // Compares the drops by value, including the nested container, so it would also pass if
        // both lists held the same objects. The change below tells these cases apart.
        Assert.Equal(step.m_DropElements, copy.m_DropElements!);
        // Changes the deepest object: a copy that stopped at the list or at its drops would turn
        // the original blue too.
        copy.m_DropElements![1].ContainerDescription!.ContainerColor = Color.Blue;
        Assert.Equal(Color.Red, step.m_DropElements[1].ContainerDescription!.ContainerColor);
    }

    [Fact]
    public void A_fault_is_found_in_its_line()
    {
        // Printed again with indents, so that each property has a line of its own and the line
        // number points at exactly one.
        string json = JsonNode.Parse(Change("m_Elements[28].m_pearlCount", "-9"))!.ToJsonString(new() { WriteIndented = true });
        LevelFile.TryRead("7.json", json, out _, out var fault);
        // Line counts from 1 and the array from 0. The comma goes because it is there only when
        // another property follows.
        Assert.Equal("\"m_pearlCount\": -9", json.Split('\n')[fault!.Line - 1].Trim().TrimEnd(','));
    }

    /// <summary>
    /// Empty text, a JSON null, an object without any field, and text that breaks off inside an
    /// array. TryRead has to return false for them; an exception would fail the test.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("{\"m_Cells\":[")]
    [InlineData("[[[[[[[[[[[[[[[[[[[[[[[[")]
    public void What_is_no_level_is_refused(string json) => Assert.False(LevelFile.TryRead("7.json", json, out _, out _));

    /// <summary>
    /// Adds a key with a nested value to the root, which the reader has to pass over.
    /// </summary>
    [Fact]
    public void What_the_game_does_not_know_does_no_harm() =>
        Assert.True(LevelFile.TryRead("7.json", Change("m_Version", "{\"a\":[1,2]}"), out _, out _));

    static string Write(string text) => LevelFile.Write(LevelText.Read(text));

    /// <summary>
    /// Returns the good level as JSON with one value replaced. It parses the text anew on each
    /// call, so no case sees the change of another.
    /// </summary>
    static string Change(string path, string value)
    {
        var root = JsonNode.Parse(good)!;
        // Gives indices a step of their own: m_Elements[27].m_gunDescription becomes m_Elements,
        // [27], m_gunDescription.
        string[] steps = path.Replace("[", ".[").Split('.');
        JsonNode node = root;
        // Walks to the parent of the last step. What lies on the way must exist in the good level,
        // or the walk ends in an exception instead of a test result.
        foreach (string step in steps[..^1]) node = step[0] == '[' ? node[int.Parse(step.Trim('[', ']'))]! : node[step]!;
        // An array index has to exist already, while an object also takes a key that it lacks. The
        // text null parses to a null reference, which is stored as a JSON null.
        if (steps[^1][0] == '[') node[int.Parse(steps[^1].Trim('[', ']'))] = JsonNode.Parse(value);
        else node[steps[^1]] = JsonNode.Parse(value);
        return root.ToJsonString();
    }
}
