/*
 * Tests the saving of Prefs against a real temporary folder. Lay puts files into a chosen state,
 * and a folder named like a store's ".new" file makes writing that store fail. Start begins a
 * fresh context on the same folder, as a restart of the game would, so that what is read
 * afterwards comes from the disk and not from memory. Some tests free the blocked file later, from
 * another thread or timer, to check that waiting and trying again succeed.
 */
namespace SparkVale.Foundation.Tests;

/// <summary>Stores on a real folder whose files are damaged, can't be read or can't be written.</summary>
public sealed class BadDiskTests : IDisposable
{
    /// <summary>
    /// What Lay can make of a file; the theory below pairs one value for the main file with one for
    /// its backup.
    /// </summary>
    public enum Copy { Whole, Gone, Empty, OneBitWrong, NoTable, OtherStore, Unreadable }

    /// <summary>
    /// Serves as the contents of a good file and as the exact bytes expected after saving a store
    /// with 5 coins.
    /// </summary>
    static readonly byte[] profile = BinMsg.Encode(new Table { ["coins"] = 5 });

    readonly TempFolder home = new();
    /// <summary>
    /// Streams opened with FileShare.None. They stay open until a test disposes of them, and that
    /// long nobody else can open the files.
    /// </summary>
    readonly List<FileStream> held = [];

    public BadDiskTests() => Start();

    string Main => Path.Combine(home.Path, "prefs-gamestate.txt");

    public void Dispose() => home.Dispose();

    /// <summary>
    /// With a patience of 0 a file that is held counts as unreadable without a wait; a test that
    /// wants the folder to wait passes seconds.
    /// </summary>
    void Start(double patience = 0) => FreshContext.Begin(files: new Folder(home.Path) { Patience = TimeSpan.FromSeconds(patience) });

    /// <summary>Returns what the file holds now.</summary>
    byte[]? Lay(string file, Copy copy)
    {
        byte[]? contents = copy switch
        {
            Copy.Gone => null,
            Copy.Empty => [],
            Copy.OneBitWrong => [.. profile[..^1], (byte)(profile[^1] ^ 1)],
            Copy.NoTable => BinMsg.Encode("coins"),
            Copy.OtherStore => BinMsg.Encode(new Table { ["isSoundMuted"] = true }),
            _ => profile,
        };
        if (contents != null) File.WriteAllBytes(file, contents);
        // Must come after the writing, as the open stream would shut out WriteAllBytes too.
        if (copy == Copy.Unreadable) held.Add(File.Open(file, FileMode.Open, FileAccess.Read, FileShare.None));
        return contents;
    }

    /// <summary>
    /// FromBackup needs a whole backup. Without one the result is Unreadable if either copy was
    /// held, Lost if what is there is damaged, and Sound if there was no file at all, as in a new
    /// game.
    /// </summary>
    [Theory]
    [InlineData(Copy.Gone, Copy.Gone, StoreCondition.Sound)]
    [InlineData(Copy.Unreadable, Copy.Whole, StoreCondition.FromBackup)]
    [InlineData(Copy.NoTable, Copy.Whole, StoreCondition.FromBackup)]
    [InlineData(Copy.OtherStore, Copy.Whole, StoreCondition.FromBackup)]
    [InlineData(Copy.Empty, Copy.OneBitWrong, StoreCondition.Lost)]
    [InlineData(Copy.Gone, Copy.OneBitWrong, StoreCondition.Lost)]
    [InlineData(Copy.Unreadable, Copy.Gone, StoreCondition.Unreadable)]
    [InlineData(Copy.Empty, Copy.Unreadable, StoreCondition.Unreadable)]
    public void A_file_that_could_not_be_read_is_never_overwritten(Copy main, Copy backup, StoreCondition condition)
    {
        // The name for a damaged file is already taken, so the next one has to go to ".damaged2"
        // and leave this one alone.
        File.WriteAllText(Main + ".damaged", "of an earlier day");
        byte[]? first = Lay(Main, main), second = Lay(Main + ".backup", backup);

        // The mark is a key that the store must contain. OtherStore is a valid table without
        // "coins", so it is refused and the backup is used.
        var store = Prefs.Load("gamestate", mark: "coins");
        Assert.Equal((backup == Copy.Whole ? 5 : 0, condition), (store.Get("coins", 0), Prefs.GameStateCondition));
        // Lets go of the files before the first write, so that they can be set aside.
        held.ForEach(file => file.Dispose());
        store.Set("coins", 6);
        Assert.True(Prefs.Settle());

        Assert.Equal("of an earlier day", File.ReadAllText(Main + ".damaged"));
        // The old contents must survive under the new name, also when they could not be read at
        // loading. For Gone both sides are null.
        Assert.Equal(first, new Folder(home.Path).Read(Main + ".damaged2"));
        // A whole backup is not set aside, hence null; a bad one is kept like the main file.
        Assert.Equal(backup == Copy.Whole ? null : second, new Folder(home.Path).Read(Main + ".backup.damaged"));
        Start();
        Assert.Equal(6, Prefs.Load("gamestate").Get("coins", 0));
    }

