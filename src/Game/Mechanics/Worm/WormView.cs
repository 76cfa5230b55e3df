/*
 * Draws a found worm and empties the cells beneath it. Nothing is visible until Revealed is
 * raised; then grownShare rises from 0 to 1, or jumps there for a resumed worm, while ClearCells
 * works along the same cells. Update advances the time behind swaying and blinking, and Draw
 * derives the whole picture from grownShare and time.
 */
namespace Zimoweave;

/// <summary>A worm that was found, drawn over its cells from head to tail.</summary>
public sealed class WormView : Node
{
    private const float BodyWidth = 54;
    private static readonly (Color Body, Color Ring)[] colours =
    [
        (new(0xFFFF9FA8), new(0xFFF27C8D)), (new(0xFFFFC46B), new(0xFFF5A03C)),
        (new(0xFFB79CFF), new(0xFF9274EE)), (new(0xFF7FD9B0), new(0xFF4DBE8C)),
        (new(0xFFFFE17A), new(0xFFF0BF3A)), (new(0xFFE8A883), new(0xFFC97F58)), (new(0xFF8FE3F2), new(0xFF46BFD6)),
    ];

    private readonly BoardView view;
    private readonly WormBoard.WormBody worm;
    private readonly Vector2[] cellMiddles;
    private readonly (Color Body, Color Ring) colour;
    /// <summary>
    /// The share of the way from head to tail that is drawn, where 0 hides the worm, and the
    /// seconds since it was revealed.
    /// </summary>
    private float grownShare, time;
    private bool wiggles;

    public WormView(BoardView view, WormBoard.WormBody worm, int number)
    {
        this.view = view;
        this.worm = worm;
        Anchor = Place.TopLeft;
        Touchable = false;
        // The palette has 7 entries and wraps, so worm 7 looks like worm 0. Head picks by the same
        // rule, which keeps both pictures of a worm alike.
        colour = colours[number % colours.Length];
        cellMiddles = [.. worm.wormCoordinates.Select(view.MiddleOf)];
    }

    protected override void OnEnter()
    {
        Listen(worm.Revealed, isResumed =>
        {
            // Growth takes .06 seconds for each gap between cells, the pace of ClearCells: 5 cells
            // have 4 gaps and take .24 seconds.
            if (isResumed) grownShare = 1;
            else Tween(.06f * (cellMiddles.Length - 1), t => { grownShare = t; Redraw(); }, Ease.Linear);
            Redraw();
            Start(ClearCells(isResumed ? 0 : .06f));
        });
        Listen(GameManager.OnEndGame, _ => wiggles = true);
    }

    /// <summary>
    /// With 0 seconds per cell nothing is yielded, so a resumed worm's cells are emptied in one go.
    /// </summary>
    private Steps ClearCells(float secondsPerCell)
    {
        foreach (var cell in worm.wormCoordinates)
        {
            view.ShowEmpty(cell);
            if (secondsPerCell > 0) yield return Wait.Seconds(secondsPerCell);
        }
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (grownShare <= 0) return;
        // Needed to see whether a tenth of a second has passed: from 1.28 to 1.31 the count goes
        // from 12 to 13 and the worm is redrawn, from 1.31 to 1.34 it isn't.
        float previousTime = time;
        time += delta;
        // While the worm only sways a little, 10 frames a second are enough.
        if (wiggles || (int)(previousTime * 10) != (int)(time * 10)) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (grownShare <= 0) return;
        var positions = cellMiddles.Select((middle, i) => middle + Sway(i)).ToArray();
        // Usually a fraction while the worm grows: 5 cells at a share of .6 give 4 * .6 = 2.4, so
        // two segments are whole and the third is drawn to 40 percent.
        float lastIndex = (positions.Length - 1) * grownShare;
        // The wider ring colour goes first and 4 lower, so that it stays visible as an edge around
        // the body.
        DrawBody(pen, positions, lastIndex, new(0, 4), 8, colour.Ring);
        DrawBody(pen, positions, lastIndex, default, 0, colour.Body);
        for (int i = 1; i <= lastIndex; i++)
        {
            // Turning the direction by a quarter gives a stripe across the segment. It reaches
            // 16.2 to each side, which fits even the thinner tail.
            var direction = Vector2.Normalize(positions[i] - positions[i - 1]);
            var across = new Vector2(-direction.Y, direction.X) * BodyWidth * .3f;
            var middle = (positions[i] + positions[i - 1]) / 2;
            pen.Line(middle - across, middle + across, 7, colour.Ring);
        }
        // Comes last to cover the start of the body. A worm of one cell has no segments and
        // consists of this face alone.
        DrawFace(pen, positions[0]);
    }

