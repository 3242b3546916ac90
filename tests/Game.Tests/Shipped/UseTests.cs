using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>Nothing ships that neither code nor content names. A name that the code puts together needs a pattern here.</summary>
public sealed class UseTests
{
    static readonly string[] ComposedTerms =
    [
        @"obj_\w+_(name|description)(_broken|_level\d)?", @"(loc-?\d\d|letter_\d|answer_\w+|booster_\w+)_(name|description)",
        @"comics\d\d_(\d|title|about)", @"Tutorial/tutorial_step_\d+\.\d+", @"match3\.targets\.descriptions\.\w+\.small",
        @"(m3_hint_|m3_cheer_\w+_|splash_screen_tip_|hud_town_restoring_lifes|leaderboards_prestige_category)\d+",
        "alert_decoration_required_levels_(single|multiple)(_short)?", @"local_push_\w+_(tittle|message)", @"notification_\w+_complete",
        @"hud_\w+_hint", @"ui_language_\w\w", @"ui_panel_remove_\w+", @"ui_poster_\w+_text", "ui_settings_(music|sound)",
    ];

    static readonly string[] ComposedMotions =
        [@"Rest-\w+", @"DestroyObjectEffect(-Wave)?:\w+", "DialogBox.(Left|Right)Char(Appear|Disappear)", "Chest.(showChest|Open|Close|hideChest)"];

    [Fact]
    public void Every_term_is_used()
    {
        var terms = File.ReadLines(Path.Combine(ShippedData.Folder("terms"), "en.csv")).Skip(1).Select(line => line.Split(',')[0]);
        string[] files = [.. ((string[])["configs", "levels"]).SelectMany(folder => Directory.GetFiles(Repository.Path($"content/{folder}")))];
        AssertNamed(terms, ComposedTerms, files.SelectMany(file => Found(@"[\w./-]+", file)).Concat(Enum.GetNames<CitizenName>()));
    }

    [Fact]
    public void Every_motion_and_spray_is_used()
    {
        string folder = ShippedData.Folder("motion");
        var book = MotionBook.Load(folder);
        AssertNamed(book.Motions.Keys.Concat(book.Sprays.Keys), ComposedMotions,
            Found("""(?<="(play|spray|motion|then|with)": ")[^"]+""", Path.Combine(folder, "motion.json"), Path.Combine(folder, "presets.json")));
    }

    static IEnumerable<string> Found(string pattern, params string[] files) =>
        files.SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).Select(match => match.Value);

    static void AssertNamed(IEnumerable<string> names, string[] composed, IEnumerable<string> inContent)
    {
        var inCode = Found("""(?<=")[^"\n]+(?=")""", Directory.GetFiles(Repository.Path("src"), "*.cs", SearchOption.AllDirectories));
        string[] unused = [.. names.Except(inCode).Except(inContent).Where(name => !Regex.IsMatch(name, $"^({string.Join('|', composed)})$"))];
        Assert.True(unused.Length == 0, $"Nothing uses: {string.Join(", ", unused)}");
    }
}
