using System.Buffers.Binary;
using System.Text;

namespace SparkVale.Foundation;

/// <summary>
/// Binary property lists, which other tools read too: a file of numbered objects, of which a table or list names its members.
/// Read as a whole, or object by object.
/// </summary>
public sealed class Plist
{
    internal const int TrailerLength = 32;
    internal static ReadOnlySpan<byte> Header => "bplist00"u8;
    internal static readonly DateTime Epoch = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>A file can name one list again and again: a reading makes at most so many values more than it has bytes.</summary>
    const int MostRepeatedValues = 4_000_000;

    readonly byte[] data;
    readonly int offsetSize, referenceSize, count, root, offsets;

    // What has been read, by its place in the file.
    readonly Dictionary<int, string> strings = [];
    readonly Dictionary<int, byte[]> blocks = [];

    long values;
    int depth;

    /// <summary>The entry of a table: its key, and the number of its value's object.</summary>
    public readonly record struct KeyValue(string Key, int Value);

    /// <exception cref="InvalidDataException">This is no property list.</exception>
    public Plist(byte[] file)
    {
        data = file;
        int trailer = file.Length - TrailerLength;
        if (trailer < 0) throw Damaged();
        (offsetSize, referenceSize) = (file[trailer + 6], file[trailer + 7]);
        (count, root, offsets) = ((int)Number(trailer + 12, 4), (int)Number(trailer + 20, 4), (int)Number(trailer + 28, 4));
        if (offsetSize is 0 or > 4 || referenceSize is 0 or > 4) throw Damaged();
    }

    public static byte[] Encode(object? value) => new PlistWriter().Write(value);

    /// <summary>The whole tree, or null when the file is damaged.</summary>
    public static object? Decode(byte[] file)
    {
        try { return new Plist(file).Decode(); }
        catch (InvalidDataException) { return null; }
    }

    public object? Decode() => Read(root);

    /// <summary>The table with all that it holds, or null when this is none. Below 0 stands for the outermost object.</summary>
    public Table? GetHashtable(int number) => GetDict(number) is null ? null : (Table?)Read(Or(number));

    /// <summary>The keys of a table; nothing below them is read. Null when this is none.</summary>
    public KeyValue[]? GetDict(int number)
    {
        if (Members(Or(number), kind: 0xD0, each: 2) is not { } members) return null;
        int half = members.Length / 2;
        var entries = new KeyValue[half];
        for (int i = 0; i < half; i++) entries[i] = new(GetString(members[i]) ?? throw Damaged(), members[half + i]);
        return entries;
    }

    /// <summary>The numbers of a list's items, or null when this is none.</summary>
    public int[]? GetArray(int number) => Members(Or(number), kind: 0xA0, each: 1);

    public string? GetString(int number)
    {
        int marker = Offset(number), at = marker, kind = data[at] & 0xF0;
        if (kind is not (0x50 or 0x60)) return null;
        if (strings.TryGetValue(marker, out string? known)) return known;
        int length = Length(ref at, size: kind == 0x50 ? 1 : 2);
        Expect(length);
        return strings[marker] = kind == 0x50 ? Encoding.ASCII.GetString(data, at, length)
            : string.Create(length, (data, at), static (units, from) =>
            {
                for (int i = 0; i < units.Length; i++) units[i] = (char)BinaryPrimitives.ReadUInt16BigEndian(from.data.AsSpan(from.at + 2 * i));
            });
    }

    /// <summary>A real number is cut to a whole one; anything else is 0.</summary>
    public int GetInt(int number) => Read(number) switch { int whole => whole, double real => (int)real, _ => 0 };

    public double GetNumber(int number) => Read(number) switch { int whole => whole, double real => real, _ => 0 };
    public bool GetBool(int number) => Read(number) is true;
    public DateTime GetDate(int number) => Read(number) is DateTime date ? date : default;
    public byte[]? GetData(int number) => Read(number) as byte[];

