namespace Engine;

/// <summary>Touches: of fingers, of the mouse, and of keys that stand for a finger.</summary>
public sealed partial class Input
{
    /// <summary>
    /// If something appears under a finger that clicks again and again, the player has seen it after so many seconds.
    /// </summary>
    private const float ReactionTime = .5f;
    /// <summary>A finger that has moved less than this, in units, still counts as lifted where it went down.</summary>
    private const float MaxTapMovement = 14;

    private readonly record struct Event(
        TouchPhase Phase, Vector2 Position, bool IsRightButton, bool IsFocusClick, bool IsKey);

    /// <summary>
    /// Where a node lay when it was pressed, because it may shrink, float or bounce under the finger.
    /// </summary>
    /// <param name="Transform">Converts units of the node into those of its list, or of the screen if it lies in no
    /// list.</param>
    /// <param name="Point">The point on the node where the finger came down, in units of the node.</param>
    private readonly record struct PressedPlace(Matrix3x2 Transform, Vector2 Point);

    private readonly Queue<Event> queue = [];
    /// <summary>The node that the finger holds: it gets all further phases of the touch.</summary>
    private Node? touchedNode;
    /// <summary>True if the last press came from the right button of the mouse.</summary>
    private bool isRightButton;
    private double lastPressTime = -1;
    private Vector2 pressPosition, pointerPosition;
    /// <summary>Null if the window has got another size since the press.</summary>
    private PressedPlace? pressedPlace;
    /// <summary>The node that the last press met, and the time from which a press on it counts.</summary>
    private (Node? Node, double CountsFrom) pressTarget;
    /// <summary>The node that lies now where the last press was, and since when.</summary>
    private (Node? Node, double Since) nodeUnderPress;

    /// <summary>Raised for every press, even if it hits nothing or is blocked.</summary>
    public readonly Signal<Vector2> AnyPress = new();
    /// <summary>Where the pointer was last seen.</summary>
    public Vector2 Pointer => pointerPosition;
    /// <summary>
    /// True if the pointer is a mouse over the window. Unlike a finger, a mouse points at things before it presses.
    /// </summary>
    public bool HasMouse { get; set; }
    /// <summary>True while a finger, a mouse button or a key holds a node.</summary>
    public bool IsHolding => touchedNode is { IsVisible: true };
    /// <summary>
    /// True if the finger has left the place where it went down: the player may not mean what lies beneath it now.
    /// </summary>
    public bool HasMovedAway { get; private set; }

    /// <summary>Reports a touch. It is handled in the next frame.</summary>
    /// <param name="isFocusClick">True if this click has brought the window to the front.</param>
    /// <param name="isKey">True if a key stands for the finger.</param>
    public void Send(
        TouchPhase phase, Vector2 position, bool isRightButton = false, bool isFocusClick = false, bool isKey = false)
    {
        LastInputTime = app.TotalTime;
        queue.Enqueue(new Event(phase, position, isRightButton, isFocusClick, isKey));
    }

    /// <summary>
    /// Handles the touches of a long frame in equal shares, one in each step: as on a fast computer, a short flick then
    /// throws a list.
    /// </summary>
    internal void DispatchEvents(int remainingSteps)
    {
        int eventsForLater = queue.Count * (remainingSteps - 1) / remainingSteps;
        if (FocusedTextBox is { IsVisible: false }) Focus(null);
        var nodeBelow = TouchHandlerOf(app.HitTest(pressPosition));
        if (nodeBelow != nodeUnderPress.Node) nodeUnderPress = (nodeBelow, app.RealTime);
        while (true)
        {
            if (touchedNode is { IsVisible: false }) Cancel();
            if (queue.Count <= eventsForLater) return;
            var e = queue.Dequeue();
            // While one button of the mouse holds something, the other changes nothing.
            if (touchedNode != null && e.Phase != TouchPhase.Drag && e.IsRightButton != isRightButton) continue;
            if (e.Phase == TouchPhase.Press) HasMovedAway = false;
            else if (Vector2.Distance(e.Position, pressPosition) > DoubleClickDistance) HasMovedAway = true;
            if (e.Phase == TouchPhase.Press) Press(e);
            else if (e.Phase == TouchPhase.Drag) Drag(e.Position);
            else if (e.Phase == TouchPhase.Release) Release(e.Position);
            pointerPosition = e.Position;
        }
    }

