namespace Engine;

/// <summary>
/// One pointer and the keys. A touch goes to the topmost node that takes it; a scroller above may take it over when it
/// turns into a drag.
/// </summary>
public sealed class Input(App app)
{
    private readonly record struct Event(Phase Phase, Vector2 At, bool Secondary, bool IsCall, bool IsKey);

    /// <summary>So many seconds and so far apart are the two of a double click, at most.</summary>
    private const float DoubleClick = .45f, Near = 40;
    /// <summary>What has come under a finger that clicks on and on has been seen after so many seconds.</summary>
    private const float LookTime = .5f;
    /// <summary>A finger that moves less is lifted where it went down.</summary>
    private const float Still = 14;
    /// <summary>A held arrow waits at least so long between two steps: one stops where one wants to.</summary>
    private const float Stride = .07f;

    private readonly Queue<Event> queue = [];
    private readonly List<InputBlock> blocks = [];
    private readonly HashSet<Key> held = [];
    private Node? holder;
    private TextBox? writing;
    private Vector2 pressed, last;
    /// <summary>How what was pressed lay then in its list, or on the screen; and where on it the finger came.</summary>
    private (Matrix3x2 Lay, Vector2 At) touched;
    private double pressedAt = -1, tappedAt = -1;
    /// <summary>What the last press met, and since when one can mean it.</summary>
    private (Node? Node, double Since) met;
    /// <summary>What lies now where the last press was, and since when.</summary>
    private (Node? Node, double Since) lies;
    private bool secondary;

    /// <summary>Every press, wherever it lands and whatever is blocked.</summary>
    public readonly Signal<Vector2> AnyPress = new();
    public readonly Signal<Key> KeyPressed = new();
    public readonly Signal<Key> KeyReleased = new();
    /// <summary>Escape on a desktop, the back button on a phone.</summary>
    public readonly Signal<bool> BackKey = new();

    public IEnumerable<string> Blocks => blocks.Where(b => b.Counts).Select(b => b.ToString());
    /// <summary>When the player last did something, in seconds since the start.</summary>
    public double LastHeard { get; internal set; }
    /// <summary>When a key was last pressed, or went on. The back key doesn't count.</summary>
    public double KeyedAt { get; private set; }
    /// <summary>The press, or the key, that is told of now follows another at once: when that came.</summary>
    public double? JustBefore { get; private set; }
    /// <summary>Keys have played last, not a finger.</summary>
    public bool PlaysByKeys { get; private set; }
    /// <summary>The key that is told of is only held down: the system repeats it.</summary>
    public bool IsRepeating { get; private set; }
    /// <summary>The finger has left the place where it went down: what lies beneath needn't be meant.</summary>
    public bool HasStrayed { get; private set; }
    /// <summary>Where the pointer was last seen.</summary>
    public Vector2 Pointer => last;
    /// <summary>It is a mouse, and over the window: so it points before it presses, as no finger does.</summary>
    public bool HasMouse { get; set; }
    /// <summary>The box in which one writes. While it waits it hears nothing, and then one goes on.</summary>
    public TextBox? Writing => writing is { InTree: true, IsPaused: true } ? null : writing;

    public bool IsHeld(Key key) => held.Contains(key);
    /// <summary>A finger holds something.</summary>
    public bool IsHolding => holder is { Shown: true };

    // ---- what the host sends
    /// <param name="isCall">This click has brought the window to the front.</param>
    /// <param name="isKey">A key stands for the finger.</param>
    public void Send(Phase phase, Vector2 at, bool secondary = false, bool isCall = false, bool isKey = false)
    {
        LastHeard = app.SinceStart;
        queue.Enqueue(new Event(phase, at, secondary, isCall, isKey));
    }

    public void Press(Key key)
    {
        if (key == Key.None) return;                            // such as Alt or Shift: meant for the desktop
        LastHeard = app.SinceStart;
        IsRepeating = !held.Add(key);
        if (IsRepeating && Writing == null && !GoesOn(key)) return;
        JustBefore = app.RealTime < KeyedAt + DoubleClick ? KeyedAt : null;
        if (key != Key.Escape) KeyedAt = app.RealTime;
        if (IsArrow(key)) tappedAt = -1;                        // what they choose is looked at, however quickly
        if (Writing is { } box) Log.Guard(() => box.Hear(key), box);
        else if (key == Key.Escape) BackKey.Raise(true);
        else
        {
            PlaysByKeys = true;
            KeyPressed.Raise(key);
        }
        JustBefore = null;
    }

    /// <summary>The system repeats what is held down. That moves things, and neither taps nor closes any.</summary>
    private bool GoesOn(Key key) => IsArrow(key) && app.RealTime >= KeyedAt + Stride;
    private static bool IsArrow(Key key) => key is Key.Left or Key.Right or Key.Up or Key.Down;

    public void Release(Key key)
    {
        if (held.Remove(key)) KeyReleased.Raise(key);
    }

