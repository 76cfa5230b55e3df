namespace Zimoweave;

/// <summary>
/// Draws the slime as one soft body along its cells, with a face at the head. The body flows when it crawls.
/// </summary>
public sealed class SlimeView : Node
{
    private const float BodyWidth = 62, CrawlTime = .3f;
    private static readonly Color body = new(0xFF7ED957), dark = new(0xFF4FAE3A), light = new(0xFFB9F29A),
        gloss = new(0xD0F4FFE8), eye = new(0xFF234A1E);

    private readonly BoardView view;
    private readonly SlimeObject slime;
    private List<Vector2> from = [], to = [];
    private float moveProgress = 1, wobbleTime;
    private Tween? flowTween;

    /// <summary>Where the parts of the slime are drawn at this moment, head first.</summary>
    internal Vector2[] PartPositions => [.. to.Select((place, i) => Vector2.Lerp(from[i], place, moveProgress))];

    public SlimeView(BoardView view, SlimeObject slime)
    {
        this.view = view;
        this.slime = slime;
        Anchor = Place.TopLeft;
        Touchable = false;
        from = to = GetCellMiddles();
        Children = [new Node { Touchable = false }];             // a node with a child fades as one picture
    }

    private List<Vector2> GetCellMiddles() => [.. slime.slimeTiles.Select(view.MiddleOf)];

    protected override void OnEnter()
    {
        Listen(slime.onSlimeMovement, Crawl);
        Listen(slime.onSlimeDamage, at =>
        {
            view.Burst(at, 12, body, light, dark);
            Flow(GetCellMiddles());
        });
        Listen(slime.Defeated, at =>
        {
            var last = view.Add(new Icon("slime", 90)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = view.MiddleOf(at), Touchable = false, Order = 4,
            });
            BonusElementUi.BonusElementEvent.Raise(last, null, LevelFeatures.Slime);
            last.Start(view.FadeAway(last));
        });
    }

    /// <summary>
    /// Lets the body flow to its new cells. If the slime couldn't go on with its head, it has turned round, and the
    /// tail is in front now.
    /// </summary>
    private void Crawl()
    {
        var next = GetCellMiddles();
        if (next.Count > 1 && next[1] != to[0])
        {
            from = [.. Enumerable.Reverse(from)];
            to = [.. Enumerable.Reverse(to)];
        }
        Flow(next);
    }

    /// <summary>
    /// Moves the body from where it is drawn now, because a quick player may make a move before the slime has arrived.
    /// </summary>
    private void Flow(List<Vector2> next)
    {
        var seen = PartPositions;
        flowTween?.End();
        from = [.. next.Select((_, i) => seen[Math.Min(i, seen.Length - 1)])];
        to = next;
        moveProgress = 0;
        flowTween = Tween(CrawlTime, t => { moveProgress = t; Redraw(); }, Ease.InOut);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (to.Count == 0) return;
        Opacity = view.OpacityOf(slime.slimeTiles);
        float before = wobbleTime;
        wobbleTime += delta;
        // 15 frames a second are enough for breathing
        if (moveProgress < 1 || (int)(before * 15) != (int)(wobbleTime * 15)) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (to.Count == 0) return;
        var places = PartPositions;
        float breath = 2 * MathF.Sin(wobbleTime * 3);
        // its tail leaves a drop behind
        if (moveProgress < 1) pen.Circle(from[^1], BodyWidth * .36f * MathF.Sqrt(1 - moveProgress), body);
        DrawBody(pen, places, breath, dark, new(0, 5));
        DrawBody(pen, places, breath - 5, body, default);
        foreach (var (i, at) in places.Index().Skip(1))
        {
            float rise = 3 * MathF.Sin(wobbleTime * 2 + i * 2);
            pen.Circle(at + new Vector2(9, 8 + rise), 9, dark.WithAlpha(110));
            pen.Circle(at + new Vector2(7, 6 + rise), 6, light);
            pen.Circle(at + new Vector2(-13, 13 - rise), 5, light);
            pen.Line(at + new Vector2(-16, -17), at + new Vector2(-5, -21), 8, gloss);
        }
        pen.Line(places[0] + new Vector2(-18, -24), places[0] + new Vector2(-6, -29), 8, gloss);
        DrawFace(pen, places);
    }

    /// <summary>Draws a lump on each cell, the largest at the head, and thinner slime between them.</summary>
    private static void DrawBody(Pen pen, Vector2[] places, float more, Color colour, Vector2 aside)
    {
        for (int i = 1; i < places.Length; i++)
            pen.Line(places[i - 1] + aside, places[i] + aside, BodyWidth * .74f + more, colour);
        foreach (var (i, at) in places.Index())
        {
            float size = 1.06f;
            if (i == 0) size = 1.2f;
            else if (i > 1 && i == places.Length - 1) size = .9f;
            float breath = i % 2 == 0 ? more : -more;
            pen.Circle(at + aside, (BodyWidth * size + breath) / 2, colour);
        }
    }

    private void DrawFace(Pen pen, Vector2[] places)
    {
        var look = places.Length > 1 && places[0] != places[1]
            ? Vector2.Normalize(places[0] - places[1]) * 5
            : new Vector2(0, 3);
        Eyes.Draw(pen, places[0] + new Vector2(0, -5) + look, 14, 12, look * .6f, shut: wobbleTime % 3.7f < .12f);
        pen.Line(places[0] + look + new Vector2(-6, 13), places[0] + look + new Vector2(6, 13), 4, eye);
    }
}
