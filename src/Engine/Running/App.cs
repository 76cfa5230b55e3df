using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>The running game: one tree, one clock, one thread. A new App starts clean.</summary>
public sealed partial class App : Owner
{
    /// <summary>After a stall the game goes on where it stood, it doesn't leap.</summary>
    private const float LongestStep = 0.1f;
    private static readonly TimeSpan busyFrame = TimeSpan.FromMilliseconds(2);

    [ThreadStatic] private static App? current;
    /// <summary>This thread works beside the game: it takes nodes as they lie, and lays nothing out.</summary>
    [ThreadStatic] internal static bool IsBeside;
    public static App Current => current ?? throw new InvalidOperationException("No App runs on this thread");

    private readonly List<Job> jobs = [];
    private readonly Dictionary<Type, object> ones = [];
    private readonly ConcurrentQueue<Action> posted = [];
    private long frameBegin;
    internal Routine? Running;

    public readonly Node Root = new() { Name = "root" };
    public readonly Input Input;
    public readonly Assets Assets;
    public readonly Random Random;
    /// <summary>The player's own folder: saves, preferences. Tests get one that is new.</summary>
    public readonly string DataFolder;

    /// <summary>After the picture was shown: the time for saving.</summary>
    public readonly Signal<float> FrameEnd = new();
    /// <summary>The window came to the front (true) or left it.</summary>
    public readonly Signal<bool> FocusChanged = new();
    /// <summary>The window was put away: nobody can see it, not even beside another one.</summary>
    public readonly Signal Hidden = new();
    /// <summary>The player leaves; the tree still stands.</summary>
    public readonly Signal Quitting = new();

