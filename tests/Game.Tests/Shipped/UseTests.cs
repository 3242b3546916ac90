/*
 * Finds shipped pictures, sounds, terms, motions and sprays that nothing asks for. Each test lists
 * the shipped names, gathers the names found in the content that may use them, and hands both to
 * AssertNamed. That subtracts them and the quoted texts of the source code, then forgives what
 * fits a pattern for composed names. The search is by text alone, so a name counts as used
 * wherever the same text stands in quotes, even if it means something else there.
 */
using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>Nothing ships that neither code nor content names. A name that the code puts together needs a pattern here.</summary>
public sealed class UseTests
{
    /// <summary>
    /// AssertNamed joins these with bars and anchors the whole, so a pattern must fit a name from
    /// beginning to end: obj_bench_name_broken passes, obj_bench_names doesn't.
    /// </summary>
    static readonly string[] composedTerms =
    [
        @"obj_\w+_(name|description)(_broken|_level\d)?", @"(loc-01|loc0[0-6]|letter_\d|booster_\w+)_(name|description)",
        @"comics\d\d_(\d|title|about)", @"Tutorial/tutorial_step_\d+\.\d+", @"match3\.targets\.descriptions\.\w+\.small",
        @"(m3_hint_|m3_host_|m3_cheer_\w+_|m3_cheer_night|m3_praise_|splash_screen_tip_|hud_town_restoring_lifes|leaderboards_prestige_category)\d+",
        "alert_decoration_required_levels_(single|multiple)(_short)?", @"local_push_\w+_(tittle|message)", @"notification_\w+_complete",
        @"hud_\w+_hint", @"ui_language_\w\w", @"ui_panel_remove_\w+", @"ui_poster_\w+_text", "ui_settings_(music|sound)",
        "ui_(days|hours|store_price)_(one|few|many)", @"letter_\d_place", "loc07_name",
    ];

    static readonly string[] composedMotions =
        [@"Rest-\w+", @"DestroyObjectEffect(-Wave)?:\w+", "DialogBox.(Left|Right)Char(Appear|Disappear)", "Chest.(showChest|Open|Close|hideChest)"];

    const string Colour = "(red|green|blue|yellow|black|white)";

    static readonly string[] composedPictures =
    [
        $@"{Colour}_\d", $@"(ball|bee|flower|gift-item|gift-rune|gun|secrets-box|shard)-{Colour}(-\w+)?",
        @"(border|carpet|chain|charge|chip-moves|diamond|granite|ice|lamp|pearl-bank|portal-entry|portal-exit|sand-melted|stone)-\d+",
        "(fence|railing)-(across|down)", "backdrop/.+", "scene/title-(en|ru)", @"\w+_portrait_\w+",
        @"r_[01_]+", @"(veil/|puff-|blight-)\d+", @"\w+:scaffold", @"(arrow_\w+|cell|cell-frame)-(green|red)", @"(carp|pigeon)_\w+_\d",
        @"key/\w+-(large|small|round|dot)", "sign/(close|info|next)-24", "icon/dust-26", @"ui/(day|fill)-\w+", "ui/scroll(-across)?-thumb", "pigeon",
    ];

    /// <summary>What the code adds to a name to find a picture's shadow, frames, growths and states.</summary>
    const string Added = @"(/shadow|/still|/loop_\d+|~\d|_(walk_\w+|work_\w+|tap)_\d|-hovered|-pressed|-disabled)+$";

    [Fact]
    public void Every_picture_is_used()
    {
        // What a configuration names lies in this folder for the code. A sign is asked for without its own.
        var atlas = (Table)Json.Parse(File.ReadAllText(Path.Combine(ShippedData.Folder("atlas"), "atlas.json")))!;
        // Additions can be stacked, and all at the end go at once: key-hovered~2 becomes key. The
        // sign/ folder is dropped only before a plain word, so sign/heart is looked for as heart,
        // while sign/close-24 stays whole and is met by its pattern above.
        var names = atlas.Get<Table>("pictures")!.Select(entry => Regex.Replace((string)entry.Key, Added, ""))
            .Where(name => !Regex.IsMatch(name, "^Prizes/"))
            .Select(name => Regex.Replace(name, @"^sign/(?=\w+$)", ""));
        AssertNamed(names, composedPictures, InData().Concat(Found(Value, Repository.Path("tests/Harness/TestTown/objects.json"))));
    }

    [Fact]
    public void Every_sound_is_used()
    {
        // A name in the data also vouches for the sound built from it: b_mill covers
        // building_b_mill_select.
        AssertNamed(ShippedData.Sounds, [], InData().SelectMany(name => (string[])[name, $"building_{name}_select"]));
    }

    [Fact]
    public void Every_term_is_used()
    {
        var terms = File.ReadLines(Path.Combine(ShippedData.Folder("terms"), "en.csv")).Skip(1).Select(line => line.Split(',')[0]);
        string[] files = [.. ((string[])["configs", "levels"]).SelectMany(folder => Directory.GetFiles(Repository.Path($"content/{folder}")))];
        // Takes whole runs of these characters, in or out of quotes, so a term amid other text is
        // found but one that is only part of a longer run isn't. The names of citizens are added
        // because they are terms themselves.
        AssertNamed(terms, composedTerms, files.SelectMany(file => Found(@"[\w./-]+", file)).Concat(Enum.GetNames<CitizenName>()));
    }

    [Fact]
    public void Every_motion_and_spray_is_used()
    {
        string folder = ShippedData.Folder("motion");
        var book = MotionBook.Load(folder);
        // Only the values of these keys count, because motion.json also defines the names, and
        // taking every quoted text would make each motion vouch for itself. The pattern expects
        // exactly one space after the colon.
        AssertNamed(book.Motions.Keys.Concat(book.Sprays.Keys), composedMotions,
            Found("""(?<="(play|spray|motion|then|with)": ")[^"]+""", Path.Combine(folder, "motion.json"), Path.Combine(folder, "presets.json"))
                .Concat(Found("""(?<="shakes": ")[^"]+""", Repository.Path("content/town/objects.json"))));
    }

    /// <summary>A text in a JSON file, or one of its choices.</summary>
    const string Value = """(?<=["|])[^"|\n]+(?=["|])""";

    /// <summary>
    /// The pattern leaves quotes and bars unconsumed, so "a|b" yields both a and b. It also yields
    /// what lies between two texts on a line, such as a colon, which merely adds names that nobody
    /// looks for.
    /// </summary>
    static IEnumerable<string> InData() => Found(Value, Directory.GetFiles(Repository.Path("content"), "*.json", SearchOption.AllDirectories));

    static IEnumerable<string> Found(string pattern, params string[] files) =>
        files.SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).Select(match => match.Value);

    static void AssertNamed(IEnumerable<string> names, string[] composed, IEnumerable<string> inContent)
    {
        // Only src is searched, so a name that occurs in the tests alone is still reported as
        // unused.
        var inCode = Found("""(?<=")[^"\n]+(?=")""", Directory.GetFiles(Repository.Path("src"), "*.cs", SearchOption.AllDirectories));
        // Except also drops repeated names, so a picture with many frames is listed once. Without
        // any patterns the expression becomes ^()$, which forgives no name that has a character in
        // it.
        string[] unused = [.. names.Except(inCode).Except(inContent).Where(name => !Regex.IsMatch(name, $"^({string.Join('|', composed)})$"))];
        string list = string.Join(", ", unused);
        Assert.True(list == "", $"Nothing uses these. Remove them, or add a pattern here if the code puts the name together: {list}");
    }
}
