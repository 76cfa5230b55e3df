namespace Engine;

/// <summary>
/// The base class of everything on the screen. A node has a place in the tree, children, a size and a look, and can be
/// hidden and shown again (see Active).
/// </summary>
public partial class Node : Owner
{
    private static readonly Node[] noNodes = [];
    private Node[] children = noNodes, childrenByOrder = noNodes;
    private App? app;

    /// <summary>The name for Find and for messages in the log.</summary>
    public string? Name { get; init; }
    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children
    {
        get => children;
        init { foreach (var child in value) Add(child); }  // adds to the children that the constructor has made
    }

    // ---- for the classes that derive from Node

    /// <summary>
    /// Called once, when the node joins the tree, parents first. Build children, subscribe to signals and start
    /// routines here.
    /// </summary>
    protected virtual void OnEnter() { }
    /// <summary>Called each time the node becomes active together with all its parents, also the first time.</summary>
    protected virtual void OnShow() { }
    /// <summary>Called each time the node or one of its parents is hidden or removed.</summary>
    protected virtual void OnHide() { }
    /// <summary>Called once, when the node is removed for good.</summary>
    protected virtual void OnLeave() { }
    /// <summary>
    /// Called in each frame while the node is shown, with the seconds of game time since the last frame.
    /// </summary>
    protected virtual void Update(float delta) { }

    // ---- adding and removing

    /// <summary>Adds a child at this index; -1 adds it at the end.</summary>
    public T Add<T>(T child, int at = -1) where T : Node
    {
        if (child.Ended)
            throw new InvalidOperationException($"{child} was removed: make a new one, or hide it instead");
        if (child.Parent != null) throw new InvalidOperationException($"{child} has a parent: use MoveTo");
        Link(child, at);
        if (app == null) return child;
        child.EnterTree(app);
        child.UpdateActive(isActiveInTree);
        return child;
    }

    /// <summary>Removes all children and adds the given ones.</summary>
    public void ReplaceChildren(params IEnumerable<Node> newChildren)
    {
        foreach (var oldChild in children.ToArray()) oldChild.Remove();
        foreach (var newChild in newChildren) Add(newChild);
    }

    /// <summary>
    /// Returns the created node if <paramref name="condition"/> is true, otherwise nothing. For lists of children:
    /// [title, ..When(canPay, () => new PriceButton())].
    /// </summary>
    public static Node[] When(bool condition, Func<Node> create) => condition ? [create()] : noNodes;

    /// <summary>
    /// Removes the node for good and ends everything that it has started. To show it again later, set Active instead.
    /// </summary>
    public void Remove() => End();

    protected override void OnEnd()
    {
        UpdateActive(false, isRemoved: true);
        foreach (var child in children) child.End();
        if (app != null)
        {
            if (OverlayOrder != 0) app.SetOverlay(this, false);
            Log.Guard(OnLeave, this);
        }
        EndOwned();
        DropImage();
        app = null;
        if (Parent is { Ended: false }) Parent.Unlink(this);
    }

    /// <summary>
    /// Moves the node to another parent. Everything it has started goes on, and it stays at the same place on the
    /// screen.
    /// </summary>
    public void MoveTo(Node parent, int at = -1)
    {
        EndSlide();
        Vector2 oldCenter = Center;
        float oldScale = WorldTransform.M11;
        RepaintPlace();
        Parent?.Unlink(this);
        parent.Link(this, at);
        UpdateActive(parent.isActiveInTree);
        EnsureLayout();
        // Marks the node as old, because a row with AnimatesLayout lets new nodes grow in.
        slide?.FirstSeen = float.NegativeInfinity;
        EndSlide();
        Scale *= oldScale / WorldTransform.M11;
        Center = oldCenter;
    }

    private void Link(Node child, int at)
    {
        var list = children.ToList();
        list.Insert(at < 0 ? list.Count : at, child);
        children = [.. list];
        child.Parent = this;
        child.slide = null;
        child.UpdatePaused();
        SortChildren();
    }

    private void Unlink(Node child)
    {
        children = [.. children.Where(c => c != child)];
        child.Parent = null;
        SortChildren();
    }

    private void SortChildren()
    {
        bool isSorted = Array.TrueForAll(children, child => child.Order == 0);
        childrenByOrder = isSorted ? children : [.. children.OrderBy(child => child.Order)];
        InvalidateLayout();
    }

    // ---- joining the tree

    private bool hasEntered;
    public bool IsInTree => app != null;
    internal override bool CanAttach => IsInTree;

    internal void EnterTree(App newApp)
    {
        SetApp(newApp);
        Enter();
        if (Parent == null) UpdateActive(true);
    }

