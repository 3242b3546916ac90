/*
 * Checks the translation of terms from one CSV file per language, written to a temporary folder
 * before Terms is made. The Terms object is added to the current context, and labels find it
 * there, as no test hands it to them. Setting Language changes what Translate returns, how numbers
 * are written and what labels show.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Text;

public sealed class TermsTests : SceneTest
{
    readonly string folder = Directory.CreateTempSubdirectory("terms-").FullName;
    readonly Terms terms;

    public TermsTests()
    {
        File.WriteAllText(Path.Combine(folder, "en.csv"), """
            term,text
            play,Play
            quoted,"Say ""hello"", then
            wait"
            done,Finished: {0}
            price,"{0:N0} coins, {1:0.0} each"
            """);
        // The line ends are \r\n here, so a reader that split at \n alone would leave a \r behind
        // the last word of a row.
        File.WriteAllText(Path.Combine(folder, "ru.csv"),
            "term,text\r\nplay,Играть\r\ndone,Готово: {0}\r\nprice,\"{0:N0} монет, {1:0.0} за каждую\"\r\n");
        terms = Context.Current.Add(new Terms(folder));
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Texts_hold_commas_quotes_and_line_breaks()
    {
        Assert.Equal("Say \"hello\", then\nwait", terms.Translate("quoted"));
        // Keys are compared exactly, with the space. Of the two misses in this test only one is
        // logged.
        Assert.Null(terms.Find("term "));
        Assert.Equal("nothing", terms.Translate("nothing"));
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void A_text_with_more_places_than_values_is_logged_and_shown_as_it_is()
    {
        // The text has places for two values and gets one, so it comes back with its braces
        // instead of throwing.
        Assert.Equal(terms.Find("price"), terms.Translate("price", 1840));
        Assert.Single(TakeErrors());
    }

    /// <summary>
    /// Case does not matter in what is asked for, and a language without a file falls back to
    /// English.
    /// </summary>
    [Theory]
    [InlineData("en", "en", "1,840 coins, 2.5 each")]
    [InlineData("RU", "ru-RU", "1\u00A0840 монет, 2,5 за каждую")]
    [InlineData("fr-FR", "en", "1,840 coins, 2.5 each")]
    public void Each_language_writes_numbers_its_own_way(string asked, string spoken, string text)
    {
        terms.Language = asked;
        Assert.Equal(spoken, terms.Language);
        Assert.Equal(text, terms.Translate("price", 1840, 2.5f));
    }

    [Fact]
    public void Labels_speak_the_new_language_at_once_and_others_are_told()
    {
        // The value is a Term and not a string, so it is translated again together with the text
        // around it.
        var label = Add().Add(new Label("", 20, Ink.Dark)).Say("done", new Term("play"));
        var plain = Add().Add(new Label("done", 20, Ink.Dark));
        Assert.Equal("Finished: Play", label.Text);
        string? told = null;
        // The handler reads the label while it is being told, so the label must have changed
        // before the event reaches it.
        terms.Changed += () => told = label.Text;
        terms.Language = "ru-RU";
        Assert.Equal("Готово: Играть", told);
        Assert.Equal("done", plain.Text);
    }
}
