namespace Zimoweave;

/// <summary>Draws the eyes that all creatures on the board have in common.</summary>
internal static class Eyes
{
    public static void Draw(Pen pen, Vector2 middle, float distance, float size, Vector2 gaze, bool isShut = false)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var eyeMiddle = middle + new Vector2(side * distance, 0);
            if (isShut)
            {
                pen.Line(eyeMiddle - new Vector2(size * .7f, 0), eyeMiddle + new Vector2(size * .7f, 0), size * .4f, Palette.Ink);
                continue;
            }
            pen.Circle(eyeMiddle, size, SKColors.White);
            pen.Circle(eyeMiddle + gaze, size * .55f, Palette.Ink);
        }
    }
}
