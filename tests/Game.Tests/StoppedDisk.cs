using Microsoft.Data.Sqlite;

/// <summary>A disk that is so slow that it writes nothing of the game until this object is disposed.</summary>
public sealed class StoppedDisk : IDisposable
{
    private readonly List<SqliteConnection> files = [];

    public StoppedDisk()
    {
        Preferences.Current.SlowWriteTime = 300;
        foreach (string name in new[] { "preferences.db", "preferences-2.db" })
        {
            // Each commit writes the other one of the two files, so after this both exist.
            Preferences.Current.Set("lastWritten", name);
            Preferences.Current.Commit();
            files.Add(new($"Data Source={Path.Combine(App.Current.DataFolder, name)};Pooling=false"));
        }
        foreach (var file in files)
        {
            file.Open();
            file.BeginTransaction();  // nobody else can write meanwhile
        }
    }

    public void Dispose()
    {
        Preferences.Current.SlowWriteTime = int.MaxValue;
        files.ForEach(file => file.Dispose());
    }
}
