/*
 * Checks where LevelSource.Load finds a level and in what order it looks: downloaded files,
 * shipped content, the editor's file, and paths that a developer names. Each test gets a fresh
 * context with a temporary home folder and the shipped content, writes level files there, and
 * tells by the turns, the FileName or the log which source was used. Adding GameSettings with
 * Developer set in the middle of a test changes what the same call may reach.
 */
using System.Text;
using System.Text.RegularExpressions;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

public sealed class LevelSourceTests : IDisposable
{
    readonly TempFolder home = new();

    public LevelSourceTests() => FreshContext.Begin(files: home.Files).Add(new Content(ShippedData.Folder("content")));

    [Fact]
    public void A_downloaded_level_goes_before_the_shipped_one_unless_it_is_damaged()
    {
        var shipped = LevelSource.Load("1")!;
        // The 77 turns mark this copy, so the result shows which of the two was loaded.
        var trial = shipped with { m_levelSettings = shipped.m_levelSettings! with { m_Turns = 77 } };
        string json = LevelFile.Write(trial);

        home.Files.Replace("ab_testing_LEVELs/1.json", Encoding.UTF8.GetBytes(json));
        Assert.Equal(77, LevelSource.Load("1")!.m_levelSettings!.m_Turns);
        // A shipped level has no file name, while one read from a file carries it without the
        // folder.
        Assert.Equal((null, "1.json"), (shipped.FileName, LevelSource.Load("1")!.FileName));

        // Without its last nine characters the JSON is cut short and cannot be read, so the
        // shipped level must come back.
        home.Files.Replace("ab_testing_LEVELs/1.json", Encoding.UTF8.GetBytes(json[..^9]));
        Assert.Equal(shipped.m_levelSettings.m_Turns, LevelSource.Load("1")!.m_levelSettings!.m_Turns);
    }

    [Fact]
    public Task The_rehearsal_needs_no_game() => Task.Run(Rehearsal.Run, TestContext.Current.CancellationToken);

    [Fact]
    public void Without_a_name_it_is_the_level_of_the_editor_and_only_a_developer_says_where()
    {
        byte[] level = Encoding.UTF8.GetBytes(LevelFile.Write(LevelSource.Load("1")!));
        home.Files.Replace("temporaryJson.json", level);
        home.Files.Replace("draft.json", level);
        Prefs.Platform.Set("last_saved_level", Path.Combine(home.Path, "draft.json"));
        // The preference already points at draft.json, but without the developer setting it has no
        // effect.
        Assert.Equal("temporaryJson.json", LevelSource.Load("")!.FileName);
        Context.Current.Add(new GameSettings { Developer = "1" });
        Assert.Equal("draft.json", LevelSource.Load("")!.FileName);
        // With the preferred file gone, the search falls back to the editor's file even for a
        // developer.
        home.Files.Delete("draft.json");
        Assert.Equal("temporaryJson.json", LevelSource.Load("")!.FileName);
    }

    [Fact]
    public void A_developers_level_may_lie_anywhere_and_the_log_tells_where_it_was_looked_for()
    {
        string path = Path.Combine(home.Path, "draft.json"), level = LevelFile.Write(LevelSource.Load("1")!);
        // Written with a byte order mark, which the loader has to cope with.
        File.WriteAllText(path, level, new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Null(LevelSource.Load(path));
        Context.Current.Add(new GameSettings { Developer = "1" });
        var log = new List<string>();
        Context.Current.Add(new Log()).Written += (_, text) => log.Add(text);
        Assert.Equal("draft.json", LevelSource.Load(path)!.FileName);
        Assert.NotNull(LevelSource.Load("1"));
        // The log was added after the refused load, so it holds the two later ones: the path is
        // tried as a resource first and then as a file, while "1" is found at the first step.
        Assert.Equal(["Try load level as json in resources", "Try load level as file in filesystem", $"Loaded level from file in filesystem: {path}",
            "Try load level as json in resources", "Loaded level from level settings: 'Match3Levels/1'"], log);
    }

    [Fact]
    public void A_damaged_level_has_been_found_so_nobody_looks_for_another()
    {
        home.Files.Replace("temporaryJson.json", Encoding.UTF8.GetBytes(LevelFile.Write(LevelSource.Load("1")!)));
        // A lone brace is a file that exists but cannot be parsed; temporaryJson.json beside it is
        // valid and would be loaded if the search went on.
        home.Files.Replace("draft.json", "{"u8.ToArray());
        Prefs.Platform.Set("last_saved_level", Path.Combine(home.Path, "draft.json"));
        Context.Current.Add(new GameSettings { Developer = "1" });
        var log = new List<string>();
        Context.Current.Add(new Log()).Written += (_, text) => log.Add(text);
        Assert.Null(LevelSource.Load(""));
        Assert.Equal("Try load level from preferences", log[0]);
        // Assert.Single proves that nothing was tried after the damaged file.
        Assert.StartsWith("Bad file format: ", Assert.Single(log.Skip(1)));
    }

    [Theory]
    [InlineData("default_events")]
    [InlineData("default_finisher")]
    public void Every_level_of_a_chain_is_there(string configuration)
    {
        string text = File.ReadAllText(Path.Combine(Levels.LevelFolder.Root(), "content/configs", configuration + ".json"));
        string[] names = [.. Regex.Matches(text, "\"_levelName\":\\s*\"(.*?)\"").Select(match => match.Groups[1].Value).Distinct()];
        // Without this, a pattern that matches nothing would let the check below pass on an empty
        // list.
        Assert.NotEmpty(names);
        Assert.All(names, name => Assert.NotNull(LevelSource.Load(name)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no-such-level")]
    [InlineData("../secret")]
    public void No_other_name_leads_anywhere(string name)
    {
        // A valid level one folder above the downloaded ones: null for "../secret" therefore means
        // that the name was not followed, not that the file was bad.
        home.Files.Replace("secret.json", Encoding.UTF8.GetBytes(LevelFile.Write(LevelSource.Load("1")!)));
        Assert.Null(LevelSource.Load(name));
    }

    public void Dispose() => home.Dispose();
}
