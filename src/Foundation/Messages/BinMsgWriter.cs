/*
 * Turns a tree of values into one binary message. Write leaves room for a header and hands the
 * root to Add, which picks a tag by runtime type and goes through AddWithMembers for whatever
 * holds other values. Bytes are appended through Room to one growing buffer, of which index is the
 * end. Texts and records are numbered in the order of writing and shrink to that number when met
 * again, so the order of the writes is part of the format. Nothing resets this state: one instance
 * serves one Write.
 */
using System.Buffers.Binary;
using System.Collections;
using System.IO.Hashing;
using System.Numerics;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Serialization;

namespace SparkVale.Foundation;

/// <summary>Writes one message.</summary>
sealed class BinMsgWriter(int estimateSize)
{
    /// <summary>
    /// The number of a text is the count of those numbered before it, so the first has 0.
    /// </summary>
    readonly Dictionary<string, int> texts = new(128, StringComparer.Ordinal);
    /// <summary>
    /// Made at the first record. Objects are told apart by reference: two equal but separate ones
    /// are both written in full.
    /// </summary>
    Dictionary<object, int>? records;
    byte[] data = new byte[Math.Max(estimateSize, 256) + 256];
    int index = BinMsg.Header;
    int depth;

    public byte[] Write(object? value)
    {
        Add(value);
        var message = data.AsSpan(0, index);
        // The header comes last, as it depends on the finished body. Of each count, capped at
        // 65535, the high byte is kept: 700 texts give 2. The checksum covers the body alone.
        message[0] = (byte)(Math.Min(texts.Count, ushort.MaxValue) >> 8);
        message[1] = (byte)(Math.Min(records?.Count ?? 0, ushort.MaxValue) >> 8);
        BinaryPrimitives.WriteUInt32LittleEndian(message[2..], Adler32.HashToUInt32(message[BinMsg.Header..]));
        return message.ToArray();
    }

    void Add(object? value)
    {
        switch (value)
        {
            case null: AddByte(Tag.Null); break;
            case string text: AddText(text); break;
            case int number: AddInt(number); break;
            case bool yes: AddByte(yes ? Tag.True : Tag.False); break;
            case float number: AddTagged(Tag.Float, number); break;
            case double number: AddTagged(Tag.Double, number); break;
            case byte number: AddTagged(Tag.Byte, number); break;
            case char unit: AddTagged(Tag.Char, unit); break;
            case short number: AddTagged(Tag.Short, number); break;
            case ushort number: AddTagged(Tag.UShort, number); break;
            case uint number when number <= ushort.MaxValue: AddTagged(Tag.UInt16, (ushort)number); break;
            case uint number: AddTagged(Tag.UInt32, number); break;
            case long number: AddTagged(Tag.Long, number); break;
            case ulong number: AddTagged(Tag.ULong, number); break;
            case DateTime time: AddTagged(Tag.Date, Seconds(time)); break;
            case Vector2 vector: AddTagged(Tag.Vector2, vector); break;
            case Vector3 vector: AddTagged(Tag.Vector3, vector); break;
            case Vector4 vector: AddTagged(Tag.Vector4, vector); break;
            case FloatColour colour: AddTagged(Tag.FloatColour, InBytes(colour)); break;
            case ByteColour colour: AddTagged(Tag.ByteColour, colour); break;
            case Rectangle rectangle: AddTagged(Tag.Rectangle, rectangle); break;
            case Box box: AddByte(Tag.Solid); AddTagged(Tag.Box, box); break;
            case Quaternion turn: AddByte(Tag.Solid); AddTagged(Tag.Quaternion, turn); break;
            // Must stay below the value types above. An enum or a decimal ends here; a null takes
            // its place, so that the count already written for its holder still holds.
            case ValueType:
                Log.Error($"A {value.GetType().Name} has no form in a message; nothing is kept of it");
                AddByte(Tag.Null);
                break;
            default: AddWithMembers(value); break;
        }
    }

    void AddWithMembers(object value)
    {
        // Counts the holders that are open now, so it must go down again once the members are
        // written.
        if (++depth > BinMsg.Deepest) throw new InvalidOperationException("A message holds itself, or is too deep to be read again");
        switch (value)
        {
            case Table table:
                AddCount(Tag.Table, table.Count);
                foreach (var (key, entry) in table)
                {
                    Add(key);
                    Add(entry);
                }
                break;
            // Arrays are ILists too, so this case must come first.
            case Array array: AddArray(array); break;
            case IList list: AddAll(Tag.List, list); break;
            case Queue<object?> queue: AddAll(Tag.Array, queue.ToArray(), Tag.Queue); break;
            // A stack enumerates from its top. Reversed, the bottom comes first, and pushing the
            // items in the order of the message rebuilds it.
            case Stack<object?> stack: AddAll(Tag.Array, stack.Reverse().ToArray(), Tag.Stack); break;
            default: AddRecord(value); break;
        }
        depth--;
    }