    public void Type(string text) => Log.Guard(() => Writing?.Write(text), Writing);
    /// <summary>The system is putting a word together; an empty one, and it has stopped.</summary>
    public void Compose(string parts) => Log.Guard(() => Writing?.Compose(parts), Writing);

    public void Wheel(Vector2 at, float turns)
    {
        LastHeard = app.SinceStart;
        var under = app.Hit(at);
        for (var n = under; n != null; n = n.Parent)
        {
            if (Blocked(n)) return;
            if (n is Scroll { Max: > 0 } scroll)
            {
                scroll.Push(-turns);
                return;
            }
            if (n.Solid) break;
        }
        NearestList(at)?.Push(-turns);
    }

    /// <summary>Beside all lists the wheel turns the nearest one that a finger would reach.</summary>
    private Scroll? NearestList(Vector2 at) => app.Root.All<Scroll>()
        .Where(list => list is { Shown: true, Max: > 0 } && !Blocked(list) && app.Hit(list.Center)?.IsIn(list) == true)
        .MinBy(list => Vector2.Distance(at, Vector2.Clamp(at,
            new(list.Bounds.Left, list.Bounds.Top), new(list.Bounds.Right, list.Bounds.Bottom))));

    /// <summary>The window lost the focus: no finger and no key is down any more.</summary>
    internal void Let()
    {
        queue.Clear();
        Cancel();
        foreach (var key in held.ToArray()) Release(key);
    }

    // ---- blocks
    internal void Add(InputBlock block)
    {
        blocks.Add(block);
        if (holder != null && Blocked(holder)) Cancel();
    }

    internal void Drop(InputBlock block) => blocks.Remove(block);

    private bool Blocked(Node node)
    {
        foreach (var block in blocks)
            if (block.Covers(node)) return true;
        return false;
    }

    /// <summary>Would a press at this point of the screen come to the node? Keys that stand for a finger ask.</summary>
    public bool Reaches(Node node, Vector2 at)
    {
        if (!app.Root.Bounds.Contains(at.X, at.Y)) return false;
        for (var n = app.Hit(at); n != null && !Blocked(n); n = n.Parent)
        {
            if (n == node) return true;
            if (n.Solid) return false;
        }
        return false;
    }

    /// <summary>A key stands for a finger on the node's middle, if one would reach it there.</summary>
    public void Tap(Node node)
    {
        if (!Reaches(node, node.Center)) return;
        bool isQuick = app.RealTime < tappedAt + DoubleClick;
        tappedAt = app.RealTime;
        if (!IsMeant(node, isQuick)) return;
        Tell(node, Phase.Press, node.Center, isKey: true);
        if (node.Shown) Tell(node, Phase.Release, node.Center, isKey: true);
    }

    /// <summary>A key has only shown what it would tap: who presses it again at once hasn't seen that.</summary>
    public void Point() => (tappedAt, met) = (app.RealTime, default);

    internal void Focus(TextBox? box)
    {
        if (writing == box) return;
        var before = writing;
        writing = box;
        before?.Left();
    }

    /// <summary>A finger that holds something holds this now. False: there is none.</summary>
    public bool Give(Node node)
    {
        if (holder != null) holder = node;
        return holder != null;
    }

    /// <summary>This has come: what a finger holds beneath it isn't tapped any more.</summary>
    public void LetGoBeneath(Node cover)
    {
        if (holder?.IsIn(cover) == false && !Reaches(holder, Pointer)) Cancel();
    }

    /// <summary>The finger stays where it is, in a window whose units have another size.</summary>
    internal void Rescale(float by)
    {
        (pressed, last) = (pressed * by, last * by);
        touched = default;                                                  // it lies elsewhere
        for (int i = queue.Count; i > 0; i--)
        {
            var e = queue.Dequeue();
            queue.Enqueue(e with { At = e.At * by });
        }
    }

    // ---- delivery
    internal void Deliver()
    {
        if (Writing is { Shown: false }) Focus(null);
        var taker = TakerOf(app.Hit(pressed));
        if (taker != lies.Node) lies = (taker, app.RealTime);
        while (true)
        {
            if (holder is { Shown: false }) Cancel();
            if (!queue.TryDequeue(out var e)) return;
            // While one button of the mouse holds something, the other changes nothing.
            if (holder != null && e.Phase != Phase.Drag && e.Secondary != secondary) continue;
            HasStrayed = e.Phase != Phase.Press && (HasStrayed || Vector2.Distance(e.At, pressed) > Near);
            switch (e.Phase)
            {
                case Phase.Press: Press(e); break;
                case Phase.Drag when holder != null: Drag(e.At); break;
                case Phase.Release when holder != null:
                    var node = holder;
                    holder = null;
                    Tell(node, Phase.Release, e.At);
                    break;
            }
            last = e.At;
        }
    }

