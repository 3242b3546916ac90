/*
 * Compares the English and Russian term tables with each other and with all that asks for terms:
 * configurations, map objects, enum names and the string literals of the game's assembly. Read
 * turns each CSV file into a dictionary from term to text, and the tests work on those two
 * dictionaries. AssertNone reports the terms that one side lacks, with advice on where to add
 * them. Other tests here judge the texts themselves, such as their length, stray characters and
 * placeholders.
 */
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Shipped;

public sealed class TextTests : ContentTest
{
    /// <summary>
    /// Counted in characters of the raw text, so a placeholder such as {0} counts as three,
    /// whatever is put in its place later.
    /// </summary>
    const int LongestSpeech = 110;

    /// <summary>In each configuration, the keys whose values are terms.</summary>
    static readonly (string File, string Keys)[] termKeys =
    [
        ("default_quests", "titleId infoId message scroll scrollDescr goal"),
        ("default_events", "_titleLocalizationId _titleText _headlineText _descriptionText _localizationDialogId"),
        ("default_finisher", "_titleId _infoId _localizationDialogId"),
        ("default-collections", "descid"),
        ("default-puzzle_gameachivment", "titleId infoId"),
        ("default-coinssettings", "dest CitizenDescription Benefit BuyFor TitleTerm"),
        ("default-gamecurrency", "title"),
        ("default-characters_phrases", "says"),
        ("default-characters_help_desires", "taskLocalization answer wrongAnswer"),
        ("default-characters_location_desires", "phrase ChestTitle"),
    ];

    /// <summary>
    /// xUnit makes a new instance for each test, so both files are read again every time, and a
    /// fault that Read finds fails all tests of this class, not just one.
    /// </summary>
    readonly Dictionary<string, string> english = Read("en"), russian = Read("ru");

    /// <summary>Throws for a term that stands there twice, and for a text that a comma outside quotes would cut short.</summary>
    static Dictionary<string, string> Read(string language)
    {
        var terms = ShippedData.Terms();
        terms.Language = language;
        string[] lines = File.ReadAllLines(Path.Combine(ShippedData.Folder("terms"), language + ".csv"))[1..];
        // After the first comma, the text either has no comma or is quoted to the end of the line:
        // a,"b, c" passes and a,b, c fails.
        Assert.All(lines, line => Assert.Matches("^[^,]+,([^,]*|\".*\")$", line));
        return lines.Select(line => line.Split(',')[0]).ToDictionary(term => term, term => terms.Find(term)!);
    }

    [Fact]
    public void Both_languages_have_the_same_terms_with_the_same_values_in_plain_text()
    {
        AssertNone(english.Keys.Except(russian.Keys), "Add them to content/terms/ru.csv");
        AssertNone(russian.Keys.Except(english.Keys), "Add them to content/terms/en.csv");
        // The two checks above have shown that the keys are the same, so looking up an English key
        // in the Russian table cannot fail here.
        Assert.All(english.Keys, term =>
        {
            Assert.Equal(Values(english[term]), Values(russian[term]));
            if (term != "ui_language_ru") Assert.DoesNotMatch(@"\p{IsCyrillic}", english[term]);
            foreach (string text in (string[])[english[term], russian[term]])
            {
                // Rejects empty texts, brackets, tabs, line breaks, double spaces, spaces at
                // either end, and a brace that doesn't open a one-digit placeholder: {0} passes,
                // {name} doesn't.
                Assert.DoesNotMatch(@"^$|[\[\]<>\t\n]|  |^ | $|\{(?!\d\})", text);
                if (Regex.IsMatch(term, @"^(Quests/.*line|Tutorial/|Citizen/|help_|ev_jam_\w+_\d|round_\d)"))
                    Assert.InRange(text.Length, 1, LongestSpeech);
                if (term.StartsWith("leaderboards_prestige_category", StringComparison.Ordinal)) Assert.Contains(' ', text); // numeral and name
            }
        });

        // Sorting lets a translation put its placeholders in another order, while each must still
        // occur equally often in both languages.
        static IEnumerable<string> Values(string text) => Regex.Matches(text, @"\{\d\}").Select(match => match.Value).Order();
    }

    [Fact]
    public void What_the_content_names_has_a_text()
    {
        // A kind that is not broken yields its name and description twice, which does no harm
        // because Except works on sets. A kind x with a level 3 also needs
        // obj_x_description_level3, while level 1 makes do with the plain description.
        var ofObjects = Town.Kinds.Where(kind => kind.Data.GetText("kind") != "filler").SelectMany(kind => (IEnumerable<string>)
        [
            .. ((string[])["name", "description"]).SelectMany(text => (string[])[text, kind.Broken ? text + "_broken" : text])
                .Concat(kind.Levels.Where(level => level.Level >= 2).Select(level => $"description_level{level.Level}"))
                .Select(text => $"obj_{kind.Identifier}_{text}"),
        ]);
        string[] named =
        [
            .. termKeys.SelectMany(entry => Texts(entry.File, entry.Keys.Split(' '))), .. ofObjects, .. Enum.GetNames<CitizenName>(),
            .. Collections.SingleItemsAllList.Select(item => item.NameTerm),
            .. Town.Plan.Locations.SelectMany(location => (string[])[location.NameTerm, location.DescriptionTerm]),
            .. Enum.GetValues<TargetBase.Type>().Except([default]).Select(type => GoalDish.Description(new(new() { m_type = type }))),
        ];
        AssertNone(named.Except(english.Keys), "The content names these terms: add them to content/terms");
    }

    [Fact]
    public void Faces_are_listed_for_terms_that_exist()
    {
        var faces = (Table)Json.Parse(Content.Text(FacesConfig.Name)!)!;
        Assert.Empty(faces.Select(entry => entry.Key).Except(Enum.GetNames<Face>()));
        Assert.Empty(faces.SelectMany(entry => faces.GetAll<string>(entry.Key)).Except(english.Keys));
    }

    [Fact]
    public void What_the_code_names_has_a_text()
    {
        const string LooksLikeATerm =
            @"^((ui|tutorial|alert|win|error|notification|m3|hud|settings|message|local_push)_|(Tutorial|Quests|DailyBonus)/)[\w./]*$";

        // The beginning of terms, such as "splash_screen_tip_", is completed by the code.
        var missing = LiteralsOf(typeof(Main).Assembly.Location).Where(literal => Regex.IsMatch(literal, LooksLikeATerm))
            .Where(literal => !english.Keys.Any(term => term.StartsWith(literal, StringComparison.Ordinal)));
        AssertNone(missing, "The code names these terms: add them to content/terms");
    }

    static void AssertNone(IEnumerable<string> terms, string advice) => Assert.True(!terms.Any(), $"{advice}: {string.Join(", ", terms)}");

    /// <summary>
    /// Walks the heap of user strings in the compiled assembly, where the literals that methods
    /// load are kept. Offset 0 holds the heap's empty entry, so the walk starts at 1 and ends at a
    /// nil handle. The file is opened when the sequence is enumerated and closed when that ends, so
    /// enumerating it again reads the assembly again.
    /// </summary>
    static IEnumerable<string> LiteralsOf(string assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var metadata = file.GetMetadataReader();
        for (var literal = MetadataTokens.UserStringHandle(1); !literal.IsNil; literal = metadata.GetNextHandle(literal))
            yield return metadata.GetUserString(literal);
    }
}
