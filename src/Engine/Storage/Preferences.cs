namespace Engine;

/// <summary>
/// Texts and numbers that are kept by name when the game ends, in a file in the player's folder. Reading a value takes
/// it from memory. Changes are written with the next commit: all of them or none.
/// </summary>
public sealed class Preferences : Owner
{
    /// <summary>The running app's preferences. The first call starts to read the file in the background.</summary>
    public static Preferences Current => App.Get<Preferences>();

    private readonly PreferenceFile file;
    private readonly Task<Dictionary<string, object>> readTask;
    private Dictionary<string, object?> changes = [];
    private Task writeTask;
    private PendingCommit? lastCommit;
    /// <summary>When the current write began, in milliseconds; 0 if nothing is being written.</summary>
    private long writeStart;
    private volatile bool wasLastWriteSlow;

    /// <summary>
    /// A disk is slow if a write takes longer than this, in milliseconds. Temporary files are never slow, so that tests
    /// have the same result on a busy machine.
    /// </summary>
    internal int SlowWriteTime { private get; set; }

    /// <summary>The latest problem with the file; None if writing works.</summary>
    public StorageTrouble Trouble { get; private set; }
    /// <summary>
    /// True if the file was found damaged in this run. Stays true, unlike Trouble, because what was lost remains lost.
    /// </summary>
    public bool WasDamaged { get; private set; }
    /// <summary>
    /// Raised when changes can't be written; the game goes on, and each commit tries again. Raised with None when
    /// writing works again.
    /// </summary>
    public readonly Signal<StorageTrouble> OnTrouble = new();

    public Preferences() : this(App.Current.DataFolder) { }

    /// <summary>Opens separate preferences in another folder.</summary>
    public Preferences(string folder)
    {
        file = new(folder);
        SlowWriteTime = Files.IsTemporary(folder) ? int.MaxValue : 300;
        readTask = Task.Run(file.Read);
        writeTask = readTask;
        Listen(App.Current.FrameEnd, _ => ReportTroubles());
    }

    private Dictionary<string, object> Values => readTask.Result;

    public bool Has(string key) => Values.ContainsKey(key);
    public string GetString(string key, string defaultValue = "") =>
        Values.GetValueOrDefault(key) as string ?? defaultValue;
    public long GetInt(string key, long defaultValue = 0) => Values.GetValueOrDefault(key) as long? ?? defaultValue;
    public double GetFloat(string key, double defaultValue = 0) =>
        Values.GetValueOrDefault(key) as double? ?? defaultValue;

    public void Set(string key, string value) => Change(key, value);
    public void Set(string key, long value) => Change(key, value);
    public void Set(string key, double value) => Change(key, value);
    public void Delete(string key) => Change(key, null);

    private void Change(string key, object? value)
    {
        if (Equals(Values.GetValueOrDefault(key), value)) return;
        if (value == null) Values.Remove(key);
        else Values[key] = value;
        changes[key] = value;
    }

    /// <summary>
    /// True while only half of something has been changed, e.g. paid but not yet received: commits then write nothing,
    /// and everything waits.
    /// </summary>
    public bool DefersCommits { get; set; }
    public bool HasChanges => changes.Count > 0;
    /// <summary>Completes when everything that was committed is on the disk.</summary>
    public Task WhenWritten => writeTask;
    /// <summary>
    /// True while a slow disk hasn't written everything yet. Whatever can wait shouldn't cause more commits then,
    /// because the disk would fall further and further behind.
    /// </summary>
    public bool IsBehind => !writeTask.IsCompleted && (wasLastWriteSlow || IsSlow(Interlocked.Read(ref writeStart)));
    private bool IsSlow(long start) => start > 0 && Environment.TickCount64 > start + SlowWriteTime;

    /// <summary>Writes the changes on another thread, after all earlier ones.</summary>
    /// <param name="after">Another store, if the two hold data about each other: its earlier commits are written before
    /// this one, and its later ones afterwards. Wherever the process is killed, neither store then refers to something
    /// that the other one doesn't know.</param>
    public void CommitSoon(Preferences? after = null)
    {
        // A commit without changes writes what earlier ones couldn't. But no other store has to wait for that.
        if (DefersCommits || after != null && changes.Count == 0) return;
        var newChanges = changes;
        changes = [];
        // Joins the last commit only if neither store has committed anything since, so that the order stays.
        bool canJoin = lastCommit?.WriteTask == writeTask && (after == null || after.writeTask == writeTask);
        if (canJoin && lastCommit!.TryAdd(newChanges)) return;
        var commit = lastCommit = new PendingCommit(newChanges);
        writeTask = Task.WhenAll(writeTask, after?.writeTask ?? Task.CompletedTask)
            .ContinueWith(_ => Write(commit.Take()), TaskScheduler.Default);
        commit.WriteTask = writeTask;
        if (after != null) after.writeTask = writeTask;
    }

    /// <summary>Writes changes to the disk, and notes whether it is slow. Runs on another thread.</summary>
    private void Write(Dictionary<string, object?> newChanges)
    {
        long start = Environment.TickCount64;
        Interlocked.Exchange(ref writeStart, start);
        file.Write(newChanges);
        wasLastWriteSlow = IsSlow(start);
        Interlocked.Exchange(ref writeStart, 0);
    }

    /// <summary>
    /// Changes on their way to the disk. While they wait there, later ones can be added: otherwise a slow disk would
    /// fall further and further behind.
    /// </summary>
    private sealed class PendingCommit(Dictionary<string, object?> changes)
    {
        private readonly Lock mutex = new();
        private bool isTaken;
        public Task? WriteTask { get; set; }

        /// <summary>Returns false if the changes are being written already.</summary>
        public bool TryAdd(Dictionary<string, object?> newChanges)
        {
            lock (mutex)
            {
                if (isTaken) return false;
                foreach (var (key, value) in newChanges) changes[key] = value;
                return true;
            }
        }

        public Dictionary<string, object?> Take()
        {
            lock (mutex) isTaken = true;
            return changes;
        }
    }

    /// <summary>Writes the changes, and waits until they are on the disk.</summary>
    public void Commit()
    {
        CommitSoon();
        writeTask.Wait();
        if (Ended) file.Close();  // OnEnd makes the last commit
        ReportTroubles();
    }

    /// <summary>
    /// Saves nothing from now on: the file belongs to another running game, and each would overwrite the other's
    /// changes.
    /// </summary>
    public void StopSaving() => file.StopWriting();

    private void ReportTroubles()
    {
        while (file.Troubles.TryDequeue(out var trouble))
        {
            WasDamaged |= trouble == StorageTrouble.Damaged;
            Trouble = trouble;
            OnTrouble.Raise(trouble);
        }
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Commit();
    }
}