    /// <summary>Draws the body: thick at first, thin at the tail.</summary>
    private static void DrawBody(
        Pen pen, Vector2[] positions, float lastIndex, Vector2 offset, float extraWidth, Color colour)
    {
        // The bound of lastIndex + 1 lets in the segment that is still growing; Lerp then cuts it
        // short.
        for (int i = 1; i < positions.Length && i <= lastIndex + 1; i++)
        {
            var end = Vector2.Lerp(positions[i - 1], positions[i], Math.Min(1, lastIndex - i + 1));
            float thickness = i == positions.Length - 1 ? BodyWidth * .72f : BodyWidth;
            pen.Line(positions[i - 1] + offset, end + offset, thickness + extraWidth, colour);
        }
    }

    private void DrawFace(Pen pen, Vector2 middle)
    {
        pen.Circle(middle + new Vector2(0, 3), BodyWidth / 2 + 8, colour.Ring);
        pen.Circle(middle, BodyWidth / 2 + 5, colour.Body);
        foreach (int side in new[] { -1, 1 }) pen.Circle(middle + new Vector2(side * 20, 9), 6, colour.Ring);
        // The eyes are shut for the first .12 of every 3.3 seconds.
        bool blinks = time % 3.3f < .12f;
        Eyes.Draw(pen, middle + new Vector2(0, -6), 12, 11, new(0, 1), isShut: blinks);
        foreach (int side in new[] { -1, 1 })
            pen.Line(middle + new Vector2(0, 14), middle + new Vector2(side * 7, 10), 4, Palette.Ink);
    }

    /// <summary>
    /// Each cell is 1.3 radians ahead of the one before it, so a wave of about five cells runs
    /// through the body. The end of the game makes it four times as high and fast.
    /// </summary>
    private Vector2 Sway(int i)
    {
        float height = wiggles ? 6 : 1.5f, speed = wiggles ? 12 : 3;
        return new(0, height * MathF.Sin(time * speed + i * 1.3f));
    }

    /// <summary>The worm's head alone, for counters and the flower pot.</summary>
    internal sealed class Head : Node
    {
        private readonly (Color Body, Color Ring) colour;
        public Color Skin => colour.Body;

        public Head(int number, float size)
        {
            colour = colours[number % colours.Length];
            Size = size;
        }

        protected override void Paint(Pen pen)
        {
            // The features scale with the radius, but the rim is fixed: the inner circle is 4
            // smaller and 2 higher, which leaves 2 at the top and 6 at the bottom.
            float radius = ActualSize.X / 2;
            var middle = ActualSize / 2;
            pen.Circle(middle, radius, colour.Ring);
            pen.Circle(middle + new Vector2(0, -2), radius - 4, colour.Body);
            foreach (int side in new[] { -1, 1 })
                pen.Circle(middle + new Vector2(side * radius * .62f, radius * .3f), radius * .17f, colour.Ring);
            Eyes.Draw(pen, middle + new Vector2(0, -radius * .16f), radius * .38f, radius * .34f, new(0, 1));
            var mouth = middle + new Vector2(0, radius * .48f);
            foreach (int side in new[] { -1, 1 })
                pen.Line(mouth, middle + new Vector2(side * radius * .24f, radius * .36f), radius * .12f, Palette.Ink);
        }
    }
}
