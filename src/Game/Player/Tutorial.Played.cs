using SparkVale.Game.Player;

namespace SparkVale.Tutorials;

// What is played. The profile keeps the ids in the order in which they were completed.
public sealed partial class Tutorial
{
    const string PlayedKey = "tutorials";

    /// <summary>Null while everything counts as played.</summary>
    HashSet<Type>? played;

    static Type[] Stored
    {
        get => [.. State.Player.Get<int[]>(PlayedKey, []).Select(id => (Type)id)];
        set => State.Player.Set(PlayedKey, value.Length == 0 ? null : Array.ConvertAll(value, type => (int)type));
    }

    /// <summary>Reads from the player's profile what is played. Until then everything counts as played.</summary>
    public static void Init() => Instance.played = [.. Stored];

    /// <summary>Everything counts as played until the next <see cref="Init"/>. The profile is left as it is.</summary>
    public static void Suspend() => Instance.played = null;

    /// <summary>One that is in the list already is added again, except the star alert, which may run any number of times.</summary>
    public static void NotePlayed(Type type)
    {
        Instance.played?.Add(type);
        if (type != Type.StarAlert || !Stored.Contains(type)) Stored = [.. Stored, type];
    }

    public static void ResetTutorials()
    {
        Instance.played?.Clear();
        Stored = [];
    }

    public static void ResetTutorial(Type type)
    {
        Instance.played?.Remove(type);
        Stored = Array.FindAll(Stored, stored => stored != type);
    }

    public static void CompleteAllTutorials() => CompleteSomeTutorials(Enum.GetValues<Type>());

    /// <summary>Stores exactly these. Those that were stored before count as played only until the next <see cref="Init"/>.</summary>
    public static void CompleteSomeTutorials(params Type[] types)
    {
        Instance.played?.UnionWith(types);
        Stored = types;
    }
}
