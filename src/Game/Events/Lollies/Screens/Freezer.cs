using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A freezer in the snow. Each of the group has a drawer in it, with a lolly as long as their score.</summary>
public sealed class Freezer : Node
{
    /// <summary>More drawers than this don't fit.</summary>
    public const int Drawers = 6;
    private const float Snow = 230, Tall = 112;

    public static float HeightFor(int players) => Snow + players * Tall + 16;
    public IReadOnlyList<FreezerDrawer> Lanes { get; }

    /// <param name="players">With the box of their rank, if that is paid.</param>
    public Freezer(IReadOnlyList<(Standing Who, RankBox? Box)> players)
    {
        (Width, Height) = (PictureWindow.Wide, HeightFor(players.Count));
        int best = players.Max(player => player.Who.Score);
        Lanes = [.. players.Select((player, i) => new FreezerDrawer(player.Who,
            best == 0 ? 0 : (float)player.Who.Score / best, flavour: i, player.Box)
        {
            Anchor = Place.TopLeft, Offset = new(0, Snow + i * Tall), Height = Tall, Width = PictureWindow.Wide,
        })];
        Children = [new Winter(), .. Lanes, new Waddler { Anchor = Place.TopLeft, Offset = new(0, Snow - 100) }];
    }

    /// <summary>It guards the ice: to and fro.</summary>
    private sealed class Waddler : Icon
    {
        private const float Way = 430;
        private float time = App.Current.Random.NextSingle() * 8;

        public Waddler() : base("penguin", 104) => Touchable = false;

        protected override void Update(float delta)
        {
            time += delta * .12f;
            Shift = new(60 + Way * (.5f - .5f * MathF.Cos(time * MathF.Tau)), 0);
            Turn = .07f * MathF.Sin(time * 60);
        }
    }
}

/// <summary>Snow and a low sun: the ice should better stay inside.</summary>
public sealed class Winter : Node
{
    public Winter() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override object? PaintKey => typeof(Winter);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        float snow = MathF.Min(210, h * .36f);
        pen.Box(new Rect(0, 0, w, h), 0, new Fill(new(0xFF5F9FF0), new(0xFFBFE0FF), new(0xFFE9F6FF)));
        var clay = new Clay(pen, Light.Noon);
        clay.Blur(Disc(V(w - 120, snow * .45f), 66), 28, new Color(0xB0FFF3B0));
        clay.Form(Disc(V(w - 120, snow * .45f), 44), Palette.Sun, 10);
        clay.Form(Curve(V(-40, h), V(-40, snow - 40), V(w * .2f, snow - 84), V(w * .44f, snow - 36),
            V(w * .7f, snow - 66), V(w + 40, snow - 20), V(w + 40, h)), new(0xFFD3E9FF), 14, fall: .15f);
        foreach (var (x, up, size) in (ReadOnlySpan<(float, float, float)>)
            [(.08f, 44, 120), (.17f, 34, 84), (.60f, 28, 130), (.71f, 22, 92), (.94f, 14, 84)])
            clay.Icon("evergreen-tree", w * x, snow - up + 20, size, shadow: 0);
        clay.Form(Curve(V(-40, h + 40), V(-40, snow - 12), V(w * .3f, snow - 24), V(w * .7f, snow - 8),
            V(w + 40, snow - 26), V(w + 40, h + 40)), new(0xFFDCEBFF), 16, fall: .15f);
        for (int i = 0; i < 26; i++) clay.Dot(V(i * 137 % w, i * 53 % snow), 3 + i % 3, Palette.Paper.Fade(.8f));
    }
}
