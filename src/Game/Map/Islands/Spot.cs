using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>How a mission's place looks: a pale mosaic, half real, or alive.</summary>
public enum SpotLook { Closed, Open, Solved }

/// <summary>
/// A mission's place on the map. There is one drawing of it, the living one; the others are made from it:
/// closed, it is a pale mosaic of cells; open, it becomes real from the ground upwards, cell by cell; solved, it lives.
/// </summary>
public sealed class Spot : Node
{
    /// <summary>A place that is open keeps its top pale until it is solved: those cells fall in last.</summary>
    private const float Most = .7f;

    private readonly Part[] parts;
    private readonly float half, tall;
    private Mosaic? mosaic;
    private Node? alive;

    /// <summary>Who moves in when the place is solved: smoke, bees, a crab.</summary>
    public Node[] Life { get; init; } = [];
    /// <summary>The middle of what the map hangs on the place: a lock, a count, a star.</summary>
    public Vector2 SignAt { get; init; } = V(0, 46);
    /// <summary>Where a bubble or a hand would point.</summary>
    public Vector2 Top => V(0, -tall);
    /// <summary>What it fills, round its own foot.</summary>
    public Rect Frame => new(Offset.X - half * 1.15f, Offset.Y - tall * 1.08f, Offset.X + half * 1.15f, Offset.Y + 40);
    /// <summary>Where it is seen on the screen.</summary>
    public Rect Seen
    {
        get
        {
            Vector2 a = ToScreen(V(-half, -tall)), b = ToScreen(V(half, 0));
            return new(a.X, a.Y, b.X, b.Y);
        }
    }
    /// <summary>What the sign needs.</summary>
    internal Rect Sign => Rect.Create(Offset.X + SignAt.X - 84, Offset.Y + SignAt.Y - 34, 168, 68);
    /// <summary>Draws it once, alive but still, as a piece of a larger picture.</summary>
    public void DrawInto(SKCanvas canvas)
    {
        foreach (var part in parts) part.DrawAtRest(canvas);
    }

    public Action? OnTap { get; set; }
    /// <summary>
    /// Called again and again while cells fall into their places, with a count: for a scale of sounds.
    /// </summary>
    public Action<int>? OnCell { get; set; }
    public SpotLook Look { get; private set; }

    public Spot(float x, float y, float width, float height, params Part[] parts)
    {
        (this.parts, half, tall) = (parts, width / 2, height);
        // What stands lower is in front.
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Width = 0;
        Height = 0;
        Order = (int)y;
    }

    protected override void OnEnter()
    {
        if (mosaic == null && alive == null) Show(SpotLook.Closed);
    }

    /// <param name="done">Of an open place: how much of its mission is done, from 0 to 1.</param>
    public void Show(SpotLook look, float done = 0)
    {
        Look = look;
        if (look == SpotLook.Solved)
        {
            Live();
            return;
        }
        alive?.Active = false;
        mosaic ??= Add(new Mosaic(parts, half, tall), 0);
        mosaic.Show(look == SpotLook.Open, look == SpotLook.Open ? done * Most : 0);
    }

    internal Task PaintAhead(float scale) => mosaic?.PaintAhead(scale) ?? Task.CompletedTask;

    /// <summary>Light runs over the mosaic, and it is open.</summary>
    public Routine Open(float done = 0) => Start(Opening(done));
    /// <summary>So many more cells fall into their places.</summary>
    public Routine Grow(float done) => Start(Growing(done * Most));
    /// <summary>The last cells fall in, and the place begins to live.</summary>
    public Routine Solve() => Start(Solving());
    /// <summary>Answers a tap.</summary>
    public void Nod() => Tween(.45f, t => Scale = 1 + .05f * t, Ease.Punch(2));

    private Steps Opening(float done)
    {
        Show(SpotLook.Closed);
        try { yield return mosaic!.Shine(.9f); }
        finally { Show(SpotLook.Open, done); }
    }

    private Steps Growing(float done)
    {
        if (mosaic != null && Look == SpotLook.Open) yield return mosaic.Grow(done, OnCell);
    }

    private Steps Solving()
    {
        if (Look == SpotLook.Closed) Show(SpotLook.Open, 1);
        Alive().Opacity = 0;                            // it is painted while the cells fall
        try
        {
            yield return null;
            if (mosaic != null)
            {
                yield return mosaic.Grow(1, OnCell);
                yield return mosaic.Shine(.35f);
            }
        }
        finally { Show(SpotLook.Solved); }
        var cells = Add(new Particles { Anchor = Place.TopLeft, Gravity = 900 });
        cells.Burst(V(0, -tall * .6f), 46, 620, 26, 1.3f, Stuff.Cell, Stuff.Next, Stuff.White, Stuff.Lamp);
        yield return Tween(.6f, t => alive!.Scale = 1 + .09f * t, Ease.Punch(3));
        yield return Wait.Seconds(1);
        cells.Remove();
    }

    private void Live()
    {
        mosaic?.Remove();
        mosaic = null;
        Alive().Opacity = 1;
    }

    private Node Alive()
    {
        alive ??= Add(new Node { Anchor = Place.TopLeft, ComesWhole = true, Children = [.. parts, .. Life] }, 0);
        alive.Active = true;
        return alive;
    }

    /// <summary>Would someone at this point of the island be out of sight behind the place?</summary>
    internal bool Hides(Vector2 at) => at.Y < Offset.Y && mosaic?.Has(at - Offset) == true;

    protected override bool Covers(Vector2 p) =>
        MathF.Abs(p.X) < half && p.Y > -tall && p.Y < 30 || Sign.Contains(p.X + Offset.X, p.Y + Offset.Y);

    protected override bool OnTouch(Touch touch)
    {
        if (OnTap == null) return false;
        if (touch.IsTap)
        {
            Nod();
            OnTap();
        }
        return true;
    }

    protected override bool AnswersClicks => OnTap != null;
}
