using Microsoft.Data.Sqlite;

public class PreferencesTests
{
    private readonly string folder = Files.PassingFolder();
    private string[] Stores => [Path.Combine(folder, "preferences.db"), Path.Combine(folder, "preferences-2.db")];

    private Preferences Start()
    {
        _ = new App(Files.FindAssets(), dataFolder: folder);
        return Preferences.Current;
    }

    [Fact]
    public void What_was_committed_is_there_again_with_its_type()
    {
        var preferences = Start();
        preferences.Set("name", "Zimo");
        preferences.Set("coins", long.MaxValue);
        preferences.Set("volume", 0.25);
        preferences.Set("gone", 1);
        preferences.Commit();
        preferences.Delete("gone");
        preferences.CommitSoon();
        App.Current.Quit();

        preferences = Start();
        Assert.Equal(("Zimo", long.MaxValue, 0.25),
            (preferences.GetString("name"), preferences.GetInt("coins"), preferences.GetFloat("volume")));
        Assert.False(preferences.Has("gone"));
        Assert.Equal(7, preferences.GetInt("name", 7));
    }

    [Fact]
    public void A_players_folder_is_kept_to_its_owner_also_if_it_was_open_before()
    {
        if (OperatingSystem.IsWindows()) return;
        Files.KeepToOwner(folder);
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Assert.Equal(owner, File.GetUnixFileMode(folder));
        File.SetUnixFileMode(folder, owner | UnixFileMode.OtherRead);
        Files.KeepToOwner(folder);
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
            Assert.True(theirs.Written.IsCompleted);
        }
    }

    [Theory]
    [InlineData(0)]                 // the head of the file: nothing can be read
    [InlineData(0.5)]               // its middle: records before and after the damage can still be read
    public void Damaged_files_are_put_aside_as_they_are_and_told(double where)
    {
        var preferences = Start();
        for (int i = 0; i < 100; i++) preferences.Set($"record{i:00}", new string('x', 2000));
        App.Current.Quit();
        byte[] bytes = File.ReadAllBytes(Stores[0]);
        Array.Fill(bytes, (byte)0xEE, (int)(bytes.Length * where), 5000);
        foreach (string store in Stores) File.WriteAllBytes(store, bytes);

        preferences = Start();
        Assert.Equal(where > 0, preferences.Has("record00") && preferences.Has("record99"));
        App.Current.Frame(0);
        Assert.Equal(StoreTrouble.Damaged, preferences.Trouble);
        preferences.Set("new", 1);
        App.Current.Quit();

        Assert.Equal([bytes, bytes], Directory.GetFiles(folder, "preferences*-damaged-*").Select(File.ReadAllBytes));
        preferences = Start();
        Assert.Equal((1, where > 0), (preferences.GetInt("new"), preferences.Has("record99")));
    }

    [Theory]
    [InlineData(0, 1, false)]       // a file without its table, as a first start on a full disk leaves it
    [InlineData(0.5, 0, true)]      // a cut file
    [InlineData(1, 1, true)]        // a few bytes within a text: the file can still be read
    public void One_damaged_file_costs_nothing(double kept, int which, bool told)
    {
        var preferences = Start();
        for (int i = 0; i < 10; i++)
        {
            preferences.Set("coins", i);
            preferences.Set("record", new string('x', 9000));
            preferences.Commit();
        }
        App.Current.Quit();
        byte[] bytes = File.ReadAllBytes(Stores[which]);
        if (kept == 1) bytes.AsSpan(bytes.AsSpan().LastIndexOf("xxxx"u8), 2).Fill((byte)'y');
        File.WriteAllBytes(Stores[which], bytes[..(int)(bytes.Length * kept)]);

        preferences = Start();
        Assert.Equal((9, new string('x', 9000)), (preferences.GetInt("coins"), preferences.GetString("record")));
        App.Current.Frame(0);
        Assert.Equal(told, preferences.Trouble == StoreTrouble.Damaged);
        preferences.Set("coins", 10);
        App.Current.Quit();
        File.Delete(Stores[1 - which]);
        Assert.Equal(10, Start().GetInt("coins"));
    }

    [Fact]
    public void A_store_without_its_table_is_an_empty_one()
    {
        Directory.CreateDirectory(folder);
        foreach (string store in Stores) File.WriteAllBytes(store, []);
        var preferences = Start();
        preferences.Set("coins", 5);
        App.Current.Quit();
        Assert.Equal(StoreTrouble.None, preferences.Trouble);
        Assert.Equal(5, Start().GetInt("coins"));
    }

    [Fact]
    public void A_copy_that_was_only_begun_does_not_count()
    {
        var preferences = Start();
        preferences.Set("coins", 5);
        preferences.Commit();
        using (var begun = new SqliteConnection($"Data Source={Stores[1]};Pooling=false"))
        {
            begun.Open();
            new SqliteCommand("CREATE TABLE preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID", begun)
                .ExecuteNonQuery();
        }
        Assert.Equal(5, Start().GetInt("coins"));
    }

    [Fact]
    public void What_a_folder_does_not_take_is_told_and_written_later()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        File.WriteAllText(folder, "a file stands where the folder should be");
        var preferences = Start();
        preferences.Set("coins", 5);
        preferences.Commit();
        Assert.NotEqual(StoreTrouble.None, preferences.Trouble);
        File.Delete(folder);
        preferences.Set("coins", 6);
        preferences.Commit();
        Assert.Equal(StoreTrouble.None, preferences.Trouble);
        App.Current.Quit();
        Assert.Equal(6, Start().GetInt("coins"));
    }
}
