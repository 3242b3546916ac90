namespace SparkVale.Foundation;

/// <summary>How a store was found on the disk.</summary>
public enum StoreCondition
{
    /// <summary>Whole, or never written.</summary>
    Sound,

    /// <summary>Its file was damaged or unreadable, and its backup was opened.</summary>
    FromBackup,

    /// <summary>No copy was whole: it opened empty.</summary>
    Lost,

    /// <summary>It opened empty, but a copy that could not be read may be whole.</summary>
    Unreadable,
}

/// <summary>The stores of one running game, between <see cref="Prefs"/> and the disk.</summary>
sealed class Stores(IFiles files)
{
    /// <summary>A full disk will still be full in the next frame; a file that a scanner held may be free soon.</summary>
    const int FramesUntilNextTry = 15;

    static readonly string profile = Place(Prefs.GameState, temporary: false);

    /// <summary>
    /// What the disk has refused, and what waits behind the profile, by file and in the order in which it is to be written. No contents
    /// means that the file is to be deleted.
    /// </summary>
    readonly OrderedDictionary<string, (byte[]? Contents, bool HasBackup)> unwritten = [];

    /// <summary>Files that could not be read. Each has to be set aside before anything is written in its place.</summary>
    readonly HashSet<string> protectedFiles = [];

    readonly Dictionary<string, StoreCondition> conditions = [];
    Exception? refusal;
    bool isBackupRefused;
    int wait;

    public IFiles Files => files;
    public HashSet<Prefs.Data> Changed { get; } = [];
    public Prefs.Data? Defaults { get; set; }
    public Prefs.Data? Platform { get; set; }
    public string DebugSave { get; set; } = Prefs.FirstDebugSave;
    public bool IsFailing => unwritten.Count > 0 || isBackupRefused;
    public Exception? Refusal => IsFailing ? refusal : null;

    public static string Place(string id, bool temporary) => $"{(temporary ? "cache/" : "")}prefs-{id}.txt";

    public StoreCondition ConditionOf(string id) => conditions.GetValueOrDefault(id);

    /// <summary>What a store holds: its file, else its backup. A file that holds another kind of value counts as damaged.</summary>
    /// <param name="isOwn">Tells the store's contents from another's. A file that fails it is damaged, if the backup passes.</param>
    public T? Read<T>(string? id, bool temporary, Predicate<T>? isOwn = null) where T : class
    {
        if (string.IsNullOrEmpty(id)) return null;
        string name = Place(id, temporary);
        if (unwritten.TryGetValue(name, out var newest)) return BinMsg.Decode(newest.Contents) as T;
        var condition = StoreCondition.Sound;
        var value = Open(name, () => files.Read(name)) ?? Open(name + IFiles.Backup, () => files.ReadBackup(name));
        if (value != null && isOwn?.Invoke(value) == false && condition == StoreCondition.Sound && OwnBackup() is { } own)
        {
            Log.Warning($"The store {name} holds something else");
            protectedFiles.Add(name);
            (value, condition) = (own, StoreCondition.Lost);
        }
        conditions[id] = value != null && condition != StoreCondition.Sound ? StoreCondition.FromBackup : condition;
        return value;

        T? OwnBackup() => Open(name + IFiles.Backup, () => files.ReadBackup(name)) is { } backup && isOwn(backup) ? backup : null;

        T? Open(string file, Func<byte[]?> read)
        {
            try
            {
                if (read() is not { } contents) return null;
                if (BinMsg.Decode(contents) is T whole) return whole;
                Log.Warning($"The store {file} is damaged");
                if (condition == StoreCondition.Sound) condition = StoreCondition.Lost;
            }
            catch (Exception error) when (Folder.IsRefusal(error))
            {
                Log.Warning($"The store {file} cannot be read: {error.Message}");
                condition = StoreCondition.Unreadable;
            }
            protectedFiles.Add(file);
            return null;
        }
    }

    /// <param name="contents">Null deletes the store.</param>
    public void Write(string? id, byte[]? contents, bool temporary)
    {
        if (string.IsNullOrEmpty(id)) return;
        string name = Place(id, temporary);
        bool mustWait = unwritten.ContainsKey(name) || unwritten.ContainsKey(profile);
        if (!mustWait && TryWrite(name, contents, !temporary)) return;
        // The profile keeps its place: all that came after its first refusal follows it.
        if (name != profile) unwritten.Remove(name);
        unwritten[name] = (contents, !temporary);
    }

    /// <summary>The profile comes first: other stores note what it was given.</summary>
    public void SaveChanged()
    {
        if (Changed.Count > 0)
            foreach (var store in Changed.OrderBy(store => store.IsProfile ? 0 : 1).ToArray()) store.Save();
        if (IsFailing && --wait <= 0) TryAgain();
    }

    public bool Settle()
    {
        SaveChanged();
        TryAgain();
        isBackupRefused = !Try(files.Settle);
        return !IsFailing;
    }

    void TryAgain()
    {
        foreach (var (name, (contents, hasBackup)) in unwritten.ToArray())
        {
            if (TryWrite(name, contents, hasBackup)) unwritten.Remove(name);
            else if (name == profile) break;
        }
        if (isBackupRefused) isBackupRefused = !Try(files.Settle);
    }

    bool TryWrite(string name, byte[]? contents, bool hasBackup) => Try(() =>
    {
        SetAside(name);
        SetAside(name + IFiles.Backup);
        if (contents == null) files.Delete(name);
        else
        {
            files.Replace(name, contents);
            if (hasBackup) files.BackUp(name, contents);
        }
    });

    void SetAside(string file)
    {
        if (!protectedFiles.Contains(file)) return;
        files.SetAside(file);
        protectedFiles.Remove(file);
    }

    /// <summary>Of a row of failures only the first is logged.</summary>
    bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception error) when (Folder.IsRefusal(error))
        {
            if (!IsFailing) Log.Warning($"Saving failed, and will be tried again: {error.Message}");
            refusal = error;
            wait = FramesUntilNextTry;
            return false;
        }
    }
}
