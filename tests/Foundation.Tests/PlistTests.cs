/*
 * Checks the binary property list format: exact bytes of small files, round trips of whole trees,
 * and what is refused. Plist is used in two ways here. The static Encode and Decode turn a whole
 * tree into bytes and back, while an instance keeps a file open and looks up single values through
 * the dictionaries and arrays it hands out, with -1 standing for the root.
 */
namespace SparkVale.Foundation.Tests;

public sealed class PlistTests
{
    [Fact]
    public void An_empty_table_is_a_header_a_marker_and_a_trailer()
    {
        byte[] file = Plist.Encode(new Table());
        // After the header come D0 for the empty table at offset 8 and an offset table of one
        // byte, 8. The trailer of 32 bytes gives one byte per offset and per reference, one
        // object, root 0, and 9 as the place of the offset table.
        byte[] expected = [.. "bplist00"u8, 0xD0, 8, 0, 0, 0, 0, 0, 0, 1, 1, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 9];
        Assert.Equal(expected, file);
    }

    /// <summary>
    /// Numbers are written high byte first: 300 is 01 2C. A negative number takes four bytes even
    /// when it is small, a float is widened to a double, and a text outside ASCII is UTF-16.
    /// </summary>
    [Theory]
    [InlineData(-1, new byte[] { 0x12, 0xFF, 0xFF, 0xFF, 0xFF })]
    [InlineData(300, new byte[] { 0x11, 0x01, 0x2C })]
    [InlineData(1.5f, new byte[] { 0x23, 0x3F, 0xF8, 0, 0, 0, 0, 0, 0 })]
    [InlineData("é", new byte[] { 0x61, 0, 0xE9 })]
    public void Values_have_their_markers(object value, byte[] bytes) => Assert.Equal(bytes, Plist.Encode(value).AsSpan(8, bytes.Length));

    [Fact]
    public void Of_a_long_whole_number_the_low_bytes_are_read()
    {
        // The marker 15 means 2^5 = 32 bytes: 27 zeros, a 1 and the last four. Only those four
        // count and give -2; with the 1 before them it would be 8,589,934,590.
        byte[] number = [0x15, .. new byte[27], 1, 0xFF, 0xFF, 0xFF, 0xFE];
        // The number fills bytes 8 to 40, so the offset table with its single entry, 8, lies at
        // 41.
        byte[] file = [.. "bplist00"u8, .. number, 8, .. new byte[6], 1, 1, .. new byte[7], 1, .. new byte[15], 41];
        Assert.Equal(-2, Plist.Decode(file));
    }

    [Fact]
    public void A_tree_is_read_as_it_was_written_less_its_nulls()
    {
        var noon = new DateTime(2026, 5, 1, 12, 0, 0, DateTimeKind.Local);
        // With 300 numbers the tree has more objects than one byte can refer to, and more elements
        // than fit in the marker of an array.
        var many = new List<object?>(Enumerable.Range(0, 300).Cast<object?>());
        var tree = new Table
        {
            ["none"] = null,
            ["date"] = noon.AddMilliseconds(300),
            ["far"] = new DateTime(4001, 1, 1, 0, 0, 0, DateTimeKind.Local),
            ["real"] = 0.1,
            ["data"] = new byte[] { 1, 2 },
            ["yes"] = true,
            ["many"] = many,
            ["in"] = new Table { ["date"] = "a lone half \ud83d of a pair" },
        };
        byte[] file = Plist.Encode(tree);

        var read = Assert.IsType<Table>(Plist.Decode(file));
        Assert.False(read.Has("none"));
        // The date was written 300 ms after noon and is read as noon: fractions of a second are
        // lost.
        Assert.Equal((noon, 0.1, true), (read.Get<DateTime>("date"), read.Get<double>("real"), read.Get<bool>("yes")));
        Assert.Equal(tree["far"], read["far"]);
        Assert.Equal(new byte[] { 1, 2 }, read.Get<byte[]>("data"));
        Assert.Equal(many, read.Get<List<object?>>("many"));
        Assert.Equal(tree.Get<Table>("in")!["date"], read.Get<Table>("in")!["date"]);

        var list = new Plist(file);
        var dict = list.GetDict(-1)!;
        // A number can be asked for in either kind, and GetInt cuts 0.1 down to 0.
        Assert.Equal((0.1, 0, true, 2),
            (list.GetNumber("real", dict), list.GetInt("real", dict), list.GetBool("yes", dict), list.GetData("data", dict)!.Length));
        Assert.Equal(299, list.GetInt(list.GetArray("many", dict)![299]));
        Assert.Null(list.GetHashtable("missing", dict));
        // Asking for a value of another kind gives null and does not throw.
        Assert.Equal((noon, null), (list.GetDate("date", dict), list.GetString("date", dict)));
        Assert.Equal(list.GetHashtable("in", dict)!["date"], list.GetString("date", list.GetDict("in", dict)!));
    }

    [Fact]
    public void A_large_file_can_be_read_again_and_again()
    {
        var list = new Plist(Plist.Encode(new List<object?> { new byte[5_000_000] }));
        // All three reads use the same instance, so nothing that one read uses up may be missing
        // for the next.
        for (int i = 0; i < 3; i++) Assert.Equal(5_000_000, list.GetData(list.GetArray(-1)![0])!.Length);
    }

    [Fact]
    public void What_has_no_form_is_refused_and_so_is_a_damaged_file()
    {
        // An int has a form here, but a long is refused even when its value would fit into an int.
        Assert.Throws<NotSupportedException>(() => Plist.Encode(5L));
        var list = new List<object?>();
        list.Add(list);
        Assert.Throws<InvalidOperationException>(() => Plist.Encode(list));
        // The trailer is found from the end of the file, so one lost byte shifts all its fields.
        Assert.Throws<InvalidDataException>(() => Plist.Decode(Plist.Encode(true)[..^1]));
    }
}
