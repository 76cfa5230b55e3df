/*
 * Builds the card for returning players from a GiftTable with three layers behind the table: the
 * room, the steam and the teapot. GiftTable takes the first of them as the full background and
 * puts the rest into its middle window, so the room must stay first. The steam comes before the
 * pot and therefore rises behind it. Room and Pot paint with fixed coordinates around x = 420, so
 * their parts fit together only if they are moved together.
 */
namespace Zimoweave;

/// <summary>
/// The card of the offer for players who haven't bought anything for a long time: a room in the evening, and a pot of
/// tea.
/// </summary>
public sealed class ReconversionCard(string title, IReadOnlyList<Reward> rewards, Node payButton, Label time)
    : OfferCard(CardColours.Rose, title,
        [new GiftTable(new(0xFFF56A98), rewards, [new Room(), .. MakeSteam(), new Pot()])], payButton, time: time)
{
    /// <summary>
    /// Four puffs with radii from 26 to 38 start just above the tip of the spout, which Pot paints
    /// near (700, 356). The last argument gives them 0, .25, .5 and .75, so that they don't rise as
    /// one.
    /// </summary>
    private static IEnumerable<Node> MakeSteam() => Enumerable.Range(0, 4).Select(i =>
        new PicturePart(686, 322, Light.Noon,
            c => c.Blur(Disc(default, 26 + i * 4), 9, new(0xA0FFFFFF)), Moves.Rise(170, 4.4f, i / 4f)));

    private sealed class Room : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            const float w = PartWidth;
            c.Gradient(RoundRect(0, 0, w, 600), new(0xFF8A4FA8), new(0xFFD0689E), new(0xFFFF9E92));
            for (float x = 0; x < w; x += 84) c.Flat(RoundRect(x, 0, 42, 600), new(0x14FFFFFF));
            // The outline serves twice, for the sky and as the clip for what is seen through the
            // window. The larger disc must be painted before the sky, which leaves a ring of 222 -
            // 196 = 26 as the frame.
            using var pane = Disc(V(420, 240), 196);  // a round window
            c.Shape(Disc(V(420, 240), 222), new(0xFFFFE3D6), 14);
            c.Gradient(pane, new(0xFF3C3A94), new(0xFF7A5CC8), new(0xFFFFA0A8));
            c.DrawInside(pane, () =>
            {
                foreach (var star in Points("300,160 360,120 520,150 330,250 560,240 470,96"))
                    c.Dot(star, 5, new(0xFFFFF2C0));
                c.Icon("crescent-moon", 512, 226, 92, shadow: 0);
                // The hill is wider than the pane, which spans 224 to 616; the clip cuts off the
                // rest.
                c.Shape(Blob(V(180, 400), V(330, 340), V(470, 390), V(680, 350), V(680, 480), V(180, 480)),
                    new(0xFF5B4A9E), 8);
            });
            foreach (float x in (float[])[92, 748])  // lamps
            {
                c.Blur(Disc(V(x, 300), 110), 44, new(0xA0FFD98A));
                c.Shape(Polygon(12, V(x - 40, 232), V(x + 40, 232), V(x + 66, 322), V(x - 66, 322)),
                    new(0xFFFFD27A), 12);
                c.Shape(RoundRect(x - 8, 322, 16, 220, 4), new(0xFFB0643C), 4);
            }
        }
    }

    private sealed class Pot : ClayPicture
    {
        private static readonly Color china = new(0xFFFFF4EC), rose = new(0xFFFF6F94);

        /// <summary>
        /// Handle and spout are painted before the belly, which covers the ends where they join it.
        /// The rim, the lid and its knob follow from the bottom up.
        /// </summary>
        protected override void Paint(ClayPen c)
        {
            c.Blur(Oval(420, 598, 190, 20), 10, Light.Noon.Shade.Fade(.4f));
            c.Line(Curve(V(282, 410), V(196, 400), V(190, 480), V(272, 530)), 30, rose);  // the handle
            c.Line(Curve(V(282, 406), V(202, 396), V(194, 470)), 8, rose.Lighter());
            c.Shape(Blob(V(520, 470), V(590, 452), V(622, 392), V(660, 352), V(700, 356), V(682, 420), V(640, 520),
                V(540, 580)), rose, 14);  // the spout
            using var belly = Blob(V(420, 344), V(530, 380), V(580, 480), V(530, 574), V(420, 600), V(310, 574),
                V(260, 480), V(310, 380));
            c.Shape(belly, china, 28, fall: .3f);
            c.HeartOfCells(V(420, 482), 36, rose);
            c.Shape(RoundRect(318, 340, 204, 36, 18), rose, 9);
            c.Shape(Dome(350, 88, 74).Moved(420, 0), china, 14, fall: .3f);  // the lid
            c.Shape(Disc(V(420, 272), 24), rose, 8);
        }
    }
}
