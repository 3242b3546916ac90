/*
 * Pins down the binary message format from both sides. Some tests compare the exact bytes that
 * BinMsg.Encode gives, others send values through Encode and Decode and ask for equal values of
 * the same type. A message starts with two bytes of hints and a four-byte checksum, so tests of
 * single forms skip six bytes and compare only the body, as spaced hex text from Hex. Prize and
 * Ribbon serve as records, which Decode makes only when their types are passed to it.
 */
using System.Globalization;
using System.Numerics;

namespace SparkVale.Foundation.Tests;

public sealed class BinMsgTests
{
    /// <summary>Saves of players depend on these bytes.</summary>
    public static TheoryData<object?, string> Forms => new()
    {
        { null, "00" },
        { 255, "07 FF" }, { 256, "08 00 01" }, { -1, "08 FF FF" }, { 32_767, "08 FF 7F" }, { 32_768, "09 00 80 00 00" },
        { -32_769, "09 FF 7F FF FF" },
        { 65_535u, "0A FF FF" }, { 65_536u, "0B 00 00 01 00" }, { (byte)80, "03 50" }, { 'A', "04 41 00" }, { 1.5f, "0E 00 00 C0 3F" },
        { "", "20" }, { "\u00e9", "41 C3 A9" }, { "\U0001F600", "42 ED A0 BD ED B8 80" },
        { new FloatColour(1, 0.5f, 1.5f, 0), "14 FF 7F 7E 00" },
        { new DateTime(1975, 1, 1, 0, 0, 0, DateTimeKind.Utc), "10 00 00 00 00" },
        { new[] { -1, 5 }, "62 09 08 FF FF 07 05" }, { new byte[] { 9, 8 }, "62 03 09 08" }, { new[] { "a", "a" }, "62 30 21 61 1C 00" },
        { new[,] { { 1, 2 } }, "61 21 07 02 09 07 01 07 02" },
        { new Quaternion(0, 0, 0, 0), "17 01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00" },
        { Array.Empty<Box>(), "60 17 00" }, { Array.Empty<Quaternion>(), "60 17 01" },
        { DayOfWeek.Friday, "00" },
    };

    /// <summary>
    /// A whole number takes the shortest form that holds it, low byte first: 255 is 07 FF, but -1
    /// needs the two signed bytes of 08 FF FF. A text that comes again is a reference: in { "a",
    /// "a" } the second is 1C 00, text number 0. The length of a text counts UTF-16 units, so the
    /// emoji has 42 for two halves of three bytes each. An enum value is written as null is.
    /// </summary>
    [Theory, MemberData(nameof(Forms))]
    public void Every_kind_has_its_bytes(object? value, string bytes) => Assert.Equal(bytes, Hex(BinMsg.Encode(value).AsSpan(6)));

    [Fact]
    public void A_message_begins_with_its_hints_and_its_checksum()
    {
        // The checksum is Adler-32 of the body, low byte first. For the body C0 the first sum is 1
        // + C0 = C1 and the second 0 + C1 = C1, which gives C1 00 C1 00.
        Assert.Equal("00 00 C1 00 C1 00 C0", Hex(BinMsg.Encode(new Table())));
        Assert.Equal("00 00 01 00 01 00 00", Hex(BinMsg.Encode(null)));
        // C1 is a table of one pair, 23 a text of three bytes, and 07 05 the number 5.
        Assert.Equal("00 00 17 02 C9 0A C1 23 61 62 63 07 05", Hex(BinMsg.Encode(new Table { ["abc"] = 5 })));
    }

    /// <summary>
    /// Up to 15 the count sits in the marker itself. The next form has three high bits in the
    /// marker and eight in a byte: 97 FE is 7 * 256 + 254 = 2046. The highest value of a form is
    /// not used for a count, so 2047 already moves on to 98 07 FF, and 262,143 to 9C in the same
    /// way.
    /// </summary>
    [Theory]
    [InlineData(15, "8F")]
    [InlineData(20, "90 14")]
    [InlineData(2_046, "97 FE")]
    [InlineData(2_047, "98 07 FF")]
    [InlineData(262_142, "9B FF FE")]
    [InlineData(262_143, "9C 03 FF FF")]
    public void Counts_take_as_few_bytes_as_they_can(int count, string bytes)
    {
        byte[] message = BinMsg.Encode(new List<object?>(new object?[count]));
        // Each null in the list takes one byte, so the message less its six first bytes and less
        // count leaves just the bytes of the count.
        Assert.Equal(bytes, Hex(message.AsSpan(6, message.Length - 6 - count)));
        Assert.Equal(count, Assert.IsType<List<object?>>(BinMsg.Decode(message)).Count);
    }

