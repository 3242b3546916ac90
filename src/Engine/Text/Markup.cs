using System.Globalization;
using System.Text;

namespace SparkVale.Engine;

/// <summary>How a part of a text differs from the rest of it.</summary>
readonly record struct Mark(SKColor? Color = null, float? Size = null, bool IsBlack = false, bool IsEdged = false, string? Picture = null);

/// <summary>
/// Reads rich text: &lt;color=#FFCC00&gt; or a colour's name, &lt;size=30&gt;, &lt;b&gt;, and &lt;material=...&gt; for an outline, each
/// until its closing tag, in any order; &lt;sprite=icon/coin-40&gt; for an inline picture. Any other tag is shown as text.
/// </summary>
public static class Markup
{
    /// <summary>Stands for a picture among the characters that are shown.</summary>
    internal const char Picture = '\uFFFC';

    /// <summary>Stands for a "&lt;" that begins no mark.</summary>
    const char Bracket = '\uE000';

    static readonly Dictionary<string, SKColor> colors = new()
    {
        ["white"] = SKColors.White,
        ["black"] = SKColors.Black,
        ["red"] = SKColors.Red,
        ["green"] = SKColors.Green,
        ["blue"] = SKColors.Blue,
        ["yellow"] = SKColors.Yellow,
        ["orange"] = SKColors.Orange,
        ["magenta"] = SKColors.Magenta,
        ["grey"] = SKColors.Gray,
    };

    /// <summary>Makes a text from outside, such as a player's name, safe to put into rich text: none of it is read as a mark.</summary>
    public static string Escape(string text) => text.Replace('<', Bracket);

    /// <summary>The characters that are shown, and how each looks.</summary>
    internal static (string Shown, Mark[] Marks) Read(string text)
    {
        var shown = new StringBuilder(text.Length);
        var marks = new List<Mark>(text.Length);
        Stack<SKColor> colors = [];
        Stack<float> sizes = [];
        int black = 0, edged = 0;
        for (int i = 0; i < text.Length; i++)
        {
            int end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            string? picture = null;
            if (end > 0 && Apply(text[(i + 1)..end]))
            {
                i = end;
                if (picture == null) continue;
            }
            shown.Append(picture != null ? Picture : text[i] == Bracket ? '<' : text[i]);
            marks.Add(new(colors.TryPeek(out var color) ? color : null, sizes.TryPeek(out float size) ? size : null, black > 0, edged > 0, picture));

            bool Apply(string mark)
            {
                string[] parts = mark.Split('=', 2);
                string value = parts.Length > 1 ? parts[1].Trim('"') : "";
                switch (parts[0])
                {
                    case "color" when TryColor(value, out var color): colors.Push(color); return true;
                    case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out float size) && size > 0: sizes.Push(size); return true;
                    case "b": black++; return true;
                    case "material": edged++; return true;
                    case "sprite" when value != "": picture = value; return true;
                    case "/color": return colors.TryPop(out _);
                    case "/size": return sizes.TryPop(out _);
                    case "/b": return black > 0 && black-- > 0;
                    case "/material": return edged > 0 && edged-- > 0;
                    default: return false;
                }
            }
        }
        return (shown.ToString(), [.. marks]);
    }

    static bool TryColor(string value, out SKColor color) =>
        colors.TryGetValue(value, out color) || value.StartsWith('#') && SKColor.TryParse(value, out color);
}
