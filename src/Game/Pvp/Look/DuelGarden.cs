namespace Zimoweave;

/// <summary>A garden in the evening: lanterns over a hedge, and a lawn on which the table stands.</summary>
internal sealed class DuelGarden : ClayPicture
{
    private static readonly Color hill = new(0xFFA79BF0), hedge = new(0xFF4FB59A), lawn = new(0xFF7FD3A0);
    private static readonly Color[] lanterns = [new(0xFFFFD667), new(0xFFFF9E8A), new(0xFFFFF0B8), new(0xFF9BE3D2)];

    protected override bool CanAppearLate => true;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, groundTop = Math.Clamp(h * .2f, 330, 520);
        c.Canvas.ClipRect(new(-9, -9, w + 9, h + 9));
        c.Gradient(RoundRect(-9, -9, w + 18, groundTop + 99), new(0xFF6F74E6), new(0xFFA890F2), new(0xFFFFC7D6));
        for (int i = 0; i < 26; i++)  // stars
            c.Dot(V(i * 397 % w, 30 + i * 151 % (groundTop * .6f)), 2.5f + i % 3, SKColors.White.Fade(.7f));
        c.Shape(Oval(w * .2f, groundTop + 40, w * .42f, 190), hill, 18, fall: .2f);
        c.Shape(Oval(w * .86f, groundTop + 50, w * .4f, 240), hill.Mix(hedge, .25f), 18, fall: .2f);
        var bushes = Enumerable.Range(0, (int)(w / 90) + 2)
            .Select(i => Disc(V(i * 90 - 20, groundTop - 10 + i * 37 % 22), 66));
        var hedgeShape = Union([RoundRect(-60, groundTop - 20, w + 120, 260, 20), .. bushes]);
        c.Shape(hedgeShape, hedge, 20, fall: .35f);
        c.Gradient(RoundRect(-9, groundTop + 110, w + 18, h), lawn, lawn.Mix(hedge, .35f), lawn.Mix(hedge, .7f));
        DrawMownLawn(c, w, groundTop + 112, h);
        c.Gradient(RoundRect(-9, groundTop + 110, w + 18, 70), hedge.Darker().Fade(.6f), hedge.Fade(0));
        if (ActualSize.IsWide()) DrawSideScenery(c, w, h);
        else if (ActualSize.IsTablet()) DrawTabletScenery(c, w, h);
        for (int i = 0; i < 2; i++)
            c.Garland(V(i * w / 2 - 20, 20), V((i + 1) * w / 2 + 20, 20), 100, 74, lanterns);
    }

    /// <summary>
    /// Draws the plants and animals beside the table on a tablet and in half a screen. Each has an icon, its distance
    /// from the left edge (from the right one if negative), its height above the bottom, and a size.
    /// </summary>
    private static void DrawTabletScenery(ClayPen c, float w, float h)
    {
        foreach (var (icon, x, height, size) in new[]
        {
            ("sunflower", 84f, 640f, 190f), ("tulip", 96f, 470f, 130f), ("mushroom", 70f, 250f, 120f),
            ("hedgehog", -92f, 360f, 130f), ("sunflower", -86f, 190f, 180f),
        })
            c.Icon(icon, (x + w) % w, h - height, size);
    }

    /// <summary>
    /// Draws the plants and animals beside the table in a wide window. Each has an icon, its distance from the middle
    /// (below 0 at the left), its height above the bottom, and a size. Between 1,000 and 1,700 everything is low,
    /// because the tools stand there.
    /// </summary>
    private static void DrawSideScenery(ClayPen c, float w, float h)
    {
        foreach (var (icon, x, height, size) in new[]
        {
            ("deciduous-tree", -1420f, 1180f, 560f), ("deciduous-tree", 870f, 1235f, 300f),
            ("deciduous-tree", 2000f, 1180f, 560f), ("fountain", -960f, 1110f, 300f), ("rabbit", -1290f, 860f, 200f),
            ("sunflower", -1560f, 560f, 380f), ("sunflower", -1370f, 440f, 310f), ("tulip", -1190f, 330f, 240f),
            ("mushroom", -1500f, 130f, 230f), ("hedgehog", 850f, 420f, 190f), ("potted-plant", 850f, 950f, 210f),
            ("sunflower", 890f, 650f, 300f), ("tulip", 1390f, 300f, 250f), ("tulip", 1190f, 150f, 220f),
            ("mushroom", 1490f, 120f, 210f),
        })
            c.Icon(icon, w / 2 + x, h - height, size);
    }

    /// <summary>Draws mown squares on the lawn, which get larger towards the viewer.</summary>
    private static void DrawMownLawn(ClayPen c, float w, float top, float bottom)
    {
        const float growth = 1.16f;
        float rowHeight = 34;
        for (int row = 0; top < bottom; row++)
        {
            float nearWidth = rowHeight * 2.6f, farWidth = nearWidth / growth;
            for (int i = -9; i < 9; i++)
            {
                if ((row + i) % 2 == 0) continue;
                c.Flat(Polygon(2, V(w / 2 + i * farWidth, top), V(w / 2 + (i + 1) * farWidth, top),
                    V(w / 2 + (i + 1) * nearWidth, top + rowHeight), V(w / 2 + i * nearWidth, top + rowHeight)),
                    SKColors.White.Fade(.1f));
            }
            top += rowHeight;
            rowHeight *= growth;
        }
    }
}
