namespace Engine;

/// <summary>
/// Handles the pointer and the keys. A touch goes to the topmost node that accepts it. When it turns into a drag, a
/// scroller around that node may take it over.
/// </summary>
public sealed class Input(App app)
{
    private readonly record struct Event(Phase Phase, Vector2 Position, bool IsRightButton, bool IsFocusClick, bool IsKey);

    /// <summary>
    /// The longest time, in seconds, and the largest distance, in units, between the two clicks of a double click.
    /// </summary>
    private const float DoubleClickTime = .45f, DoubleClickDistance = 40;
    /// <summary>
    /// If something appears under a finger that clicks again and again, the player has seen it after so many seconds.
    /// </summary>
    private const float ReactionTime = .5f;
    /// <summary>A finger that has moved less than this, in units, still counts as lifted where it went down.</summary>
    private const float MaxTapMovement = 14;
    /// <summary>
    /// The shortest time, in seconds, between two steps of an arrow key that is held down: so the player can stop where
    /// they want to.
    /// </summary>
    private const float MinArrowInterval = .07f;

    private readonly Queue<Event> queue = [];
    private readonly List<InputBlock> blocks = [];
    private readonly HashSet<Key> heldKeys = [];
    private Node? touchedNode;
    private TextBox? focusedBox;
    private Vector2 pressPosition, pointerPosition;
    /// <summary>
    /// The transform of the pressed node at that moment, relative to its list or to the screen; and the point on the
    /// node where the finger came down.
    /// </summary>
    private (Matrix3x2 Transform, Vector2 Point) nodeAtPress;
    private double lastPressTime = -1, lastKeyTapTime = -1;
    /// <summary>The node that the last press met, and the time from which a press on it counts.</summary>
    private (Node? Node, double Since) pressTarget;
    /// <summary>The node that lies now where the last press was, and since when.</summary>
    private (Node? Node, double Since) nodeUnderPress;
    private bool isSecondaryButton;

    /// <summary>Raised for every press, even if it hits nothing or is blocked.</summary>
    public readonly Signal<Vector2> AnyPress = new();
    public readonly Signal<Key> KeyPressed = new();
    public readonly Signal<Key> KeyReleased = new();
    /// <summary>Raised by Escape on a desktop, and by the back button on a phone.</summary>
    public readonly Signal<bool> BackKey = new();

    /// <summary>The reasons of all input blocks that have an effect now.</summary>
    public IEnumerable<string> Blocks => blocks.Where(b => b.HasEffect).Select(b => b.ToString());
    /// <summary>When the player last did something, in seconds since the start.</summary>
    public double LastInputTime { get; internal set; }
    /// <summary>
    /// When a key was last pressed or repeated, in seconds since the start. The back key doesn't count.
    /// </summary>
    public double LastKeyTime { get; private set; }
    /// <summary>
    /// Set while a press or a key is reported that quickly follows another one: the time of that earlier one.
    /// </summary>
    public double? PreviousPressTime { get; private set; }
    /// <summary>True if the player has used the keys last, not a finger or the mouse.</summary>
    public bool UsesKeyboard { get; private set; }
    /// <summary>True if the key that is reported is held down, and the system repeats it.</summary>
    public bool IsRepeating { get; private set; }
    /// <summary>
    /// True if the finger has left the place where it went down: the player may not mean what lies beneath it now.
    /// </summary>
    public bool HasMovedAway { get; private set; }
    /// <summary>Where the pointer was last seen.</summary>
    public Vector2 Pointer => pointerPosition;
    /// <summary>
    /// True if the pointer is a mouse over the window. Unlike a finger, a mouse points at things before it presses.
    /// </summary>
    public bool HasMouse { get; set; }
    /// <summary>
    /// The text box in which the player writes. Null while that box is paused, because something covers it; afterwards
    /// the player can go on writing.
    /// </summary>
    public TextBox? FocusedTextBox => focusedBox is { IsInTree: true, IsPaused: true } ? null : focusedBox;

    public bool IsHeld(Key key) => heldKeys.Contains(key);
    /// <summary>True while a finger or a mouse button holds a node.</summary>
    public bool IsHolding => touchedNode is { IsVisible: true };

    // ---- what the host sends
    /// <summary>Reports a touch. It is handled in the next frame.</summary>
    /// <param name="isFocusClick">True if this click has brought the window to the front.</param>
    /// <param name="isKey">True if a key stands for the finger.</param>
    public void Send(Phase phase, Vector2 position, bool isRightButton = false, bool isFocusClick = false, bool isKey = false)
    {
        LastInputTime = app.TotalTime;
        queue.Enqueue(new Event(phase, position, isRightButton, isFocusClick, isKey));
    }

