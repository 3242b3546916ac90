/*
 * Checks how text is broken into lines, shrunk to its box, read for marks and measured. Most tests
 * build a TextLayout from a text and a style and ask for the middle of characters; two characters
 * share a line when their Y is equal. Indices count in Shown, the text without its marks, and not
 * in what was passed in. The last test covers the Label, which keeps its layout until something
 * changes.
 */
using System.Numerics;

namespace SparkVale.Engine.Tests.Text;

public sealed class TextLayoutTests : SceneTest
{
    const string Long = "Bertram has lost his glasses again, and they are on his nose. Nobody in the whole town wants to tell him.";

    static readonly TextStyle reading = new(20, Ink.Dark);

    /// <summary>
    /// At 300 wide the text fits into nine lines at full size. With three lines, or one line of
    /// 700, it has to become smaller.
    /// </summary>
    [Theory]
    [InlineData(300, 9, false)]
    [InlineData(300, 3, true)]
    [InlineData(700, 1, true)]
    public void Text_finds_room_in_its_box(float width, int most, bool isSmaller)
    {
        using var layout = new TextLayout(Long, reading with { Width = width, Lines = most });
        Assert.InRange(layout.LineCount, 1, most);
        Assert.InRange(layout.Size.Width, width / 2, width);
        // The height of one line tells the size of the letters: below 26 they are smaller than the
        // 20 that was asked for.
        Assert.Equal(isSmaller, layout.Size.Height / layout.LineCount < 26);
    }

    [Fact]
    public void No_word_stays_alone_and_short_ones_stay_with_the_next()
    {
        using var layout = new TextLayout("Соня ушла в лес — и там она нашла всё то, что потеряла", reading with { Width = 300, Lines = 9 });
        int line = layout.Shown.IndexOf("лес", StringComparison.Ordinal);
        Assert.Equal(layout.Middle(line).Y, layout.Middle(line - 2).Y); // "в лес"
        Assert.Equal(layout.Middle(line).Y, layout.Middle(line + 4).Y); // "лес —"
        // The text must really have wrapped, or the two checks above would hold for any layout.
        Assert.NotEqual(layout.Middle(0).Y, layout.Middle(layout.Shown.Length - 1).Y);
    }

    [Theory]
    [InlineData("Экспонат №", " 15: дырка")]
    [InlineData("Новая появится через 25", " минут, не раньше")]
    [InlineData("Обязательно", " ли часам бить так громко")]
    public void A_number_stays_with_its_sign_and_with_what_it_counts_and_a_particle_with_its_word(string before, string after)
    {
        // Trying many widths moves the natural break along the text, so that for some of them it
        // would fall right into the pair.
        for (int width = 120; width < 400; width += 10)
        {
            using var layout = new TextLayout(before + after, reading with { Width = width, Lines = 9 });
            // The character at before.Length is the space itself; the two compared are its
            // neighbours.
            Assert.Equal(layout.Middle(before.Length - 1).Y, layout.Middle(before.Length + 1).Y);
        }
    }

    [Fact]
    public void Characters_are_where_they_are_shown()
    {
        using var layout = new TextLayout("Tap [<sprite=icon/key> <b>here</b>]\nor",
            reading with { IsRich = true, Align = SKTextAlign.Left, From = Edge.Top });
        // The picture takes up one character, U+FFFC, at index 5. The first line thus runs from 0
        // to 11, the line break is 12 and the "o" is 13.
        Assert.Equal("Tap [\uFFFC here]\nor", layout.Shown);
        var places = Enumerable.Range(0, 12).Select(layout.Middle).ToArray();
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.True(pair.First.X < pair.Second.X && pair.First.Y == pair.Second.Y));
        Assert.Equal(places[5], Assert.Single(layout.Pictures).Middle);
        Assert.InRange(Vector2.Distance(layout.Middle(13), new(6, 39)), 0, 1); // the "o" begins the second line
    }

    [Fact]
    public void A_word_reaches_from_its_first_letter_to_the_end_of_its_last()
    {
        using var layout = new TextLayout("the key", reading with { Align = SKTextAlign.Left });
        // From the "e" at 2 the search skips the space and finds the "k" at 4. From the last
        // letter there is no next one, and its own index comes back.
        Assert.Equal(4, layout.FindNextCharIndex(2));
        Assert.Equal(6, layout.FindNextCharIndex(6));
        Assert.Equal(default, layout.GetLetterPosition(3));
        // The end index 6 is included: the left edge of the "k" plus the width up to the "y" gives
        // the full width.
        Assert.Equal(layout.Size.Width, layout.GetLetterPosition(4).X + layout.GetWordSize(4, 6), 0.01f);
    }

    /// <summary>
    /// Marks may close in another order than they were opened. A mark with an unknown name, an
    /// unreadable value or nothing to close stays in the text as it was typed.
    /// </summary>
    [Theory]
    [InlineData("<color=white><size=30><material=x><b>key</color></size></material></b>", "key")]
    [InlineData("3 < 5 and <unknown> and </b>", "3 < 5 and <unknown> and </b>")]
    [InlineData("<color=nocolour>a <size=big>", "<color=nocolour>a <size=big>")]
    public void What_is_no_mark_is_shown(string text, string shown) => Assert.Equal(shown, Markup.Read(text).Shown);

    [Fact]
    public void A_label_is_laid_out_only_when_it_changes()
    {
        int count = 7;
        // The function is asked again and again, so it is the contents of its text that decide
        // about a new layout.
        var label = Add().Add(new Label(() => $"{count}", 20, Ink.Dark));
        var first = label.Layout;
        Advance(0.1f);
        Assert.Same(first, label.Layout);
        count = 8;
        // No frame has passed since the change, so reading Layout must itself ask the function.
        Assert.Equal("8", label.Layout.Shown);
        label.Size = 40;
        // At size 40 half the width equals that of the digit at 20, which shows that a new size
        // also makes a new layout.
        Assert.InRange(label.Layout.Size.Width / 2, 10, 14);
        label.Text = "";
        Assert.Equal(0, new Label("", 20, Ink.Dark).Layout.Size.Width);
    }
}
