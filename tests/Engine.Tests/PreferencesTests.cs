/*
 * Checks that preferences survive restarts, damage and failing writes. Start builds a new App on
 * the same folder, so a test can write, quit and start again as a player would, and then compare
 * what comes back. The values live in two SQLite files, and several tests spoil, lock or delete
 * one or both directly. App.Current.Quit comes before a restart or such a change where pending
 * writes must first reach the disk.
 */
using Microsoft.Data.Sqlite;

public class PreferencesTests
{
    /// <summary>
    /// xUnit creates a new object for each test, so each test asks for its own folder. Nothing
    /// exists at this path yet.
    /// </summary>
    private readonly string folder = Files.NewTempFolder();
    private string[] Stores => [Path.Combine(folder, "preferences.db"), Path.Combine(folder, "preferences-2.db")];

    private Preferences Start()
    {
        _ = new App(Files.FindAssets(), dataFolder: folder);
        return Preferences.Current;
    }

    [Fact]
    public void Committed_values_are_restored_with_their_types()
    {
        var preferences = Start();
        preferences.Set("name", "Zimo");
        // This number can't be held exactly by a double, so it shows that whole numbers are stored
        // as such.
        preferences.Set("coins", long.MaxValue);
        preferences.Set("volume", 0.25);
        preferences.Set("gone", 1);
        preferences.Commit();
        // The value is already committed, so its removal has to be written as well.
        preferences.Delete("gone");
        preferences.CommitSoon();
        App.Current.Quit();

        preferences = Start();
        Assert.Equal(("Zimo", long.MaxValue, 0.25),
            (preferences.GetString("name"), preferences.GetInt("coins"), preferences.GetFloat("volume")));
        Assert.False(preferences.Has("gone"));
        // The stored value is a text, so the given default is returned.
        Assert.Equal(7, preferences.GetInt("name", 7));
    }

    [Fact]
    public void The_players_folder_is_made_private_even_if_others_could_read_it()
    {
        if (OperatingSystem.IsWindows()) return;
        Files.CreatePrivateFolder(folder);
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Assert.Equal(owner, File.GetUnixFileMode(folder));
        // The second call meets an existing folder and must take the extra right away again.
        File.SetUnixFileMode(folder, owner | UnixFileMode.OtherRead);
        Files.CreatePrivateFolder(folder);
        Assert.Equal(owner, File.GetUnixFileMode(folder));
    }

    /// <summary>
    /// The two stores belong together: what one of them has heard, the other has answered. If the game is killed
    /// between the two writes, the later one alone must never be on the disk.
    /// </summary>
    [Fact]
    public void Two_stores_reach_the_disk_in_the_order_of_their_commits()
    {
        var (mine, theirs) = (Start(), new Preferences(Path.Combine(folder, "others")));
        for (int i = 0; i < 20; i++)
        {
            theirs.Set("heard", i);
            theirs.CommitSoon(after: mine);
            mine.Set("answered", i);
            mine.Commit();
            // Commit returns when mine is written. The commit of theirs came before it, so it must
            // be finished by now, without a wait of its own.
            Assert.True(theirs.WhenWritten.IsCompleted);
        }
    }

    [Fact]
    public void Commits_that_wait_for_a_slow_disk_are_written_together()
    {
        var preferences = Start();
        preferences.Set("level", 0);
        // Creates the file and its table before the test locks it.
        preferences.Commit();
        using var file = OpenFile();
        using (file.BeginTransaction())  // nobody else can write meanwhile
        {
            for (int level = 1; level <= 50; level++)
            {
                preferences.Set("level", level);
                preferences.CommitSoon();
            }
        }
        App.Current.Quit();
        // Commits 1 to 50 pile up behind the lock. One write each would give about 51; merged,
        // they need only a few.
        Assert.InRange(CountWrites(file), 2, 6);
        Assert.Equal(50, Start().GetInt("level"));
    }

    /// <summary>
    /// Each answer builds on what the other store has written before. So it must not be written together with an earlier
    /// one.
    /// </summary>
    [Fact]
    public void Two_stores_keep_their_order_on_a_slow_disk()
    {
        var (mine, theirs) = (Start(), new Preferences(Path.Combine(folder, "others")));
        mine.Set("answered", 0);
        mine.Commit();
        using var file = OpenFile();
        using (file.BeginTransaction())  // nobody else can write meanwhile
        {
            for (int i = 1; i <= 20; i++)
            {
                theirs.Set("heard", i);
                theirs.CommitSoon(after: mine);
                mine.Set("answered", i);
                mine.CommitSoon();
            }
        }
        App.Current.Quit();
        // The commits alternate between two stores that depend on each other, so none may be
        // merged: twenty rounds need at least twenty writes.
        Assert.InRange(CountWrites(file), 20, 24);
    }

    private SqliteConnection OpenFile()
    {
        // Without pooling, disposing the connection really closes the file.
        var file = new SqliteConnection($"Data Source={Stores[0]};Pooling=false");
        file.Open();
        return file;
    }

