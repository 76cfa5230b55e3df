namespace Zimoweave;

/// <summary>Draws the eyes that all creatures on the board have in common.</summary>
internal static class Eyes
{
    /// <param name="middle">The point between the eyes.</param>
    /// <param name="distance">The distance of each eye from that point.</param>
    /// <param name="gaze">How far the pupils are moved from the middle of the eyes.</param>
    public static void Draw(Pen pen, Vector2 middle, float distance, float radius, Vector2 gaze, bool isShut = false)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var eyeMiddle = middle + new Vector2(side * distance, 0);
            if (isShut)
            {
                var halfLid = new Vector2(radius * .7f, 0);
                pen.Line(eyeMiddle - halfLid, eyeMiddle + halfLid, radius * .4f, Palette.Ink);
                continue;
            }
            pen.Circle(eyeMiddle, radius, SKColors.White);
            pen.Circle(eyeMiddle + gaze, radius * .55f, Palette.Ink);
        }
    }
}