    private void Press(Event press)
    {
        Cancel();
        bool isAtLastPress = Vector2.Distance(press.Position, pressPosition) < DoubleClickDistance;
        bool isDoubleClick = isAtLastPress && app.RealTime < lastPressTime + DoubleClickTime;
        PreviousPressTime = isDoubleClick ? lastPressTime : null;
        pointerPosition = press.Position;
        pressPosition = press.Position;
        isRightButton = press.IsRightButton;
        lastPressTime = app.RealTime;
        UsesKeyboard = press.IsKey;
        AnyPress.Raise(press.Position);
        PreviousPressTime = null;

        var hit = NodeAt(press.Position);
        if (FocusedTextBox != null && (hit == null || !hit.IsIn(FocusedTextBox))) Focus(null);
        var handler = TouchHandlerOf(hit);
        bool hasJustReappeared = isAtLastPress && handler?.ReappearsByItself == true
            && app.RealTime < nodeUnderPress.Since + DoubleClickTime;
        bool counts = CheckPress(handler, isQuick: isDoubleClick || hasJustReappeared);
        bool isIgnoredFocusClick = press.IsFocusClick && handler?.IgnoresFocusClick == true;
        SendPress(hit, press.Position, onlyToLists: !counts || isIgnoredFocusClick);
    }

    /// <summary>Offers a press to the node that was hit and then to its parents, until one of them takes it.</summary>
    /// <param name="onlyToLists">True if the press does nothing, but a list may still be dragged from there.</param>
    private void SendPress(Node? hit, Vector2 position, bool onlyToLists)
    {
        for (var n = hit; n != null && !IsBlocked(n); n = n.Parent)
        {
            bool canTake = !onlyToLists || n is Scroll;
            if (canTake && SendTouch(n, TouchPhase.Press, position))
            {
                touchedNode = n.IsVisible ? n : null;
                return;
            }
            if (n.BlocksTouches) return;
        }
    }

    private void Drag(Vector2 position)
    {
        if (touchedNode == null) return;
        bool canScroll = touchedNode is { CapturesDrag: false } and not Scroll;
        if (canScroll && FindListFor(position - pressPosition) is { } list)
        {
            Cancel();
            touchedNode = list;
            SendTouch(list, TouchPhase.Press, position);
        }
        SendTouch(touchedNode, TouchPhase.Drag, position);
    }

    private Scroll? FindListFor(Vector2 drag)
    {
        for (var n = touchedNode!.Parent; n != null; n = n.Parent)
            if (n is Scroll list && list.AcceptsDrag(drag)) return list;
        return null;
    }

    private void Release(Vector2 position)
    {
        if (touchedNode == null) return;
        var node = touchedNode;
        touchedNode = null;
        SendTouch(node, TouchPhase.Release, position);
    }

    private void Cancel()
    {
        var node = touchedNode;
        touchedNode = null;
        if (node is { IsInTree: true }) SendTouch(node, TouchPhase.Cancel, pointerPosition);
    }

    /// <summary>Returns true if the node takes the touch.</summary>
    private bool SendTouch(Node node, TouchPhase phase, Vector2 position, bool isKey = false)
    {
        bool isTaken = true;
        bool isTap = phase == TouchPhase.Release && (isKey || IsStillOn(node, position));
        if (phase == TouchPhase.Press && !isKey && Matrix3x2.Invert(ListTransformOf(node), out var inverse))
            pressedPlace = new(node.WorldTransform * inverse, node.ToLocal(position));
        RunAsUserAction(() =>
        {
            try
            {
                bool isFromRightButton = isRightButton && !isKey;
                var movement = position - pointerPosition;
                isTaken = node.HandleTouch(
                    new Touch(phase, node.ToLocal(position), position, movement, isFromRightButton, isTap));
            }
            catch (Exception e) { Log.Error(e, node); }
        });
        return isTaken;
    }

