/*
 * Writes a tree of tables, lists and plain values as a binary property list. Count first walks the
 * tree, to fix the width of references and to refuse one that is too deep. Add then writes members
 * before their holder and returns the number of each object, while offsets notes where it begins.
 * Write closes the file with the offset table and the trailer. The state is never reset, so one
 * instance serves one file.
 */
using System.Buffers.Binary;
using System.Text;
using static SparkVale.Foundation.Plist;

namespace SparkVale.Foundation;

/// <summary>Writes one property list: every object after those that it names.</summary>
sealed class PlistWriter
{
    readonly MemoryStream file = new();
    /// <summary>
    /// The index is the object's number, the value its place in the file.
    /// </summary>
    readonly List<int> offsets = [];
    readonly Dictionary<string, int> strings = new(StringComparer.Ordinal);
    int referenceSize;

    public byte[] Write(object? value)
    {
        // Needed before the first Add. Count is an upper bound, as it includes nulls and repeated
        // strings that get no object, so each number fits.
        referenceSize = Size(Count(value));
        file.Write(Header);
        // The length is read after Add, when the objects end and the offset table begins. Each
        // offset lies below it, so its width suits them all.
        int root = Add(value), table = (int)file.Length, offsetSize = Size(table);
        foreach (int offset in offsets) Put(offset, offsetSize);
        // The trailer must come to the 32 bytes that Plist looks for at the end: 6 + 1 + 1 + 3 *
        // 8.
        Put(0, 6);
        Put(offsetSize, 1);
        Put(referenceSize, 1);
        Put(offsets.Count, 8);
        Put(root, 8);
        Put(table, 8);
        return file.ToArray();
    }

    static int Size(int largest) => largest switch { < 1 << 8 => 1, < 1 << 16 => 2, < 1 << 24 => 3, _ => 4 };

    static int Count(object? value, int depth = 0)
    {
        // Refuses the same depth as the reader, and stops endless recursion before anything but
        // the header's width is at stake.
        if (depth == BinMsg.Deepest && value is (Table or List<object?>))
            throw new InvalidOperationException("A property list holds itself, or is too deep to be read again");
        return value switch
        {
            Table table => 1 + table.Sum(entry => 1 + Count(entry.Value, depth + 1)),
            List<object?> list => 1 + list.Sum(item => Count(item, depth + 1)),
            _ => 1,
        };
    }

    /// <summary>The number of the value's object.</summary>
    int Add(object? value)
    {
        switch (value)
        {
            case Table table:
                // Entries without a value are dropped. ToArray writes the members now, once; a
                // lazy query would write them again at each pass.
                var entries = table.Where(entry => entry.Value != null)
                    .Select(entry => (Key: Add((string)entry.Key), Value: Add(entry.Value))).ToArray();
                // The keys' numbers stand first, then the values' in the same order. The full
                // count of the table picks the form: 15 entries with one null give the long form,
                // holding 14.
                return AddMembers(Marker.Table, entries.Length, isShort: table.Count < Marker.Long,
                    [.. entries.Select(entry => entry.Key), .. entries.Select(entry => entry.Value)]);
            case List<object?> list:
                // Nulls are left out, so later items move up.
                int[] items = [.. list.Where(item => item != null).Select(Add)];
                return AddMembers(Marker.List, items.Length, isShort: items.Length < Marker.Long, items);
            case string text when strings.TryGetValue(text, out int known): return known;
            case string text:
                int number = Begin();
                bool isPlain = Ascii.IsValid(text);
                PutMarker(isPlain ? Marker.Text : Marker.WideText, text.Length, isShort: text.Length < Marker.Long);
                foreach (char unit in text) Put(unit, isPlain ? 1 : 2);
                // Longer strings are not remembered and are written anew each time.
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
            case null: Put(Marker.Null, 1); break;
            case bool yes: Put(yes ? Marker.True : Marker.False, 1); break;
            case int whole: PutWhole(whole); break;
            case float real: PutReal(Marker.LongReal, real); break;
            case double real: PutReal(Marker.LongReal, real); break;
            case DateTime date: PutReal(Marker.LongDate, Math.Floor((date.ToUniversalTime() - Epoch).TotalSeconds)); break;
            case byte[] bytes:
                PutMarker(Marker.Bytes, bytes.Length, isShort: bytes.Length < Marker.Long);
                file.Write(bytes);
                break;
            default: throw new NotSupportedException($"Not found type for: {value}");
        }
    }

    /// <summary>
    /// Call it right before the marker and after the members, as the object starts at the present
    /// end of the file.
    /// </summary>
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
        // From 15 on the count follows as a whole number: 20 bytes begin with 4F 10 14.
        Put(isShort ? kind | count : kind | Marker.Long, 1);
        if (!isShort) PutWhole(count);
    }

    void PutWhole(int number)
    {
        // The size is a power of two: 300 gives 11 01 2C. Negative numbers take all four bytes.
        int exponent = number switch { >= 0 and < 1 << 8 => 0, >= 0 and < 1 << 16 => 1, _ => 2 };
        Put(Marker.Whole | exponent, 1);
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
        // High byte first, of which the last ones are kept, so the number must fit into the size.
        file.Write(bytes[(8 - size)..]);
    }
}
