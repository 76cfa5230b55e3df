using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A table that reaches from edge to edge, with a checked tablecloth and a lace border.</summary>
public sealed class Tablecloth(Color colour, float back = 548, float front = 690) : ClayPicture
{
    private const float CellSize = 56, VanishingDistance = 620;

    /// <summary>Only the table itself catches touches, so that things behind it can be tapped.</summary>
    protected override bool Covers(Vector2 p) => p.Y > back;

    protected override object? PaintKey => (colour, back, front);
    protected override void Paint(ClayPen clay)
    {
        float w = ActualSize.X, h = ActualSize.Y, middle = w / 2;
        Color pale = Palette.Paper.Mix(colour, .08f), tint = colour.Fade(.46f);
        clay.Blur(RoundRect(0, back - 12, w, 30), 10, Light.Noon.Shade.Fade(.28f));
        clay.Gradient(RoundRect(0, back, w, front - back), pale.Mix(colour, .22f), pale);
        float far = (front - back) / VanishingDistance;  // how much narrower the pattern is at the back
        clay.Inside(RoundRect(0, back, w, front - back), () =>
        {
            for (float x = middle % (2 * CellSize) - 8 * CellSize; x < w + 8 * CellSize; x += 2 * CellSize)
                clay.Flat(Polyline(V(Far(x), back), V(Far(x + CellSize), back), V(x + CellSize, front), V(x, front)),
                    tint);
            float y = front;
            for (int row = 0; y > back; row++)
            {
                float deep = MathF.Max(9, CellSize * .62f * MathF.Pow(.86f, row));
                if (row % 2 == 0) clay.Flat(RoundRect(0, y - deep, w, deep), tint);
                y -= deep;
            }
        });
        clay.Gradient(RoundRect(0, front, w, h - front), pale, pale.Mix(colour, .2f));
        for (float x = middle % (2 * CellSize) - 2 * CellSize; x < w; x += 2 * CellSize)
            clay.Flat(RoundRect(x, front, CellSize, h - front), tint);
        for (float y = front + CellSize; y < h; y += 2 * CellSize) clay.Flat(RoundRect(0, y, w, CellSize), tint);
        DrawLace(clay, w);

        float Far(float x) => middle + (x - middle) * (1 - far);
    }

    private void DrawLace(ClayPen clay, float w)
    {
        int count = (int)(w / CellSize) + 1;
        float step = w / count;
        using var lace = Union([RoundRect(-20, front - 5, w + 40, 17),
            .. Enumerable.Range(0, count).Select(i => Disc(V((i + .5f) * step, front + 10), step * .48f))]);
        using var below = lace.Without(RoundRect(-40, front - 80, w + 80, 76));
        clay.Blur(below.Moved(0, 9), 7, colour.Darker().Darker().Fade(.4f));
        clay.Shape(below, Palette.Paper, 7, fall: .2f);
        for (int i = 0; i < count; i++) clay.Dot(V((i + .5f) * step, front + 19), 5, colour.Fade(.55f));
    }
}
