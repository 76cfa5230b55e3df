namespace Engine;

/// <summary>The running game: one tree, one clock, one thread. A new App starts clean.</summary>
public sealed class App : Owner
{
    [ThreadStatic] private static App? current;
    public static App Current => current ?? throw new InvalidOperationException("No App runs on this thread");

    private readonly List<Job> jobs = [];
    private readonly List<Node> lifted = [];
    internal Routine? Running;
    internal bool LayoutStale = true;
    internal float Grain;

    public readonly Node Root = new() { Name = "root" };
    public readonly Input Input;
    public readonly Assets Assets;
    public readonly Random Random;
    public readonly Signal<float> FrameEnd = new();
    public Func<DateTime> Clock = () => DateTime.UtcNow;
    public DateTime UtcNow => Clock();
    public float TimeScale = 1;
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }
    public float Time { get; private set; }
    /// <summary>Pixels for one design unit.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>Something may look different from the last picture.</summary>
    public bool Changed { get; internal set; } = true;

    /// <summary>The player's own folder: saves, preferences. Tests get one that is empty.</summary>
    public readonly string DataFolder;

    public App(string assets, int? seed = null, string? dataFolder = null)
    {
        DataFolder = dataFolder ?? Path.Combine(Path.GetTempPath(), "zimoweave-" + Guid.NewGuid().ToString("N"));
        current = this;
        (Input, Assets, Random) = (new Input(this), new Assets(assets), seed is { } s ? new Random(s) : new Random());
        Root.EnterTree(this);
    }

    /// <summary>1080 units wide on a phone; on anything squarer than 9:16, 1920 units high.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = width / (float)height <= 0.5625f ? width / 1080f : height / 1920f;
        (Root.Width, Root.Height) = (width / PixelScale, height / PixelScale);
        Root.Stale();
    }

    private readonly Dictionary<Type, object> ones = [];

    /// <summary>The running app's one object of a type, made at the first call: managers, and holders of static events.</summary>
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
        try { job.Step(delta); } catch (Exception e) { Log.Error(e, job); job.End(); }
    }

    private void RunJobs(bool afterLayout)
    {
        int count = jobs.Count;                     // what starts now has had its first step
        for (int i = 0; i < count; i++)
            if (!jobs[i].Ended && jobs[i].AfterLayout == afterLayout) Step(jobs[i], Delta);
        jobs.RemoveAll(static j => j.Ended);
    }

    public void Frame(float realDelta)
    {
        current = this;
        RealDelta = realDelta;
        Delta = Math.Min(realDelta, 0.1f) * TimeScale;      // after a stall the game goes on, it doesn't leap
        Time += Delta;
        Input.Deliver();
        RunJobs(afterLayout: false);
        Root.UpdateTree(Delta);
        Layout();
        RunJobs(afterLayout: true);
        Layout();
        FrameEnd.Raise(Delta);
    }

    /// <summary>Ends everything that runs: rules that are still due are called, then the last saving can happen.</summary>
    public void Quit() { current = this; Root.Remove(); FrameEnd.Raise(0); End(); }

    internal void Layout()
    {
        if (!LayoutStale) return;
        (LayoutStale, Grain) = (false, PixelScale);
        Root.Measure(new Vector2(Root.Width.Value, Root.Height.Value));
        Root.Arrange(default, new Vector2(Root.Width.Value, Root.Height.Value));
        Changed = true;
    }

    public void Draw(SKCanvas canvas)
    {
        current = this;
        Layout();
        Changed = false;
        var pen = Assets.Pen;
        pen.Begin(canvas, PixelScale);
        Root.Render(pen, Matrix3x2.Identity);
        foreach (var node in lifted) if (node.Shown) node.Render(pen, node.Parent!.Inner, lift: true);
    }

    internal void Lift(Node node, bool on)
    {
        lifted.Remove(node);
        if (on) lifted.Insert(lifted.FindLastIndex(n => n.Lift <= node.Lift) + 1, node);
    }

    internal Node? Hit(Vector2 at)
    {
        for (int i = lifted.Count - 1; i >= 0; i--)
            if (lifted[i].Shown && lifted[i].Hit(at, lifted[i].Parent!.Inner, lift: true) is { } hit) return hit;
        return Root.Hit(at, Matrix3x2.Identity);
    }

    internal int JobCount => jobs.Count(j => !j.Ended);
}

public enum Phase { Press, Drag, Release, Cancel }

/// <summary>What a node hears of the finger: places in its own units and on the screen.</summary>
public readonly record struct Touch(Phase Phase, Vector2 At, Vector2 Screen, Vector2 Move);

/// <summary>One pointer. A touch goes to the topmost node that takes it; a scroller above may take it over when it turns into a drag.</summary>
public sealed class Input(App app)
{
    private readonly Queue<(Phase Phase, Vector2 At)> queue = [];
    private readonly List<InputBlock> blocks = [];
    private Node? holder;
    private Vector2 pressed, last;
    public readonly Signal<Vector2> AnyPress = new();
    public readonly Signal<bool> BackKey = new();
    public IEnumerable<string> Blocks => blocks.Select(b => b.ToString()!);

    public void Send(Phase phase, Vector2 at) => queue.Enqueue((phase, at));

    internal void Add(InputBlock block) { blocks.Add(block); if (holder != null && Blocked(holder)) Cancel(); }
    internal void Drop(InputBlock block) => blocks.Remove(block);
    private bool Blocked(Node node) => blocks.Any(b => b.Part == null || node.IsIn(b.Part));

    private void Cancel() { var h = holder; holder = null; if (h is { Shown: true }) Tell(h, Phase.Cancel, last); }

    private bool Tell(Node node, Phase phase, Vector2 at)
    {
        try { return node.Tell(new Touch(phase, node.ToLocal(at), at, at - last)); }
        catch (Exception e) { Log.Error(e, node); return true; }
    }

    internal void Deliver()
    {
        while (queue.TryDequeue(out var e))
        {
            if (holder is { Shown: false }) holder = null;
            switch (e.Phase)
            {
                case Phase.Press:
                    Cancel();
                    last = pressed = e.At;
                    AnyPress.Raise(e.At);
                    for (var n = app.Hit(e.At); n != null; n = n.Parent)
                        if (Blocked(n)) break;
                        else if (Tell(n, Phase.Press, e.At)) { holder = n.Shown ? n : null; break; }
                        else if (n.Solid) break;
                    break;
                case Phase.Drag when holder != null:
                    if (holder is not Scroll)
                        for (var n = holder.Parent; n != null; n = n.Parent)
                            if (n is Scroll s && s.Wants(e.At - pressed)) { Cancel(); holder = s; Tell(s, Phase.Press, e.At); break; }
                    Tell(holder, Phase.Drag, e.At);
                    break;
                case Phase.Release when holder != null:
                    var h = holder; holder = null;
                    Tell(h, Phase.Release, e.At);
                    break;
            }
            last = e.At;
        }
    }
}
