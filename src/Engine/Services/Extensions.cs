/*
 * Extension methods that search a node's descendants depth first, wrap one value as a sequence,
 * and reshape names, none of them keeping state.
 */
using System.Text;

namespace SparkVale.Engine;

public static class TransformExtensions
{
    /// <param name="recursively">Searches all below a child before the next child.</param>
    public static Node? GetChildByName(this Node parent, string name, bool recursively) => parent.Children
        .Select(child => child.Name == name ? child : recursively ? child.GetChildByName(name, true) : null).FirstOrDefault(found => found != null);
}

public static class IEnumerableExtensions
{
    public static IEnumerable<T> SingleItemAsEnumerable<T>(this T item) => [item];
}

public static class StringExtensions
{
    /// <summary>"myValue" becomes "my_value", "XMLFile" "xml_file", and "a-B" "a_b".</summary>
    public static string Underscore(this string input)
    {
        var output = new StringBuilder();
        bool isInWord = false;
        for (int i = 0; i < input.Length; i++)
        {
            char letter = input[i];
            bool isUpper = char.IsAsciiLetterUpper(letter);
            // A capital also opens a word when a lower-case letter follows it: F in "XMLFile"
            // does, M and L don't. The index checks keep input[i + 1] in range.
            if (isUpper && (isInWord || i > 0 && i < input.Length - 1 && char.IsAsciiLetterLower(input[i + 1]))) output.Append('_');
            output.Append(isUpper ? char.ToLowerInvariant(letter) : letter == '-' ? '_' : letter);
            // Digits count as in a word, so "a1B" becomes "a1_b".
            isInWord = !isUpper && letter != '-';
        }
        return output.ToString();
    }

    /// <summary>
    /// Strips only the digits at the end: "loc03q02" gives "loc03q", and "123" an empty string.
    /// </summary>
    public static string WithoutTrailingNumbers(this string input) => input.AsSpan().TrimEnd("0123456789").ToString();
}
