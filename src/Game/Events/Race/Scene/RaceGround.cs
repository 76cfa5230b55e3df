/*
 * Paints the backdrop of the race from back to front: sky, hills, meadow, hedge, podium steps,
 * lanes, verge, and finally the start and finish lines. Later layers cover parts of earlier ones,
 * so the order in Paint matters. OnArranged takes the visible width from the surrounding
 * PictureWindow and stores it as the course, which repaints the picture when it changes.
 * RaceTrack.EdgeOf and RaceCourse also place the racers and prizes, which keeps them aligned with
 * the painted lanes and steps.
 */
namespace Zimoweave;

/// <summary>Paints the track with its lanes and lines, and the countryside behind it.</summary>
public sealed class RaceGround : ClayPicture
{
    private const float MeadowHeight = RaceTrack.MeadowHeight, VergeHeight = RaceTrack.VergeHeight;
    /// <summary>The width after which the picture of the countryside repeats.</summary>
    private const float RepeatWidth = PictureWindow.StandardWidth;
    private static readonly Color grass = new(0xFF8FD16F), lightLane = new(0xFFF6D19A);
    private readonly int laneCount;

    public RaceGround(int laneCount)
    {
        this.laneCount = laneCount;
        Touchable = false;
    }

    /// <summary>
    /// Starts with the repeat width, so a usable course exists before the first arrangement.
    /// </summary>
    private RaceCourse Course { get; set { if (Change(ref field, value)) Repaint(); } } = new(RepeatWidth);

    protected override void OnArranged() => Course = new(Up<PictureWindow>()!.VisibleWidth);

    protected override object? PaintKey => (laneCount, Course);
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        float trackHeight = h - MeadowHeight - VergeHeight, courseLeft = (w - Course.Width) / 2;
        c.Gradient(RoundRect(0, 0, w, MeadowHeight), new(0xFF7CCBF5), new(0xFFC9EEFB), new(0xFFFFF4D8));
        DrawRepeatedly(() => DrawHills(c));
        c.Shape(RoundRect(-40, 158, w + 80, 200, 0), grass, 10, .5f, .2f);
        DrawRepeatedly(() => DrawHedge(c));
        DrawAt(courseLeft, () => DrawPodiumSteps(c));
        for (int i = 0; i < laneCount; i++)
        {
            // With three lanes, the edges lie at 0, .287, .62 and 1 of the track's height, so
            // nearer lanes are taller.
            float top = MeadowHeight + trackHeight * RaceTrack.EdgeOf(i, laneCount);
            float bottom = MeadowHeight + trackHeight * RaceTrack.EdgeOf(i + 1, laneCount);
            var lane = i % 2 == 0 ? lightLane : RaceTrack.Sand;
            c.Gradient(RoundRect(0, top, w, bottom - top), lane.Mix(lane.Darker(), .12f), lane,
                lane.Mix(lane.Lighter(), .25f));
            c.Flat(RoundRect(0, top - 2, w, 4 + i * .6f), new(0xD0FFFFFF));
        }
        c.Gradient(RoundRect(0, h - VergeHeight, w, VergeHeight), grass.Lighter(), grass);
        c.Flat(RoundRect(0, h - VergeHeight - 3, w, 8), Palette.Paper);
        for (float x = 10; x < w; x += 96) c.Bush(x, h + 22, 60, new(0xFF5DB35C));
        DrawAt(courseLeft, () => DrawLines(c, trackHeight));

        // Repeats a picture over the whole width. One of the pictures ends where the course ends.
        void DrawRepeatedly(Action draw)
        {
            // Finds the first copy at or left of the picture's edge. If the course ends at 1.2
            // repeat widths, copies start at -.8 and .2, and the second one ends at 1.2.
            float firstX = (courseLeft + Course.Width) % RepeatWidth;
            if (firstX > 0) firstX -= RepeatWidth;
            for (float x = firstX; x < w; x += RepeatWidth) DrawAt(x, draw);
        }

        void DrawAt(float x, Action draw)
        {
            c.Canvas.Save();
            c.Canvas.Translate(x, 0);
            draw();
            c.Canvas.Restore();
        }
    }

    /// <summary>Draws the start line and the chequered finish line.</summary>
    private void DrawLines(ClayPen c, float trackHeight)
    {
        const int SquareSize = 20, Rows = 30;
        float startX = Course.StartX + 62, finishX = Course.FinishX + 50;
        DrawBand(startX, startX + 9, 0, 1, new(0xB0FFFFFF));
        DrawBand(finishX, finishX + 3 * SquareSize, 0, 1, Palette.Paper);
        // Counts squares row by row, three to a row, and darkens every second one. As three is
        // odd, the pattern shifts by itself: columns 0 and 2 in the first row, column 1 in the
        // next.
        for (int i = 0; i < Rows * 3; i += 2)
        {
            float left = finishX + i % 3 * SquareSize;
            DrawBand(left, left + SquareSize, RaceTrack.EdgeOf(i / 3, Rows), RaceTrack.EdgeOf(i / 3 + 1, Rows),
                Palette.Ink);
        }

        void DrawBand(float left, float right, float from, float to, Color colour) =>
            c.Flat(Polyline(Point(left, from), Point(right, from), Point(right, to), Point(left, to)), colour);
        // At depth 0 a point keeps 83 % of its distance from the middle, at depth 1 all of it, so
        // both lines slant.
        Vector2 Point(float x, float depth) => V(Course.ToScreenX(x, depth), MeadowHeight + trackHeight * depth);
    }

    private static void DrawHills(ClayPen c)
    {
        c.Shape(Blob(V(-60, 150), V(150, 92), V(420, 140), V(620, 96), V(900, 130), V(900, 300), V(-60, 300)),
            new(0xFFA9DD8A), 14, .5f, .2f);
        foreach (var (x, size) in new[] { (40, 118), (452, 96), (800, 128) })
            c.RoundTree(x, 168, size, new(0xFF63BE6B));
    }

    /// <summary>Draws a hedge with flowers behind it, and strings of flags above.</summary>
    private static void DrawHedge(ClayPen c)
    {
        const float HalfWidth = RepeatWidth * .46f;
        // Both outer ends hang at height 22, so the strings of neighbouring copies meet.
        c.Bunting(V(0, 22), V(HalfWidth, 16), 26, 34, Palette.Coral, Palette.Sun, Palette.Sea, Palette.Leaf);
        c.Bunting(V(HalfWidth, 16), V(RepeatWidth, 22), 26, 34, Palette.Grape, Palette.Sun, Palette.Coral, Palette.Sea);
        string[] flowers = ["sunflower", "tulip", "blossom", "hibiscus", "sunflower", "tulip"];
        foreach (var (i, flower) in flowers.Index()) c.Icon(flower, 44 + i * 60, 206 + i % 2 * 8, 92, shadow: 0);
        c.Shape(RoundRect(-30, 190, 400, 62, 30), new(0xFF4FA85E), 12);
    }

    private void DrawPodiumSteps(ClayPen c)
    {
        foreach (int rank in new[] { 3, 2, 1 })
        {
            var top = Course.GetStepPosition(rank);
            // The step's position is the middle of its upper edge, hence the 64 to the left. Its
            // lower end reaches below the meadow, where the lanes painted afterwards cover it.
            c.Shape(RoundRect(top.X - 64, top.Y, 128, 120, 16), Palette.Cream, 10, .9f, .3f);
        }
    }
}
