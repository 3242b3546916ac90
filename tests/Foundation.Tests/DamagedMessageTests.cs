/*
 * Feeds Decode with broken messages and limits the time and memory that one may cost. Messages
 * built here get a valid checksum from Sealed, so a null answer is due to the body.
 */
namespace SparkVale.Foundation.Tests;

public sealed class DamagedMessageTests
{
    [Fact]
    public void Damaged_and_hostile_messages_are_answered_soon_and_with_little_memory()
    {
        var (seconds, memory) = Mutations.Read(count: 30_000, seed: 1);
        Assert.True(seconds < 2, $"One took {seconds} s");
        Assert.True(memory < 64 << 20, $"One took {memory} bytes");
    }

    [Fact]
    public void No_message_can_exhaust_the_stack_or_the_memory()
    {
        byte[] deep = new byte[1_000_000];
        Array.Fill(deep, (byte)0x81); // a list that holds a list that holds ...
        Assert.Null(BinMsg.Decode(Sealed(deep)));

        byte[] wide = new byte[1_000_000];
        Array.Fill(wide, (byte)0x9F); // each claims to hold 60 million values
        Assert.Null(BinMsg.Decode(Sealed(wide)));
    }

    static byte[] Sealed(byte[] body)
    {
        byte[] message = [0, 0, 0, 0, 0, 0, .. body];
        // The checksum goes behind the two bytes of hints and covers only the body, as in a
        // message that Encode makes.
        BitConverter.TryWriteBytes(message.AsSpan(2), System.IO.Hashing.Adler32.HashToUInt32(body));
        return message;
    }
}
