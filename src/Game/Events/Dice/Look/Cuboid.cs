namespace Zimoweave;

/// <summary>
/// A box with rounded edges, drawn anew each frame in true perspective, as seen from above the table. A quaternion
/// turns the box. x runs to the right, y down the screen, z up towards the viewer.
/// </summary>
public sealed class Cuboid(Vector3 halfSize, float cornerRadius)
{
    /// <summary>The camera's distance from the table, and its tilt towards the player's side in radians.</summary>
    private const float EyeDistance = 900, ViewTilt = .42f;
    private static readonly Quaternion viewRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, ViewTilt);
    private static readonly Vector3 lightDirection = Vector3.Normalize(new(-.45f, -.5f, .9f));

    /// <summary>
    /// The sides in the order of a die's numbers: 1 lies opposite 6, 2 opposite 5, and 3 opposite 4. Each has the
    /// direction that it faces and the direction in which its drawing runs to the right.
    /// </summary>
    private static readonly (Vector3 Normal, Vector3 Right)[] sides =
    [
        (Vector3.UnitZ, Vector3.UnitX), (Vector3.UnitY, Vector3.UnitX), (Vector3.UnitX, -Vector3.UnitY),
        (-Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitY, -Vector3.UnitX), (-Vector3.UnitZ, Vector3.UnitX),
    ];

    public delegate void PaintSide(ClayPen clay, int side);

    /// <summary>
    /// Projects a point above the table onto the screen. Scale tells how much larger things look there than on the
    /// table.
    /// </summary>
    private static (Vector2 Position, float Scale) Project(Vector3 point)
    {
        var rotated = Vector3.Transform(point, viewRotation);
        float scale = EyeDistance / (EyeDistance - rotated.Z);
        return (V(rotated.X, rotated.Y) * scale, scale);
    }

    /// <summary>Returns the index of the side that faces up, from 0.</summary>
    public static int GetTopSide(Quaternion orientation) =>
        Enumerable.Range(0, sides.Length).MaxBy(i => Vector3.Transform(sides[i].Normal, orientation).Z);

    /// <summary>Returns how far the lowest corner of the turned box lies below its middle.</summary>
    public float DepthBelowMiddle(Quaternion orientation)
    {
        return HeightOf(Vector3.UnitX, halfSize.X) + HeightOf(Vector3.UnitY, halfSize.Y)
            + HeightOf(Vector3.UnitZ, halfSize.Z);

        float HeightOf(Vector3 axis, float length) => MathF.Abs(Vector3.Transform(axis, orientation).Z) * length;
    }

    /// <summary>Draws the turned box with light and shade on its sides.</summary>
    /// <param name="center">The middle of the box.</param>
    /// <param name="shade">The colour of the sides that turn away from the light.</param>
    /// <param name="paint">Draws what lies on a side, centred on (0, 0), as if seen straight from the front.</param>
    public void Draw(ClayPen c, Vector3 center, Quaternion orientation, Color colour, Color shade, PaintSide paint)
    {
        using var outline = MakeOutline(center, orientation);
        c.Flat(outline, colour.Lighter());
        for (int i = 0; i < sides.Length; i++)
        {
            var (localNormal, localRight) = sides[i];
            var normal = Vector3.Transform(localNormal, orientation);
            var right = Vector3.Transform(localRight, orientation);
            var down = Vector3.Cross(normal, right);
            float halfDepth = HalfLengthAlong(localNormal), halfWidth = HalfLengthAlong(localRight);
            float halfHeight = halfSize.X + halfSize.Y + halfSize.Z - halfDepth - halfWidth;
            var sideCenter = center + normal * halfDepth;
            var toEye = new Vector3(0, 0, EyeDistance) - Vector3.Transform(sideCenter, viewRotation);
            bool facesEye = Vector3.Dot(Vector3.Transform(normal, viewRotation), toEye) > 0;
            if (!facesEye) continue;
            float light = Math.Clamp(Vector3.Dot(normal, lightDirection), 0, 1);
            var face = light > .6f ? colour.Mix(colour.Lighter(), (light - .6f) * 1.6f)
                : shade.Mix(colour, light / .6f);
            c.Canvas.Save();
            c.Canvas.Concat(MakePlaneMatrix(sideCenter, right, down));
            c.Flat(RoundRect(-halfWidth + cornerRadius * .35f, -halfHeight + cornerRadius * .35f,
                2 * halfWidth - cornerRadius * .7f, 2 * halfHeight - cornerRadius * .7f, cornerRadius), face);
            paint(c, i);
            c.Canvas.Restore();
        }
    }

    private float HalfLengthAlong(Vector3 axis) => MathF.Abs(Vector3.Dot(axis, halfSize));

    /// <summary>Returns the outline of the box: the hull of eight small circles, one at each rounded corner.</summary>
    private SKPath MakeOutline(Vector3 center, Quaternion orientation)
    {
        var innerSize = halfSize - new Vector3(cornerRadius * .8f);
        var points = new List<Vector2>();
        for (int z = -1; z <= 1; z += 2)
            for (int y = -1; y <= 1; y += 2)
                for (int x = -1; x <= 1; x += 2)
                {
                    var corner = center + Vector3.Transform(innerSize * new Vector3(x, y, z), orientation);
                    var (position, scale) = Project(corner);
                    for (int i = 0; i < 20; i++)
                        points.Add(position + OvalPoint(i / 20f, 1, 1) * cornerRadius * .8f * scale);
                }
        return MakeHull(points);
    }

    /// <summary>
    /// Returns the convex hull of some points: first the half from the leftmost to the rightmost point, then the half
    /// that leads back.
    /// </summary>
    private static SKPath MakeHull(List<Vector2> points)
    {
        points.Sort((a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        var hull = new List<Vector2>();
        AddHalf();
        points.Reverse();
        AddHalf();
        return Build(b => b.AddPoly([.. hull.Select(p => new SKPoint(p.X, p.Y))], true));

        void AddHalf()
        {
            int start = hull.Count;
            foreach (var point in points)
            {
                while (hull.Count >= start + 2 && Cross(hull[^2], hull[^1], point) <= 0) hull.RemoveAt(hull.Count - 1);
                hull.Add(point);
            }
            hull.RemoveAt(hull.Count - 1);
        }
    }

    private static float Cross(Vector2 a, Vector2 b, Vector2 c) =>
        (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    /// <summary>Returns the matrix that lays a flat drawing onto a plane in space.</summary>
    private static SKMatrix MakePlaneMatrix(Vector3 middle, Vector3 right, Vector3 down)
    {
        var m = Vector3.Transform(middle, viewRotation);
        var r = Vector3.Transform(right, viewRotation);
        var d = Vector3.Transform(down, viewRotation);
        float distance = 1 - m.Z / EyeDistance;
        return new SKMatrix(
            r.X / distance, d.X / distance, m.X / distance,
            r.Y / distance, d.Y / distance, m.Y / distance,
            -r.Z / EyeDistance / distance, -d.Z / EyeDistance / distance, 1);
    }
}
