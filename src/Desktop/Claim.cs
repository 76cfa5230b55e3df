/// <summary>
/// Two games with one save would undo each other's progress: the first keeps a file open that the second can't have.
/// </summary>
internal sealed class Claim : IDisposable
{
    private readonly FileStream? file;

    /// <summary>Another game plays with this folder.</summary>
    public readonly bool IsTaken;

    public Claim(string folder)
    {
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
