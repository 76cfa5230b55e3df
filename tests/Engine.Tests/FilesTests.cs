public class FilesTests
{
    /// <summary>
    /// The folder is locked by its permissions, like one of another user. Root may delete it nevertheless, so only
    /// other users test the error.
    /// </summary>
    [Fact]
    public void A_locked_folder_of_an_earlier_run_does_not_keep_the_others()
    {
        if (OperatingSystem.IsWindows()) return;
        string parent = Files.NewTempFolder(), locked = Path.Combine(parent, "zimoweave-run-locked");
        string[] others = [Path.Combine(parent, "zimoweave-run-a"), Path.Combine(parent, "zimoweave-run-z")];
        string current = Path.Combine(parent, $"zimoweave-run-{Environment.ProcessId}");
        foreach (string folder in (string[])[locked, .. others, current])
            Directory.CreateDirectory(Path.Combine(folder, "save"));
        File.SetUnixFileMode(locked, UnixFileMode.None);
        try
        {
            Files.DeleteOldFolders(parent);
            Assert.DoesNotContain(others, Directory.Exists);
            Assert.True(Directory.Exists(current));
        }
        finally
        {
            if (Directory.Exists(locked)) File.SetUnixFileMode(locked, UnixFileMode.UserRead | UnixFileMode.UserWrite
                | UnixFileMode.UserExecute);
        }
    }
}
