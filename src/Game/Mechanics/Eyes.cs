namespace Zimoweave;

/// <summary>Draws the eyes that all creatures on the board have in common.</summary>
internal static class Eyes
{
    public static void Draw(Pen pen, Vector2 middle, float apart, float size, Vector2 gaze, bool shut = false)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var at = middle + new Vector2(side * apart, 0);
            if (shut)
            {
                pen.Line(at - new Vector2(size * .7f, 0), at + new Vector2(size * .7f, 0), size * .4f, Palette.Ink);
                continue;
            }
            pen.Circle(at, size, SKColors.White);
            pen.Circle(at + gaze, size * .55f, Palette.Ink);
        }
    }
}
