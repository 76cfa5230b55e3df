/*
 * Builds one row of the freezer from layers: the slot at the back, then the lolly, the front with
 * portrait and name, and a prize box if there is one. The share of the best score decides whether
 * there is a lolly and how long it is. The lolly rests fully slid out; SlideOutLolly first pulls
 * it back behind the front and then lets it come out, so it is needed only for the animation.
 */
using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// A player's drawer with their name, and the ice lolly that slides out of it: the more points, the longer the lolly.
/// </summary>
public sealed class FreezerDrawer : Node
{
    private const float FrontWidth = 360, MinLollyLength = 96, MaxLollyLength = 260;
    private readonly Lolly? lolly;

    public FreezerDrawer(Standing player, float scoreFraction, int flavour, RankBox? box)
    {
        // Expects a fraction from 0 to 1: .5 gives a length of 96 + 164 * .5 = 178. The score is a
        // child of the lolly, at its right end, so it slides along with it.
        if (scoreFraction > 0)
            lolly = new Lolly(flavour, MinLollyLength + (MaxLollyLength - MinLollyLength) * scoreFraction)
            {
                Anchor = Place.Left, Children = [MakeScoreLabel(player, new(1, .5f), new(18, 0))],
            };
        // The order matters: the front comes after the lolly and hides its left end. Without a
        // lolly the score stands at 390, which is 18 beyond the front's edge at 12 + 360; if the
        // player also has IsFree set, no score is shown.
        Children =
        [
            new FreezerDrawerSlot(),
            new Node
            {
                Size = Length.Fill, Padding = new(FrontWidth - 20, 0, 0, 0),
                Clips = true, Children =
                [
                    .. When(lolly != null, () => lolly!),
                    .. When(scoreFraction <= 0 && !player.IsFree,
                        () => MakeScoreLabel(player, Place.Left, new(FrontWidth + 30, 0))),
                ],
            },
            MakeFront(player),
            .. When(box != null, () => new Node
            {
                Anchor = Place.Right, Offset = new(-22, 0), Children = [box!],
            }),
        ];
    }

    private static Box MakeFront(Standing player) => new()
    {
        Width = FrontWidth, Height = 96, Anchor = Place.Left, Offset = new(12, 0), Radius = 30, Shadow = 8,
        Fill = Palette.Paper, Padding = new(14, 0, 14, 0), Layout = Layout.Row(12),
        Children =
        [
            new Portrait(player, 74),
            new NameLabel(player.Name) { FontSize = 40, Width = Length.Fill, Align = TextAlignment.Left, Weight = 800 },
        ],
    };

    private static BarLabel MakeScoreLabel(Standing player, Vector2 anchor, Vector2 offset) =>
        new(Numbers.Format(player.Score))
        {
            IgnoresLayout = true, Anchor = anchor, Pivot = Place.Left, Offset = offset,
        };

    /// <summary>Lets the lolly slide out of the drawer, if there is one.</summary>
    public Steps SlideOutLolly()
    {
        if (lolly == null) yield break;
        // The 120 on top of the length pulls back the score too, which sticks out beyond the
        // lolly. Ease.OutBack takes t a little past 1, so the lolly shoots out too far and springs
        // back.
        float distance = lolly.Width.Value + 120;
        lolly.Translation = new(-distance, 0);
        yield return PopupBase.ArrivalAround(this);
        yield return lolly.Tween(.6f, t => lolly.Translation = new((t - 1) * distance, 0), Ease.OutBack);
    }

    private sealed class Lolly : ClayPicture
    {
        private static readonly Color[] flavours =
            [new(0xFFFF9DBB), new(0xFFFFD08A), new(0xFF8FDDB5), new(0xFFC3A3F5), new(0xFFFF9A8A), new(0xFF9BD3FF)];
        private readonly int flavour;

        public Lolly(int flavour, float length)
        {
            // The remainder keeps the index within the six colours: 6 becomes 0. The number must
            // not be negative, or Paint would look outside the array.
            this.flavour = flavour % flavours.Length;
            Width = length;
            Height = 84;
            Touchable = false;
        }

        protected override object? PaintKey => flavour;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X;
            // The stick is painted first, so that the body, which begins at 40, covers its end.
            c.Block(-20, 32, 80, 20, 10, new(0xFFF2CF96), 5);
            // The second shape has smaller corners, which makes the end at the stick squarer than
            // the one with the face.
            using var body = Union([RoundRect(40, 6, w - 40, 72, 34), RoundRect(40, 6, 50, 72, 14)]);
            c.Shape(body, flavours[flavour], 14);
            // The stripes stop short of the face, whose first eye is at w - 52. A length of 96
            // gets none, and 260 gets three, at 62, 106 and 150.
            for (float x = 62; x < w - 70; x += 44)
                c.Line(V(x, 26), V(x, 58), 7, flavours[flavour].Darker().Fade(.25f));
            Color ink = new(0xFF5B3A52);
            foreach (float x in (float[])[w - 52, w - 24]) c.Dot(V(x, 36), 5.5f, ink);
            c.Line(Arc(V(w - 45, 46), V(w - 38, 56), V(w - 31, 46)), 4, ink);
        }
    }
}

/// <summary>The frosty inside of a drawer.</summary>
public sealed class FreezerDrawerSlot : Node
{
    public FreezerDrawerSlot()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>
    /// Paint reads nothing but the size, so one key does for all slots.
    /// </summary>
    protected override object? PaintKey => typeof(FreezerDrawerSlot);
    protected override void Paint(Pen pen)
    {
        pen.Box(new Rect(12, 6, ActualSize.X - 12, ActualSize.Y - 6), 34, new(0xFF8DBDEB));
        // Begins 6 lower than the box behind it, which leaves a darker rim along the top, like a
        // shadow.
        pen.Box(new Rect(12, 12, ActualSize.X - 12, ActualSize.Y - 6), 32, new Fill(new(0xFFA3CEF5), new(0xFFC3E2FC)));
    }
}
