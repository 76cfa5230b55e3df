namespace Zimoweave;

/// <summary>
/// Draws the slime as one soft body along its cells, with a face at the head. The body flows when it crawls.
/// </summary>
public sealed class SlimeView : Node
{
    private const float BodyWidth = 62, CrawlTime = .3f;
    private static readonly Color body = new(0xFF7ED957), dark = new(0xFF4FAE3A), light = new(0xFFB9F29A),
        gloss = new(0xD0F4FFE8), mouth = new(0xFF234A1E);

    private readonly BoardView view;
    private readonly SlimeObject slime;
    private List<Vector2> from, to;
    private float moveProgress = 1, wobbleTime;
    private Tween? flowTween;

    /// <summary>Where the parts of the slime are drawn at this moment, head first.</summary>
    internal Vector2[] PartPositions => [.. to.Select((position, i) => Vector2.Lerp(from[i], position, moveProgress))];

    public SlimeView(BoardView view, SlimeObject slime)
    {
        this.view = view;
        this.slime = slime;
        Anchor = Place.TopLeft;
        Touchable = false;
        to = GetCellMiddles();
        from = to;
        Children = [new Node { Touchable = false }];  // a node with a child fades as one picture
    }

    private List<Vector2> GetCellMiddles() => [.. slime.slimeTiles.Select(view.MiddleOf)];

    protected override void OnEnter()
    {
        Listen(slime.onSlimeMovement, Crawl);
        Listen(slime.onSlimeDamage, cell =>
        {
            view.Burst(cell, 12, body, light, dark);
            Flow(GetCellMiddles());
        });
        Listen(slime.Defeated, cell =>
        {
            var remains = view.Add(new Icon("slime", 90)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = view.MiddleOf(cell),
                Touchable = false, Order = 4,
            });
            BonusElementUi.BonusElementEvent.Raise(remains, null, LevelFeatures.Slime);
            remains.FadeAway(.5f, growth: .3f);
        });
    }

    /// <summary>
    /// Lets the body flow to its new cells. If the slime couldn't go on with its head, it has turned round, and the
    /// tail is in front now.
    /// </summary>
    private void Crawl()
    {
        var newPositions = GetCellMiddles();
        if (newPositions.Count > 1 && newPositions[1] != to[0])
        {
            from = [.. Enumerable.Reverse(from)];
            to = [.. Enumerable.Reverse(to)];
        }
        Flow(newPositions);
    }

    /// <summary>
    /// Moves the body from where it is drawn now, because a quick player may make a move before the slime has arrived.
    /// </summary>
    private void Flow(List<Vector2> newPositions)
    {
        var shownPositions = PartPositions;
        flowTween?.End();
        from = [.. newPositions.Select((_, i) => shownPositions[Math.Min(i, shownPositions.Length - 1)])];
        to = newPositions;
        moveProgress = 0;
        flowTween = Tween(CrawlTime, t => { moveProgress = t; Redraw(); }, Ease.InOut);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (to.Count == 0) return;
        Opacity = view.OpacityOf(slime.slimeTiles);
        float previousTime = wobbleTime;
        wobbleTime += delta;
        // For breathing, 15 frames a second are enough.
        if (moveProgress < 1 || (int)(previousTime * 15) != (int)(wobbleTime * 15)) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (to.Count == 0) return;
        var positions = PartPositions;
        float breath = 2 * MathF.Sin(wobbleTime * 3);
        // While the slime crawls, its tail leaves a shrinking drop behind.
        if (moveProgress < 1) pen.Circle(from[^1], BodyWidth * .36f * MathF.Sqrt(1 - moveProgress), body);
        DrawBody(pen, positions, breath, dark, new(0, 5));
        DrawBody(pen, positions, breath - 5, body, default);
        for (int i = 1; i < positions.Length; i++)
            DrawBubbles(pen, positions[i], rise: 3 * MathF.Sin(wobbleTime * 2 + i * 2));
        pen.Line(positions[0] + new Vector2(-18, -24), positions[0] + new Vector2(-6, -29), 8, gloss);
        DrawFace(pen, positions);
    }

    /// <summary>Draws the bubbles in a part of the body, and the gloss on it.</summary>
    /// <param name="rise">How far the bubbles have moved from their middle positions.</param>
    private static void DrawBubbles(Pen pen, Vector2 position, float rise)
    {
        pen.Circle(position + new Vector2(9, 8 + rise), 9, dark.WithAlpha(110));
        pen.Circle(position + new Vector2(7, 6 + rise), 6, light);
        pen.Circle(position + new Vector2(-13, 13 - rise), 5, light);
        pen.Line(position + new Vector2(-16, -17), position + new Vector2(-5, -21), 8, gloss);
    }

    /// <summary>Draws a lump on each cell, the largest at the head, and thinner slime between them.</summary>
    private static void DrawBody(Pen pen, Vector2[] positions, float extraWidth, Color colour, Vector2 offset)
    {
        for (int i = 1; i < positions.Length; i++)
            pen.Line(positions[i - 1] + offset, positions[i] + offset, BodyWidth * .74f + extraWidth, colour);
        foreach (var (i, position) in positions.Index())
        {
            float size = 1.06f;
            if (i == 0) size = 1.2f;
            else if (i > 1 && i == positions.Length - 1) size = .9f;
            float breath = i % 2 == 0 ? extraWidth : -extraWidth;
            pen.Circle(position + offset, (BodyWidth * size + breath) / 2, colour);
        }
    }

    private void DrawFace(Pen pen, Vector2[] positions)
    {
        var head = positions[0];
        var gaze = new Vector2(0, 3);
        if (positions.Length > 1 && head != positions[1]) gaze = Vector2.Normalize(head - positions[1]) * 5;
        bool blinks = wobbleTime % 3.7f < .12f;
        Eyes.Draw(pen, head + new Vector2(0, -5) + gaze, 14, 12, gaze * .6f, isShut: blinks);
        pen.Line(head + gaze + new Vector2(-6, 13), head + gaze + new Vector2(6, 13), 4, mouth);
    }
}
