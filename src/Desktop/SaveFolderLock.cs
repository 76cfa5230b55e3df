/// <summary>
/// Makes sure that only one running game uses a save folder, because two would overwrite each other's progress. The
/// first game keeps a file open that no other game can open.
/// </summary>
internal sealed class SaveFolderLock : IDisposable
{
    private readonly string folder;
    private FileStream? file;

    /// <summary>True if another running game uses this folder.</summary>
    public bool IsTaken { get; private set; }

    public SaveFolderLock(string folder)
    {
        this.folder = folder;
        TryLock();
    }

    /// <summary>Tries to get the folder. Can be called again, because the other game may have ended.</summary>
    public void TryLock()
    {
        IsTaken = false;
        string path = Path.Combine(folder, "playing");
        try
        {
            Engine.Files.CreatePrivateFolder(folder);
            file = new(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException)
        {
            IsTaken = File.Exists(path);  // without a file, the error has another reason, such as a full disk
        }
        catch (UnauthorizedAccessException) { }  // the preferences will report it
    }

    public void Dispose() => file?.Dispose();
}
