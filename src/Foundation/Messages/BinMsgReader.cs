/*
 * Rebuilds one tree of values from a binary message, moving a single index from front to back.
 * Read checks the checksum and then asks Get for the root; Get takes a tag byte and picks the
 * reader for it, and the containers and records call Get again for what they hold. Texts and
 * records are collected in the order they are finished, because later tags refer to them by
 * number, so even a value that is dropped must be read in full and in its turn. The index and both
 * lists are never reset, so an instance serves for one message.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace SparkVale.Foundation;

/// <summary>Reads one message. Each count and length in it is checked against the bytes that are left.</summary>
sealed class BinMsgReader(byte[] data, Type[] known)
{
    /// <summary>Far more than any save has. An empty table is one byte here and a hundred in memory.</summary>
    const int MostContainers = 1_000_000;

    /// <summary>Arrays of arrays of arrays: each kind of array is a type that stays for the whole run.</summary>
    const int MostArrayTypes = 3;

    /// <summary>A hostile message can name a million unknown types.</summary>
    const int MostLogged = 100;

    /// <summary>
    /// Boxed once and shared, so that the many small whole numbers of a message cost no memory
    /// each.
    /// </summary>
    static readonly object[] small = [.. Enumerable.Range(0, 256).Select(number => (object)number)];
    static readonly object yes = true, no = false;

    readonly List<string> texts = [];
    /// <summary>
    /// An unknown record has its place here as null, or the numbers after it would shift.
    /// </summary>
    readonly List<object?> records = [];
    int index = BinMsg.Header;
    /// <summary>
    /// The depth falls again when a container ends; the other two only grow over the whole message.
    /// </summary>
    int depth, containers, unknown;

    public object? Read()
    {
        // The sum stands in bytes 2 to 5 and covers what follows the header, so not the two hints.
        // Decode has already refused messages too short for these slices.
        if (Adler32.HashToUInt32(data.AsSpan(BinMsg.Header)) != BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(2))) throw Damaged();
        return Get();
    }

    object? Get()
    {
        byte tag = GetByte();
        // The top three bits are the kind and the low five begin the count: 0x83 is a list (0x80)
        // of 3. Tags below 32 are left for the switch, whose last range therefore means 28 to 31:
        // tag 29 and then byte 5 call text 1 * 256 + 5 = 261.
        if (tag >= Tag.Text) return GetCounted(tag & 0xE0, GetCount(tag));
        return tag switch
        {
            Tag.True => yes,
            Tag.False => no,
            Tag.Byte => GetByte(),
            Tag.Char => Take<char>(),
            Tag.Short => Take<short>(),
            Tag.UShort => Take<ushort>(),
            Tag.Int8 => small[GetByte()],
            Tag.Int16 or Tag.Int32 => GetInt(tag),
            Tag.UInt16 => (uint)Take<ushort>(),
            Tag.UInt32 => Take<uint>(),
            Tag.Long => Take<long>(),
            Tag.ULong => Take<ulong>(),
            Tag.Float => Take<float>(),
            Tag.Double => Take<double>(),
            Tag.Date => BinMsg.Epoch.AddSeconds(Take<uint>()).ToLocalTime(),
            Tag.Vector2 => Take<Vector2>(),
            Tag.Vector3 => Take<Vector3>(),
            Tag.Vector4 => Take<Vector4>(),
            Tag.FloatColour => InParts(Take<ByteColour>()),
            Tag.ByteColour => Take<ByteColour>(),
            Tag.Rectangle => Take<Rectangle>(),
            Tag.Solid => GetByte() switch
            {
                Tag.Box => Take<Box>(),
                Tag.Quaternion => Take<Quaternion>(),
                _ => null,
            },
            Tag.KnownRecord => Known(records, GetInt(GetByte()), data[1]),
            Tag.Record => GetRecord(),
            Tag.KnownTextFar => Known(texts, Take<ushort>(), data[0]),
            >= Tag.KnownText => Known(texts, (tag - Tag.KnownText) << 8 | GetByte(), data[0]),
            _ => null,
        };
    }

    object? GetCounted(int kind, int count)
    {
        if (kind == Tag.Text) return Numbered(Encoding.ASCII.GetString(Take(count)));
        if (kind == Tag.WideText) return Numbered(GetWideText(count));
        // Texts have returned by now, as they cannot nest. No finally is needed for the depth: a
        // throw ends the whole reading.
        Enter();
        object? value = kind switch
        {
            Tag.Array => GetArray(count),
            Tag.List => GetAll(count),
            Tag.Table => GetTable(count),
            _ => null,
        };
        depth--;
        return value;
    }

    void Enter()
    {
        if (++depth > BinMsg.Deepest || ++containers > MostContainers) throw Damaged();
    }

    Table GetTable(int count)
    {
        var table = new Table(AtFirst(count));
        for (int i = 0; i < count; i++)
        {
            // A key must be read before its value, and a null cannot be one.
            object key = Get() ?? throw Damaged();
            table[key] = Get();
        }
        return table;
    }

    List<object?> GetAll(int count)
    {
        // The count may claim millions, but each value takes at least one byte, so a false count
        // runs out of data before the list grows far.
        var list = new List<object?>(AtFirst(count));
        for (int i = 0; i < count; i++) list.Add(Get());
        return list;
    }

    /// <summary>Room for so many values before they have been seen: more comes with the values themselves.</summary>
    static int AtFirst(int count) => Math.Min(count, 64);

    object? GetArray(int count)
    {
        byte code = GetByte();
        switch (code)
        {
            case Tag.True: return Array.ConvertAll(Take(count).ToArray(), value => value == Tag.True);
            case Tag.Byte: return Take(count).ToArray();
            // Each number has its own tag and width here, unlike the kinds below that are copied
            // as one block.
            case Tag.Int32: return GetInts(count);
            case Tag.Float: return TakeAll<float>(count);
            case Tag.Vector2: return TakeAll<Vector2>(count);
            case Tag.Vector3: return TakeAll<Vector3>(count);
            case Tag.FloatColour: return Array.ConvertAll(TakeAll<ByteColour>(count), InParts);
            case Tag.ByteColour: return TakeAll<ByteColour>(count);
            // Codes 33 to 35 stand for 2 to 4 dimensions, and the count is the length of the
            // first.
            case > Tag.Ranks + 1 and <= Tag.Ranks + Tag.MostRanks: return GetRectangular(count, code - Tag.Ranks);
            case Tag.Queue: return new Queue<object?>(GetAll(count));
            // Values are pushed as they were read, so the last one ends on top.
            case Tag.Stack: return new Stack<object?>(GetAll(count));
            case > Tag.Ranks + Tag.MostRanks and < Tag.TextType: return null;
            default: return Filled(GetElement(code), [count]);
        }
    }

    int[] GetInts(int count)
    {
        // Checked before the array is made, since each number needs at least its tag byte.
        if (count > data.Length - index) throw Damaged();
        int[] numbers = new int[count];
        for (int i = 0; i < count; i++)
            if (GetByte() is var tag and >= Tag.Int8 and <= Tag.Int32) numbers[i] = GetInt(tag);
        return numbers;
    }

    Array GetRectangular(int first, int ranks)
    {
        int[] lengths = new int[ranks];
        // A long, so that the product cannot overflow before it is compared. For 2 by 3 by 4 it
        // goes 2, 6, 24, and a product beyond the message's length cannot be genuine, as each
        // value takes a byte.
        long all = lengths[0] = first;
        for (int rank = 1; rank < ranks; rank++)
        {
            int length = lengths[rank] = GetInt(GetByte());
            if (length < 0 || length > Array.MaxLength || (all *= length) > data.Length) throw Damaged();
        }
        return Filled(GetElement(GetByte()), lengths);
    }

    Array Filled(Type element, int[] lengths)
    {
        // The values are read before the array is made, so a false length fails for want of bytes
        // first.
        var values = GetAll(lengths.Aggregate((all, length) => all * length));
        var array = Array.CreateInstance(element, lengths);
        int[] place = new int[lengths.Length];
        foreach (object? value in values)
        {
            // A null passes and leaves the element at its default.
            if (value != null && !element.IsInstanceOfType(value)) throw Damaged();
            array.SetValue(value, place);
            // Counts up like an odometer, the last dimension fastest: in a 2 by 3 array, 0,2 is
            // followed by 1,0. The first dimension is not wrapped.
            for (int rank = lengths.Length - 1; ++place[rank] == lengths[rank] && rank > 0; rank--) place[rank] = 0;
        }
        return array;
    }

    /// <summary>The kind of an array's elements. A record that is not known is null, and so fits anywhere.</summary>
    Type GetElement(byte code)
    {
        int levels = 0;
        // Prefixes come outermost first, so the type is built from the last one back: 57, 56, 9
        // gives a two-dimensional array of int[]. One dimension needs MakeArrayType without a
        // number, as MakeArrayType(1) makes a different type.
        Span<int> ranks = stackalloc int[MostArrayTypes];
        for (; code is > Tag.ArrayType and <= Tag.ArrayType + Tag.MostRanks; code = GetByte())
        {
            if (levels == MostArrayTypes) throw Damaged();
            ranks[levels++] = code - Tag.ArrayType;
        }
        var type = code switch
        {
            Tag.RecordType => GetRecordType() ?? typeof(object),
            Tag.Solid => GetByte() switch { Tag.Box => typeof(Box), Tag.Quaternion => typeof(Quaternion), _ => throw Damaged() },
            _ => Array.Find(BinMsg.Elements, element => element.Code == code).Type ?? throw Damaged(),
        };
        while (levels > 0) type = ranks[--levels] is var rank and > 1 ? type.MakeArrayType(rank) : type.MakeArrayType();
        return type;
    }

    Type? GetRecordType()
    {
        Get(); // the assembly: not needed, as only known classes are made
        string? name = Get() as string;
        // Only the given classes are searched, so a name in a message cannot load a type.
        var found = Array.Find(known, type => type.FullName == name);
        if (found == null && ++unknown <= MostLogged) Log.Error("Tried to load an unknown type " + name);
        return found;
    }

    /// <summary>What a record holds beyond its class's fields, or of another kind, is left out. One of an unknown class is null.</summary>
    object? GetRecord()
    {
        Enter();
        var type = GetRecordType();
        object? record = type == null ? null : Activator.CreateInstance(type);
        int count = GetInt(GetByte());
        for (int i = 0; i < count; i++)
        {
            // Name and value are both read even when no field takes them, to keep the index and
            // the numbering right.
            string? name = Get() as string;
            object? value = Get();
            if (name != null && type?.GetField(name) is { IsStatic: false } field && Fits(value, field.FieldType)) field.SetValue(record, value);
        }
        // Added after its fields, so records inside it have lower numbers.
        records.Add(record);
        depth--;
        return record;
    }

    /// <summary>A null fits only where one can stand: in other places it is a value that had no form.</summary>
    static bool Fits(object? value, Type type) =>
        value == null ? !type.IsValueType || Nullable.GetUnderlyingType(type) != null : type.IsInstanceOfType(value);

    string Numbered(string text)
    {
        // Empty and long texts get no number; counting them would shift all later references.
        if (text.Length is > 0 and <= BinMsg.LongestNumbered && texts.Count < BinMsg.MostNumbered) texts.Add(text);
        return text;
    }

    string GetWideText(int count)
    {
        if (count > data.Length - index) throw Damaged();
        return string.Create(count, this, static (units, reader) =>
        {
            foreach (ref char unit in units)
            {
                int lead = reader.GetByte();
                // Each UTF-16 unit is coded by itself in one to three bytes: C3 A9 gives 3 * 64 +
                // 41 = 233. With three, the cast to char drops the lead's upper bits: E2 82 AC
                // gives 0x20AC.
                unit = lead switch
                {
                    < 0x80 => (char)lead,
                    < 0xE0 => (char)((lead & 0x3F) << 6 | reader.Tail()),
                    _ => (char)(lead << 12 | reader.Tail() << 6 | reader.Tail()),
                };
            }
        });
    }

    int Tail() => GetByte() & 0x3F;

    /// <summary>
    /// One byte is unsigned, 0 to 255; two bytes are signed.
    /// </summary>
    int GetInt(byte tag) => tag switch
    {
        Tag.Int8 => GetByte(),
        Tag.Int16 => Take<short>(),
        _ => Take<int>(),
    };

    /// <summary>
    /// Below 16 the bits are the count itself; otherwise they hold its top bits and one, two or
    /// three bytes follow, for up to 2,047, 262,143 or 67,108,863. Tag 0x91 and then 44 is a list
    /// of 256 + 44 = 300.
    /// </summary>
    int GetCount(byte tag) => (tag & 0x1F) switch
    {
        var count and < 0x10 => count,
        var high and < 0x18 => (high & 7) << 8 | GetByte(),
        var high and < 0x1C => (high & 3) << 16 | GetByte() << 8 | GetByte(),
        var high => (high & 3) << 24 | GetByte() << 16 | GetByte() << 8 | GetByte(),
    };

    /// <param name="hint">How many there are in the whole message, in steps of 256. One that is still to come is null.</param>
    static T? Known<T>(List<T> seen, int number, byte hint) =>
        (uint)number < (uint)seen.Count ? seen[number] : (uint)number < (hint + 1u) * 256 ? default : throw Damaged();

    static FloatColour InParts(ByteColour colour) => new(colour.R / 255f, colour.G / 255f, colour.B / 255f, colour.A / 255f);

    byte GetByte() => index < data.Length ? data[index++] : throw Damaged();

    T Take<T>() where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>()));

    T[] TakeAll<T>(int count) where T : unmanaged => MemoryMarshal.Cast<byte, T>(Take((long)count * Unsafe.SizeOf<T>())).ToArray();

    ReadOnlySpan<byte> Take(long length)
    {
        // Compared with what is left, not added to the index, so a large length cannot overflow.
        if (length > data.Length - index) throw Damaged();
        index += (int)length;
        return data.AsSpan(index - (int)length, (int)length);
    }

    /// <summary>
    /// Decode catches only this type, so every check on the data must throw it.
    /// </summary>
    static InvalidDataException Damaged() => new("A damaged message");
}
