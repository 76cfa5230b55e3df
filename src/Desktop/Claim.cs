/// <summary>
/// Two games with one save would undo each other's progress: the first keeps a file open that the second can't have.
/// </summary>
internal sealed class Claim : IDisposable
{
    private readonly string folder;
    private FileStream? file;

    /// <summary>Another game plays with this folder.</summary>
    public bool IsTaken { get; private set; }

    public Claim(string folder)
    {
        this.folder = folder;
        Try();
    }

    /// <summary>The other game may have gone.</summary>
    public void Try()
    {
        IsTaken = false;
        string path = Path.Combine(folder, "playing");
        try
        {
            Engine.Files.KeepToOwner(folder);
            file = new(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException)
        {
            IsTaken = File.Exists(path);
        }
        catch (UnauthorizedAccessException) { }             // the preferences will tell
    }

    public void Dispose() => file?.Dispose();
}
