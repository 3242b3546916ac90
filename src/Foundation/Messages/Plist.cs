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

    /// <summary>The first byte of an object: its kind in the high half, its size or its value in the low one.</summary>
    internal static class Marker
    {
        public const int KindBits = 0xF0, SizeBits = 0x0F;
        public const int Simple = 0x00, Whole = 0x10, Real = 0x20, Date = 0x30, Bytes = 0x40, Text = 0x50, WideText = 0x60, List = 0xA0, Table = 0xD0;
        public const int Null = Simple, False = Simple | 8, True = Simple | 9, LongReal = Real | 3, LongDate = Date | 3;

        /// <summary>In place of a size: the count follows as a whole number.</summary>
        public const int Long = 15;
    }

    /// <exception cref="InvalidDataException">This is no property list.</exception>
    public Plist(byte[] file)
    {
        data = file;
        int trailer = file.Length - TrailerLength;
        if (trailer < 0) throw Damaged();
        (offsetSize, referenceSize) = (file[trailer + 6], file[trailer + 7]);
        count = (int)Number(trailer + 12, 4);
        root = (int)Number(trailer + 20, 4);
        offsets = (int)Number(trailer + 28, 4);
        if (offsetSize is 0 or > 8 || referenceSize is 0 or > 8) throw Damaged();
    }

    /// <summary>The file of a tree of values.</summary>
    /// <exception cref="NotSupportedException">One of them has no form in a property list.</exception>
    public Plist(object? value) : this(new PlistWriter().Write(value)) { }

    public static byte[] Encode(object? value) => new Plist(value).data;

    /// <summary>The whole tree of a file.</summary>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static object? Decode(byte[] file) => new Plist(file).Decode();

    public object? Decode() => Read(root);

    /// <summary>The table with all that it holds, or null when this is none. Below 0 stands for the outermost object.</summary>
    public Table? GetHashtable(int number) => GetDict(number) is null ? null : (Table?)Read(Or(number));

    /// <summary>The keys of a table; nothing below them is read. Null when this is none.</summary>
    public KeyValue[]? GetDict(int number)
    {
        if (Members(Or(number), kind: Marker.Table, each: 2) is not { } members) return null;
        int half = members.Length / 2;
        var entries = new KeyValue[half];
        for (int i = 0; i < half; i++) entries[i] = new(GetString(members[i]) ?? throw Damaged(), members[half + i]);
        return entries;
    }

    /// <summary>The numbers of a list's items, or null when this is none.</summary>
    public int[]? GetArray(int number) => Members(Or(number), kind: Marker.List, each: 1);

    public string? GetString(int number)
    {
        int marker = Offset(number), at = marker, kind = data[at] & Marker.KindBits;
        if (kind is not (Marker.Text or Marker.WideText)) return null;
        if (strings.TryGetValue(marker, out string? known)) return known;
        int length = Length(ref at, size: kind == Marker.Text ? 1 : 2);
        Expect(length);
        return strings[marker] = kind == Marker.Text ? Encoding.ASCII.GetString(data, at, length)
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
        switch (marker & Marker.KindBits)
        {
            case Marker.Simple: return marker == Marker.Null ? null : marker == Marker.True;
            case Marker.Whole: return Whole(at);
            case Marker.Real: return Real(at + 1);
            case Marker.Date: return marker == Marker.LongDate ? Date(Real(at + 1)) : default;
            case Marker.Bytes: return Block(at);
            case Marker.Text or Marker.WideText: return GetString(number);
            case Marker.List:
                int[] items = GetArray(number)!;
                Enter(items.Length);
                var list = new List<object?>(items.Length);
                foreach (int item in items) list.Add(Value(item));
                depth--;
                return list;
            case Marker.Table:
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
        if ((data[at] & Marker.KindBits) != kind) return null;
        int[] members = new int[Length(ref at, each * referenceSize) * each];
        for (int i = 0; i < members.Length; i++) members[i] = (int)Number(at + i * referenceSize, referenceSize);
        return members;
    }

    /// <summary>How many there are of so many bytes each; they are all in the file. Afterwards the place is that of the first.</summary>
    int Length(ref int at, int size)
    {
        int length = data[at] & Marker.SizeBits;
        at++;
        if (length == Marker.Long)
        {
            length = Whole(at);
            at += 1 + (1 << (data[at] & Marker.SizeBits));
        }
        return length >= 0 && at + (long)length * size <= data.Length ? length : throw Damaged();
    }

    /// <summary>Of a longer number the low four bytes count.</summary>
    int Whole(int at)
    {
        if (at >= data.Length || (data[at] & Marker.KindBits) != Marker.Whole) throw Damaged();
        int size = 1 << (data[at] & Marker.SizeBits), low = Math.Min(size, sizeof(int));
        return (int)Number(at + 1 + size - low, low);
    }

    double Real(int at) => BitConverter.Int64BitsToDouble(Number(at, 8));

    static DateTime Date(double seconds) =>
        seconds >= (DateTime.MinValue - Epoch).TotalSeconds && seconds < (DateTime.MaxValue - Epoch).TotalSeconds
            ? Epoch.AddSeconds(seconds).ToLocalTime() : default;

    int Offset(int number)
    {
        if ((uint)number >= (uint)count) throw Damaged();
        long at = Number(offsets + (long)number * offsetSize, offsetSize);
        return at >= 0 && at < data.Length - TrailerLength ? (int)at : throw Damaged();
    }

    /// <summary>Of up to eight bytes, the high one first.</summary>
    long Number(long at, int size)
    {
        if (at < 0 || at + size > data.Length) throw Damaged();
        long number = 0;
        foreach (byte value in data.AsSpan((int)at, size)) number = number << 8 | value;
        return number;
    }

    static InvalidDataException Damaged() => new("A damaged property list");
}