    [Fact]
    public void What_the_disk_refuses_is_read_from_memory_and_written_later()
    {
        // Saving writes to the ".new" name first. A folder of that name makes this fail while the
        // main file's own name stays free.
        var blocked = Directory.CreateDirectory(Main + ".new");
        var store = Prefs.Load("gamestate");
        store.Set("coins", 5);
        store.Save();
        Assert.True(Prefs.IsSavingFailed);
        Assert.False(Prefs.Settle());
        // The disk has nothing yet, so the 5 can only come from memory.
        Assert.Equal(5, Prefs.Load("gamestate").Get("coins", 0));

        blocked.Delete();
        // A failed save is tried again from SaveChanged, though not necessarily in the next call;
        // sixty calls must be enough.
        for (int frame = 0; frame < 60; frame++) Prefs.SaveChanged();
        Assert.False(Prefs.IsSavingFailed);
        Assert.Equal(profile, File.ReadAllBytes(Main));
        Prefs.Settle();
    }

    /// <summary>
    /// The main file is good but held, and the backup is damaged. Giving up early would report
    /// trouble, so Sound with 5 coins shows that the folder waited for the main file.
    /// </summary>
    [Fact]
    public void A_file_that_is_held_for_a_moment_is_neither_damaged_nor_another_games_lock()
    {
        Lay(Main, Copy.Unreadable);
        Lay(Main + ".backup", Copy.OneBitWrong);
        held.Add(File.Open(Path.Combine(home.Path, "lock"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        var scanner = new Thread(() =>
        {
            // Frees the main file after about 100 ms and the lock file after about 200, in the
            // order they were added. The list must be complete before this thread starts.
            foreach (var file in held)
            {
                Thread.Sleep(100);
                file.Dispose();
            }
        });
        scanner.Start();
        Start(patience: 30);
        Assert.Equal((5, StoreCondition.Sound), (Prefs.Load("gamestate").Get("coins", 0), Prefs.GameStateCondition));
        using var owner = home.Files.TryLock();
        Assert.NotNull(owner);
        // Makes sure that the thread has finished with the streams before the folder is removed.
        scanner.Join();
    }

    /// <param name="steps">A frame each. A name stands for a change of that store; -name lets the disk refuse it, +name no more.</param>
    /// <param name="left">What a kill leaves on the disk: the step of each store's last change.</param>
    [Theory]
    [InlineData("gamestate platform -gamestate gamestate platform", "gamestate 1, platform 2")]
    [InlineData("gamestate platform -gamestate platform&gamestate", "gamestate 1, platform 2")]
    [InlineData("-platform platform -gamestate gamestate platform +platform wait", "gamestate 0, platform 0")]
    [InlineData("-gamestate gamestate platform gamestate +gamestate wait", "gamestate 4, platform 3")]
    [InlineData("-platform platform gamestate", "gamestate 3, platform 0")]
    [InlineData("-platform platform +platform platform wait", "gamestate 0, platform 4")]
    public void Nothing_overtakes_a_profile_that_waits_and_another_file_holds_up_only_itself(string steps, string left)
    {
        // In the first case step 4 changes a refused gamestate and step 5 changes platform.
        // Platform has to wait behind it, so the disk keeps steps 1 and 2. The other way round, in
        // "-platform platform gamestate", gamestate is written at once and the disk has step 3. A
        // platform change on the disk without the gamestate change before it would let the two
        // stores contradict each other.
        string[] frames = steps.Split(' '), ids = ["gamestate", "platform"];
        var stores = ids.ToDictionary(id => id, id => Prefs.Load(id));
        for (int i = 0; i < frames.Length; i++)
        {
            string inTheWay = Path.Combine(home.Path, $"prefs-{frames[i][1..]}.txt.new");
            if (frames[i][0] == '-') Directory.CreateDirectory(inTheWay);
            else if (frames[i][0] == '+') Directory.Delete(inTheWay);
            else if (frames[i] == "wait") for (int frame = 0; frame < 60; frame++) Prefs.SaveChanged();
            else foreach (string id in frames[i].Split('&')) stores[id].Set("step", i + 1);
            Prefs.SaveChanged();
        }
        // Finishes only the file work already handed over. Prefs.Settle would also try to write
        // the stores that still wait, which a kill doesn't do.
        Context.Current.Get<IFiles>().Settle();
        Start();
        Assert.Equal(left, string.Join(", ", ids.Select(id => $"{id} {Prefs.Load(id).Get("step", 0)}")));
        foreach (string rest in Directory.GetDirectories(home.Path)) Directory.Delete(rest);
    }

    [Fact]
    public void A_full_disk_is_told_from_a_folder_that_refuses_and_the_end_waits_for_one_that_gives_in()
    {
        if (OperatingSystem.IsLinux()) // the others have no file that is always full
        {
            // Writing to this device fails with the error of a full disk, so the link turns the
            // next save into that case.
            File.CreateSymbolicLink(Main + ".new", "/dev/full");
            Prefs.Save("gamestate", new Table());
            Assert.True(Folder.IsFull(Prefs.Refusal!));
            File.Delete(Main + ".new");
        }
        Directory.CreateDirectory(Main + ".new");
        Prefs.Save("gamestate", new Table());
        Assert.False(Prefs.Settle());
        Assert.False(Folder.IsFull(Prefs.Refusal!));
        // With no patience the answer is false at once, as the folder is still in the way.
        Assert.False(Prefs.Settle(patience: TimeSpan.Zero));
        // Fires once, after 100 ms. Settle has to keep trying until then, well within its 30
        // seconds.
        using var scanner = new Timer(_ => Directory.Delete(Main + ".new"), null, dueTime: 100, period: Timeout.Infinite);
        Assert.True(Prefs.Settle(patience: TimeSpan.FromSeconds(30)));
    }

    /// <summary>
    /// Only the backup's ".new" name is blocked. Settle must stay false until that backup has been
    /// written, even though another store's save has succeeded since.
    /// </summary>
    [Fact]
    public void A_refused_backup_is_reported_and_made_up_for()
    {
        var blocked = Directory.CreateDirectory(Main + ".backup.new");
        Prefs.Save("gamestate", new Table { ["coins"] = 5 });
        Prefs.defaultPrefs.Set("language", "en"); // a later backup that works must not hide the failure
        Assert.False(Prefs.Settle());
        blocked.Delete();
        Assert.True(Prefs.Settle());
        Assert.Equal(profile, File.ReadAllBytes(Main + ".backup"));
    }

    [Fact]
    public void A_folder_has_one_owner_at_a_time()
    {
        using (var first = new Folder(home.Path).TryLock())
        {
            Assert.NotNull(first);
            // Without patience the second attempt is refused at once instead of waiting for the
            // first owner to leave.
            Assert.Null(new Folder(home.Path) { Patience = default }.TryLock());
        }
        // Disposing of the first lock is enough to free the folder for the next owner.
        using var next = new Folder(home.Path).TryLock();
        Assert.NotNull(next);
    }

    /// <summary>
    /// A root path already ends with a separator, unlike other folders, so joining or checking
    /// names below it is a case of its own.
    /// </summary>
    [Fact]
    public void A_whole_disk_can_be_the_folder()
    {
        File.WriteAllBytes(Main, profile);
        string disk = Path.GetPathRoot(Main)!;
        Assert.Equal(profile, new Folder(disk).Read(Path.GetRelativePath(disk, Main)));
    }

    [Fact]
    public void Hand_made_arrays_cost_no_more_than_themselves()
    {
        // The text itself holds half of a surrogate pair here; in the raw string below it is
        // written as a JSON escape. Both give null instead of an exception.
        Assert.Null(JsonHelper.FromJson<string>("{\"Items\":[\"\ud800\"]}"));
        Assert.Null(JsonHelper.FromJson<string>("""{"Items":["\ud800"]}"""));
        // A null among the items is left out, and the good ones are kept.
        Assert.Equal(["a"], JsonHelper.FromJson<string>("""{"Items":[null,"a"]}""")!);
    }
}
