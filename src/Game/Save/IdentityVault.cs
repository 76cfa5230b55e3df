using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Keeps the player's account id in a file beside the save, so that a player who loses the save gets the same account
/// back.
/// </summary>
public static class IdentityVault
{
    private const string FileName = "zimo_identity.dat";
    private const char Separator = '|';

    private sealed class Session { public string? RecoveredGuid; }

    private static string FilePath => Path.Combine(App.Current.DataFolder, FileName);
    private static string GetTemporaryPath(string path) => path + ".tmp";

    /// <summary>The id that was restored from the file in this run, or null if the save still had it.</summary>
    public static string? SessionRecoveredGuid
    {
        get => App.Get<Session>().RecoveredGuid;
        private set => App.Get<Session>().RecoveredGuid = value;
    }

    /// <summary>Called at the start. Restores a lost id from the file, or writes the known id to the file.</summary>
    public static void ReconcileAndRestore(MyPlayerSave? settings)
    {
        if (settings == null) return;
        if (string.IsNullOrEmpty(settings.uniqueID) && Recover() is { Length: > 0 } id)
        {
            SessionRecoveredGuid = id;
            settings.uniqueID = id;
        }
        Mirror(settings.uniqueID);
    }

    /// <summary>
    /// Writes the id to the file, unless that would overwrite a different id that was restored in this run.
    /// </summary>
    public static void Mirror(string? id)
    {
        if (string.IsNullOrEmpty(id)) return;
        if (SessionRecoveredGuid is { Length: > 0 } recovered && recovered != id)
        {
            Log.Error($"[IdentityVault] refusing to overwrite recovered id {MyPlayer.ShortenId(recovered)} " +
                $"with {MyPlayer.ShortenId(id)} - durable copies " +
                "kept so the account stays recoverable.");
        }
        else
        {
            string path = FilePath;
            string text = Encode(id, DateTime.UtcNow.Ticks);
            BackgroundFiles.Write(() => WriteFile(path, text));
        }
    }

    /// <summary>Writes the id of an account that the player has chosen. It may replace a restored one.</summary>
    public static void AdoptIdentity(string? id)
    {
        SessionRecoveredGuid = null;
        Mirror(id);
    }

    /// <summary>
    /// Returns the id from the file, or from the temporary file if the game was killed before that one was renamed.
    /// </summary>
    public static string? Recover()
    {
        BackgroundFiles.WhenWritten.Wait();
        return Decode(ReadFile(FilePath)) ?? Decode(ReadFile(GetTemporaryPath(FilePath)));
    }

    /// <summary>Returns the text for the file: the id and the time of writing, which the game never reads.</summary>
    public static string Encode(string id, long ticks) => id + Separator + ticks.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns the text before the separator. A text without a separator, or one that begins with it, is returned as a
    /// whole.
    /// </summary>
    public static string? Decode(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        int separatorIndex = text.IndexOf(Separator);
        return separatorIndex > 0 ? text[..separatorIndex] : text;
    }

    private static string? ReadFile(string path)
    {
        try { return File.Exists(path) ? File.ReadAllText(path) : null; }
        catch (Exception) { return null; }
    }

    private static void WriteFile(string path, string text)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = File.Create(GetTemporaryPath(path)))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(text));
                file.Flush(flushToDisk: true);
            }
            File.Move(GetTemporaryPath(path), path, overwrite: true);
        }
        catch (Exception e)
        {
            Log.Error("[IdentityVault] file write failed: " + e);
        }
    }
}