    public Table? GetHashtable(string key, KeyValue[] dict) => Find(key, dict, GetHashtable);
    public KeyValue[]? GetDict(string key, KeyValue[] dict) => Find(key, dict, GetDict);
    public int[]? GetArray(string key, KeyValue[] dict) => Find(key, dict, GetArray);
    public string? GetString(string key, KeyValue[] dict) => Find(key, dict, GetString);
    public int GetInt(string key, KeyValue[] dict) => Find(key, dict, GetInt);
    public double GetNumber(string key, KeyValue[] dict) => Find(key, dict, GetNumber);
    public bool GetBool(string key, KeyValue[] dict) => Find(key, dict, GetBool);
    public DateTime GetDate(string key, KeyValue[] dict) => Find(key, dict, GetDate);
    public byte[]? GetData(string key, KeyValue[] dict) => Find(key, dict, GetData);

    static T? Find<T>(string key, KeyValue[] dict, Func<int, T?> get) =>
        Array.FindIndex(dict, entry => entry.Key == key) is >= 0 and var place ? get(dict[place].Value) : default;

    int Or(int number) => number < 0 ? root : number;

    /// <summary>One reading: what earlier ones have made, or how they ended, does not count.</summary>
    object? Read(int number)
    {
        (values, depth) = (0, 0);
        blocks.Clear();
        return Value(number);
    }

    object? Value(int number)
    {
        int at = Offset(number);
        byte marker = data[at];
        switch (marker & 0xF0)
        {
            case 0x00: return marker == 0 ? null : marker == 0x09;
            case 0x10: return Whole(at);
            case 0x20: return Real(at + 1);
            case 0x30: return marker == 0x33 ? Date(Real(at + 1)) : default;
            case 0x40: return Block(at);
            case 0x50 or 0x60: return GetString(number);
            case 0xA0:
                int[] items = GetArray(number)!;
                Enter(items.Length);
                var list = new List<object?>(items.Length);
                foreach (int item in items) list.Add(Value(item));
                depth--;
                return list;
            case 0xD0:
                var entries = GetDict(number)!;
                Enter(entries.Length);
                var table = new Table();
                foreach (var (key, value) in entries) table[key] = Value(value);
                depth--;
                return table;
            default: return null;
        }
    }

    /// <summary>Bytes that are named twice are one array, so that a small file cannot fill the memory with copies.</summary>
    byte[] Block(int marker)
    {
        if (blocks.TryGetValue(marker, out byte[]? known)) return known;
        int at = marker, length = Length(ref at, size: 1);
        Expect(length);
        return blocks[marker] = data.AsSpan(at, length).ToArray();
    }

    void Enter(int members)
    {
        if (++depth > BinMsg.Deepest) throw Damaged();
        Expect(members + 1);
    }

    void Expect(int more)
    {
        if ((values += more) > (long)data.Length + MostRepeatedValues) throw Damaged();
    }

    int[]? Members(int number, int kind, int each)
    {
        int at = Offset(number);
        if ((data[at] & 0xF0) != kind) return null;
        int[] members = new int[Length(ref at, each * referenceSize) * each];
        for (int i = 0; i < members.Length; i++) members[i] = (int)Number(at + i * referenceSize, referenceSize);
        return members;
    }

    /// <summary>How many there are of so many bytes each; they are all in the file. Afterwards the place is that of the first.</summary>
    int Length(ref int at, int size)
    {
        int length = data[at] & 0x0F;
        at++;
        if (length == 15)
        {
            length = Whole(at);
            at += 1 + (1 << (data[at] & 0x0F));
        }
        return length >= 0 && at + (long)length * size <= data.Length ? length : throw Damaged();
    }

    int Whole(int at)
    {
        if (at >= data.Length || (data[at] & 0xF0) != 0x10 || (data[at] & 0x0F) > 4) throw Damaged();
        return (int)Number(at + 1, 1 << (data[at] & 0x0F));
    }

    double Real(int at) => BitConverter.Int64BitsToDouble(Number(at, 8));

    static DateTime Date(double seconds) =>
        Math.Abs(seconds) < 60e9 ? Epoch.AddSeconds(seconds).ToLocalTime() : default;

    int Offset(int number)
    {
        if ((uint)number >= (uint)count) throw Damaged();
        long at = Number(offsets + (long)number * offsetSize, offsetSize);
        return at < data.Length - TrailerLength ? (int)at : throw Damaged();
    }

