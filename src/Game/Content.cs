using SparkVale.Foundation;

namespace SparkVale.Game;

/// <summary>Texts and other data that ship with the game, by their names without an ending.</summary>
public sealed class Content(string folder)
{
    /// <summary>Null when there is none of that name.</summary>
    public static string? Text(string name) => Bytes(name, ".json") is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : null;

    public static byte[]? Bytes(string name, string ending = ".bytes")
    {
        string file = Path.Combine(Context.Current.Get<Content>().Folder, name + ending);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    string Folder => folder;
}
