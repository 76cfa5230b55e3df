using System.Net;
using System.Text;

namespace Zimoweave.LocalServices;

/// <summary>
/// Sends events to a real collector, as lists in JSON. Those that it hasn't confirmed are kept, even when the game is
/// restarted, and sent again later.
/// </summary>
internal sealed class EventUploader
{
    /// <summary>The limits of the collector for one request, and the number of events that are kept at most.</summary>
    private const int MaxBatchEvents = 100, MaxBatchBytes = 52_000, MaxWaitingEvents = 5_000;
    private static readonly TimeSpan requestTimeout = TimeSpan.FromSeconds(20), retryPause = TimeSpan.FromSeconds(30);

    private readonly string address, waitingFile;
    private readonly List<string> waiting = [];
    /// <summary>The number of events that have been removed from the start of the list so far.</summary>
    private long removedCount;
    private readonly HttpClient client = new(ExternalServices.Network()) { Timeout = requestTimeout };
    private DateTime nextTry;
    /// <summary>
    /// True after Close. The file then belongs to the next start of the game, and a late answer must not change it.
    /// </summary>
    private bool isClosed;
    private Task uploadTask = Task.CompletedTask;

    /// <param name="waitingFile">Keeps the events that the collector hasn't confirmed.</param>
    public EventUploader(string address, string waitingFile)
    {
        this.address = address;
        this.waitingFile = waitingFile;
        if (File.Exists(waitingFile)) waiting.AddRange(File.ReadLines(waitingFile).TakeLast(MaxWaitingEvents));
    }

    public void Add(string line)
    {
        if (ByteCount(line) >= MaxBatchBytes) return;  // too large for the collector
        lock (waiting)
        {
            waiting.Add(line);
            if (waiting.Count > MaxWaitingEvents) Drop(1);
        }
    }

    /// <summary>The size of an event in bytes, with the comma after it.</summary>
    private static int ByteCount(string line) => Encoding.UTF8.GetByteCount(line) + 1;

    private void Drop(int count)
    {
        waiting.RemoveRange(0, count);
        removedCount += count;
    }

    /// <summary>
    /// Sends everything that waits, unless that is already under way or the last try failed a moment ago.
    /// </summary>
    public void Send()
    {
        if (uploadTask.IsCompleted && DateTime.UtcNow >= nextTry) uploadTask = Upload();
    }

    private async Task Upload()
    {
        while (NextBatch() is { } batch)
        {
            if (!await TrySend(batch.Text).ConfigureAwait(false))
            {
                nextTry = DateTime.UtcNow + retryPause;
                break;
            }
            lock (waiting) Drop((int)Math.Max(0, batch.End - removedCount));
        }
        Log.Guard(SaveWaiting, waitingFile);
    }

    /// <summary>
    /// Returns the oldest events as a list in JSON, and the number of the first event after them. Null if none waits.
    /// </summary>
    private (string Text, long End)? NextBatch()
    {
        lock (waiting)
        {
            int count = 0, bytes = 1;
            while (count < Math.Min(waiting.Count, MaxBatchEvents))
            {
                bytes += ByteCount(waiting[count]);
                if (bytes > MaxBatchBytes) break;
                count++;
            }
            if (count == 0) return null;
            return ($"[{string.Join(',', waiting.Take(count))}]", removedCount + count);
        }
    }

    /// <summary>
    /// Sends a list of events. Also returns true if the collector refuses it: a faulty list must not hold up all later
    /// ones for ever.
    /// </summary>
    private async Task<bool> TrySend(string batch)
    {
        try
        {
            using var content = new StringContent(batch, Encoding.UTF8, "application/json");
            using var reply = await client.PostAsync(address, content).ConfigureAwait(false);
            bool isRefused = (int)reply.StatusCode is >= 400 and < 500
                && reply.StatusCode is not (HttpStatusCode.RequestTimeout or HttpStatusCode.TooManyRequests);
            return reply.IsSuccessStatusCode || isRefused;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }

    private void SaveWaiting()
    {
        lock (waiting)
        {
            if (isClosed) return;
            if (waiting.Count > 0) File.WriteAllLines(waitingFile, waiting);
            else File.Delete(waitingFile);
        }
    }

    public void Forget()
    {
        lock (waiting) Drop(waiting.Count);
        SaveWaiting();
    }

    /// <summary>Stops sending. What still waits is sent after the next start.</summary>
    public void Close()
    {
        Log.Guard(SaveWaiting, waitingFile);
        lock (waiting) isClosed = true;
        client.Dispose();
    }
}
