using System.Text;

namespace Zimoweave.LocalServices;

/// <summary>
/// Stands in for all analytics services. Their events are written into one file, a line of JSON each: on another
/// thread, and once a second at most. They can also be sent to a real collector.
/// </summary>
public sealed class AnalyticsFile : Owner, IAnalyticsServices
{
    private const int MaxBytes = 2 << 20;
    private static readonly TimeSpan writeDelay = TimeSpan.FromSeconds(1);

    private readonly string folder = App.Current.DataFolder;
    private readonly StringBuilder unwritten = new();
    private readonly System.Threading.Timer writeTimer;
    private bool isWriteScheduled;
    private EventUploader? uploader;

    public string FilePath => Path.Combine(folder, "analytics.jsonl");
    /// <summary>The events that the collector hasn't confirmed yet.</summary>
    private string WaitingPath => Path.Combine(folder, "collector.jsonl");

    public AnalyticsFile() => writeTimer = new(_ => Log.Guard(Write, FilePath));

    /// <summary>Starts to write the game's events into the file.</summary>
    public static AnalyticsFile Open()
    {
        var file = App.Get<AnalyticsFile>();
        ExternalServices.Instance.Analytics = file;
        return file;
    }

    /// <summary>
    /// Also sends the collector's events to this address, if there is one. Returns false if the address isn't
    /// encrypted, because others could read the data.
    /// </summary>
    public bool SendTo(string? collector)
    {
        if (collector == null) return true;
        if (ExternalServices.GetSafeAddress(collector) == null) return false;
        uploader = new(collector, WaitingPath);
        return true;
    }

    public void Send(AnalyticsService service, string name, string line)
    {
        if (service == AnalyticsService.collector) uploader?.Add(line);
        lock (unwritten)
        {
            // The request to delete a player's data only goes to the collector, so that nothing about them stays here.
            if (name != AnalyticsGateway.DeletionEvent) unwritten.Append(line).Append('\n');
            if (isWriteScheduled) return;
            isWriteScheduled = true;
            writeTimer.Change(writeDelay, Timeout.InfiniteTimeSpan);
        }
    }

    private void Write()
    {
        uploader?.Send();
        lock (unwritten)
        {
            isWriteScheduled = false;
            if (unwritten.Length == 0) return;
            string lines = $"{unwritten}";
            unwritten.Clear();  // even if the disk is full
            Directory.CreateDirectory(folder);
            File.AppendAllText(FilePath, lines);
            if (new FileInfo(FilePath).Length > MaxBytes) DropOlderHalf();
        }
    }

    private void DropOlderHalf()
    {
        byte[] all = File.ReadAllBytes(FilePath);
        int half = Array.IndexOf(all, (byte)'\n', all.Length / 2) + 1;
        File.WriteAllBytes(FilePath + ".new", all[half..]);
        File.Move(FilePath + ".new", FilePath, overwrite: true);
    }

    /// <summary>Everything that the file contains. What still waits is written first.</summary>
    public string RecentEvents
    {
        get
        {
            Write();
            return File.Exists(FilePath) ? File.ReadAllText(FilePath) : "";
        }
    }

    /// <summary>
    /// Deletes what is stored about the player. The services share one file, so it is deleted whichever of them is
    /// meant; events that wait for the collector are deleted only for that one.
    /// </summary>
    public void Forget(AnalyticsService service)
    {
        lock (unwritten)
        {
            unwritten.Clear();
            File.Delete(FilePath);
        }
        if (service != AnalyticsService.collector) return;
        if (uploader != null) uploader.Forget();
        else File.Delete(WaitingPath);
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        writeTimer.Dispose();
        Log.Guard(Write, FilePath);
        uploader?.Close();
    }
}
