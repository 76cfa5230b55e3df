using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Where a node lies: its place is a matter of layout, its motion disturbs no row.</summary>
public partial class Node
{
    // ---- place: what layout decides
    public bool Active
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Stale();
            SetActive(Parent?.active ?? false);
            way = null;
        }
    } = true;

    public Length Width { get; set => Place(ref field, value); }
    public Length Height { get; set => Place(ref field, value); }
    public float Size { init => Width = Height = value; }
    /// <summary>
    /// The points of the parent and of itself that are laid on each other; (0.5, 0.5) is the middle.
    /// </summary>
    public Vector2 Anchor { get; set => Place(ref field, value); } = Engine.Place.Center;
    public Vector2? Pivot { get; set => Place(ref field, value); }
    public Vector2 Offset { get; set => Place(ref field, value); }
    public Insets Padding { get; set => Place(ref field, value); }
    public Layout Layout { get; set => Place(ref field, value); } = Layout.Free;
    /// <summary>Not part of its parent's row or column: it lies at its anchor, as a ribbon or a badge does.</summary>
    public bool Loose { get; set => Place(ref field, value); }
    /// <summary>Children keep the places they have.</summary>
    public bool Frozen { get; set => Place(ref field, value); }

    internal bool InLine => IsLaidOut && !Loose;
    /// <summary>While a node goes, somebody may ask where another one lies.</summary>
    private bool IsLaidOut => Active && !Ended;

    private void Place<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Stale();
    }

    // ---- motion: never disturbs layout
    public Vector2 Shift { get; set => Move(ref field, value); }
    public float Scale { get; set => Move(ref field, value); } = 1;
    public float Turn { get; set => Move(ref field, value); }
    public float Opacity { get; set => Move(ref field, value); } = 1;
    /// <summary>The point around which it scales and turns.</summary>
    public Vector2 Origin { get; set => Move(ref field, value); } = Engine.Place.Center;

    private void Move<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Wake();
    }

    // ---- layout
    private bool measured, arranged, arrangedOnce;
    private Vector2 room, wanted, place, size;

    internal Vector2 Wanted => wanted;

    public Vector2 Extent
    {
        get
        {
            Settle();
            return size;
        }
    }

    /// <summary>Twice, since what has a new size may change its children for it.</summary>
    private void Settle()
    {
        for (int i = 0; i < 2 && app is { LayoutStale: true } && !App.IsBeside; i++) app.Layout();
    }

    protected internal void Stale()
    {
        for (var n = this; n != null; n = n.Parent) n.measured = n.arranged = false;
        if (app != null) app.LayoutStale = app.Changed = true;
    }

    /// <summary>Everything in it finds its place anew, on other whole pixels.</summary>
    internal void StaleAll()
    {
        (measured, arranged, isNew) = (false, false, true);
        foreach (var child in children) child.StaleAll();
    }

    internal Vector2 Measure(Vector2 into)
    {
        if ((measured && into == room) || (Frozen && arrangedOnce)) return wanted;
        (measured, room) = (true, into);
        float w = Width.Of(into.X), h = Height.Of(into.Y);
        if (float.IsNaN(w) || float.IsNaN(h))
        {
            var inside = new Vector2(float.IsNaN(w) ? into.X : w, float.IsNaN(h) ? into.Y : h) - Padding.Sum;
            var content = Content(inside) + Padding.Sum;
            if (float.IsNaN(w)) w = content.X;
            if (float.IsNaN(h)) h = content.Y;
        }
        return wanted = new Vector2(w, h);
    }

    /// <summary>The size that the content wants in this room.</summary>
    protected virtual Vector2 Content(Vector2 into) => Layout.Measure(this, into);

    internal void Arrange(Vector2 at, Vector2 extent, Vector2? budsAt = null)
    {
        if (Glides || budsAt != null) Glide(ref at, ref extent, budsAt);
        else if (isOnWay) (isOnWay, grown) = (false, 1);
        float grain = app!.Grain;                 // everything lies on whole pixels, save what a camera shows
        if (grain > 0) (at, extent) = (Whole(at, grain), Whole(at + extent, grain) - Whole(at, grain));
        if (at != place || extent != size) Redraw();
        place = at;
        if (arranged && extent == size) return;
        if (extent != size) Outgrow();
        (arranged, arrangedOnce, size) = (true, true, extent);
        if (this is Camera) app.Grain = 0;
        if (!Frozen) ArrangeChildren(extent);
        app.Grain = grain;
        if (IsBuilt) OnArranged();
    }

    private void ArrangeChildren(Vector2 extent)
    {
        Layout.Arrange(this, Padding.Inside(isOnWay ? way!.Size : extent));
        foreach (var child in children)
            if (child is { Loose: true, IsLaidOut: true })
                Layout.Put(child, new Rect(0, 0, extent.X, extent.Y), child.Measure(extent));
    }

    private static Vector2 Whole(Vector2 v, float grain) =>
        new(MathF.Round(v.X * grain) / grain, MathF.Round(v.Y * grain) / grain);

    /// <summary>It has a new size.</summary>
    protected virtual void OnArranged() { }
    /// <summary>False while its parts are still being made: who needs a place then lays out everything.</summary>
    protected virtual bool IsBuilt => true;

    // ---- from place to place
    private Matrix3x2 Local
    {
        get
        {
            float scale = Scale * grown;
            if (scale == 1 && Turn == 0) return Matrix3x2.CreateTranslation(place + Shift);
            var o = size * Origin;
            return Matrix3x2.CreateTranslation(-o) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(Turn)
                * Matrix3x2.CreateTranslation(o + place + Shift);
        }
    }

    /// <summary>What moves all children: a camera's look, a scroller's position.</summary>
    protected virtual Matrix3x2 Inside => Matrix3x2.Identity;

    internal Matrix3x2 World
    {
        get
        {
            Settle();
            return Parent == null ? Local : Local * Parent.Inner;
        }
    }

    internal Matrix3x2 Inner => Inside * World;

    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, World);
    public Vector2 ToLocal(Vector2 screen) => Back(screen, World);
    public Rect LocalArea(Rect screen)
    {
        Vector2 a = ToLocal(new(screen.Left, screen.Top)), b = ToLocal(new(screen.Right, screen.Bottom));
        return new Rect(a.X, a.Y, b.X, b.Y);
    }

    private Vector2 ToInner(Vector2 screen) => Back(screen, Inner);

    private static Vector2 Back(Vector2 screen, Matrix3x2 matrix)
    {
        Matrix3x2.Invert(matrix, out var back);
        return Vector2.Transform(screen, back);
    }

    /// <summary>
    /// Its middle on the screen. Setting it shifts the node there, whatever its parent shows it through.
    /// </summary>
    public Vector2 Center
    {
        get => ToScreen(Extent / 2);
        set => Shift += Parent == null ? value - Center : Parent.ToInner(value) - Parent.ToInner(Center);
    }

    /// <summary>Its corners on the screen, while it isn't turned.</summary>
    public Rect Bounds
    {
        get
        {
            Vector2 a = ToScreen(default), b = ToScreen(Extent);
            return new Rect(a.X, a.Y, b.X, b.Y);
        }
    }

    // ---- order and touch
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

    /// <summary>Not 0: drawn and touched above the whole tree, the highest last.</summary>
    public int Lift
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            app?.Lift(this, value != 0);
            Displace();
        }
    }

    public bool Clips;
    /// <summary>Touches don't fall through it.</summary>
    public bool Solid;
    public bool Touchable = true;
    /// <summary>So are its parents.</summary>
    public bool CanBeTouched => Up().All(static one => one.Touchable);

    /// <summary>A scroller beneath leaves it the finger, whichever way that goes.</summary>
    protected internal virtual bool KeepsTouch => false;
    /// <summary>Clicks that go on from something else never reach it, however long it has lain there.</summary>
    protected internal virtual bool WantsOwnClick => false;
    /// <summary>Nor does the one that brings the window to the front.</summary>
    protected internal virtual bool WantsFocus => WantsOwnClick;
    /// <summary>
    /// It lies beneath others, and nobody asks for it when they go: a slower click at the same place doesn't reach it
    /// before one can have seen it.
    /// </summary>
    protected internal virtual bool ComesBack => false;
    /// <summary>It may be tapped right after its like: each click is meant.</summary>
    protected internal virtual bool IsOneOfMany => false;
    /// <summary>
    /// There the mouse shows a hand: a click does something, or tells why not, as "Opens at level 12". What only shakes
    /// its head, is chosen already, or fills the screen, as a veil does, keeps the arrow.
    /// </summary>
    protected internal virtual bool AnswersClicks => false;
    protected virtual bool OnTouch(Touch touch) => false;
    internal bool Tell(Touch touch) => OnTouch(touch);

    protected internal virtual bool Covers(Vector2 p) => p.X >= 0 && p.Y >= 0 && p.X < size.X && p.Y < size.Y;

    internal Node? Hit(Vector2 at, in Matrix3x2 parent, bool lift = false)
    {
        if (!shown || !Touchable || (Lift != 0 && !lift)) return null;
        var world = Local * parent;
        if (!Matrix3x2.Invert(world, out var back)) return null;
        bool on = Covers(Vector2.Transform(at, back));
        if (Clips && !on) return null;
        var inside = Inside * world;
        for (int i = byOrder.Length - 1; i >= 0; i--)
            if (byOrder[i].Hit(at, inside) is { } hit) return hit;
        return on && IsThere ? this : null;
    }

    /// <summary>It is seen, or takes touches. What only holds others together lets them through.</summary>
    private bool IsThere => Solid || HearsTouches || seen.GetOrAdd(GetType(), static type =>
        IsOwn(type, nameof(Draw), typeof(Pen)) || IsOwn(type, nameof(Paint), typeof(Pen)));

    internal bool HearsTouches =>
        hearing.GetOrAdd(GetType(), static type => IsOwn(type, nameof(OnTouch), typeof(Touch)));

    private static readonly ConcurrentDictionary<Type, bool> seen = [], hearing = [];

    /// <summary>
    /// Not the empty one of each node. A delegate would tell that, too, but in machine code the first one that is asked
    /// lists all methods there are: the game would halt at the first touch.
    /// </summary>
    private static bool IsOwn(Type type, string method, Type of) => type.GetMethod(method,
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [of])!.DeclaringType != typeof(Node);
}
