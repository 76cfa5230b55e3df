/*
 * Combines three layers: Paint lays down the still scenery, Draw adds the moving foam and glints,
 * and the children are clouds, whale, boat and palms with motions of their own. Paint and Draw
 * both take the edge of the sand from GetWaterline, so the waves follow the beach that was
 * painted. The foam path is kept between draws and depends on the width, so OnArranged discards it
 * and the next Draw builds it again.
 */
namespace Zimoweave;

/// <summary>
/// The beach behind the season's popup: sky and sea in the upper quarter, and calm sand below, where the prizes are
/// shown. Far out, a whale keeps an eye on it all.
/// </summary>
public sealed class BeachBackdrop : AmbientNode
{
    /// <summary>
    /// Both are distances from the top and not shares of the height, so a taller screen only gains
    /// sand.
    /// </summary>
    private const float Horizon = 430, BeachTop = 640;
    private static readonly Color sand = new(0xFFFFE6B8);
    private SKPath? foam;

    public BeachBackdrop()
    {
        Size = Length.Fill;
        Touchable = false;
        Children =
        [
            MakePart(.66f, 210, c => c.Cloud(250, SKColors.White), Moves.Drift(160, 40)),
            MakePart(.63f, Horizon + 46, DrawWhale, Moves.Peek(34, 17)),
            MakePart(.4f, Horizon + 70, DrawBoat, Moves.Bob(6, 3.4f)),
            MakePart(0, BeachTop + 190, c => c.Palm(0, 0, 620, 24), Moves.Sway(.012f, 6)),
            MakePart(1, BeachTop + 130, c => c.Palm(0, 0, 540, -20), Moves.Sway(.012f, 7, .3f)),
        ];
    }

    /// <summary>
    /// The x is a share of the width, given as the anchor, while y is a distance from the top. An x
    /// of .63 keeps the whale in the same relative place on a wide screen.
    /// </summary>
    private static PicturePart MakePart(float x, float y, Action<ClayPen> draw, Motion motion) =>
        new(0, y, Light.Noon, draw, motion) { Anchor = V(x, 0), Pivot = default(Vector2) };

    private static void DrawBoat(ClayPen c)
    {
        c.Ripple(90);
        c.BucketBoat(0, 0, 140, crew: () => c.Slime(-26, -36, 40, FaceMood.Glad));
    }

    /// <summary>
    /// The clipping rectangle ends at y = 6 while the body reaches down to 40, so the whale is cut
    /// off flat, as if by the water.
    /// </summary>
    private static void DrawWhale(ClayPen c) => c.DrawInside(RoundRect(-200, -200, 400, 206), () =>
    {
        c.Shape(Blob("-120,40 -96,-40 -20,-70 70,-52 120,40"), new(0xFF4C7FDD), 18);
        c.Eye(-34, -18, 11, FaceMood.Glad, V(-.6f, .5f));
        c.Eye(44, -18, 11, FaceMood.Glad, V(-.6f, .5f));
    });

    protected override object? PaintKey => "";
    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        float w = ActualSize.X, h = ActualSize.Y;
        c.Gradient(RoundRect(0, 0, w, Horizon), new(0xFF4FB4F2), new(0xFF9EDFFB), new(0xFFFFF4DC));
        c.DrawInside(RoundRect(0, 0, w, Horizon), () =>
            c.Blur(Oval(w * .2f, 60, 260, 180), 80, SKColors.White.Fade(.75f)));
        // The sea reaches down to 760, below the lowest waterline point at 692, so no gap can open
        // between it and the sand painted over it.
        c.Gradient(RoundRect(0, Horizon, w, 330), new(0xFF8DE6E8), new(0xFF3FBFDF), new(0xFF7FE0DC));
        c.Blur(RoundRect(-40, Horizon - 6, w + 80, 13), 6, SKColors.White.Fade(.75f));
        // The outline runs 90 units past the sides and the bottom, which leaves only its upper
        // edge in view.
        var beach = Curve([V(-90, h + 90), .. GetWaterline(w), V(w + 90, h + 90)]);
        c.Blur(beach, 16, new Color(0xFFC9F7EA).Fade(.9f));
        c.Shape(beach, sand, 26, fall: .12f);
        for (int i = 0; i < 34; i++)
        {
            // The remainders scatter the marks without chance, so a repaint puts them back in the
            // same places. With w = 1000 and h = 1840, mark 3 lands at x = 191, y = 1013.
            var position = V(i * 397 % w, BeachTop + 190 + i * 61 % (h - BeachTop - 200));
            c.Line(Arc(position, position + V(34, -13), position + V(68, 0)), 7, sand.Darker().Fade(.13f));
        }
        foreach (var (icon, x, y, size) in new[] { ("spiral-shell", 70f, 1010f, 84f), ("crab", w - 84, 1190, 92),
            ("star", 64, MathF.Max(BeachTop + 400, h - 330), 70) })
            c.Icon(icon, x, y, size);
    }

    /// <summary>Returns the points along which the sand begins, from left to right.</summary>
    private static Vector2[] GetWaterline(float w) =>
    [
        V(-80, BeachTop + 20), V(w * .24f, BeachTop + 52), V(w * .55f, BeachTop + 8), V(w * .8f, BeachTop + 34),
        V(w + 80, BeachTop - 26),
    ];

    protected override float StepsPerSecond => 10;

    /// <summary>Draws waves that run up the beach, and glints on the sea.</summary>
    protected override void Draw(Pen pen)
    {
        float w = ActualSize.X;
        foam ??= Curve(GetWaterline(w));
        for (int wave = 0; wave < 2; wave++)
        {
            // The offset climbs from -44 to 8 at about t = .81 and then slips back to about 4,
            // like a wave that runs out. The second wave is half a cycle behind, and the opacity
            // is zero at both ends of t, which hides the jump back.
            float t = (Time * .14f + wave * .5f) % 1, offsetY = -44 + 52 * MathF.Sin(t * MathF.PI * .62f);
            pen.StrokePath(foam, V(0, offsetY), 7 + 11 * t, SKColors.White.Fade(.8f * MathF.Sin(t * MathF.PI)));
        }
        for (int i = 0; i < 9; i++)
        {
            // Each glint drifts 24 units to the right during its cycle and is invisible when it
            // starts again. The rows lie between 450 and 570, above the sand.
            float t = (Time * .2f + i * .37f) % 1, width = 22 + 4 * i;
            var position = V(i * 331 % w + 24 * t, Horizon + 20 + i * 15);
            pen.Line(position, position + V(width, 0), 4, SKColors.White.Fade(.5f * MathF.Sin(t * MathF.PI)));
        }
    }

    protected override void OnArranged() => foam = null;
}
