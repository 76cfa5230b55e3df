using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The race seen from the stands: a lane for everybody, the nearer the wider, the prizes behind the line, and a snail in
/// the grass. The snail is the clock: when it arrives, the race is over.
/// </summary>
public sealed class RaceTrack : Node
{
    public const float Tall = 880, StartX = 138, FinishX = 694;
    private const float Meadow = 176, Verge = 110;
    /// <summary>The nearest lane is so much wider than the farthest, and the farthest so much shorter.</summary>
    private const float Wider = .42f, Shorter = .17f;

    private readonly Node snail = new Mirrored("snail", 96) { Anchor = Place.BottomLeft, Pivot = Place.Bottom };
    private readonly float snailAt;

    public IReadOnlyList<RaceLane> Lanes { get; }

    /// <param name="racers">In the order in which they stand.</param>
    /// <param name="left">How much of the race is still to come.</param>
    public RaceTrack(IReadOnlyList<RaceLeaderboardEntry> racers, float left, Func<int, List<Reward>?> prize,
        float height = Tall)
    {
        (Width, Height) = (PictureWindow.Wide, height);
        float ground = height - Meadow - Verge;
        int best = racers.Max(racer => racer.highScore);
        Lanes = [.. racers.Select((racer, i) =>
        {
            float top = EdgeOf(i, racers.Count), bottom = EdgeOf(i + 1, racers.Count);
            return new RaceLane(racer, i + 1, best, left, (top + bottom) / 2, (bottom - top) * racers.Count)
            {
                Anchor = Place.TopLeft, Offset = new(0, Meadow + ground * top), Width = PictureWindow.Wide,
                Height = ground * (bottom - top),
            };
        })];
        snailAt = StartX + (FinishX + 66 - StartX) * (1 - left);
        Children = [new Ground(racers.Count), .. Lanes, snail, .. Prizes(prize)];
    }

    /// <summary>Where a lane begins: 0 is the far side of the track, 1 the near one.</summary>
    private static float EdgeOf(int lane, int of)
    {
        float part = (float)lane / of;
        return part * (1 - Wider / 2 * (1 - part));
    }

    /// <summary>Lines along the way of the race draw together in the distance.</summary>
    public static float Seen(float x, float depth) =>
        PictureWindow.Wide / 2 + (x - PictureWindow.Wide / 2) * (1 - Shorter * (1 - depth));

    private static IEnumerable<Node> Prizes(Func<int, List<Reward>?> prize) => new[] { 3, 2, 1 }
        .Where(rank => prize(rank) is { Count: > 0 })
        .Select(rank => new RankBox((BoxesRank)rank, () => prize(rank), 124 + 12 * (3 - rank))
        {
            Anchor = Place.TopRight, Pivot = Place.BottomRight, Offset = new(-26 - 138 * (rank - 1), Meadow - 14),
        });

    /// <summary>It stretches, and pulls itself together.</summary>
    protected override void Update(float delta)
    {
        float crawl = MathF.Sin(App.Current.Time * 1.6f);
        (snail.Offset, snail.Shift) = (new(snailAt, -16), new(5 * crawl, 0));
    }

    private sealed class Ground : Node
    {
        private static readonly Color grass = new(0xFF8FD16F), tartan = new(0xFFF08C6A), other = new(0xFFEA8060);
        private readonly int lanes;

        public Ground(int lanes) => (this.lanes, Width, Height, Touchable) = (lanes, Length.Fill, Length.Fill, false);

        protected override object? PaintKey => lanes;
        protected override void Paint(Pen pen)
        {
            float w = Extent.X, h = Extent.Y, ground = h - Meadow - Verge;
            pen.Box(new Rect(0, 0, w, h), 0, grass);
            for (float x = -40; x < w; x += 140) pen.Box(new Rect(x, 0, x + 70, h), 0, new Color(0x18FFFFFF));
            Crowd(pen);
            for (int i = 0; i < lanes; i++)
            {
                float top = Meadow + ground * EdgeOf(i, lanes), bottom = Meadow + ground * EdgeOf(i + 1, lanes);
                pen.Box(new Rect(0, top, w, bottom), 0, i % 2 == 0 ? tartan : other);
                pen.Box(new Rect(0, top - 2, w, top + 2 + i * .4f), 0, new Color(0xC0FFFFFF));
            }
            pen.Box(new Rect(0, h - Verge - 3, w, h - Verge + 3), 0, new Color(0xC0FFFFFF));
            Band(StartX + 56, StartX + 64, 0, 1, new(0x90FFFFFF));
            const int side = 20, rows = 30;
            Band(FinishX + 50, FinishX + 50 + 3 * side, 0, 1, Palette.Paper);
            for (int i = 0; i < rows * 3; i += 2)
            {
                float left = FinishX + 50 + i % 3 * side;
                Band(left, left + side, EdgeOf(i / 3, rows), EdgeOf(i / 3 + 1, rows), Palette.Ink);
            }

            void Band(float left, float right, float from, float to, Color colour)
            {
                using var band = Zigzag(V(Seen(left, from), Meadow + ground * from),
                    V(Seen(right, from), Meadow + ground * from), V(Seen(right, to), Meadow + ground * to),
                    V(Seen(left, to), Meadow + ground * to));
                pen.Path(band, colour);
            }
        }

        /// <summary>A hedge, and flowers that look over it.</summary>
        private static void Crowd(Pen pen)
        {
            string[] flowers = ["sunflower", "tulip", "blossom", "hibiscus", "sunflower", "tulip"];
            for (int i = 0; i < flowers.Length; i++)
                pen.Icon(flowers[i], Rect.Create(18 + i * 62, 40 + i % 2 * 14, 84, 84));
            var clay = new Clay(pen, Light.Noon);
            clay.Form(Slab(-30, 112, 440, 62, 30), new(0xFF4FA85E), 12);
        }
    }
}

/// <summary>An icon that looks the other way.</summary>
public sealed class Mirrored : Node
{
    private readonly string icon;
    public Mirrored(string icon, float size) => (this.icon, Width, Height, Touchable) = (icon, size, size, false);

    protected override object? PaintKey => icon;
    protected override void Paint(Pen pen)
    {
        pen.Canvas.Save();
        pen.Canvas.Scale(-1, 1, Extent.X / 2, 0);
        pen.Icon(icon, new Rect(0, 0, Extent.X, Extent.Y));
        pen.Canvas.Restore();
    }
}