    /// <summary>
    /// True if the finger is still on the node that it pressed, or on something that sticks out of it, such as a badge.
    /// The node counts as lying where it was pressed.
    /// </summary>
    private bool IsStillOn(Node node, Vector2 position)
    {
        if (!node.CanBeTouched) return false;  // it has been switched off meanwhile
        if (pressedPlace is not { } place) return Vector2.Distance(position, pressPosition) < MaxTapMovement;
        if (!Matrix3x2.Invert(place.Transform * ListTransformOf(node), out var inverse)) return false;
        var pointOnNode = Vector2.Transform(position, inverse);
        return Vector2.Distance(pointOnNode, place.Point) < MaxTapMovement || node.Covers(pointOnNode)
            || Reaches(node, node.ToScreen(pointOnNode));
    }

    /// <summary>Converts units inside the list in which the node lies into units of the screen.</summary>
    private static Matrix3x2 ListTransformOf(Node node) =>
        node.Up<Scroll>()?.ChildWorldTransform ?? Matrix3x2.Identity;

    /// <summary>Hands the finger's hold over to another node. Returns false if no finger holds anything.</summary>
    public bool TransferTouch(Node node)
    {
        if (touchedNode == null) return false;
        touchedNode = node;
        return true;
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
        pressPosition *= factor;
        pointerPosition *= factor;
        pressedPlace = null;  // the pressed node lies elsewhere now
        for (int i = queue.Count; i > 0; i--)
        {
            var e = queue.Dequeue();
            queue.Enqueue(e with { Position = e.Position * factor });
        }
    }

    // ---- which node is pressed, and whether that counts

    /// <summary>
    /// Returns true if a press on this node counts, and remembers the node for the presses that follow. A press that
    /// quickly follows another is meant for what was there before: on a node that has appeared since then, presses
    /// count only after half a second, and where a slip would be costly, only with a new, separate click.
    /// </summary>
    /// <param name="isQuick">True if the player may not have seen the node before this press.</param>
    private bool CheckPress(Node? node, bool isQuick)
    {
        double now = app.RealTime;
        bool countsAtOnce = !isQuick || node?.AcceptsQuickTaps == true;
        if (countsAtOnce)
        {
            pressTarget = (node, now);
        }
        else if (pressTarget.Node != node)
        {
            bool needsSeparateClick = node?.NeedsSeparateClick == true;
            pressTarget = (node, needsSeparateClick ? double.MaxValue : now + ReactionTime);
        }
        return now >= pressTarget.CountsFrom;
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

    // ---- the mouse wheel

    /// <summary>
    /// Scrolls the list under the mouse. A usual wheel scrolls every list; two fingers that move sideways on a touchpad
    /// scroll only a list that lies sideways.
    /// </summary>
    /// <param name="turns">Positive if the wheel is turned away from the player.</param>
    /// <param name="sideways">Positive to the right.</param>
    public void Wheel(Vector2 position, float turns, float sideways = 0)
    {
        LastInputTime = app.TotalTime;
        bool isSideways = MathF.Abs(sideways) > MathF.Abs(turns);  // fingers never move quite straight
        float steps = isSideways ? sideways : -turns;
        for (var n = app.HitTest(position); n != null; n = n.Parent)
        {
            if (IsBlocked(n)) return;
            if (n is Scroll { Max: > 0 } list && (list.IsHorizontal || !isSideways))
            {
                list.ScrollByWheel(steps);
                return;
            }
            if (n.BlocksTouches) break;
        }
        NearestList(position, isSideways)?.ScrollByWheel(steps);
    }

    /// <summary>
    /// Returns the list nearest to the mouse that a finger could reach. The wheel scrolls it if the mouse isn't over
    /// any list.
    /// </summary>
    private Scroll? NearestList(Vector2 position, bool mustBeHorizontal) =>
        app.Root.All<Scroll>().Where(list => CanScroll(list) && (list.IsHorizontal || !mustBeHorizontal))
            .MinBy(list => Distance(position, list.Bounds));

    private bool CanScroll(Scroll list) =>
        list is { IsVisible: true, Max: > 0 } && !IsBlocked(list) && app.HitTest(list.Center)?.IsIn(list) == true;

    private static float Distance(Vector2 point, Rect area)
    {
        var nearest = Vector2.Clamp(point, new(area.Left, area.Top), new(area.Right, area.Bottom));
        return Vector2.Distance(point, nearest);
    }
}
