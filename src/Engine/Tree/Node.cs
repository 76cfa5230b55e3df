namespace Engine;

/// <summary>Everything on the screen: it has a place in the tree, a size, a look, and it is active or not.</summary>
public partial class Node : Owner
{
    private static readonly Node[] none = [];
    private Node[] children = none, byOrder = none;
    private App? app;
    private bool entered, active, waits, isNew;
    private bool shown => active && !waits;

    public string? Name { get; init; }
    public Node? Parent { get; private set; }
    public bool InTree => app != null;
    /// <summary>In the tree, active up to the root, and nothing there waits.</summary>
    public bool Shown => shown;
    internal override bool CanHold => InTree;

    /// <summary>
    /// Nobody sees it for a while: all that moves in it stands still, blocks no input, and goes on when this is over.
    /// </summary>
    public bool Waits
    {
        get;
        set
        {
            field = value;
            SetWaits();
        }
    }

    public override bool IsPaused => waits;

    public IReadOnlyList<Node> Children
    {
        get => children;
        init { foreach (var child in value) Add(child); }      // adds to what the constructor built
    }

    // ---- its life

    /// <summary>Once, when it joins the tree (parents first): build children, listen, start.</summary>
    protected virtual void OnEnter() { }
    /// <summary>Every time it becomes visible.</summary>
    protected virtual void OnShow() { }
    protected virtual void OnHide() { }
    /// <summary>Once, when it leaves the tree for good.</summary>
    protected virtual void OnLeave() { }
    protected virtual void Update(float delta) { }

    public T Add<T>(T child, int at = -1) where T : Node
    {
        if (child.Ended)
            throw new InvalidOperationException($"{child} was removed: make a new one, or hide it instead");
        if (child.Parent != null) throw new InvalidOperationException($"{child} has a parent: use MoveTo");
        Link(child, at);
        if (app == null) return child;
        child.EnterTree(app);
        child.SetActive(active);
        return child;
    }

    /// <summary>Puts others in the place of all children, or nothing.</summary>
    public void Refill(params IEnumerable<Node> with)
    {
        foreach (var old in children.ToArray()) old.Remove();
        foreach (var node in with) Add(node);
    }

    /// <summary>Takes the node off the screen for good; whatever it started ends.</summary>
    public void Remove() => End();

    protected override void OnEnd()
    {
        SetActive(false, forGood: true);
        foreach (var child in children) child.End();
        if (app != null)
        {
            if (Lift != 0) app.Lift(this, false);
            Log.Guard(OnLeave, this);
        }
        EndThings();
        DropLook();
        app = null;
        if (Parent is { Ended: false }) Parent.Unlink(this);
    }

    /// <summary>Changes the parent. Nothing ends, and on the screen nothing moves.</summary>
    public void MoveTo(Node parent, int at = -1)
    {
        EndWay();
        Vector2 before = Center;
        float scale = World.M11;
        Displace();
        Parent?.Unlink(this);
        parent.Link(this, at);
        SetActive(parent.active);
        Settle();
        way?.Since = float.NegativeInfinity;            // it isn't new: in a row that glides it doesn't grow
        EndWay();
        Scale *= scale / World.M11;
        Center = before;
    }

    private void Link(Node child, int at)
    {
        var list = children.ToList();
        list.Insert(at < 0 ? list.Count : at, child);
        (children, child.Parent) = ([.. list], this);
        child.way = null;
        child.SetWaits();
        Sort();
    }

    private void Unlink(Node child)
    {
        children = [.. children.Where(c => c != child)];
        child.Parent = null;
        Sort();
    }

    private void Sort()
    {
        byOrder = Array.TrueForAll(children, c => c.Order == 0) ? children : [.. children.OrderBy(c => c.Order)];
        Stale();
    }

    internal void EnterTree(App into)
    {
        Mark(into);
        Enter();
        if (Parent == null) SetActive(true);
    }

    private void Mark(App into)
    {
        app = into;
        foreach (var child in children) child.Mark(into);
    }

    private void Enter()
    {
        if (entered) return;
        entered = true;
        if (Lift != 0) app!.Lift(this, true);
        Log.Guard(OnEnter, this);
        foreach (var child in children) child.Enter();
    }

    private void SetActive(bool isParentActive, bool forGood = false)
    {
        bool now = isParentActive && Active && InTree;
        if (now == active) return;
        active = now;
        if (now)
        {
            Appear();
            Log.Guard(OnShow, this);
        }
        else
        {
            Vanish();
        }
        foreach (var child in children) child.SetActive(now, forGood);
        if (now) return;
        EndWay();
        if (!forGood) LetArrive();
        EndThings(onlyMotion: true);
        Log.Guard(OnHide, this);
    }

    private void SetWaits()
    {
        bool now = Waits || Parent?.waits == true;
        if (now == waits) return;
        waits = now;
        if (shown) Appear();
        else if (active) Vanish();
        foreach (var child in children) child.SetWaits();
    }

    private void Appear()
    {
        isNew = true;
        if (ComesWhole) app!.Awake();
        Redraw();
    }

    internal void UpdateTree(float delta, bool rests)
    {
        rests = Lift == 0 && (rests || Rests);
        bool isDue = isNew || !rests || !IsCalm;    // what is new finds its place, even where all rests
        isNew = false;
        if (isOnWay) Stale();
        try { if (isDue) Update(delta); }
        catch (Exception e) { Log.Error(e, this); }
        foreach (var child in children)
            if (child.shown) child.UpdateTree(delta, rests);
    }

    // ---- looking about

    /// <summary>For lists of children: [title, ..When(canPay, () => new PriceButton())].</summary>
    public static Node[] When(bool yes, Func<Node> make) => yes ? [make()] : none;

    /// <summary>Everything of a type beneath it.</summary>
    public IEnumerable<T> All<T>() where T : Node
    {
        foreach (var child in children)
        {
            if (child is T found) yield return found;
            foreach (var deeper in child.All<T>()) yield return deeper;
        }
    }

    public T? Find<T>(string? name = null) where T : Node =>
        All<T>().FirstOrDefault(n => name == null || n.Name == name);

    /// <summary>Itself and its parents.</summary>
    internal IEnumerable<Node> Up()
    {
        for (var n = this; n != null; n = n.Parent) yield return n;
    }

    /// <summary>The nearest parent of a type.</summary>
    public T? Up<T>() where T : Node
    {
        for (var n = Parent; n != null; n = n.Parent)
            if (n is T found) return found;
        return null;
    }

    public bool IsIn(Node node)
    {
        for (var n = this; n != null; n = n.Parent)
            if (n == node) return true;
        return false;
    }

    public override string ToString() => Name ?? GetType().Name;
}