    public void Press(Key key)
    {
        if (key == Key.None) return;  // a key that the game doesn't know, such as Alt or Shift
        LastInputTime = app.TotalTime;
        IsRepeating = !heldKeys.Add(key);
        if (IsRepeating && FocusedTextBox == null && !CanRepeat(key)) return;
        PreviousPressTime = app.RealTime < LastKeyTime + DoubleClickTime ? LastKeyTime : null;
        if (key != Key.Escape) LastKeyTime = app.RealTime;
        if (IsArrow(key)) lastKeyTapTime = -1;  // the player looks at what the arrows select, so the next tap counts
        if (FocusedTextBox is { } box) Log.Guard(() => box.HandleKey(key), box);
        else if (key == Key.Escape) BackKey.Raise(true);
        else
        {
            UsesKeyboard = true;
            KeyPressed.Raise(key);
        }
        PreviousPressTime = null;
    }

    /// <summary>
    /// True if a key that is held down may act again. Only arrows do: they just move something, while others would tap
    /// or close things by mistake.
    /// </summary>
    private bool CanRepeat(Key key) => IsArrow(key) && app.RealTime >= LastKeyTime + MinArrowInterval;
    private static bool IsArrow(Key key) => key is Key.Left or Key.Right or Key.Up or Key.Down;

    public void Release(Key key)
    {
        if (heldKeys.Remove(key)) KeyReleased.Raise(key);
    }

    public void Type(string text) => Log.Guard(() => FocusedTextBox?.Insert(text), FocusedTextBox);
    /// <summary>
    /// Called while the system puts a word together from several keys, as for Japanese. With an empty text, it has
    /// stopped.
    /// </summary>
    public void Compose(string composing) => Log.Guard(() => FocusedTextBox?.Compose(composing), FocusedTextBox);

    public void Wheel(Vector2 position, float turns)
    {
        LastInputTime = app.TotalTime;
        var hit = app.HitTest(position);
        for (var n = hit; n != null; n = n.Parent)
        {
            if (IsBlocked(n)) return;
            if (n is Scroll { Max: > 0 } scroll)
            {
                scroll.Push(-turns);
                return;
            }
            if (n.BlocksTouches) break;
        }
        NearestList(position)?.Push(-turns);
    }

    /// <summary>
    /// Returns the list nearest to the mouse that a finger could reach. The wheel scrolls it if the mouse isn't over
    /// any list.
    /// </summary>
    private Scroll? NearestList(Vector2 position) =>
        app.Root.All<Scroll>().Where(CanScroll).MinBy(list => Distance(position, list.Bounds));

    private bool CanScroll(Scroll list) =>
        list is { IsVisible: true, Max: > 0 } && !IsBlocked(list) && app.HitTest(list.Center)?.IsIn(list) == true;

    private static float Distance(Vector2 point, Rect area)
    {
        var nearest = Vector2.Clamp(point, new(area.Left, area.Top), new(area.Right, area.Bottom));
        return Vector2.Distance(point, nearest);
    }

    /// <summary>Called when the window loses the focus: lets go of everything that a finger or a key holds.</summary>
    internal void ReleaseAll()
    {
        queue.Clear();
        Cancel();
        foreach (var key in heldKeys.ToArray()) Release(key);
    }

    // ---- blocks
    internal void Add(InputBlock block)
    {
        blocks.Add(block);
        if (touchedNode != null && IsBlocked(touchedNode)) Cancel();
    }

    internal void Remove(InputBlock block) => blocks.Remove(block);

    private bool IsBlocked(Node node)
    {
        foreach (var block in blocks)
            if (block.Covers(node)) return true;
        return false;
    }

    /// <summary>
    /// True if a press at this point of the screen would reach the node. Needed for keys that stand for a finger.
    /// </summary>
    public bool Reaches(Node node, Vector2 position)
    {
        if (!app.Root.Bounds.Contains(position.X, position.Y)) return false;
        for (var n = app.HitTest(position); n != null && !IsBlocked(n); n = n.Parent)
        {
            if (n == node) return true;
            if (n.BlocksTouches) return false;
        }
        return false;
    }

    /// <summary>
    /// Taps the middle of the node because a key was pressed. Does nothing if a finger couldn't reach the node there.
    /// </summary>
    public void Tap(Node node)
    {
        if (!Reaches(node, node.Center)) return;
        bool isQuick = app.RealTime < lastKeyTapTime + DoubleClickTime;
        lastKeyTapTime = app.RealTime;
        if (!IsMeant(node, isQuick)) return;
        SendTouch(node, Phase.Press, node.Center, isKey: true);
        if (node.IsVisible) SendTouch(node, Phase.Release, node.Center, isKey: true);
    }