    void AddAll(byte tag, IList values, byte? code = null)
    {
        AddCount(tag, values.Count);
        if (code != null) AddByte(code.Value);
        foreach (object? value in values) Add(value);
    }

    void AddText(string text)
    {
        // Empty and overlong texts get no number and are written in full each time.
        if (text.Length is > 0 and <= BinMsg.LongestNumbered)
        {
            if (texts.TryGetValue(text, out int known))
            {
                // The tag takes the upper two bits of a number below 1024: 700 becomes KnownText +
                // 2, then 188.
                if (known < 1024) AddTagged((byte)(Tag.KnownText + (known >> 8)), (byte)known);
                else AddTagged(Tag.KnownTextFar, (ushort)known);
                return;
            }
            // When the numbers have run out, new texts are written in full, while those already
            // numbered still shrink.
            if (texts.Count < BinMsg.MostNumbered) texts.Add(text, texts.Count);
        }
        if (Ascii.IsValid(text))
        {
            AddCount(Tag.Text, text.Length);
            Encoding.ASCII.GetBytes(text, Room(text.Length));
            return;
        }
        // The count is of UTF-16 units, not of the bytes that follow.
        AddCount(Tag.WideText, text.Length);
        foreach (char unit in text) // each by itself, so the halves of a pair stay two
        {
            if (unit < 0x80) AddByte((byte)unit);
            else if (unit < 0x800) AddTagged((byte)(0xC0 | unit >> 6), Tail(unit));
            else
            {
                // Three bytes of 4, 6 and 6 bits: 0x20AC becomes E2 82 AC.
                AddTagged((byte)(0xE0 | unit >> 12), Tail(unit >> 6));
                AddByte(Tail(unit));
            }
        }

        static byte Tail(int bits) => (byte)(0x80 | bits & 0x3F);
    }

    void AddInt(int number)
    {
        // The cast turns negative numbers into huge ones, so one comparison tests 0 to 255. Thus
        // 200 takes one byte after its tag, -1 takes two and 70000 takes four.
        if ((uint)number <= byte.MaxValue) AddTagged(Tag.Int8, (byte)number);
        else if (number is >= short.MinValue and <= short.MaxValue) AddTagged(Tag.Int16, (short)number);
        else AddTagged(Tag.Int32, number);
    }

    /// <summary>
    /// The count is the first dimension; the others follow a byte for the rank. An array of 2 by 3
    /// gives count 2, rank 2, length 3, the element type, then six elements with the last index
    /// running fastest.
    /// </summary>
    void AddArray(Array array)
    {
        AddCount(Tag.Array, array.GetLength(0));
        if (array.Rank > 1)
        {
            if (array.Rank > Tag.MostRanks) throw new NotSupportedException($"An array of {array.Rank} dimensions has no form in a message");
            AddByte((byte)(Tag.Ranks + array.Rank));
            for (int dimension = 1; dimension < array.Rank; dimension++) AddInt(array.GetLength(dimension));
        }
        AddType(array.GetType().GetElementType()!);
        if (array.Rank == 1 && AddPlain(array)) return;
        foreach (object? value in array) Add(value);
    }

    /// <summary>The elements of the commonest arrays stand without their tags.</summary>
    bool AddPlain(Array array)
    {
        // False means that nothing was written, and the caller adds each element by itself. Bools
        // and ints give the same bytes here as in Add, but without boxing; the cases from byte[]
        // on copy raw memory.
        switch (array)
        {
            case bool[] all: foreach (bool yes in all) AddByte(yes ? Tag.True : Tag.False); return true;
            // The runtime lets a uint[] or an array of int enums pass as int[]. Without the exact
            // test their elements would be written as ints, against the element type that stands
            // before them.
            case int[] all when array.GetType() == typeof(int[]): foreach (int number in all) AddInt(number); return true;
            case byte[] all when array.GetType() == typeof(byte[]): all.CopyTo(Room(all.Length)); return true;
            case float[] all: Copy<float>(all); return true;
            case Vector2[] all: Copy<Vector2>(all); return true;
            case Vector3[] all: Copy<Vector3>(all); return true;
            case ByteColour[] all: Copy<ByteColour>(all); return true;
            case FloatColour[] all: Copy<ByteColour>(Array.ConvertAll(all, InBytes)); return true;
            default: return false;
        }
    }

