using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// One step of a chain: what it holds, what its button says ("Free", or a price), and what a tap does.
/// </summary>
public sealed record ChainStep(IReadOnlyList<Reward> Gifts, string Says, bool IsFree, Action? Take = null);

/// <summary>A chain of gifts, as a train that winds through the hills: only its first wagon can be unloaded.</summary>
public sealed class ChainCard : OfferCard
{
    public readonly GiftTrain Train;

    /// <param name="steps">All that are still to come.</param>
    /// <param name="over">Said when none is left.</param>
    public ChainCard(string title, IReadOnlyList<ChainStep> steps, string over, Label time)
        : this(title, new GiftTrain(steps, over), time) { }

    private ChainCard(string title, GiftTrain train, Label time)
        : base(Livery.Of(new(0xFF5C74F2)), title, [new Hills(), train], null, time: time,
            breaksOut: new Icon("locomotive", 176)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(-44, 262),
            })
        => Train = train;

    private sealed class Hills : ClayPicture
    {
        protected override void Paint(Clay clay)
        {
            float w = Extent.X, h = Extent.Y;
            clay.Fall(Slab(0, 0, w, h), new(0xFF8CB6FF), new(0xFFCFE4FF), new(0xFFFFEBD6));
            (Color, string)[] rows = [(new(0xFFA5DDB4), "evergreen-tree"), (new(0xFF93D49A), "deciduous-tree"),
                (new(0xFF7FCB8B), "cherry-blossom")];
            foreach (var (i, (green, tree)) in rows.Index())
            {
                float foot = GiftTrain.Foot(i), side = i % 2 == 0 ? 1 : -1;
                Vector2 P(float x, float y) => V(w / 2 + side * x, foot + y);
                clay.Form(Blob(P(-520, -60), P(-240, -96), P(0, -44), P(240, -118), P(520, -70), P(520, 400),
                    P(-520, 400)),
                    green, 16, fall: .25f);
                foreach (var (x, y, size) in ((float, float, float)[])[(-20, -44, 86), (42, -46, 66), (-404, -70, 70)])
                    clay.Icon(tree, P(x, y).X, P(x, y).Y, size, shadow: 26);
            }
            using var way = Build(b =>
            {
                b.MoveTo(-40, GiftTrain.Foot(0));
                b.LineTo(w - 100, GiftTrain.Foot(0));
                b.CubicTo(w + 36, GiftTrain.Foot(0), w + 36, GiftTrain.Foot(1), w - 100, GiftTrain.Foot(1));
                b.LineTo(100, GiftTrain.Foot(1));
                b.CubicTo(-36, GiftTrain.Foot(1), -36, GiftTrain.Foot(2), 100, GiftTrain.Foot(2));
                b.LineTo(w + 40, GiftTrain.Foot(2));
            });
            clay.Line(way, 40, new(0xFFF1DDB8));
            clay.Dashes(way, 34, new(0xFFB98252), 12, 18);
            clay.Line(way, 14, new(0xFF7C86B8));
            clay.Line(way, 5, new(0xFFDDE4FA));
        }
    }
}