    private void SetApp(App newApp)
    {
        app = newApp;
        foreach (var child in children) child.SetApp(newApp);
    }

    private void Enter()
    {
        if (hasEntered) return;
        hasEntered = true;
        if (OverlayOrder != 0) app!.SetOverlay(this, true);
        Log.Guard(OnEnter, this);
        foreach (var child in children) child.Enter();
    }

    // ---- hidden and suspended nodes

    /// <summary>True if the node is in the tree, and it and all its parents are active.</summary>
    private bool isActiveInTree;
    private bool isPaused;

    /// <summary>
    /// True if the node is in the tree, it and all its parents are active, and none of them is suspended.
    /// </summary>
    public bool IsVisible => isActiveInTree && !isPaused;
    public override bool IsPaused => isPaused;

    /// <summary>
    /// True while something else hides this node, e.g. a popup on top of it. All that moves in it pauses, its input
    /// blocks have no effect, and both continue when this is false again.
    /// </summary>
    public bool IsSuspended
    {
        get;
        set
        {
            field = value;
            UpdatePaused();
        }
    }

    private void UpdateActive(bool isParentActive, bool isRemoved = false)
    {
        bool isNowActive = isParentActive && Active && IsInTree;
        if (isNowActive == isActiveInTree) return;
        isActiveInTree = isNowActive;
        if (isNowActive)
        {
            Appear();
            Log.Guard(OnShow, this);
        }
        else
        {
            EraseDrawing();
        }
        foreach (var child in children) child.UpdateActive(isNowActive, isRemoved);
        if (isNowActive) return;
        EndSlide();
        if (!isRemoved) FinishMotions();
        EndOwned(onlyMotion: true);
        Log.Guard(OnHide, this);
    }

    private void UpdatePaused()
    {
        bool isNowPaused = IsSuspended || Parent?.isPaused == true;
        if (isNowPaused == isPaused) return;
        isPaused = isNowPaused;
        if (IsVisible) Appear();
        else if (isActiveInTree) EraseDrawing();
        foreach (var child in children) child.UpdatePaused();
    }

    private void Appear()
    {
        needsUpdate = true;
        // The node may have been laid out just before, while its parent or a sibling appeared.
        if (slide is { FirstSeen: double.PositiveInfinity }) slide.FirstSeen = app!.Time;
        if (AppearsWhenPainted)
        {
            app!.StayAwake();
            app.MustPaint = true;
        }
        Redraw();
    }

    // ---- each frame

    /// <summary>
    /// True if the node is new or has a new size: it then gets one Update, to find its place, even if it rests.
    /// </summary>
    private bool needsUpdate;

    /// <param name="isResting">True if ambient nodes stand still (see IsAmbient), because something covers them or the
    /// app is asleep. Nothing covers those in an overlay.</param>
    internal void UpdateTree(float delta, bool isResting)
    {
        isResting = OverlayOrder == 0 ? isResting || PausesAmbient : app!.IsAsleep;
        bool isDue = needsUpdate || !isResting || !IsAmbient;
        needsUpdate = false;
        if (isSliding) InvalidateLayout();
        try { if (isDue) Update(delta); }
        catch (Exception e) { Log.Error(e, this); }
        foreach (var child in children)
            if (child.IsVisible) child.UpdateTree(delta, isResting);
    }

    // ---- search

    /// <summary>Returns all nodes of a type below this one, at any depth.</summary>
    public IEnumerable<T> All<T>() where T : Node
    {
        foreach (var child in children)
        {
            if (child is T found) yield return found;
            foreach (var descendant in child.All<T>()) yield return descendant;
        }
    }

    /// <summary>
    /// Returns the first node of a type below this one, at any depth, or null. If a name is given, it must match.
    /// </summary>
    public T? Find<T>(string? name = null) where T : Node =>
        All<T>().FirstOrDefault(n => name == null || n.Name == name);

    /// <summary>Returns this node and all its parents, the nearest first.</summary>
    internal IEnumerable<Node> Up()
    {
        for (var n = this; n != null; n = n.Parent) yield return n;
    }

    /// <summary>Returns the nearest parent of a type, or null.</summary>
    public T? Up<T>() where T : Node
    {
        for (var n = Parent; n != null; n = n.Parent)
            if (n is T found) return found;
        return null;
    }

    /// <summary>True if this is the given node, or lies somewhere below it.</summary>
    public bool IsIn(Node node)
    {
        for (var n = this; n != null; n = n.Parent)
            if (n == node) return true;
        return false;
    }

    public override string ToString() => Name ?? GetType().Name;
}
