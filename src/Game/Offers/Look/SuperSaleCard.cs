/*
 * Gives OfferCard a single GiftTable whose background is a painted sky, two small balloons far
 * away and a large one near the middle. All three balloons are drawn by DrawBalloon around its own
 * origin, so each PicturePart can place, scale and bob the same drawing in its own way.
 */
namespace Zimoweave;

/// <summary>The card of the great sale: a balloon that has landed behind the table.</summary>
public sealed class SuperSaleCard(string title, IReadOnlyList<Reward> rewards, Node payButton, Label time,
    string saves = "")
    : OfferCard(Colours, title,
        [
            new GiftTable(new(0xFFFF6B5E), rewards,
                [new Sky(), .. MakeFarBalloons(), new PicturePart(420, 470, Light.Noon, DrawBalloon, Moves.Bob(7, 5))]),
        ], payButton, saves: saves, time: time)
{
    /// <summary>
    /// Static, because the arguments for the base constructor can't use members of the instance.
    /// </summary>
    public static CardColours Colours => CardColours.From(new(0xFFFF6B5E)) with { Tone = Tone.Red };

    private static readonly Color red = new(0xFFFF6258), cream = new(0xFFFFF3DC), gold = new(0xFFFFBE3D);

    private static IEnumerable<Node> MakeFarBalloons()
    {
        yield return MakeSmallBalloon(108, 250, .24f, 6);
        yield return MakeSmallBalloon(742, 330, .18f, 8);

        Node MakeSmallBalloon(float x, float y, float scale, float seconds) => new PicturePart(x, y, Light.Noon, c =>
        {
            // Must come before the drawing, so that all its fixed measures shrink together: at .24
            // the envelope, 476 wide between its outermost points, becomes about 114 wide.
            c.Canvas.Scale(scale);
            DrawBalloon(c);
        }, Moves.Bob(14, seconds));
    }

    private sealed class Sky : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            const float w = PartWidth;
            c.Gradient(RoundRect(0, 0, w, 600), new(0xFF54B4F0), new(0xFFA9E0FA), new(0xFFFFE7C6));
            foreach (var (x, y, size) in ((float, float, float)[])[(60, 430, 240), (790, 220, 200), (700, 480, 270),
                (190, 150, 130)])
                c.Cloud(size, Palette.Paper, V(x, y));
            c.Shape(Blob(V(-60, 530), V(160, 470), V(420, 520), V(660, 480), V(900, 530), V(900, 640), V(-60, 640)),
                new(0xFF8FD684), 10);
        }
    }

    /// <summary>Draws the balloon around the rim of its basket, which is the origin.</summary>
    private static void DrawBalloon(ClayPen c)
    {
        using var envelope = Blob(V(0, -470), V(150, -436), V(238, -320), V(226, -190), V(120, -82), V(66, -52),
            V(-66, -52), V(-120, -82), V(-226, -190), V(-238, -320), V(-150, -436));
        // The ropes come first, so that the collar later hides their upper ends at -56, and the
        // basket and its rim the lower ones at 14.
        foreach (float x in (float[])[-56, -20, 20, 56])  // ropes
            c.Line(V(x, -56), V(x * 1.2f, 14), 5, new(0xFFA8703C));
        c.Shape(envelope, red, 34);
        // The pattern is clipped to the envelope, since the stripes and the outer cells reach
        // beyond its edge.
        c.DrawInside(envelope, () =>
        {
            foreach (int side in (int[])[-1, 1])  // stripes
                c.Shape(Blob(V(side * 30, -480), V(side * 120, -400), V(side * 146, -290), V(side * 120, -160),
                    V(side * 40, -40), V(side * 26, -44), V(side * 62, -170), V(side * 70, -290), V(side * 52, -400)),
                    cream, 12, fall: .3f);
            // Cells of 41 stand 46 apart, which leaves gaps of 5. The last term bends each row
            // like a belt: 1.04 * (25 - i * i) lowers the middle cell by 26 and the cells at i =
            // -5 and 5 by 0. The colour test also works for negative i, because an even sum leaves
            // 0 whatever its sign.
            for (int i = -5; i <= 5; i++)  // two rows of cells across the stripes
                for (int row = 0; row < 2; row++)
                    c.Block(i * 46 - 20, -246 + row * 46 + .0026f * (25 - i * i) * 400, 41, 41, 10,
                        (i + row) % 2 == 0 ? gold : cream, 6);
        });
        c.Shape(RoundRect(-70, -64, 140, 24, 10), gold, 6);
        c.Shape(Polygon(16, V(-86, 8), V(86, 8), V(68, 126), V(-68, 126)), new(0xFFD8944E), 14);  // the basket
        // The middle row is shifted by 10, so that its strokes don't lie exactly under those of
        // the row above.
        for (int row = 0; row < 3; row++)  // the basket's weave
            for (int i = -2; i <= 2; i++)
                c.Line(V(i * 30 - 10 + row % 2 * 10, 42 + row * 26), V(i * 30 + 8 + row % 2 * 10, 42 + row * 26), 7,
                    new(0xFFB06E34));
        c.Shape(RoundRect(-94, 0, 188, 26, 13), new(0xFFE8AC62), 7);
    }
}
