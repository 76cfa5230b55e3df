using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The race seen from the stands: a lane for everybody, the nearer the wider, the prizes behind the line, and a snail
/// in the grass. The snail is the clock: when it arrives, the race is over.
/// </summary>
public sealed class RaceTrack : Node
{
    public static readonly Color Tartan = new(0xFFC95C40);
    public const float Tall = 1200, StartX = 240, FinishX = 712;
    private const float Meadow = 250, Verge = 104;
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
            return new RaceLane(racer, i + 1, best, left, (top + bottom) / 2, (bottom - top) * racers.Count,
                ColourOf(racer.me, racer.name, racers.Select(one => one.name)))
            {
                Anchor = Place.TopLeft, Offset = new(0, Meadow + ground * top), Width = PictureWindow.Wide,
                Height = ground * (bottom - top),
            };
        })];
        snailAt = StartX + (FinishX + 66 - StartX) * (1 - left);
        Children = [new Ground(racers.Count), .. Lanes, snail, .. Prizes(prize)];
    }

    /// <summary>What a racer wears, from the start to the podium: each another colour, and the player blue.</summary>
    public static Color ColourOf(bool isMe, string name, IEnumerable<string> all) =>
        isMe ? Portrait.Mine : Portrait.ColourOf(all.Order().ToList().IndexOf(name));

    /// <summary>Where a lane begins: 0 is the far side of the track, 1 the near one.</summary>
    private static float EdgeOf(int lane, int of)
    {
        float part = (float)lane / of;
        return part * (1 - Wider / 2 * (1 - part));
    }

    /// <summary>Lines along the way of the race draw together in the distance.</summary>
    public static float Seen(float x, float depth) =>
        PictureWindow.Wide / 2 + (x - PictureWindow.Wide / 2) * (1 - Shorter * (1 - depth));

    /// <summary>On steps behind the line.</summary>
    private static IEnumerable<Node> Prizes(Func<int, List<Reward>?> prize) => new[] { 3, 2, 1 }
        .Where(rank => prize(rank) is { Count: > 0 })
        .Select(rank => new RankBox((BoxesRank)rank, () => prize(rank), 116 + 10 * (3 - rank))
        {
            Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = Step(rank) + V(0, 12),
        });

    /// <summary>Where the step of a place has its upper edge.</summary>
    private static Vector2 Step(int rank) => V(702 - 132 * (rank - 1), Meadow - 62 + 17 * (rank - 1));

    protected override bool IsCalm => true;
    /// <summary>It stretches, and pulls itself together.</summary>
    protected override void Update(float delta)
    {
        float crawl = MathF.Sin(App.Current.Time * 1.6f);
        (snail.Offset, snail.Shift) = (new(snailAt, -16), new(5 * crawl, 0));
    }

    private sealed class Ground : ClayPicture
    {
        private static readonly Color grass = new(0xFF8FD16F), other = new(0xFFD66A4C);
        private readonly int lanes;

        public Ground(int lanes) => (this.lanes, Touchable) = (lanes, false);

        protected override object? PaintKey => lanes;
        protected override void Paint(Clay c)
        {
            float w = Extent.X, h = Extent.Y, ground = h - Meadow - Verge;
            Horizon(c, w);
            for (int i = 0; i < lanes; i++)
            {
                float top = Meadow + ground * EdgeOf(i, lanes), bottom = Meadow + ground * EdgeOf(i + 1, lanes);
                var lane = i % 2 == 0 ? other : Tartan;
                c.Fall(Slab(0, top, w, bottom - top), lane.Mix(lane.Deep(), .12f), lane, lane.Mix(lane.Bright(), .25f));
                c.Flat(Slab(0, top - 2, w, 4 + i * .6f), new(0xD0FFFFFF));
            }
            c.Fall(Slab(0, h - Verge, w, Verge), grass.Bright(), grass);
            c.Flat(Slab(0, h - Verge - 3, w, 8), Palette.Paper);
            for (float x = 10; x < w; x += 96) c.Bush(x, h + 22, 60, new(0xFF5DB35C));
            Band(StartX + 62, StartX + 71, 0, 1, new(0xB0FFFFFF));
            const int side = 20, rows = 30;
            Band(FinishX + 50, FinishX + 50 + 3 * side, 0, 1, Palette.Paper);
            for (int i = 0; i < rows * 3; i += 2)
            {
                float left = FinishX + 50 + i % 3 * side;
                Band(left, left + side, EdgeOf(i / 3, rows), EdgeOf(i / 3 + 1, rows), Palette.Ink);
            }

            void Band(float left, float right, float from, float to, Color colour) =>
                c.Flat(Zigzag(V(Seen(left, from), Meadow + ground * from), V(Seen(right, from), Meadow + ground * from),
                    V(Seen(right, to), Meadow + ground * to), V(Seen(left, to), Meadow + ground * to)), colour);
        }

        /// <summary>Hills in the morning, flowers that look over the hedge, and steps for the first three.</summary>
        private static void Horizon(Clay c, float w)
        {
            c.Fall(Slab(0, 0, w, Meadow), new(0xFF7CCBF5), new(0xFFC9EEFB), new(0xFFFFF4D8));
            c.Form(Blob(V(-60, 150), V(150, 92), V(420, 140), V(620, 96), V(900, 130), V(900, 300), V(-60, 300)),
                new(0xFFA9DD8A), 14, .5f, .2f);
            foreach (var (x, size) in new[] { (40, 118), (452, 96), (800, 128) })
                c.RoundTree(x, 168, size, new(0xFF63BE6B));
            c.Form(Slab(-40, 158, w + 80, 200, 0), grass, 10, .5f, .2f);
            c.Bunting(V(-10, 22), V(w * .46f, 16), 26, 34, Palette.Coral, Palette.Sun, Palette.Sea, Palette.Leaf);
            c.Bunting(V(w * .46f, 16), V(w + 10, 22), 26, 34, Palette.Grape, Palette.Sun, Palette.Coral, Palette.Sea);
            string[] flowers = ["sunflower", "tulip", "blossom", "hibiscus", "sunflower", "tulip"];
            foreach (var (i, flower) in flowers.Index()) c.Icon(flower, 44 + i * 60, 206 + i % 2 * 8, 92, shadow: 0);
            c.Form(Slab(-30, 190, 400, 62, 30), new(0xFF4FA85E), 12);
            foreach (int rank in new[] { 3, 2, 1 })
            {
                var top = Step(rank);
                c.Form(Slab(top.X - 64, top.Y, 128, 120, 16), Palette.Cream, 10, .9f, .3f);
            }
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
