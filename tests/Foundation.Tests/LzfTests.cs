/*
 * Checks LZF packing against fixed packed bytes, and the profile texts that ProfileText reads and
 * writes. Bytes from elsewhere and from Lzf.Compress go through the same Decompress, which returns
 * the length it wrote, or 0 for input it cannot unpack.
 */
using System.Text;

namespace SparkVale.Foundation.Tests;

/// <summary>The packed bytes here were made by liblzf; "bench lzf" asks the library itself.</summary>
public sealed class LzfTests
{
    /// <summary>
    /// In the first case 03 announces four plain bytes, "abca". Then 80 02 copies six bytes from
    /// three back, which overlaps what it is just writing, and 01 announces the last two, "bc".
    /// </summary>
    [Theory]
    [InlineData("03616263618002016263", "abcabcabcabc", 0, "")]
    [InlineData("0a537061726b2056616c6500e0ff00e01a000053a135016c65", "Spark Vale", 300, "Spark Vale")]
    [InlineData("", "", 0, "")]
    public void What_is_packed_here_or_elsewhere_is_the_same_again(string packed, string head, int zeros, string tail)
    {
        byte[] plain = Encoding.ASCII.GetBytes(head + new string('\0', zeros) + tail);
        foreach (byte[] bytes in (byte[][])[Convert.FromHexString(packed), Lzf.Compress(plain)])
        {
            byte[] room = new byte[plain.Length];
            Assert.Equal(plain.Length, Lzf.Decompress(bytes, room));
            Assert.Equal(plain, room);
            // Two hex digits make a byte, so packing here may be at most two bytes longer than the
            // given form.
            Assert.True(bytes.Length <= packed.Length / 2 + 2);
        }
    }

    /// <summary>
    /// In turn: six plain bytes are announced and one follows; the distance is missing; it reaches
    /// six back after one byte; the long length is missing; 264 bytes are to go into a room of 20.
    /// </summary>
    [Theory]
    [InlineData("0561"), InlineData("006120"), InlineData("00612005"), InlineData("0061e0"), InlineData("0061e0ff00")]
    public void Input_that_is_cut_reaches_back_too_far_or_overflows_gives_nothing(string packed) =>
        Assert.Equal(0, Lzf.Decompress(Convert.FromHexString(packed), new byte[20]));

    [Fact]
    public void A_profile_text_is_read_also_with_spaces_for_its_plus_signs_and_a_damaged_one_is_none()
    {
        var known = ProfileText.Read("HwAAMwuRw8MlbGV2ZWwHDCRuYW1lI0FkYSxlbnRlcmVkAF9AEAEcAicAAA==")!;
        Assert.Equal((12, "Ada", "Ada"), (known.Get("level", 0), known["name"], known["entered_name"]));

        byte[] noise = [.. Enumerable.Range(0, 70_000).Select(i => (byte)(i * i / 7))];
        string text = ProfileText.Write(new() { ["noise"] = noise });
        // Makes sure that the replacement in the next step has something to replace.
        Assert.Contains('+', text);
        Assert.Equal(noise, ProfileText.Read(text.Replace('+', ' '))!["noise"]);
        foreach (string? damaged in (string?[])[null, "", "AA==", "not Base64!", text[4..], "AGH///8="]) Assert.Null(ProfileText.Read(damaged));
    }
}
