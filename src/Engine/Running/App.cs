using System.Collections.Concurrent;

namespace Engine;

/// <summary>The running game: one tree, one clock, one thread. A new App starts clean.</summary>
public sealed partial class App : Owner
{
    [ThreadStatic] private static App? current;
    /// <summary>The app that runs on this thread.</summary>
    public static App Current => current ?? throw new InvalidOperationException("No App runs on this thread");

    private readonly Dictionary<Type, object> singletons = [];
    private readonly ConcurrentQueue<Action> postedActions = [];

    public readonly Node Root = new() { Name = "root" };
    public readonly Input Input;
    public readonly Assets Assets;
    public Clipboard Clipboard { get; internal set; } = new();
    /// <summary>
    /// The source of all chance in the game. With a fixed seed, a test takes the same course each time.
    /// </summary>
    public readonly Random Random;
    /// <summary>The player's own folder, with saved games and preferences. Each test gets a new one.</summary>
    public readonly string DataFolder;

    /// <summary>Raised after the frame was shown, with its length in seconds: the time for saving.</summary>
    public readonly Signal<float> FrameEnd = new();
    /// <summary>Raised when the window comes to the front (true) or leaves it (false).</summary>
    public readonly Signal<bool> FocusChanged = new();
    /// <summary>
    /// Raised when nobody can see the window any more, because it is minimised or completely covered.
    /// </summary>
    public readonly Signal Hidden = new();
    /// <summary>Raised when the player quits, while the whole tree still exists.</summary>
    public readonly Signal Quitting = new();

