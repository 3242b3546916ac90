using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>For labels that are asked in each frame: the text of a number is made anew only when the number or the language changes.</summary>
public static class NumberText
{
    public static Func<string> Of(Func<int> number, Func<int, string> write)
    {
        (int Number, string? Language) written = default;
        string? text = null;
        return () =>
        {
            var now = (number(), Context.Current.Find<Terms>()?.Language);
            if (text == null || now != written) (written, text) = (now, write(now.Item1));
            return text;
        };
    }
}
