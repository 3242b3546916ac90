/*
 * Checks three ways in which data is kept as text. CompressData packs a text behind its length,
 * JsonHelper writes arrays of records under "Items", and Json reads any tree into a Table, whose
 * Get is strict about kinds while GetInt, GetText and GetBool convert where they can. Bad input
 * gives null from the readers, not an exception.
 */
namespace SparkVale.Foundation.Tests;

/// <summary>JSON texts, packed texts, and typed reads of tables.</summary>
public sealed class TextTests
{
    [Theory]
    [InlineData("")]
    [InlineData("Ünï Долина 😀")]
    public void A_packed_text_is_the_same_again(string text)
    {
        byte[] packed = CompressData.Zip(text);
        // The first four bytes hold the length of the text in UTF-8 bytes, not in characters; the
        // gzip stream follows.
        Assert.Equal(System.Text.Encoding.UTF8.GetByteCount(text), BitConverter.ToInt32(packed));
        Assert.Equal(text, CompressData.UnZip(packed));
        Assert.Equal([0x1F, 0x8B], packed[4..6]); // a stream begins, also for no text
    }

    [Fact]
    public void A_packed_text_that_lies_about_itself_is_none()
    {
        byte[] packed = CompressData.Zip("a text");
        // "a text" has 6 bytes. The stream stays intact and only the length before it is false:
        // negative, huge, or one too many.
        foreach (int length in (int[])[-1, int.MaxValue, 7])
        {
            BitConverter.TryWriteBytes(packed, length);
            Assert.Null(CompressData.UnZip(packed));
        }
        Assert.Null(CompressData.UnZip([1, 2]));
        // The length is plausible, but what follows is no gzip stream.
        Assert.Null(CompressData.UnZip([5, 0, 0, 0, 1, 2, 3]));
    }

    public sealed class Gift
    {
        public DayOfWeek Type;
        public string Id = "";
        public int Count;
    }

    [Fact]
    public void Records_are_texts_by_the_names_of_their_fields()
    {
        string text = JsonHelper.ToJson([new Gift { Type = DayOfWeek.Monday, Id = "Привет", Count = 3 }]);
        Assert.Equal("""{"Items":[{"Type":1,"Id":"Привет","Count":3}]}""", text);
        Assert.Equal(3, Assert.Single(JsonHelper.FromJson<Gift>(text)!).Count);
        Assert.Equal("""{"Items":[]}""", JsonHelper.ToJson(Array.Empty<string>()));
        // Whole numbers written as reals are accepted for int and enum fields. One too large for
        // an int, or one in quotes, makes the whole text unreadable, as the next checks show.
        var gift = Assert.Single(JsonHelper.FromJson<Gift>("""{"Items":[{"Type":1.0,"Count":3.0}]}""")!);
        Assert.Equal((DayOfWeek.Monday, 3), (gift.Type, gift.Count));
        Assert.Null(JsonHelper.FromJson<Gift>("""{"Items":[{"Count":3e30}]}"""));
        Assert.Null(JsonHelper.FromJson<Gift>("""{"Items":[{"Count":"3"}]}"""));
        Assert.Null(JsonHelper.FromJson<Gift>("{}"));
        Assert.Null(JsonHelper.FromJson<Gift>("not JSON"));
    }

    [Fact]
    public void Tables_are_read_by_exact_kind_or_leniently()
    {
        var table = (Table)Json.Parse("""{"whole": 7, "text": "40", "half": 1.5, "yes": true, "in": [1, {"a": null}]}""")!;
        // Get("whole", 5) gives its default because the parsed 7 is not kept as an int; GetInt
        // converts it. GetInt also reads "40" from a text and cuts 1.5 down to 1.
        Assert.Equal((5, 7, 40, 1), (table.Get("whole", 5), table.GetInt("whole"), table.GetInt("text"), table.GetInt("half")));
        // A bool does not count as a number, so GetInt falls back to 9.
        Assert.Equal(("7", 9, true), (table.GetText("whole"), table.GetInt("yes", 9), table.GetBool("yes")));
        // Without a default a value of the wrong kind throws, whereas a missing key gives the
        // default of the type.
        Assert.Throws<InvalidCastException>(() => table.Get<int>("whole"));
        Assert.Equal((0, null), (table.Get<int>("missing"), table.Get<string>("missing")));
        Assert.Equal("""{"whole":7,"text":"40","half":1.5,"yes":true,"in":[1,{"a":null}]}""", Json.Write(table));
        Assert.Null(Json.TryParse("{"));
    }
}