    public bool HasFocus { get; private set; } = true;
    /// <summary>
    /// True while the window is minimised or completely covered: no time passes in the game, as if the computer slept.
    /// </summary>
    public bool IsHidden
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Hidden.Raise();
        }
    }
    /// <summary>
    /// True while another player takes part, e.g. in a duel: the game goes on even if the window is hidden.
    /// </summary>
    public bool RunsWhileHidden { get; set; }
    /// <summary>The routine that ends when the answer to the last click is there.</summary>
    public Routine? BusyRoutine { private get; set; }
    /// <summary>
    /// True while the mouse pointer shows that the game is busy with a click. False if the clicked screen is out of
    /// sight.
    /// </summary>
    public bool ShowsBusyPointer => BusyRoutine.IsRunning && !BusyRoutine.IsPaused;
    /// <summary>Set by the game to quit: the host then closes the window.</summary>
    public bool WantsToQuit { get; set; }
    /// <summary>Set by the game to bring its window to the front.</summary>
    public bool WantsToComeToFront { get; set; }

    public App(string assetsFolder, int? seed = null, string? dataFolder = null)
    {
        current = this;
        DataFolder = dataFolder ?? Files.NewTempFolder();
        Input = new Input(this);
        Assets = new Assets(assetsFolder);
        Random = seed is { } s ? new Random(s) : new Random();
        Root.EnterTree(this);
    }

    /// <summary>
    /// Returns the app's only object of this type, and creates it at the first call: for managers and holders of static
    /// events.
    /// </summary>
    public static T Get<T>() where T : class, new()
    {
        var app = Current;
        if (app.singletons.TryGetValue(typeof(T), out var existing)) return (T)existing;
        var created = new T();
        app.singletons[typeof(T)] = created;
        if (created is Owner { Owner: null } owner and not Node) app.Attach(owner);
        return created;
    }

    /// <summary>True if <see cref="Get{T}"/> has already been called for this type.</summary>
    public static bool Has<T>() where T : class => Current.singletons.ContainsKey(typeof(T));

    /// <summary>
    /// Runs one frame: input, jobs, Update of the nodes, layout, the jobs that wait for it, the picture, and FrameEnd.
    /// On a slow computer, everything before the picture is done in several steps.
    /// </summary>
    /// <param name="realDelta">Seconds since the last frame.</param>
    /// <param name="paint">Paints the picture and shows it.</param>
    public void RunFrame(float realDelta, Action? paint = null)
    {
        current = this;
        int steps = BeginFrame(realDelta);
        do RunStep(steps);
        while (--steps > 0 && !MustPaint);
        paint?.Invoke();
        HasNewSize = false;
        FrameEnd.Raise(realDelta);
    }

    /// <param name="remainingSteps">The number of steps to the end of the frame, with this one.</param>
    private void RunStep(int remainingSteps)
    {
        Time += Delta;
        while (postedActions.TryDequeue(out var action)) Log.Guard(action, "posted");
        Input.DispatchEvents(remainingSteps);
        RunJobs(afterLayout: false);
        UpdateNodes();
        UpdateLayout();
        RunJobs(afterLayout: true);
        UpdateLayout();
    }

    private void UpdateNodes()
    {
        IsUpdating = true;
        if (Cover != null) StayAwake();  // a transition: the next scene should move
        Root.UpdateTree(Delta, isResting: IsAsleep);
        IsUpdating = false;
    }

    public void SetFocus(bool hasFocus)
    {
        current = this;
        if (HasFocus == hasFocus) return;
        HasFocus = hasFocus;
        if (hasFocus)
        {
            Input.LastInputTime = TotalTime;
            TimeZoneInfo.ClearCachedData();  // the player may have travelled meanwhile
        }
        else Input.ReleaseAll();
        FocusChanged.Raise(hasFocus);
    }

    /// <summary>
    /// Ends the game in an order that loses nothing: Quitting is raised, clips make the calls that must always run (see
    /// Clip.CallAlways), the tree is removed, and the records are saved.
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

    // ---- jobs: everything that goes on over several frames

    private readonly List<Job> jobs = [];
    /// <summary>The routine whose code runs at the moment.</summary>
    internal Routine? CurrentRoutine;
    internal int JobCount => jobs.Count(j => !j.Ended);

    internal T Run<T>(Owner owner, T job) where T : Job
    {
        job.Host = owner;
        if (owner.Attach(job).Ended) return job;
        jobs.Add(job);
        Step(job, 0);
        return job;
    }

    private void RunJobs(bool afterLayout)
    {
        int count = jobs.Count;  // jobs that start now have already had their first step
        for (int i = 0; i < count; i++)
            if (jobs[i] is { Ended: false, StandsStill: false } job && job.AfterLayout == afterLayout) Step(job, Delta);
        jobs.RemoveAll(static j => j.Ended);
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

    // ---- other threads

    /// <summary>
    /// True on a thread that works in the background: it takes the places of nodes as they are, and never runs the
    /// layout.
    /// </summary>
    [ThreadStatic] internal static bool IsBackgroundThread;

    /// <summary>
    /// Background work takes half of the cores at most, so that there are always some free to paint a frame.
    /// </summary>
    private static readonly TaskScheduler backgroundScheduler = new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    /// <summary>
    /// Runs the action on the game's thread, at the beginning of the next frame. May be called from any thread.
    /// </summary>
    public void Post(Action action) => postedActions.Enqueue(action);

    /// <summary>
    /// Runs work on another thread. It may read the app's assets, but must touch nothing else of the game.
    /// </summary>
    public Task<T> RunInBackground<T>(Func<T> work) => RunOnWorker(() =>
    {
        // The thread may be the game's own, if that waits for the task: so both values are restored at the end.
        var oldApp = current;
        bool wasBackgroundThread = IsBackgroundThread;
        current = this;
        IsBackgroundThread = true;
        try
        {
            return work();
        }
        finally
        {
            current = oldApp;
            IsBackgroundThread = wasBackgroundThread;
        }
    });

    internal static Task RunOnWorker(Action work) => RunOnWorker(() => { work(); return true; });
    internal static Task<T> RunOnWorker<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, backgroundScheduler);
}
