using System.Numerics;

namespace SparkVale.Foundation;

/// <summary>
/// Turns a tree of values into a few bytes and back: tables, lists, arrays, texts and numbers, each in its own kind. Six bytes
/// go before the value: two hints of size and a checksum.
/// </summary>
public static class BinMsg
{
    internal const int Header = 6;

    /// <summary>Deeper trees are neither written nor read: a damaged message must not exhaust the stack.</summary>
    internal const int Deepest = 64;

    /// <summary>Strings of up to so many characters are written once and then called by their number.</summary>
    internal const int LongestNumbered = 255;
    internal const int MostNumbered = 65_536;

    /// <summary>What a typed array may hold, by the code that names it. The first code of a type is the one written.</summary>
    internal static readonly (byte Code, Type Type)[] Elements =
    [
        (Tag.Null, typeof(object)), (Tag.True, typeof(bool)), (Tag.Byte, typeof(byte)), (Tag.Char, typeof(char)),
        (Tag.Short, typeof(short)), (Tag.UShort, typeof(ushort)), (Tag.Int32, typeof(int)), (Tag.Int8, typeof(int)), (Tag.Int16, typeof(int)),
        (Tag.UInt32, typeof(uint)), (Tag.UInt16, typeof(uint)), (Tag.Long, typeof(long)), (Tag.ULong, typeof(ulong)),
        (Tag.Float, typeof(float)), (Tag.Double, typeof(double)), (Tag.Date, typeof(DateTime)),
        (Tag.Vector2, typeof(Vector2)), (Tag.Vector3, typeof(Vector3)), (Tag.Vector4, typeof(Vector4)),
        (Tag.FloatColour, typeof(FloatColour)), (Tag.ByteColour, typeof(ByteColour)), (Tag.Rectangle, typeof(Rectangle)),
        (Tag.TextType, typeof(string)), (Tag.TableType, typeof(Table)), (Tag.ListType, typeof(List<object?>)),
        (Tag.QueueType, typeof(Queue<object?>)), (Tag.StackType, typeof(Stack<object?>)),
    ];

    internal static readonly DateTime Epoch = new(1980, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <param name="estimateSize">About how long the message will be.</param>
    public static byte[] Encode(object? value, int estimateSize = 6144) => new BinMsgWriter(estimateSize).Write(value);

    /// <summary>The value, or null when the message is damaged.</summary>
    /// <param name="records">The classes of which a message may make objects: whoever sends it has no say in that.</param>
    public static object? Decode(byte[]? message, params Type[] records)
    {
        if (message == null || message.Length <= Header) return null;
        try { return new BinMsgReader(message, records).Read(); }
        catch (InvalidDataException) { return null; }
    }
}

/// <summary>The first byte of every value. From <see cref="Text"/> on, its low five bits begin a count.</summary>
static class Tag
{
    public const byte Null = 0, True = 1, False = 2, Byte = 3, Char = 4, Short = 5, UShort = 6, Int8 = 7, Int16 = 8, Int32 = 9,
        UInt16 = 10, UInt32 = 11, Long = 12, ULong = 13, Float = 14, Double = 15, Date = 16,
        Vector2 = 17, Vector3 = 18, Vector4 = 19, FloatColour = 20, ByteColour = 21,
        Rectangle = 22, Solid = 23, KnownRecord = 24, Record = 25, KnownTextFar = 27, KnownText = 28,
        Text = 32, WideText = 64, Array = 96, List = 128, Table = 192;

    // After Solid
    public const byte Box = 0, Quaternion = 1;

    // After Array, beside the codes of the elements
    public const byte RecordType = 31, Ranks = 31, Queue = 39, Stack = 40, ArrayType = 55;
    public const byte TextType = 48, TableType = 49, ListType = 52, QueueType = 60, StackType = 61;

    /// <summary>Rectangular arrays have at most so many dimensions.</summary>
    public const int MostRanks = 4;
}
