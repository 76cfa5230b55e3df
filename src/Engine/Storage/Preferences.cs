namespace Engine;

/// <summary>
/// Texts and numbers by name that outlast the app, in a file in the player's folder. Reading is a look into memory;
/// changes reach the disk with the next commit, all of them or none.
/// </summary>
public sealed class Preferences : Owner
{
    /// <summary>The running app's preferences. The first call has the file read while the game goes on.</summary>
    public static Preferences Current => App.One<Preferences>();

    private readonly PreferenceFile file;
    private readonly Task<Dictionary<string, object>> reading;
    private Dictionary<string, object?> changes = [];
    private Task writing;

    public StoreTrouble Trouble { get; private set; }
    /// <summary>The next good writing ends that trouble, but what was lost is lost.</summary>
    public bool WasDamaged { get; private set; }
    /// <summary>
    /// The disk didn't take what the player has; the game goes on and tries again with every commit. None: now it did.
    /// </summary>
    public readonly Signal<StoreTrouble> OnTrouble = new();

    public Preferences() : this(App.Current.DataFolder) { }

    /// <summary>A store of its own in another folder.</summary>
    public Preferences(string folder)
    {
        file = new(folder);
        writing = reading = Task.Run(file.Read);
        Listen(App.Current.FrameEnd, _ => TellTroubles());
    }

    private Dictionary<string, object> Values => reading.Result;

    public bool Has(string key) => Values.ContainsKey(key);
    public string GetString(string key, string otherwise = "") => Values.GetValueOrDefault(key) as string ?? otherwise;
    public long GetInt(string key, long otherwise = 0) => Values.GetValueOrDefault(key) as long? ?? otherwise;
    public double GetFloat(string key, double otherwise = 0) => Values.GetValueOrDefault(key) as double? ?? otherwise;

    public void Set(string key, string value) => Change(key, value);
    public void Set(string key, long value) => Change(key, value);
    public void Set(string key, double value) => Change(key, value);
    public void Delete(string key) => Change(key, null);

    private void Change(string key, object? value)
    {
        if (Equals(Values.GetValueOrDefault(key), value)) return;
        if (value == null) Values.Remove(key); else Values[key] = value;
        changes[key] = value;
    }

    /// <summary>Some of the changes are only half of something: commits leave all of them for later.</summary>
    public bool Deferred { get; set; }
    public bool HasChanges => changes.Count > 0;
    /// <summary>Ends when all that was committed is on the disk.</summary>
    public Task Written => writing;

    /// <summary>
    /// Has the changes written on another thread, after all earlier ones. Of two stores that tell each other things, one
    /// says which the other is: whatever moment a kill leaves, neither has heard what the other doesn't know.
    /// </summary>
    public void CommitSoon(Preferences? after = null)
    {
        if (Deferred || after != null && changes.Count == 0) return;
        var batch = changes;
        changes = [];
        writing = Task.WhenAll(writing, after?.writing ?? Task.CompletedTask)
            .ContinueWith(_ => file.Write(batch), TaskScheduler.Default);
        if (after != null) after.writing = writing;
    }

    /// <summary>The same, and waits until they are on disk.</summary>
    public void Commit()
    {
        CommitSoon();
        writing.Wait();
        if (Ended) file.Close();
        TellTroubles();
    }

    /// <summary>The file belongs to another running game: what happens here would undo what happens there.</summary>
    public void KeepNothing() => file.Leave();

    private void TellTroubles()
    {
        while (file.Troubles.TryDequeue(out var trouble))
        {
            WasDamaged |= trouble == StoreTrouble.Damaged;
            OnTrouble.Raise(Trouble = trouble);
        }
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Commit();
    }
}
