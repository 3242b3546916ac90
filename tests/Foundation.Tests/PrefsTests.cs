/*
 * Checks how the stores of Prefs get to disk and back: when they are written, what happens after a
 * damaged or failed write, and where each kind of store lives. Prefs is static, so the constructor
 * gives it a fresh context over a new temporary folder before each test. Calling Start again
 * within a test plays a restart of the program on the same files. Settle comes before a test looks
 * at files that must be finished.
 */
namespace SparkVale.Foundation.Tests;

public sealed class PrefsTests : IDisposable
{
    readonly TempFolder home = new();
    readonly ErrorLog errors = new();

    public PrefsTests() => Start();

    public void Dispose() => home.Dispose();

    void Start() => FreshContext.Begin(errors, home.Files);

    string Store(string id) => Path.Combine(home.Path, $"prefs-{id}.txt");

    [Fact]
    public void A_store_is_written_only_when_it_has_changed()
    {
        var store = Prefs.Load("gamestate");
        Prefs.SaveChanged();
        Assert.False(Prefs.CheckGameState());

        store.Set("coins", 5);
        store.Set("gone", 1);
        store.Save();
        // The file of a store is nothing but the BinMsg message of its table.
        Assert.Equal(BinMsg.Encode(new Table { ["coins"] = 5, ["gone"] = 1 }), File.ReadAllBytes(Store("gamestate")));

        // The file is removed behind the back of the store. As nothing has changed since the last
        // Save, the next one must not write it again.
        File.Delete(Store("gamestate"));
        store.Save();
        Assert.False(Prefs.CheckGameState());

        // Deleting a key counts as a change even if the key was not there, so this Save does
        // write.
        store.DeleteKey("never there");
        store.Save();
        Assert.True(Prefs.CheckGameState());

        Assert.Throws<InvalidCastException>(() => Prefs.Load<string>("gamestate"));
        store.DeleteKey("gone");
        Prefs.SaveChanged();
        Assert.Equal([new("coins", 5)], Prefs.Load("gamestate"));
    }

    /// <summary>
    /// A store with only coins = 5 is a message of 15 bytes, so the cases are an empty file, one
    /// cut within the checksum, and one that lacks just its last byte.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(14)]
    public void After_a_power_cut_the_backup_is_opened_and_the_damaged_store_kept(int lengthOnDisk)
    {
        Prefs.defaultPrefs.Set("coins", 5);
        // The store and its backup must both be on disk before the store is cut; otherwise there
        // would be nothing to recover from.
        Prefs.Settle();
        File.WriteAllBytes(Store("defaults"), File.ReadAllBytes(Store("defaults")).AsSpan(0, lengthOnDisk).ToArray());

        Start();
        Assert.Equal(5, Prefs.defaultPrefs.Get("coins", 0));
        Assert.Single(errors.Warnings);

        Prefs.defaultPrefs.Set("coins", 6);
        Prefs.SaveChanged();
        // The damaged file is kept beside the new one with its length unchanged.
        Assert.Equal(lengthOnDisk, new FileInfo(Store("defaults") + ".damaged").Length);
        Start();
        Assert.Equal(6, Prefs.defaultPrefs.Get("coins", 0));
    }

    [Fact]
    public void What_was_removed_does_not_come_back_from_its_backup()
    {
        // Each round removes a store that has just been saved. Many rounds give a write or a
        // backup that finishes late the chance to leave a file behind.
        for (int i = 0; i < 200; i++)
        {
            Prefs.Save("match3Result", new Table { ["stars"] = i });
            Prefs.Remove("match3Result");
        }
        Prefs.Settle();
        Assert.Empty(Directory.GetFiles(home.Path));
        Assert.Null(Prefs.Load<Table>("match3Result"));
    }

    [Fact]
    public void A_full_disk_loses_nothing_once_there_is_room()
    {
        var store = Prefs.Load("gamestate");
        store.Set("coins", 5);
        // A folder with the name of the file makes the write fail, which must end in one warning
        // and not in an exception from SaveChanged.
        Directory.CreateDirectory(Store("gamestate")); // nothing can be written there
        Prefs.SaveChanged();
        Assert.Single(errors.Warnings);

        Directory.Delete(Store("gamestate"));
        for (int frame = 0; frame < 100; frame++) Prefs.SaveChanged();
        Assert.Equal(5, Prefs.Load("gamestate").Get("coins", 0));
    }

    [Fact]
    public void A_store_without_a_name_lives_in_memory_and_a_temporary_one_in_its_own_folder()
    {
        var visited = Prefs.Load(null);
        visited.Set("coins", 5);
        var notes = Prefs.Load("notifications", temporary: true);
        notes.Set("shown", true);
        Prefs.Settle();
        // An empty name has no file either, so the list of files below must not show this text.
        Prefs.Save("", "nowhere");
        Assert.Null(Prefs.Load<string>(null));
        Assert.Equal(5, visited.Get<int>("coins"));
        Assert.Equal([Path.Combine(home.Path, "cache", "prefs-notifications.txt")], Directory.GetFiles(home.Path, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_profile_can_be_kept_under_a_name_and_taken_back()
    {
        var profile = Prefs.Load("gamestate");
        profile.Set("coins", 5);
        // This sets the name under which Save(otherPath: true) keeps the profile. The usual file
        // of the game state is not written by that.
        Prefs.SetNumLevel("before-the-feast");
        profile.Save(otherPath: true);
        Assert.False(Prefs.CheckGameState());
        Assert.Equal(["before-the-feast"], Prefs.DebugSaveNames());

        Assert.Equal(5, Prefs.ReadOtherPath("before-the-feast")!.Get("coins", 0));
        Assert.Null(Prefs.ReadOtherPath("never"));
        // A name that leads out of its folder is an error of the caller and throws, while a name
        // that is merely unknown gives null.
        Assert.Throws<ArgumentException>(() => Prefs.ReadOtherPath("../prefs-defaults"));
        Assert.Throws<ArgumentException>(() => new Folder(home.Path).Read("../outside"));
    }
}
