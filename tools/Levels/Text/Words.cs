namespace SparkVale.Levels;

/// <summary>A level's author wrote something that cannot be understood.</summary>
sealed class UnclearException(string reason) : Exception(reason);

/// <summary>Reads a line word by word, and says what it expected where something else stands.</summary>
sealed class Words(string text)
{
    readonly string[] words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    int next;

    public bool IsOver => next == words.Length;

    public string Take(string expected) => IsOver ? throw new UnclearException($"\"{text.Trim()}\" lacks {expected}") : words[next++];

    /// <summary>Takes the word if it is the next one.</summary>
    public bool TryTake(string word)
    {
        if (IsOver || words[next] != word) return false;
        next++;
        return true;
    }

    public T Take<T>(string expected, IReadOnlyDictionary<string, T> meanings) => Find(Take(expected), expected, meanings);

    public static T Find<T>(string word, string expected, IReadOnlyDictionary<string, T> meanings) =>
        meanings.TryGetValue(word, out var meaning)
            ? meaning : throw new UnclearException($"\"{word}\" is not {expected}: {string.Join(", ", meanings.Keys)}");

    public int Number(string expected, int from, int to)
    {
        string word = Take(expected);
        return int.TryParse(word, out int number) && number >= from && number <= to
            ? number : throw new UnclearException($"\"{word}\" is not {expected}, {from} to {to}");
    }

    public int NumberOr(int otherwise, string expected, int from, int to) =>
        !IsOver && char.IsAsciiDigit(words[next][0]) ? Number(expected, from, to) : otherwise;

    public void End()
    {
        if (!IsOver) throw new UnclearException($"\"{words[next]}\" has no meaning there");
    }

    /// <summary>All that is left, read part by part between the commas.</summary>
    public T[] TakeList<T>(Func<Words, T> read)
    {
        string rest = string.Join(' ', words[next..]);
        next = words.Length;
        return [.. rest.Split(',').Select(part =>
        {
            var words = new Words(part);
            var value = read(words);
            words.End();
            return value;
        })];
    }
}