    private void Press(Event e)
    {
        Cancel();
        bool isNear = Vector2.Distance(e.At, pressed) < Near;
        bool isQuick = isNear && app.RealTime < pressedAt + DoubleClick;
        JustBefore = isQuick ? pressedAt : null;
        (last, pressed, secondary, pressedAt, PlaysByKeys) = (e.At, e.At, e.Secondary, app.RealTime, e.IsKey);
        AnyPress.Raise(e.At);
        JustBefore = null;
        var hit = Under(e.At);
        if (Writing != null && (hit == null || !hit.IsIn(Writing))) Focus(null);
        var under = TakerOf(hit);
        bool isUnseen = isNear && under?.ComesBack == true && app.RealTime < lies.Since + DoubleClick;
        bool isMeant = IsMeant(under, isQuick || isUnseen) && !(e.IsCall && under?.WantsFocus == true);
        for (var n = hit; n != null && !Blocked(n); n = n.Parent)
        {
            if ((isMeant || n is Scroll) && Tell(n, Phase.Press, e.At))
            {
                holder = n.Shown ? n : null;
                return;
            }
            if (n.Solid) return;
        }
    }

    /// <summary>A finger on a list that glides stops it, and presses nothing that passes.</summary>
    private Node? Under(Vector2 at)
    {
        var hit = app.Hit(at);
        return hit?.Up().OfType<Scroll>().FirstOrDefault() is { Rolls: true } list ? list : hit;
    }

    /// <summary>Asked in each frame, so it leaves nothing behind.</summary>
    private static Node? TakerOf(Node? hit)
    {
        while (hit is { Solid: false, HearsTouches: false }) hit = hit.Parent;
        return hit;
    }

    /// <summary>What the mouse lies on, if it would answer a click, or what it holds.</summary>
    public Node? Clickable
    {
        get
        {
            if (!HasMouse) return null;
            for (var n = holder ?? Under(last); n != null && !Blocked(n); n = n.Parent)
                if (n.Solid || n.HearsTouches) return n.AnswersClicks ? n : null;
            return null;
        }
    }

    /// <summary>
    /// Who clicks again at once means what lay there before. What has come since is looked at first; where a slip would
    /// cost something it waits for a click of its own.
    /// </summary>
    private bool IsMeant(Node? node, bool isQuick)
    {
        double now = app.RealTime;
        if (!isQuick || node?.IsOneOfMany == true) met = (node, now);
        else if (met.Node != node) met = (node, node?.WantsOwnClick == true ? double.MaxValue : now + LookTime);
        return now >= met.Since;
    }

    private void Drag(Vector2 at)
    {
        if (holder is { KeepsTouch: false } and not Scroll && ScrollerFor(at - pressed) is { } scroll)
        {
            Cancel();
            holder = scroll;
            Tell(scroll, Phase.Press, at);
        }
        Tell(holder!, Phase.Drag, at);
    }

    private Scroll? ScrollerFor(Vector2 way)
    {
        for (var n = holder!.Parent; n != null; n = n.Parent)
            if (n is Scroll s && s.Wants(way)) return s;
        return null;
    }

    private void Cancel()
    {
        var node = holder;
        holder = null;
        if (node is { InTree: true }) Tell(node, Phase.Cancel, last);
    }

    private bool Tell(Node node, Phase phase, Vector2 at, bool isKey = false)
    {
        bool isTaken = true, isTap = phase == Phase.Release && (isKey || IsOn(node, at));
        if (phase == Phase.Press && !isKey && Matrix3x2.Invert(ListOf(node), out var back))
            touched = (node.World * back, node.ToLocal(at));
        Answer(() =>
        {
            try
            {
                isTaken = node.Tell(
                    new Touch(phase, node.ToLocal(at), at, at - last, secondary && !isKey, isTap));
            }
            catch (Exception e) { Log.Error(e, node); }
        });
        return isTaken;
    }

    /// <summary>On the node as it lay when it was pressed: under the finger it may shrink, float or bounce.</summary>
    private bool IsOn(Node node, Vector2 at)
    {
        if (!node.CanBeTouched) return false;                               // something has answered meanwhile
        if (touched == default) return Vector2.Distance(at, pressed) < Still;
        if (!Matrix3x2.Invert(touched.Lay * ListOf(node), out var back)) return false;
        var then = Vector2.Transform(at, back);
        return Vector2.Distance(then, touched.At) < Still || node.Covers(then) || Reaches(node, node.ToScreen(then));
    }

    private static Matrix3x2 ListOf(Node node) => node.Up<Scroll>()?.Inner ?? Matrix3x2.Identity;

    // ---- what follows from a touch

    /// <summary>What happens now follows from a touch, or from a key that stands for one.</summary>
    public bool IsAnswering { get; private set; }

    /// <summary>
    /// For what comes of this touch only later, such as the end of a film: run by what this returns, it answers the
    /// touch all the same.
    /// </summary>
    public Action<Action> AnswerLater() => IsAnswering ? Answer : static call => call();

    /// <summary>What is called answers the player, as if something had been touched: a key stands for it.</summary>
    public void Answer(Action call)
    {
        bool outer = IsAnswering;
        IsAnswering = true;
        try { call(); }
        finally { IsAnswering = outer; }
    }
}
