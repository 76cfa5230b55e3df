namespace Zimoweave;

/// <summary>A table that reaches from edge to edge, with a checked tablecloth and a lace border.</summary>
public sealed class Tablecloth(Color colour, float backEdge = GiftTable.BackEdge, float frontEdge = GiftTable.FrontEdge)
    : ClayPicture
{
    private const float CellSize = 56, VanishingDistance = 620;

    /// <summary>Only the table itself catches touches, so that things behind it can be tapped.</summary>
    protected override bool Covers(Vector2 p) => p.Y > backEdge;

    protected override object? PaintKey => (colour, backEdge, frontEdge);
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, middle = w / 2;
        Color pale = Palette.Paper.Mix(colour, .08f), tint = colour.Fade(.46f);
        c.Blur(RoundRect(0, backEdge - 12, w, 30), 10, Light.Noon.Shade.Fade(.28f));
        c.Gradient(RoundRect(0, backEdge, w, frontEdge - backEdge), pale.Mix(colour, .22f), pale);
        float narrowing = (frontEdge - backEdge) / VanishingDistance;  // how much narrower the pattern is at the back
        c.DrawInside(RoundRect(0, backEdge, w, frontEdge - backEdge), () =>
        {
            for (float x = middle % (2 * CellSize) - 8 * CellSize; x < w + 8 * CellSize; x += 2 * CellSize)
                c.Flat(Polyline(V(GetBackX(x), backEdge), V(GetBackX(x + CellSize), backEdge),
                    V(x + CellSize, frontEdge), V(x, frontEdge)), tint);
            float y = frontEdge;
            for (int row = 0; y > backEdge; row++)
            {
                float rowHeight = MathF.Max(9, CellSize * .62f * MathF.Pow(.86f, row));
                if (row % 2 == 0) c.Flat(RoundRect(0, y - rowHeight, w, rowHeight), tint);
                y -= rowHeight;
            }
        });
        c.Gradient(RoundRect(0, frontEdge, w, h - frontEdge), pale, pale.Mix(colour, .2f));
        for (float x = middle % (2 * CellSize) - 2 * CellSize; x < w; x += 2 * CellSize)
            c.Flat(RoundRect(x, frontEdge, CellSize, h - frontEdge), tint);
        for (float y = frontEdge + CellSize; y < h; y += 2 * CellSize) c.Flat(RoundRect(0, y, w, CellSize), tint);
        DrawLace(c, w);

        // Returns where a line of the pattern ends at the back, if it begins at x in front.
        float GetBackX(float x) => middle + (x - middle) * (1 - narrowing);
    }

    private void DrawLace(ClayPen c, float w)
    {
        int count = (int)(w / CellSize) + 1;
        float step = w / count;
        using var lace = Union([RoundRect(-20, frontEdge - 5, w + 40, 17),
            .. Enumerable.Range(0, count).Select(i => Disc(V((i + .5f) * step, frontEdge + 10), step * .48f))]);
        using var visibleLace = lace.Without(RoundRect(-40, frontEdge - 80, w + 80, 76));
        c.Blur(visibleLace.Moved(0, 9), 7, colour.Darker().Darker().Fade(.4f));
        c.Shape(visibleLace, Palette.Paper, 7, fall: .2f);
        for (int i = 0; i < count; i++) c.Dot(V((i + .5f) * step, frontEdge + 19), 5, colour.Fade(.55f));
    }
}