    /// <summary>
    /// Called when a key has only selected something. If the player presses that key again at once, they can't have
    /// seen the selection yet, and the press is ignored.
    /// </summary>
    public void IgnoreQuickPress()
    {
        lastKeyTapTime = app.RealTime;
        pressTarget = default;
    }

    internal void Focus(TextBox? box)
    {
        if (focusedBox == box) return;
        var before = focusedBox;
        focusedBox = box;
        before?.OnFocusLost();
    }

    /// <summary>Hands the finger's hold over to another node. Returns false if no finger holds anything.</summary>
    public bool TransferTouch(Node node)
    {
        if (touchedNode != null) touchedNode = node;
        return touchedNode != null;
    }

    /// <summary>
    /// Called when a node has appeared on top. Cancels a press on something beneath it that a finger can't reach any
    /// more.
    /// </summary>
    public void CancelTouchBelow(Node cover)
    {
        if (touchedNode?.IsIn(cover) == false && !Reaches(touchedNode, Pointer)) Cancel();
    }

    /// <summary>
    /// Called after a resize, when units have another size. The finger stays at the same place of the window.
    /// </summary>
    internal void Rescale(float factor)
    {
        pressPosition = pressPosition * factor;
        pointerPosition = pointerPosition * factor;
        nodeAtPress = default;                                                  // the pressed node lies elsewhere now
        for (int i = queue.Count; i > 0; i--)
        {
            var e = queue.Dequeue();
            queue.Enqueue(e with { Position = e.Position * factor });
        }
    }

    // ---- delivery
    internal void DispatchEvents()
    {
        if (FocusedTextBox is { IsVisible: false }) Focus(null);
        var touchHandler = TouchHandlerOf(app.HitTest(pressPosition));
        if (touchHandler != nodeUnderPress.Node) nodeUnderPress = (touchHandler, app.RealTime);
        while (true)
        {
            if (touchedNode is { IsVisible: false }) Cancel();
            if (!queue.TryDequeue(out var e)) return;
            // While one button of the mouse holds something, the other changes nothing.
            if (touchedNode != null && e.Phase != Phase.Drag && e.IsRightButton != isSecondaryButton) continue;
            if (e.Phase == Phase.Press) HasMovedAway = false;
            else if (Vector2.Distance(e.Position, pressPosition) > DoubleClickDistance) HasMovedAway = true;
            switch (e.Phase)
            {
                case Phase.Press: Press(e); break;
                case Phase.Drag when touchedNode != null: Drag(e.Position); break;
                case Phase.Release when touchedNode != null:
                    var node = touchedNode;
                    touchedNode = null;
                    SendTouch(node, Phase.Release, e.Position);
                    break;
            }
            pointerPosition = e.Position;
        }
    }

    private void Press(Event e)
    {
        Cancel();
        bool isNear = Vector2.Distance(e.Position, pressPosition) < DoubleClickDistance;
        bool isQuick = isNear && app.RealTime < lastPressTime + DoubleClickTime;
        PreviousPressTime = isQuick ? lastPressTime : null;
        pointerPosition = e.Position;
        pressPosition = e.Position;
        isSecondaryButton = e.IsRightButton;
        lastPressTime = app.RealTime;
        UsesKeyboard = e.IsKey;
        AnyPress.Raise(e.Position);
        PreviousPressTime = null;
        var hit = NodeAt(e.Position);
        if (FocusedTextBox != null && (hit == null || !hit.IsIn(FocusedTextBox))) Focus(null);
        var touchHandler = TouchHandlerOf(hit);
        bool isUnseen = isNear && touchHandler?.ReappearsByItself == true
            && app.RealTime < nodeUnderPress.Since + DoubleClickTime;
        bool isMeant = IsMeant(touchHandler, isQuick || isUnseen) && !(e.IsFocusClick && touchHandler?.IgnoresFocusClick == true);
        for (var n = hit; n != null && !IsBlocked(n); n = n.Parent)
        {
            if ((isMeant || n is Scroll) && SendTouch(n, Phase.Press, e.Position))
            {
                touchedNode = n.IsVisible ? n : null;
                return;
            }
            if (n.BlocksTouches) return;
        }
    }

    /// <summary>
    /// Returns the topmost node at this point. For a list that still rolls, that is the list itself, so that a finger
    /// stops it and presses nothing that passes by.
    /// </summary>
    private Node? NodeAt(Vector2 position)
    {
        var hit = app.HitTest(position);
        var list = hit?.Up().OfType<Scroll>().FirstOrDefault();
        return list is { IsRolling: true } ? list : hit;
    }

