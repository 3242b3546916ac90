using SparkVale.Game.Player;

namespace SparkVale.Tutorials;

// What is played. The profile keeps the ids in the order in which they were completed.
public sealed partial class Tutorial
{
    const string PlayedKey = "tutorials";

    /// <summary>Null while everything counts as played.</summary>
    HashSet<Type>? played;

    /// <summary>Null while nothing has been played.</summary>
    static Type[]? Stored
    {
        get => State.Player.Get<int[]?>(PlayedKey, null)?.Select(id => (Type)id).ToArray();
        set => State.Player.Set(PlayedKey, value?.Select(type => (int)type).ToArray());
    }

    /// <summary>How many the player has completed; one that was played again counts again.</summary>
    public static int PlayedCount => Stored?.Length ?? 0;

    /// <summary>Reads from the player's profile what is played. Until then everything counts as played.</summary>
    public static void Init() => Instance.played = [.. Stored ?? []];

    /// <summary>Everything counts as played until the next <see cref="Init"/>. The profile is left as it is.</summary>
    public static void Suspend() => Instance.played = null;

    /// <summary>One that is in the list already is added again, except the star alert, which may run any number of times.</summary>
    public static void NotePlayed(Type type)
    {
        Instance.played?.Add(type);
        var stored = Stored ?? [];
        if (type != Type.StarAlert || !stored.Contains(type)) Stored = [.. stored, type];
    }

    public static void ResetTutorials()
    {
        Instance.played?.Clear();
        Stored = null;
    }

    public static void ResetTutorial(Type type)
    {
        Instance.played?.Remove(type);
        if (Stored is { } all) Stored = Array.FindAll(all, stored => stored != type);
    }

    public static void CompleteAllTutorials() => CompleteSomeTutorials(Enum.GetValues<Type>());

    /// <summary>Stores exactly these. Those that were stored before count as played only until the next <see cref="Init"/>.</summary>
    public static void CompleteSomeTutorials(params Type[] types)
    {
        Instance.played?.UnionWith(types);
        Stored = types;
    }
}