    public Func<DateTime> Clock = () => DateTime.UtcNow;
    private static readonly DateTime lastDay = new(2099, 12, 31, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>However wrong the clock is, calendars know the day, and those after it.</summary>
    public DateTime UtcNow => Known(Judge(Known(Clock())));
    private static DateTime Known(DateTime time) => time < lastDay ? time : lastDay;
    /// <summary>The device's clock may be wrong: whoever has seen more of it says what time it is.</summary>
    public Func<DateTime, DateTime> Judge = static device => device;
    /// <summary>Holds at once, also for what begins in the same frame.</summary>
    public float TimeScale { get; set; } = 1;
    public float Delta => Math.Min(RealDelta, LongestStep) * TimeScale;
    public float RealDelta { get; private set; }
    /// <summary>Seconds of play since the start; stands while the time scale is 0.</summary>
    public float Time { get; private set; }
    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public double RealTime { get; private set; }
    /// <summary>Seconds that the computer has slept since the start. They are not in <see cref="RealTime"/>.</summary>
    public double Slept { get; set; }
    private double stood;
    /// <summary>All seconds since the start.</summary>
    public double SinceStart => RealTime + Slept + stood;
    /// <summary>This frame has had little to do yet: who works through a list may go on with it.</summary>
    public bool HasTime => Stopwatch.GetElapsedTime(frameBegin) < busyFrame;
    public bool HasFocus { get; private set; } = true;
    /// <summary>The window was put away: no time passes in the game, as if the computer slept.</summary>
    public bool IsAway
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Hidden.Raise();
        }
    }
    /// <summary>Somebody else plays along, and doesn't wait: the game goes on all the same.</summary>
    public bool IsShared { get; set; }
    /// <summary>What a click has asked for comes when this ends.</summary>
    public Routine? Awaited { private get; set; }
    /// <summary>The pointer says so, unless what was clicked on is out of sight.</summary>
    public bool IsAnswerDue => Awaited is { Ended: false, IsPaused: false };
    /// <summary>The game asked for its end; the host closes the window.</summary>
    public bool WantsToQuit { get; set; }
    /// <summary>The window comes to the front, as soon as it can.</summary>
    public bool WantsToBeSeen { get; set; }

    public App(string assets, int? seed = null, string? dataFolder = null)
    {
        current = this;
        DataFolder = dataFolder ?? Files.PassingFolder();
        Input = new Input(this);
        Assets = new Assets(assets);
        Random = seed is { } s ? new Random(s) : new Random();
        Root.EnterTree(this);
    }

    /// <summary>
    /// The running app's one object of a type, made at the first call: managers, holders of static events.
    /// </summary>
    public static T One<T>() where T : class, new()
    {
        var app = Current;
        if (app.ones.TryGetValue(typeof(T), out var one)) return (T)one;
        var made = new T();
        app.ones[typeof(T)] = made;
        if (made is Owner { Owner: null } owner and not Node) app.Hold(owner);
        return made;
    }

    /// <summary>Has <see cref="One{T}"/> been asked for this type?</summary>
    public static bool Has<T>() where T : class => Current.ones.ContainsKey(typeof(T));

    /// <summary>From any thread: runs the action on the game's thread at the beginning of the next frame.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Works on another thread. It may read the app's assets, and touch nothing else of the game's.</summary>
    public Task<T> Beside<T>(Func<T> work) => RunBeside(() =>
    {
        var before = (current, IsBeside);           // whoever waits for a task may run it itself
        (current, IsBeside) = (this, true);
        try { return work(); }
        finally { (current, IsBeside) = before; }
    });

    /// <summary>Half the machine at most, so that a frame finds hands for its own picture.</summary>
    private static readonly TaskScheduler half = new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    internal static Task<T> RunBeside<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, half);

    internal int JobCount => jobs.Count(j => !j.Ended);

    internal T Run<T>(Owner owner, T job) where T : Job
    {
        job.Host = owner;
        if (owner.Hold(job).Ended) return job;
        jobs.Add(job);
        Step(job, 0);
        return job;
    }

    private static void Step(Job job, float delta)
    {
        try
        {
            job.Step(delta);
        }
        catch (Exception e)
        {
            Log.Error(e, job);
            job.End();
        }
    }

    private void RunJobs(bool afterLayout)
    {
        int count = jobs.Count;                     // what starts now has had its first step
        for (int i = 0; i < count; i++)
            if (jobs[i] is { Ended: false, StandsStill: false } job && job.AfterLayout == afterLayout) Step(job, Delta);
        jobs.RemoveAll(static j => j.Ended);
    }

    /// <summary>One frame: input, jobs, nodes, layout, late jobs, the picture, and what belongs to its end.</summary>
    public void Frame(float realDelta, Action? paint = null)
    {
        current = this;
        frameBegin = Stopwatch.GetTimestamp();
        if (IsAway && !IsShared) (stood, realDelta) = (stood + realDelta, 0);
        RealDelta = realDelta;
        RealTime += realDelta;
        Time += Delta;
        IsBusy = false;
        while (posted.TryDequeue(out var action)) Log.Guard(action, "posted");
        Input.Deliver();
        RunJobs(afterLayout: false);
        IsUpdating = true;
        if (Cover != null) Awake();                 // another scene comes
        Root.UpdateTree(Delta, rests: IsAsleep);
        IsUpdating = false;
        Layout();
        RunJobs(afterLayout: true);
        Layout();
        paint?.Invoke();
        HasNewSize = false;
        FrameEnd.Raise(Delta);
    }

    public void SetFocus(bool has)
    {
        current = this;
        if (HasFocus == has) return;
        HasFocus = has;
        if (has)
        {
            Input.LastHeard = SinceStart;
            TimeZoneInfo.ClearCachedData();                         // the player may have travelled meanwhile
        }
        else Input.Let();
        FocusChanged.Raise(has);
    }

    /// <summary>
    /// The end, in an order that loses nothing: the game hears of it, rules that are still due are called, the tree
    /// goes, the records are saved.
    /// </summary>
    public void Quit()
    {
        if (Ended) return;
        current = this;
        Quitting.Raise();
        for (int i = jobs.Count - 1; i >= 0; i--) jobs[i].End();
        Root.Remove();
        FrameEnd.Raise(0);
        End();
    }
}