    private static int CountWrites(SqliteConnection file)
    {
        object? lastWrite = new SqliteCommand("SELECT value FROM preferences WHERE key = ''", file).ExecuteScalar();
        // The first word of the value is the count. Without such a record int.Parse gets an empty
        // text and throws, which fails the test.
        return int.Parse($"{lastWrite}".Split(' ')[0]);
    }

    [Theory]
    [InlineData(0)]                 // the head of the file: nothing can be read
    [InlineData(0.5)]               // its middle: records before and after the damage can still be read
    public void Damaged_files_are_reported_and_kept_as_unchanged_copies(double damagedShare)
    {
        var preferences = Start();
        for (int i = 0; i < 100; i++) preferences.Set($"record{i:00}", new string('x', 2000));
        App.Current.Quit();
        byte[] bytes = File.ReadAllBytes(Stores[0]);
        // A hundred texts of 2000 letters take at least 200,000 bytes, so half way in there is
        // room for the 5000 bad ones.
        Array.Fill(bytes, (byte)0xEE, (int)(bytes.Length * damagedShare), 5000);
        // Both stores get the same damage, so neither can replace the other.
        foreach (string store in Stores) File.WriteAllBytes(store, bytes);

        preferences = Start();
        Assert.Equal(damagedShare > 0, preferences.Has("record00") && preferences.Has("record99"));
        App.Current.RunFrame(0);
        Assert.Equal(StorageTrouble.Damaged, preferences.Trouble);
        preferences.Set("new", 1);
        App.Current.Quit();

        Assert.Equal([bytes, bytes], Directory.GetFiles(folder, "preferences*-damaged-*").Select(File.ReadAllBytes));
        preferences = Start();
        // What could be rescued has been written again, so it is there after another start.
        Assert.Equal((1, damagedShare > 0), (preferences.GetInt("new"), preferences.Has("record99")));
    }

    [Theory]
    [InlineData(0, 1, false)]       // a file without its table, as a first start on a full disk leaves it
    [InlineData(0.5, 0, true)]      // a cut file
    [InlineData(1, 1, true)]        // a few bytes within a text: the file can still be read
    public void A_single_damaged_file_loses_no_data(double keptShare, int file, bool isReported)
    {
        var preferences = Start();
        for (int i = 0; i < 10; i++)
        {
            preferences.Set("coins", i);
            preferences.Set("record", new string('x', 9000));
            preferences.Commit();
        }
        App.Current.Quit();
        byte[] bytes = File.ReadAllBytes(Stores[file]);
        // Two letters change but the length doesn't, so only a check of the content can notice it.
        if (keptShare == 1) bytes.AsSpan(bytes.AsSpan().LastIndexOf("xxxx"u8), 2).Fill((byte)'y');
        File.WriteAllBytes(Stores[file], bytes[..(int)(bytes.Length * keptShare)]);

        preferences = Start();
        Assert.Equal((9, new string('x', 9000)), (preferences.GetInt("coins"), preferences.GetString("record")));
        App.Current.RunFrame(0);
        Assert.Equal(isReported, preferences.Trouble == StorageTrouble.Damaged);
        preferences.Set("coins", 10);
        App.Current.Quit();
        // Only the store that was damaged is left, so it must have been repaired and brought up to
        // date.
        File.Delete(Stores[1 - file]);
        Assert.Equal(10, Start().GetInt("coins"));
    }

    [Fact]
    public void Empty_preference_files_are_treated_as_new_ones()
    {
        Directory.CreateDirectory(folder);
        foreach (string store in Stores) File.WriteAllBytes(store, []);
        var preferences = Start();
        preferences.Set("coins", 5);
        App.Current.Quit();
        Assert.Equal(StorageTrouble.None, preferences.Trouble);
        Assert.Equal(5, Start().GetInt("coins"));
    }

    [Fact]
    public void A_half_created_copy_of_the_preferences_is_ignored()
    {
        var preferences = Start();
        preferences.Set("coins", 5);
        preferences.Commit();
        using (var connection = new SqliteConnection($"Data Source={Stores[1]};Pooling=false"))
        {
            connection.Open();
            // The statement fails if the table exists, so the test relies on Commit leaving the
            // second store without one.
            new SqliteCommand("CREATE TABLE preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID", connection)
                .ExecuteNonQuery();
        }
        Assert.Equal(5, Start().GetInt("coins"));
    }

    [Fact]
    public void A_failed_write_is_reported_and_saving_works_again_afterwards()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        File.WriteAllText(folder, "a file stands where the folder should be");
        var preferences = Start();
        preferences.Set("coins", 5);
        preferences.Commit();
        Assert.NotEqual(StorageTrouble.None, preferences.Trouble);
        File.Delete(folder);
        preferences.Set("coins", 6);
        preferences.Commit();
        Assert.Equal(StorageTrouble.None, preferences.Trouble);
        App.Current.Quit();
        Assert.Equal(6, Start().GetInt("coins"));
    }
}
