namespace Zimoweave;

/// <summary>
/// One step of an island: a flat top and a wall down to the step below. The top hangs over the wall like icing on a
/// cake.
/// </summary>
/// <param name="Drip">How far the top hangs over the wall.</param>
public sealed record Terrace(float Height, Color Top, Color Wall, float Drip, SKPath Outline)
{
    /// <summary>Draws a pattern on the top: checks, stitches, furrows. It is clipped to the top.</summary>
    public Action<ClayPen, SKPath>? Pattern { get; init; }
    /// <summary>
    /// The colours of the wall's layers, the upper one first, like those of a cake. Without layers the wall has one
    /// colour.
    /// </summary>
    public Color[] Layers { get; init; } = [];
    /// <summary>
    /// Draws one of the things that sit on the wall, such as bricks, at a distance of StudSpacing units from each
    /// other. By default, a high wall without layers has a few smooth stones.
    /// </summary>
    public Action<ClayPen, Vector2, int>? Studs { get; init; }
    public float StudSpacing { get; init; } = 74;
    /// <summary>
    /// How much narrower the wall is at its foot: 0 for a terrace that stands on the ground, more for one that floats.
    /// </summary>
    public float FootInset { get; init; }

    public void Paint(ClayPen clay)
    {
        clay.Blur(Outline.Scaled(1 - FootInset).Moved(8, Height + 12), 12, clay.Light.Shade.Fade(.35f));
        for (float depth = Height; depth > 0; depth -= 1.5f)  // draws the wall as many outlines, each a little lower
            clay.Flat(Outline.Scaled(1 - FootInset * depth * depth / Height / Height).Moved(0, depth),
                WallColourAt(depth / Height));
        int stud = 0;
        foreach (var (position, _) in GetFrontEdge(StudSpacing))
        {
            if (Studs != null) Studs(clay, position, stud);
            else if (Height >= 40 && Layers.Length == 0) DrawPebble(clay, position, stud);
            stud++;
        }
        if (Drip > 0) clay.Shape(Union([Outline, .. GetDrips()]), Top.Mix(Top.Darker(), .35f), 16, .2f);
        clay.Shape(Outline, Top, 22, .9f, .16f);
        clay.DrawInside(Outline, () =>
        {
            DrawSunlight(clay);
            Pattern?.Invoke(clay, Outline);
        });
    }

    private Color WallColourAt(float fraction)
    {
        var colour = Layers.Length == 0 ? Wall : Layers[(int)MathF.Min(fraction * Layers.Length, Layers.Length - 1)];
        return colour.Lighter().Mix(colour.Mix(colour.Darker(), .55f), fraction);
    }

    /// <summary>
    /// Adds sunlight at the upper left and a few large soft patches, because a wide plain top looks like plastic.
    /// </summary>
    private void DrawSunlight(ClayPen clay)
    {
        var bounds = Outline.Bounds;
        var sunny = Oval(bounds.Left + bounds.Width * .32f, bounds.Top + bounds.Height * .28f,
            bounds.Width * .26f, bounds.Height * .16f);
        clay.Blur(sunny, 40, Top.Lighter().Fade(.7f));
        for (int i = 0; i < 7; i++)
        {
            float x = bounds.Left + bounds.Width * (.5f + .42f * MathF.Sin(i * 2.6f));
            float y = bounds.Top + bounds.Height * (.12f + .13f * i);
            clay.Blur(Oval(x, y, 70 + 20 * MathF.Sin(i * 1.9f), 20), 9,
                (i % 2 == 0 ? Top.Darker() : Top.Lighter()).Fade(.16f));
        }
    }

    /// <summary>
    /// Returns points on the part of the edge that faces the viewer. Outlines run clockwise, so there they lead to the
    /// left.
    /// </summary>
    private IEnumerable<(Vector2 Position, Vector2 Direction)> GetFrontEdge(float distance) =>
        Outline.PointsEvery(distance).Where(point => point.Direction.X < -.5f);

    private IEnumerable<SKPath> GetDrips() => GetFrontEdge(30).Select((edge, i) =>
    {
        float halfWidth = 17 + 5 * MathF.Sin(i * 2.3f);
        float length = Drip * (.55f + .45f * MathF.Sin(i * 1.7f + 1)) * -edge.Direction.X;
        return RoundRect(edge.Position.X - halfWidth, edge.Position.Y - 30, halfWidth * 2, 30 + length, halfWidth);
    });

    /// <summary>Draws a smooth stone on the wall. A few of them show how high the wall is.</summary>
    private void DrawPebble(ClayPen clay, Vector2 position, int i)
    {
        float depth = Height * (.55f + .2f * MathF.Sin(i * 2.1f)), halfWidth = 13 + 5 * MathF.Sin(i * 1.3f);
        var stone = Oval(position.X, position.Y + depth, halfWidth * 1.4f, halfWidth * .8f);
        clay.Shape(stone, Wall.Mix(Wall.Lighter(), .5f), 6);
    }
}