    /// <summary>
    /// Returns the nearest node, from this one upwards, that handles or stops touches. Written as a plain loop, because
    /// it runs in every frame and shouldn't allocate memory.
    /// </summary>
    private static Node? TouchHandlerOf(Node? hit)
    {
        while (hit is { BlocksTouches: false, HandlesTouches: false }) hit = hit.Parent;
        return hit;
    }

    /// <summary>The node under the mouse, or held by it, if it would answer a click; otherwise null.</summary>
    public Node? ClickableNode
    {
        get
        {
            if (!HasMouse) return null;
            for (var n = touchedNode ?? NodeAt(pointerPosition); n != null && !IsBlocked(n); n = n.Parent)
                if (n.BlocksTouches || n.HandlesTouches) return n.IsClickable ? n : null;
            return null;
        }
    }

    /// <summary>
    /// True if the player can mean this node. A click that quickly follows another one is meant for what was there
    /// before. A node that has appeared since then counts only after half a second; one where a slip would be costly
    /// waits for a new, separate click.
    /// </summary>
    private bool IsMeant(Node? node, bool isQuick)
    {
        double now = app.RealTime;
        if (!isQuick || node?.AcceptsQuickTaps == true) pressTarget = (node, now);
        else if (pressTarget.Node != node)
            pressTarget = (node, node?.NeedsSeparateClick == true ? double.MaxValue : now + ReactionTime);
        return now >= pressTarget.Since;
    }

    private void Drag(Vector2 position)
    {
        if (touchedNode is { CapturesDrag: false } and not Scroll && ScrollerFor(position - pressPosition) is { } scroll)
        {
            Cancel();
            touchedNode = scroll;
            SendTouch(scroll, Phase.Press, position);
        }
        SendTouch(touchedNode!, Phase.Drag, position);
    }

    private Scroll? ScrollerFor(Vector2 drag)
    {
        for (var n = touchedNode!.Parent; n != null; n = n.Parent)
            if (n is Scroll s && s.AcceptsDrag(drag)) return s;
        return null;
    }

    private void Cancel()
    {
        var node = touchedNode;
        touchedNode = null;
        if (node is { IsInTree: true }) SendTouch(node, Phase.Cancel, pointerPosition);
    }

    private bool SendTouch(Node node, Phase phase, Vector2 position, bool isKey = false)
    {
        bool isTaken = true;
        bool isTap = phase == Phase.Release && (isKey || IsStillOn(node, position));
        if (phase == Phase.Press && !isKey && Matrix3x2.Invert(ScrollTransformOf(node), out var inverse))
            nodeAtPress = (node.WorldTransform * inverse, node.ToLocal(position));
        RunAsUserAction(() =>
        {
            try
            {
                bool isSecondary = isSecondaryButton && !isKey;
                isTaken = node.HandleTouch(new Touch(phase, node.ToLocal(position), position, position - pointerPosition, isSecondary, isTap));
            }
            catch (Exception e) { Log.Error(e, node); }
        });
        return isTaken;
    }

    /// <summary>
    /// True if the finger is still on the node that it pressed. Compares with where the node lay at that moment,
    /// because it may shrink, float or bounce under the finger.
    /// </summary>
    private bool IsStillOn(Node node, Vector2 position)
    {
        if (!node.CanBeTouched) return false;                               // it has been switched off meanwhile
        if (nodeAtPress == default) return Vector2.Distance(position, pressPosition) < MaxTapMovement;
        if (!Matrix3x2.Invert(nodeAtPress.Transform * ScrollTransformOf(node), out var inverse)) return false;
        var pointOnNode = Vector2.Transform(position, inverse);
        return Vector2.Distance(pointOnNode, nodeAtPress.Point) < MaxTapMovement || node.Covers(pointOnNode)
            || Reaches(node, node.ToScreen(pointOnNode));
    }

    private static Matrix3x2 ScrollTransformOf(Node node) =>
        node.Up<Scroll>()?.ChildWorldTransform ?? Matrix3x2.Identity;

    // ---- finding out whether something follows from a touch

    /// <summary>True while code runs that follows from a touch, or from a key that stands for one.</summary>
    public bool IsUserAction { get; private set; }

    /// <summary>
    /// For code that follows from the current touch, but runs only later, e.g. at the end of an animation. Returns a
    /// function that runs such code: IsUserAction is then true in it, too.
    /// </summary>
    public Action<Action> ContinueUserAction() => IsUserAction ? RunAsUserAction : static action => action();

    /// <summary>Runs code as if it followed from a touch, because a key stands for one.</summary>
    public void RunAsUserAction(Action action)
    {
        bool outer = IsUserAction;
        IsUserAction = true;
        try { action(); }
        finally { IsUserAction = outer; }
    }
}
