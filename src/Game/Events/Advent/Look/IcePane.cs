/*
 * Splits the window into eight triangles that meet at one point and drops them as the window
 * opens. The constructor makes a part for each triangle and one for the cracks, and Show then only
 * moves, turns and fades these parts. Triangles and cracks both come from edgePoints, so the pane
 * breaks exactly where the cracks run.
 */
namespace Zimoweave;

/// <summary>Ice on the window. It cracks, and the pieces fall down one after another.</summary>
internal sealed class IcePane : WindowCover
{
    private static readonly Vector2 impact = V(8, -6);
    /// <summary>
    /// Runs clockwise round the opening and includes its four corners. A piece spans one point and
    /// the next, so another order or a missing corner would leave gaps or overlaps.
    /// </summary>
    private static readonly Vector2[] edgePoints =
        Points("-58,-66 -8,-66 58,-66 58,-14 58,66 14,66 -58,66 -58,10");
    private static readonly Color ice = new(0xFFBFE4FF);
    private readonly PicturePart[] pieces;
    private readonly PicturePart cracks;

    public override float Duration => 1.2f;

    public IcePane(AdventLook look) : base(look)
    {
        pieces = [.. edgePoints.Select((_, i) => Add(MakePart(0, 0, c => DrawPiece(c, i))))];
        cracks = Add(MakePart(0, 0, c =>
        {
            foreach (var end in edgePoints)
            {
                // The crack bends to one side at 35% of its length and to the other at 62%.
                // Towards (58, -14), crack is (50, -8) and sideways (.72, 4.5).
                Vector2 crack = end - impact, sideways = V(-crack.Y, crack.X) * .09f;
                c.Line(Polyline(impact, impact + crack * .35f + sideways, impact + crack * .62f - sideways, end), 3.4f,
                    SKColors.White);
            }
            c.Flat(Polygon(1, impact + V(-13, 3), impact + V(2, -15), impact + V(15, 4), impact + V(0, 13)),
                SKColors.White);
        }));
        cracks.Opacity = 0;
    }

    private static void DrawPiece(ClayPen c, int i)
    {
        var piece = Polygon(0, impact, edgePoints[i], edgePoints[(i + 1) % edgePoints.Length]);
        // Every piece draws the whole pane and shows only its own triangle, so gradient and frost
        // continue across the joins.
        c.DrawInside(piece, () =>
        {
            c.Gradient(RoundRect(-HalfWidth, -HalfHeight, 2 * HalfWidth, 2 * HalfHeight), new(0xFFEFF9FF), ice,
                new(0xFF8FBDF2));
            foreach (var corner in new[] { V(-58, 66), V(58, 66), V(58, -66), V(-58, -66) }) DrawFrost(c, corner);
            c.Line(V(-34, 30), V(20, -44), 9, SKColors.White.Fade(.35f));
        });
    }

    /// <summary>Draws frost that grows in from a corner.</summary>
    private static void DrawFrost(ClayPen c, Vector2 corner)
    {
        var inward = -Vector2.Normalize(corner);
        for (int branch = -1; branch <= 1; branch++)
        {
            var (sin, cos) = MathF.SinCos(branch * .52f);
            var direction = V(inward.X * cos - inward.Y * sin, inward.X * sin + inward.Y * cos);
            c.Line(corner, corner + direction * 50, 4, SKColors.White.Fade(.85f));
            for (int i = 1; i < 4; i++)
                foreach (int side in new[] { -1, 1 })
                {
                    // Twigs leave the branch at 12, 24 and 36. The last tips reach 45 along it,
                    // short of its end at 50.
                    var tip = corner + direction * (i * 12 + 9) + V(-direction.Y, direction.X) * side * 9;
                    c.Line(corner + direction * i * 12, tip, 2.6f, SKColors.White.Fade(.8f));
                }
        }
    }

    public override void Show(float t)
    {
        // Half visible from .1 to .2, full from .3 to .38, and gone at .5, while the first pieces
        // are falling.
        cracks.Opacity = InverseLerp(t, .03f, .1f) * (.5f + .5f * InverseLerp(t, .2f, .3f))
            * InverseLerp(1 - t, .5f, .62f);
        for (int i = 0; i < pieces.Length; i++)
        {
            // Since 3 and 8 have no common divisor, the eight delays differ: 0, 3, 6, 1, 4, 7, 2,
            // 5 times .03. The last piece lands at .78 + .21 = .99, just before the end.
            float delay = i * 3 % 8 * .03f;
            float fall = InverseLerp(t, .36f + delay, .78f + delay);
            var outward = (edgePoints[i] + edgePoints[(i + 1) % edgePoints.Length]) / 2;
            pieces[i].Translation = outward * .22f * fall + V(0, 340 * fall * fall);
            pieces[i].Rotation = fall * (i % 2 == 0 ? 1.1f : -.9f);
            pieces[i].Opacity = InverseLerp(1 - fall, 0, .35f);
        }
    }
}
