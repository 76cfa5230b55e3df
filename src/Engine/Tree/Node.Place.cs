using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Layout (size, anchor, padding), transform (shift, scale, turn) and hit testing of a node.</summary>
public partial class Node
{
    // ---- place and size: a change runs the layout again
    /// <summary>
    /// True if the node is to be shown. False hides it with everything in it, and takes it out of the layout.
    /// </summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            InvalidateLayout();
            SetActive(Parent?.isActiveInTree ?? false);
            slide = null;
        }
    } = true;

    public Length Width { get; set => SetLayout(ref field, value); }
    public Length Height { get; set => SetLayout(ref field, value); }
    public float Size { init => Width = Height = value; }
    /// <summary>
    /// The point of the parent at which the node lies, from (0, 0) at the top left to (1, 1) at the bottom right.
    /// </summary>
    public Vector2 Anchor { get; set => SetLayout(ref field, value); } = Engine.Place.Center;
    /// <summary>
    /// The point of the node that is laid on its anchor, from (0, 0) to (1, 1). Null: the same as Anchor.
    /// </summary>
    public Vector2? Pivot { get; set => SetLayout(ref field, value); }
    /// <summary>Moves the node away from the place that layout gives it, in units.</summary>
    public Vector2 Offset { get; set => SetLayout(ref field, value); }
    public Insets Padding { get; set => SetLayout(ref field, value); }
    /// <summary>How the children are arranged. By default, each one lies at its own anchor.</summary>
    public Layout Layout { get; set => SetLayout(ref field, value); } = Layout.Anchored;
    /// <summary>
    /// True if the node leaves its parent's row or column and sits at its own anchor, like a ribbon or a badge.
    /// </summary>
    public bool Loose { get; set => SetLayout(ref field, value); }
    /// <summary>True if layout leaves the children where they are.</summary>
    public bool IsLayoutFrozen { get; set => SetLayout(ref field, value); }

    internal bool IsInFlow => IsLaidOut && !Loose;
    /// <summary>
    /// False for a hidden node, and for one that is being removed: layout may still run at that moment, for other
    /// nodes.
    /// </summary>
    private bool IsLaidOut => Active && !Ended;

    private void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateLayout();
    }

    // ---- transform: changes only how the node is drawn, never the layout
    /// <summary>Moves the drawn node by so many units.</summary>
    public Vector2 Translation { get; set => SetTransform(ref field, value); }
    public float Scale { get; set => SetTransform(ref field, value); } = 1;
    /// <summary>Rotates the drawn node, in radians.</summary>
    public float Rotation { get; set => SetTransform(ref field, value); }
    public float Opacity { get; set => SetTransform(ref field, value); } = 1;
    /// <summary>
    /// The point around which the node scales and turns, from (0, 0) at the top left to (1, 1) at the bottom right.
    /// </summary>
    public Vector2 Origin { get; set => SetTransform(ref field, value); } = Engine.Place.Center;

    private void SetTransform<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        RequestFrame();
    }

    // ---- layout
    private bool isMeasured, isArranged, wasArranged;
    private Vector2 availableSize, desiredSize, position, size;

    internal Vector2 DesiredSize => desiredSize;

    /// <summary>The size that layout has given the node, in units.</summary>
    public Vector2 ActualSize
    {
        get
        {
            EnsureLayout();
            return size;
        }
    }

    /// <summary>
    /// Brings the layout up to date. Runs it twice, because a node may change its children when it gets a new size.
    /// </summary>
    private void EnsureLayout()
    {
        for (int i = 0; i < 2 && app is { IsLayoutInvalid: true } && !App.IsBackgroundThread; i++) app.UpdateLayout();
    }

    /// <summary>Has the layout of this node and its parents done again.</summary>
    protected internal void InvalidateLayout()
    {
        for (var n = this; n != null; n = n.Parent) n.isMeasured = n.isArranged = false;
        if (app != null) app.IsLayoutInvalid = app.NeedsRedraw = true;
    }

    /// <summary>
    /// Has the layout of this node and everything in it done again: after a resize, positions round to other whole
    /// pixels.
    /// </summary>
    internal void InvalidateTree()
    {
        isMeasured = false;
        isArranged = false;
        needsUpdate = true;
        foreach (var child in children) child.InvalidateTree();
    }

    internal Vector2 Measure(Vector2 available)
    {
        if ((isMeasured && available == availableSize) || (IsLayoutFrozen && wasArranged)) return desiredSize;
        isMeasured = true;
        availableSize = available;
        float w = Width.GetFixedLength(available.X), h = Height.GetFixedLength(available.Y);
        if (float.IsNaN(w) || float.IsNaN(h))
        {
            var contentSpace = new Vector2(float.IsNaN(w) ? available.X : w, float.IsNaN(h) ? available.Y : h) - Padding.Sum;
            var content = MeasureContent(contentSpace) + Padding.Sum;
            if (float.IsNaN(w)) w = content.X;
            if (float.IsNaN(h)) h = content.Y;
        }
        desiredSize = new Vector2(w, h);
        return desiredSize;
    }

    /// <summary>Returns the size that the content wants.</summary>
    /// <param name="available">The space that is available.</param>
    protected virtual Vector2 MeasureContent(Vector2 available) => Layout.Measure(this, available);

    internal void Arrange(Vector2 newPosition, Vector2 newSize, Vector2? growthStart = null)
    {
        if (AnimatesLayout || growthStart != null) AnimateLayout(ref newPosition, ref newSize, growthStart);
        else if (isSliding)
        {
            isSliding = false;
            growthScale = 1;
        }
        float pixelsPerUnit = app!.SnapScale;                 // snap to whole pixels, except inside a camera
        if (pixelsPerUnit > 0)
        {
            var end = SnapToGrid(newPosition + newSize, pixelsPerUnit);
            newPosition = SnapToGrid(newPosition, pixelsPerUnit);
            newSize = end - newPosition;
        }
        if (newPosition != position || newSize != size) Redraw();
        position = newPosition;
        if (isArranged && newSize == size) return;
        if (newSize != size) HandleResize();
        isArranged = true;
        wasArranged = true;
        size = newSize;
        if (this is Camera) app.SnapScale = 0;
        if (!IsLayoutFrozen) ArrangeChildren(newSize);
        app.SnapScale = pixelsPerUnit;
        if (IsBuilt) OnArranged();
    }

    private void ArrangeChildren(Vector2 newSize)
    {
        Layout.Arrange(this, Padding.Inside(isSliding ? slide!.Size : newSize));
        foreach (var child in children)
            if (child is { Loose: true, IsLaidOut: true })
                Layout.PlaceChild(child, new Rect(0, 0, newSize.X, newSize.Y), child.Measure(newSize));
    }

    private static Vector2 SnapToGrid(Vector2 v, float pixelsPerUnit) =>
        new(MathF.Round(v.X * pixelsPerUnit) / pixelsPerUnit, MathF.Round(v.Y * pixelsPerUnit) / pixelsPerUnit);

    /// <summary>Called after layout has placed the children: the node may have a new size.</summary>
    protected virtual void OnArranged() { }
    /// <summary>
    /// False while the node is still creating its children. Layout may run even then, when somebody asks for a
    /// position; OnArranged isn't called in that case.
    /// </summary>
    protected virtual bool IsBuilt => true;

    // ---- coordinates
    private Matrix3x2 LocalTransform
    {
        get
        {
            float scale = Scale * growthScale;
            if (scale == 1 && Rotation == 0) return Matrix3x2.CreateTranslation(position + Translation);
            var o = size * Origin;
            return Matrix3x2.CreateTranslation(-o) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(Rotation)
                * Matrix3x2.CreateTranslation(o + position + Translation);
        }
    }

    /// <summary>The transform that moves all children: a camera's view, a scroller's position.</summary>
    protected virtual Matrix3x2 ChildTransform => Matrix3x2.Identity;

    internal Matrix3x2 WorldTransform
    {
        get
        {
            EnsureLayout();
            return Parent == null ? LocalTransform : LocalTransform * Parent.ChildWorldTransform;
        }
    }

    internal Matrix3x2 ChildWorldTransform => ChildTransform * WorldTransform;

    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, WorldTransform);
    public Vector2 ToLocal(Vector2 screen) => TransformBack(screen, WorldTransform);
    public Rect LocalArea(Rect screen)
    {
        Vector2 a = ToLocal(new(screen.Left, screen.Top)), b = ToLocal(new(screen.Right, screen.Bottom));
        return new Rect(a.X, a.Y, b.X, b.Y);
    }

    private Vector2 ToChildSpace(Vector2 screen) => TransformBack(screen, ChildWorldTransform);

    private static Vector2 TransformBack(Vector2 screen, Matrix3x2 matrix)
    {
        Matrix3x2.Invert(matrix, out var inverse);
        return Vector2.Transform(screen, inverse);
    }

    /// <summary>
    /// The middle of the node on the screen, in units. Setting it changes Translation, so that the node is seen there,
    /// also inside a camera or a scroller.
    /// </summary>
    public Vector2 Center
    {
        get => ToScreen(ActualSize / 2);
        set
        {
            if (Parent == null) Translation += value - Center;
            else Translation += Parent.ToChildSpace(value) - Parent.ToChildSpace(Center);
        }
    }

    /// <summary>The node's area on the screen, in units. Only correct if the node isn't turned.</summary>
    public Rect Bounds
    {
        get
        {
            Vector2 a = ToScreen(default), b = ToScreen(ActualSize);
            return new Rect(a.X, a.Y, b.X, b.Y);
        }
    }

    // ---- order and touch
    /// <summary>
    /// Nodes with a higher order are drawn above their siblings, and touched first. Children of the root with an order
    /// above 0 lie above the scene.
    /// </summary>
    public int Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Parent?.Sort();
            Parent?.Redraw();
        }
    }

    /// <summary>
    /// If not 0, the node is drawn above the whole tree and touched first; the highest one is on top.
    /// </summary>
    public int OverlayOrder
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            app?.SetOverlay(this, value != 0);
            RepaintPlace();
        }
    }

    /// <summary>
    /// True if the node cuts off what its children draw outside of it. Touches there are ignored, too.
    /// </summary>
    public bool Clips;
    /// <summary>
    /// True if the node stops touches: what lies beneath doesn't get them, and neither do its parents.
    /// </summary>
    public bool BlocksTouches;
    /// <summary>True if the node accepts touches. Otherwise they pass through it and everything in it.</summary>
    public bool Touchable = true;
    /// <summary>True if this node and all its parents accept touches.</summary>
    public bool CanBeTouched => Up().All(static node => node.Touchable);

    /// <summary>
    /// True if the node keeps a finger that drags on it; otherwise a scroller around it may take over.
    /// </summary>
    protected internal virtual bool CapturesDrag => false;
    /// <summary>
    /// True if a slip would be costly here, e.g. on a button that buys something: the node ignores a quick series of
    /// clicks that began on something else.
    /// </summary>
    protected internal virtual bool NeedsSeparateClick => false;
    /// <summary>Ignores the click that brings the window to the front.</summary>
    protected internal virtual bool IgnoresFocusClick => NeedsSeparateClick;
    /// <summary>
    /// True if the node appears again by itself when something above it closes. For about half a second it then ignores
    /// clicks at the place of the last one, because the player can't have seen it yet.
    /// </summary>
    protected internal virtual bool ReappearsByItself => false;
    /// <summary>One of many similar nodes (keys, cells): quick taps on several of them all count.</summary>
    protected internal virtual bool AcceptsQuickTaps => false;
    /// <summary>
    /// True if the mouse pointer is a hand over this node, because a click does something or explains why it can't
    /// ("Opens at level 12"). False for what only shakes, is selected already or fills the screen: there it stays an
    /// arrow.
    /// </summary>
    protected internal virtual bool IsClickable => false;
    /// <summary>
    /// Handles a touch. Returning true for a press takes the touch: the node then also gets its further phases.
    /// </summary>
    protected virtual bool OnTouch(Touch touch) => false;
    internal bool HandleTouch(Touch touch) => OnTouch(touch);

    /// <summary>
    /// True if the point, in units of the node, lies on it. Override this for any shape but a rectangle.
    /// </summary>
    protected internal virtual bool Covers(Vector2 p) => p.X >= 0 && p.Y >= 0 && p.X < size.X && p.Y < size.Y;

    internal Node? HitTest(Vector2 screenPosition, in Matrix3x2 parent, bool asOverlay = false)
    {
        if (!shown || !Touchable || (OverlayOrder != 0 && !asOverlay)) return null;
        var world = LocalTransform * parent;
        if (!Matrix3x2.Invert(world, out var inverse)) return null;
        bool isOnNode = Covers(Vector2.Transform(screenPosition, inverse));
        if (Clips && !isOnNode) return null;
        var childTransform = ChildTransform * world;
        for (int i = childrenByOrder.Length - 1; i >= 0; i--)
            if (childrenByOrder[i].HitTest(screenPosition, childTransform) is { } hit) return hit;
        return isOnNode && CanBeHit ? this : null;
    }

    /// <summary>True if the node draws something or handles touches. Plain containers let touches through.</summary>
    private bool CanBeHit => BlocksTouches || HandlesTouches || HasDrawing;

    private bool HasDrawing => drawsByType.GetOrAdd(GetType(), static type =>
        Overrides(type, nameof(Draw), typeof(Pen)) || Overrides(type, nameof(Paint), typeof(Pen)));

    internal bool HandlesTouches =>
        handlesTouchesByType.GetOrAdd(GetType(), static type => Overrides(type, nameof(OnTouch), typeof(Touch)));

    private static readonly ConcurrentDictionary<Type, bool> drawsByType = [], handlesTouchesByType = [];

    /// <summary>
    /// True if the class overrides this method of Node. Asking a delegate for its method would be simpler, but in the
    /// game compiled to machine code the first such question lists all methods of the program, and the game would
    /// freeze at the first touch.
    /// </summary>
    private static bool Overrides(Type type, string method, Type parameter) => type.GetMethod(method,
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [parameter])!.DeclaringType != typeof(Node);
}
