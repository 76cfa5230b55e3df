namespace Engine;

/// <summary>The place and size of a node in its parent.</summary>
public partial class Node
{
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
            UpdateActive(Parent?.isActiveInTree ?? false);
            slide = null;
        }
    } = true;

    public Length Width { get; set => SetLayout(ref field, value); }
    public Length Height { get; set => SetLayout(ref field, value); }
    /// <summary>Sets the width and the height to the same length.</summary>
    public Length Size { set => Width = Height = value; }
    /// <summary>
    /// The point of the parent at which the node lies, from (0, 0) at the top left to (1, 1) at the bottom right.
    /// </summary>
    public Vector2 Anchor { get; set => SetLayout(ref field, value); } = Place.Center;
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
    public bool IgnoresLayout { get; set => SetLayout(ref field, value); }
    /// <summary>True if layout leaves the children where they are.</summary>
    public bool IsLayoutFrozen { get; set => SetLayout(ref field, value); }

    private void SetLayout<T>(ref T field, T value)
    {
        if (Change(ref field, value)) InvalidateLayout();
    }

    /// <summary>Sets the field of a property. Returns true if its value has changed.</summary>
    protected static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }

    /// <summary>Returns the size that the content wants.</summary>
    /// <param name="available">The space that is available.</param>
    protected virtual Vector2 MeasureContent(Vector2 available) => Layout.Measure(this, available);
    /// <summary>Called after layout has placed the children: the node may have a new size.</summary>
    protected virtual void OnArranged() { }
    /// <summary>
    /// False while the node is still creating its children. Layout may run even then, when somebody asks for a
    /// position; OnArranged isn't called in that case.
    /// </summary>
    protected virtual bool IsBuilt => true;

    /// <summary>The size that layout has given the node, in units.</summary>
    public Vector2 ActualSize
    {
        get
        {
            EnsureLayout();
            return size;
        }
    }

    /// <summary>Has the layout of this node and its parents done again.</summary>
    protected internal void InvalidateLayout()
    {
        for (var n = this; n != null; n = n.Parent)
        {
            n.isMeasured = false;
            n.isArranged = false;
        }
        if (app == null) return;
        app.IsLayoutInvalid = true;
        app.NeedsRedraw = true;
        app.LastChangedNode = this;
    }

    // ---- how layout runs: first all nodes are measured, then they are arranged

    /// <summary>True if <see cref="desiredSize"/> is up to date.</summary>
    private bool isMeasured;
    /// <summary>True if the places of the children are up to date.</summary>
    private bool isArranged;
    /// <summary>True if the node has ever been arranged.</summary>
    private bool wasArranged;
    /// <summary>The space for which the node was measured, and the size that it wants there.</summary>
    private Vector2 availableSize, desiredSize;
    /// <summary>The place in the parent that layout has given the node.</summary>
    private Vector2 position, size;

    internal Vector2 DesiredSize => desiredSize;

    internal bool IsInFlow => IsLaidOut && !IgnoresLayout;
    /// <summary>
    /// False for a hidden node, and for one that is being removed: layout may still run at that moment, for other
    /// nodes.
    /// </summary>
    private bool IsLaidOut => Active && !Ended;

    /// <summary>
    /// Brings the layout up to date. Runs it twice, because a node may change its children when it gets a new size.
    /// </summary>
    private void EnsureLayout()
    {
        if (app is not { IsLayoutInvalid: true } || App.IsBackgroundThread) return;
        app.UpdateLayout();
        app?.UpdateLayout();  // the first run may have removed this node
    }

    /// <summary>
    /// Has this node and everything in it laid out and drawn again: after a resize, positions round to other whole
    /// pixels, and recordings are for another scale.
    /// </summary>
    internal void InvalidateTree()
    {
        isMeasured = false;
        isArranged = false;
        needsUpdate = true;
        needsDraw = true;
        foreach (var child in children) child.InvalidateTree();
    }

    /// <summary>Returns the size that the node wants.</summary>
    internal Vector2 Measure(Vector2 available)
    {
        if ((isMeasured && available == availableSize) || (IsLayoutFrozen && wasArranged)) return desiredSize;
        isMeasured = true;
        availableSize = available;
        float width = Width.GetFixedLength(available.X), height = Height.GetFixedLength(available.Y);
        bool fitsWidth = float.IsNaN(width), fitsHeight = float.IsNaN(height);
        if (fitsWidth || fitsHeight)
        {
            var space = new Vector2(fitsWidth ? available.X : width, fitsHeight ? available.Y : height) - Padding.Sum;
            var content = MeasureContent(space) + Padding.Sum;
            if (fitsWidth) width = content.X;
            if (fitsHeight) height = content.Y;
        }
        desiredSize = new Vector2(width, height);
        return desiredSize;
    }

    /// <summary>Gives the node its place in the parent, and then the children theirs.</summary>
    /// <param name="growthStart">Set if the parent is a row or column with AnimatesLayout: the place from which a new
    /// child grows in.</param>
    internal void Arrange(Vector2 newPosition, Vector2 newSize, Vector2? growthStart = null)
    {
        if (AnimatesLayout || growthStart != null) AnimateLayout(ref newPosition, ref newSize, growthStart);
        else if (isSliding)
        {
            isSliding = false;
            growthScale = 1;
        }
        float snapScale = app!.SnapScale;
        if (snapScale > 0)
        {
            var end = SnapToPixels(newPosition + newSize, snapScale);
            newPosition = SnapToPixels(newPosition, snapScale);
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
        app.SnapScale = snapScale;
        if (IsBuilt) OnArranged();
    }

    private void ArrangeChildren(Vector2 newSize)
    {
        Layout.Arrange(this, Padding.Inside(isSliding ? slide!.Size : newSize));
        foreach (var child in children)
            if (child is { IgnoresLayout: true, IsLaidOut: true })
                Layout.PlaceChild(child, new Rect(0, 0, size.X, size.Y), child.Measure(size));
    }

    private static Vector2 SnapToPixels(Vector2 point, float pixelsPerUnit) => new(
        MathF.Round(point.X * pixelsPerUnit) / pixelsPerUnit, MathF.Round(point.Y * pixelsPerUnit) / pixelsPerUnit);
}
