namespace Zimoweave;

/// <summary>
/// The story of the beach, told in pictures without words: half a heart comes in a bottle, and four friends look for
/// the other half. Each picture ends with a question.
/// </summary>
public static partial class BeachStory
{
    private static readonly Light evening = new(new(0xFFFFE0B8), new(0xFF5A3FA0)),
        deep = new(new(0xFFC8F4FF), new(0xFF1E2C78)),
        lamp = new(new(0xFFFFE2A0), new(0xFF8A2F62));
    private static readonly Color sand = new(0xFFFFE2AE), gold = new(0xFFFFD76A);

    /// <summary>
    /// The pictures in the order of the story, each with its light, and the method that returns its parts from back to
    /// front.
    /// </summary>
    private static readonly (Light Light, Func<IEnumerable<StoryPiece>> Pieces)[] pictures =
    [
        (Light.Noon, TheBottle), (Light.Noon, HalfAHeart), (Light.Noon, OutToSea), (deep, TheMouth), (deep, InTheDark),
        (lamp, TheLamp), (lamp, BothHalves), (evening, UpAndOut), (evening, Home),
    ];

    public static int Count => pictures.Length;

    /// <param name="number">The number of the picture, counted from 1.</param>
    public static StoryPicture MakePicture(int number, bool isStill = false)
    {
        var (light, pieces) = pictures[Math.Clamp(number, 1, Count) - 1];
        return new StoryPicture(pieces(), light, isStill);
    }

    /// <summary>
    /// Returns a movement up and down without any rotation, because rotating large things would take too much time.
    /// </summary>
    private static Motion MoveUpAndDown(float height, float seconds) =>
        t => new(V(0, height * MathF.Sin(t / seconds * MathF.Tau)));

    private static void DrawSky(ClayPen c, float horizon, params Color[] colours) =>
        c.Gradient(RoundRect(0, 0, StoryPicture.FullWidth, horizon + 2), colours);

    private static void DrawWater(ClayPen c, float top, params Color[] colours)
    {
        c.Gradient(RoundRect(0, top, StoryPicture.FullWidth, StoryPicture.FullHeight - top), colours);
        c.Blur(RoundRect(-40, top - 5, StoryPicture.FullWidth + 80, 11), 5, SKColors.White.Fade(.7f));
    }

    private static void DrawGlints(ClayPen c, float top, float bottom, int count, Color colour)
    {
        for (int i = 0; i < count; i++)
        {
            float nearness = (i + .5f) / count, width = 22 + 60 * nearness;
            var left = V(30 + i * 331 % 820, top + (bottom - top) * nearness * nearness);
            c.Line(Arc(left, left + V(width / 2, -width * .22f), left + V(width, 0)), 3 + 4 * nearness, colour);
        }
    }

    private static void DrawStars(ClayPen c, float bottom, int count)
    {
        for (int i = 0; i < count; i++)
            c.Dot(V(i * 277 % 900, 14 + i * 173 % bottom), 2.2f + i % 3 * 1.3f,
                SKColors.White.Fade(.45f + .25f * (i % 3)));
    }
}