    [Fact]
    public void What_is_read_is_of_the_kind_that_was_written()
    {
        var now = new DateTime(2026, 3, 1, 12, 30, 15, DateTimeKind.Local);
        object?[] values =
        [
            true, false, (byte)200, 'x', (short)-5, (ushort)5, 0, 300, -70_000, 7u, 70_000u, long.MinValue, ulong.MaxValue, 1.25f, Math.PI, now,
            new Vector2(1, 2), new Vector3(1, 2, 3), new Vector4(1, 2, 3, 4), new ByteColour(1, 2, 3, 4), new Rectangle(new(1, 2), new(3, 4)),
            new Box(new(1, 2, 3), new(4, 5, 6)), new Quaternion(1, 2, 3, 4), "Vale", "Долина", new string('я', 300), null,
            new[] { true, false }, new byte[] { 1, 2, 3 }, new[] { 5, -5, 70_000 }, new[] { 1.5f }, new[] { new Vector3(1, 2, 3) },
            new[] { "a", null, "a" },
            new[] { new Box(Vector3.One, Vector3.One) }, new[] { Quaternion.Identity },
            new long[] { 1, 2 }, new object?[] { 1, "two", null }, new int[][] { [1], [2, 3] }, new int[2, 3, 4],
            new int[0, 1_000_000], new List<object?> { 1, "a" },
        ];
        var read = Assert.IsType<object?[]>(BinMsg.Decode(BinMsg.Encode(values)));
        for (int i = 0; i < values.Length; i++)
        {
            // The types are compared too, because Assert.Equal takes collections with equal
            // elements as equal and would let a list pass for an array.
            Assert.Equal(values[i]?.GetType(), read[i]?.GetType());
            Assert.Equal(values[i], read[i]);
        }
        // The keys 5 and "5" must stay two keys, and a long key must be found again as a long.
        var table = Assert.IsType<Table>(BinMsg.Decode(BinMsg.Encode(new Table { [5] = "five", ["5"] = 5, ["in"] = new Table { [1L] = 2 } })));
        Assert.Equal(("five", 5, 2), (table.Get<string>(5), table.Get<int>("5"), table.Get<Table>("in")!.Get<int>(1L)));
        Assert.Equal("zero", new Table { [0.0] = "zero" }.Get<string>(-0.0));
        var stack = Assert.IsType<Stack<object?>>(BinMsg.Decode(BinMsg.Encode(new Stack<object?>([1, 2, 3]))));
        // A stack is enumerated from its top. Were it pushed again in that order, it would come
        // back upside down as 1, 2, 3.
        Assert.Equal([3, 2, 1], stack);
    }

    [Fact]
    public void More_texts_than_can_be_numbered_are_read_completely()
    {
        var texts = Enumerable.Range(0, 70_000).Select(i => i.ToString(CultureInfo.InvariantCulture)).ToArray();
        // The second half repeats each text, so both those that got a number and those that came
        // too late for one are met again.
        object?[] twice = [.. texts, .. texts];
        Assert.Equal(twice, BinMsg.Decode(BinMsg.Encode(twice)));
    }

    [Fact]
    public void Records_are_made_only_of_classes_that_the_reader_allows()
    {
        var prize = new Prize { Name = "hat", Count = 3, Note = "not kept" };
        byte[] message = BinMsg.Encode(new List<object?> { prize, prize, "after" });

        var read = (List<object?>)BinMsg.Decode(message, typeof(Prize))!;
        var first = Assert.IsType<Prize>(read[0]);
        Assert.Equal(("hat", 3, null), (first.Name, first.Count, first.Note));
        // A record that stands twice in a tree is read as one object, not as two equal ones.
        Assert.Same(first, read[1]);

        // Without the type in the call both records become null, yet reading must still step over
        // their fields to reach "after".
        Assert.Equal([null, null, "after"], (List<object?>)BinMsg.Decode(message)!);
        Assert.IsType<Ribbon>(BinMsg.Decode(BinMsg.Encode(new Ribbon()), typeof(Ribbon)));
        // Friday was written as null, so an allowed enum type comes back with its default value.
        Assert.Equal([default(DayOfWeek)], (DayOfWeek[])BinMsg.Decode(BinMsg.Encode(new[] { DayOfWeek.Friday }), typeof(DayOfWeek))!);
    }

    /// <summary>
    /// Name starts as "nameless", so the reader has to set the null it reads and not skip it.
    /// </summary>
    [Fact]
    public void A_field_that_was_null_is_null_again_whatever_it_begins_with() =>
        Assert.Null(Assert.IsType<Prize>(BinMsg.Decode(BinMsg.Encode(new Prize { Name = null }), typeof(Prize))).Name);

    [Fact]
    public void A_tree_that_holds_itself_is_refused()
    {
        var table = new Table();
        // Without a check Encode would descend until the stack overflows, which .NET cannot catch.
        table["self"] = table;
        Assert.Throws<InvalidOperationException>(() => BinMsg.Encode(table));
    }

    public sealed class Prize
    {
        public string? Name = "nameless";
        public int Count;
        [System.Text.Json.Serialization.JsonIgnore] public string? Note;
    }

    public sealed class Ribbon;

    static string Hex(ReadOnlySpan<byte> bytes) => BitConverter.ToString(bytes.ToArray()).Replace('-', ' ');
}