    void AddType(Type type)
    {
        // One byte for each level of nesting, the outermost first, then the innermost element
        // type.
        for (; type.IsArray; type = type.GetElementType()!) AddByte((byte)(Tag.ArrayType + type.GetArrayRank()));
        int known = Array.FindIndex(BinMsg.Elements, element => element.Type == type);
        if (known >= 0) AddByte(BinMsg.Elements[known].Code);
        else if (type == typeof(Box) || type == typeof(Quaternion)) AddTagged(Tag.Solid, type == typeof(Box) ? Tag.Box : Tag.Quaternion);
        else
        {
            AddByte(Tag.RecordType);
            AddNames(type);
        }
    }

    void AddNames(Type type)
    {
        AddText(type.Assembly.FullName!);
        AddText(type.FullName!);
    }

    void AddRecord(object value)
    {
        records ??= new(64, ReferenceEqualityComparer.Instance);
        if (records.TryGetValue(value, out int known))
        {
            AddByte(Tag.KnownRecord);
            AddInt(known);
            return;
        }
        // Properties and private fields are left out. The filter runs before the count is written,
        // so count and fields agree.
        var fields = value.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Where(field => !field.IsDefined(typeof(JsonIgnoreAttribute))).ToArray();
        AddByte(Tag.Record);
        AddNames(value.GetType());
        AddInt(fields.Length);
        foreach (var field in fields)
        {
            AddText(field.Name);
            Add(field.GetValue(value));
        }
        // Numbered after its fields, so inner records come first: if A holds B, B is 0 and A is 1.
        // A record that leads back to itself therefore finds no number and runs into the depth
        // limit.
        records.Add(value, records.Count);
    }

    /// <summary>
    /// The tag must have its low five bits free, as they tell the size of the count and hold its
    /// upper bits. The rest follows, high byte first: 5 gives tag | 5; 300 gives tag | 0x11, 0x2C;
    /// 5000 gives tag | 0x18, 0x13, 0x88.
    /// </summary>
    void AddCount(byte tag, int count)
    {
        switch (count)
        {
            case < 16: AddByte((byte)(tag | count)); break;
            case < 2_047: AddTagged((byte)(tag | 0x10 | count >> 8), (byte)count); break;
            case < 262_143: AddTagged((byte)(tag | 0x18 | count >> 16), BinaryPrimitives.ReverseEndianness((ushort)count)); break;
            case < 67_108_864:
                AddTagged((byte)(tag | 0x1C | count >> 24), (byte)(count >> 16));
                Put(BinaryPrimitives.ReverseEndianness((ushort)count));
                break;
            default: throw new NotSupportedException($"{count} values have no form in a message");
        }
    }

    /// <summary>
    /// Fractions are dropped, and times before the epoch become 0.
    /// </summary>
    static uint Seconds(DateTime time) => (uint)Math.Clamp((time.ToUniversalTime() - BinMsg.Epoch).TotalSeconds, 0, uint.MaxValue);

    static ByteColour InBytes(FloatColour colour)
    {
        return new(InByte(colour.R), InByte(colour.G), InByte(colour.B), InByte(colour.A));

        // Cut, not rounded: 0.5 gives 127.
        static byte InByte(float channel) => unchecked((byte)(int)(channel * 255));
    }

    void AddByte(byte value) => Room(1)[0] = value;

    /// <summary>
    /// The value goes out as it lies in memory, so the field order of a struct passed here is part
    /// of the format.
    /// </summary>
    void AddTagged<T>(byte tag, T value) where T : unmanaged
    {
        AddByte(tag);
        Put(value);
    }

    void Put<T>(T value) where T : unmanaged => Copy(new ReadOnlySpan<T>(in value));

    /// <summary>All machines that the game runs on have the low byte first, as the message has.</summary>
    void Copy<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        bytes.CopyTo(Room(bytes.Length));
    }

    /// <summary>
    /// Moves the end of the message at once, so the caller must fill the whole span. It must do so
    /// before the next call, which may replace the buffer.
    /// </summary>
    Span<byte> Room(int length)
    {
        // Doubling keeps copies rare; a piece larger than the whole buffer gets its own length on
        // top.
        if (index + length > data.Length) Array.Resize(ref data, Math.Max(data.Length * 2, data.Length + length));
        index += length;
        return data.AsSpan(index - length, length);
    }
}
