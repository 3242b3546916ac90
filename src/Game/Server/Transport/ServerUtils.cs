using System.Globalization;
using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>How addresses and bodies are written. The server expects exactly these two escapings, which no library has.</summary>
public static class ServerUtils
{
    const string PlainInQuery = "()*-._~", PlainInBody = "'()*+,-.!\"_\x7F";

    /// <summary>Adds the access key to the parameters.</summary>
    public static string GetUrl(ServerConfig config, string method, Table parameters)
    {
        parameters["key"] = config.accessKey;
        return $"{config.server}{method}?{BuildQueryString(parameters)}";
    }

    /// <summary>Values that are empty or no texts are left out.</summary>
    public static string BuildQueryString(Table parameters) => string.Join('&',
        from entry in parameters
        where entry.Value is string { Length: > 0 }
        select $"{EscapeQuery($"{entry.Key}")}={EscapeQuery((string)entry.Value!)}");

    public static string EscapeQuery(string text) => Escape(text, PlainInQuery, "x2");

    /// <summary>For the values of a body. The plus sign stays, so the server reads it as a space.</summary>
    public static string EscapeURL(string text) => Escape(text, PlainInBody, "X2");

    /// <summary>JSON in which every character beyond ASCII is an escape.</summary>
    public static string AsciiJson(object value) => string.Concat(Json.Write(value).Select(unit => unit < 0x7F ? $"{unit}" : $"\\u{(int)unit:x4}"));

    /// <summary>Numbers travel as their decimal text.</summary>
    public static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static string Escape(string text, string plain, string digits)
    {
        var escaped = new StringBuilder(text.Length + text.Length / 8);
        foreach (byte code in Encoding.UTF8.GetBytes(text))
        {
            if (code == ' ') escaped.Append('+');
            else if (char.IsAsciiLetterOrDigit((char)code) || plain.Contains((char)code)) escaped.Append((char)code);
            else escaped.Append('%').Append(code.ToString(digits, CultureInfo.InvariantCulture));
        }
        return escaped.ToString();
    }
}