    /// <summary>The high byte comes first. Of long numbers the low eight bytes count.</summary>
    long Number(long at, int size)
    {
        if (at < 0 || at + size > data.Length) throw Damaged();
        long number = 0;
        foreach (byte value in data.AsSpan((int)at, size)) number = number << 8 | value;
        return number;
    }

    static InvalidDataException Damaged() => new("A damaged property list");
}

/// <summary>Writes one property list: every object after those that it names.</summary>
sealed class PlistWriter
{
    readonly MemoryStream file = new();
    readonly List<int> offsets = [];
    readonly Dictionary<string, int> strings = new(StringComparer.Ordinal);
    int referenceSize;

    public byte[] Write(object? value)
    {
        referenceSize = Size(Count(value));
        file.Write(Plist.Header);
        int root = Add(value), table = (int)file.Length, offsetSize = Size(table);
        foreach (int offset in offsets) Put(offset, offsetSize);
        Put(0, 6);
        Put(offsetSize, 1);
        Put(referenceSize, 1);
        Put(offsets.Count, 8);
        Put(root, 8);
        Put(table, 8);
        return file.ToArray();
    }

    static int Size(int largest) => largest switch { < 1 << 8 => 1, < 1 << 16 => 2, < 1 << 24 => 3, _ => 4 };

    static int Count(object? value) => value switch
    {
        Table table => 1 + table.Sum(entry => 1 + Count(entry.Value)),
        List<object?> list => 1 + list.Sum(Count),
        _ => 1,
    };

    /// <summary>The number of the value's object.</summary>
    int Add(object? value)
    {
        switch (value)
        {
            case Table table:
                var entries = table.Where(entry => entry.Value != null)
                    .Select(entry => (Key: Add((string)entry.Key), Value: Add(entry.Value))).ToArray();
                return AddMembers(0xD0, entries.Length, isShort: table.Count < 15,
                    [.. entries.Select(entry => entry.Key), .. entries.Select(entry => entry.Value)]);
            case List<object?> list:
                int[] items = [.. list.Where(item => item != null).Select(Add)];
                return AddMembers(0xA0, items.Length, isShort: items.Length < 15, items);
            case string text when strings.TryGetValue(text, out int known): return known;
            case string text:
                int number = Begin();
                bool isPlain = Ascii.IsValid(text);
                PutMarker(isPlain ? 0x50 : 0x60, text.Length, isShort: text.Length < 15);
                foreach (char unit in text) Put(unit, isPlain ? 1 : 2);
                if (text.Length < 256) strings.Add(text, number);
                return number;
            default:
                number = Begin();
                PutPlain(value);
                return number;
        }
    }

    void PutPlain(object? value)
    {
        switch (value)
        {
            case null: Put(0x00, 1); break;
            case bool yes: Put(yes ? 0x09 : 0x08, 1); break;
            case int whole: PutWhole(whole); break;
            case float real: PutReal(0x23, real); break;
            case double real: PutReal(0x23, real); break;
            case DateTime date: PutReal(0x33, Math.Floor((date.ToUniversalTime() - Plist.Epoch).TotalSeconds)); break;
            case byte[] bytes:
                PutMarker(0x40, bytes.Length, isShort: bytes.Length < 15);
                file.Write(bytes);
                break;
            default: throw new NotSupportedException($"Not found type for: {value}");
        }
    }

    int Begin()
    {
        offsets.Add((int)file.Length);
        return offsets.Count - 1;
    }

    int AddMembers(int kind, int count, bool isShort, int[] members)
    {
        int number = Begin();
        PutMarker(kind, count, isShort);
        foreach (int member in members) Put(member, referenceSize);
        return number;
    }

    void PutMarker(int kind, int count, bool isShort)
    {
        Put(isShort ? kind | count : kind | 15, 1);
        if (!isShort) PutWhole(count);
    }

    void PutWhole(int number)
    {
        int exponent = number switch { >= 0 and < 1 << 8 => 0, >= 0 and < 1 << 16 => 1, _ => 2 };
        Put(0x10 | exponent, 1);
        Put(number, 1 << exponent);
    }

    void PutReal(int marker, double real)
    {
        Put(marker, 1);
        Put(BitConverter.DoubleToInt64Bits(real), 8);
    }

    void Put(long number, int size)
    {
        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteInt64BigEndian(bytes, number);
        file.Write(bytes[(8 - size)..]);
    }
}
