namespace SparkVale.Engine;

/// <summary>Breaks a text into lines.</summary>
/// <param name="reach">Where each character begins when all stand in one line, and where the last one ends.</param>
readonly struct Lines(string text, float[] reach)
{
    /// <summary>No text of several lines becomes smaller than this part of its size.</summary>
    const float Smallest = 0.6f;

    /// <summary>Russian words that belong to the one before them.</summary>
    static readonly string[] particles = ["ли", "же", "бы"];

    public float Width((int Start, int End) line) => reach[line.End] - reach[line.Start];

    /// <summary>Breaks the text into lines of about equal length, and returns the scale at which they fit.</summary>
    public (List<(int Start, int End)> Lines, float Scale) Fit(float room, int most, float size)
    {
        var lines = Break(most == 1 ? float.MaxValue : room);
        if (most == 1) return (lines, Math.Min(1, room / Math.Max(1, lines.Max(Width))));

        float scale = 1;
        while (scale > Smallest && (lines.Count > most || lines.Max(Width) > room / scale)) lines = Break(room / (scale *= 0.97f));
        room /= scale;
        // Narrower, as long as no line is added: so no single word is left over at the end.
        for (float limit = room - size; limit > room / 2 && lines.Count > 1; limit -= size)
        {
            var even = Break(limit);
            if (even.Count > lines.Count || even.Max(Width) > room) break;
            lines = even;
        }
        return (lines, scale);
    }

    List<(int Start, int End)> Break(float limit)
    {
        var lines = new List<(int, int)>();
        int start = 0, last = -1;
        for (int i = 0; i <= text.Length; i++)
        {
            bool isEnd = i == text.Length || text[i] == '\n';
            if (!isEnd && !MayBreak(i)) continue;
            if (last >= start && Width((start, i)) > limit)
            {
                lines.Add((start, last));
                start = last + 1;
            }
            last = i;
            if (!isEnd) continue;
            lines.Add((start, i));
            start = i + 1;
        }
        return lines;
    }

    /// <summary>Not after a word of one or two letters, a number or its sign, and not before a dash or a particle.</summary>
    bool MayBreak(int i)
    {
        if (text[i] != ' ' || i + 1 < text.Length && text[i + 1] is '—' or '–') return false;
        if (i > 0 && (char.IsDigit(text[i - 1]) || text[i - 1] == '№')) return false;
        foreach (string particle in particles)
        {
            int end = i + 1 + particle.Length;
            if (text.AsSpan(i + 1).StartsWith(particle) && (end == text.Length || !char.IsLetter(text[end]))) return false;
        }
        int word = text.LastIndexOf(' ', Math.Max(0, i - 1)) + 1;
        return i - word > 2 || i > 0 && !char.IsLetter(text[i - 1]);
    }
}
