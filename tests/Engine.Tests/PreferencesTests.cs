using Engine;
using Xunit;

public class PreferencesTests
{
    private readonly string folder = Files.PassingFolder();
    private string Store => Path.Combine(folder, "preferences.db");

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

    [Theory]
    [InlineData(0)]                 // the head of the file: nothing can be read
    [InlineData(0.5)]               // its middle: what lies before and behind goes on
    public void A_damaged_file_is_put_aside_as_it_is_and_told(double where)
    {
        var preferences = Start();
        for (int i = 0; i < 100; i++) preferences.Set($"record{i:00}", new string('x', 2000));
        App.Current.Quit();
        byte[] bytes = File.ReadAllBytes(Store);
        Array.Fill(bytes, (byte)0xEE, (int)(bytes.Length * where), 5000);
        File.WriteAllBytes(Store, bytes);

        preferences = Start();
        Assert.Equal(where > 0, preferences.Has("record00") && preferences.Has("record99"));
        App.Current.Frame(0);
        Assert.Equal(StoreTrouble.Damaged, preferences.Trouble);
        preferences.Set("new", 1);
        App.Current.Quit();

        Assert.Equal(bytes, File.ReadAllBytes(Directory.GetFiles(folder, "preferences-damaged-*").Single()));
        preferences = Start();
        Assert.Equal((1, where > 0), (preferences.GetInt("new"), preferences.Has("record99")));
    }

    [Fact]
    public void What_a_folder_does_not_take_is_told_and_written_later()
    {
        File.WriteAllText(folder, "a file stands where the folder should be");
        var preferences = Start();
        preferences.Set("coins", 5);
        preferences.Commit();
        Assert.NotEqual(StoreTrouble.None, preferences.Trouble);
        File.Delete(folder);
        App.Current.Quit();
        Assert.Equal(5, Start().GetInt("coins"));
    }
}
