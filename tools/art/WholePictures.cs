/*
 * Composes pictures out of ready-made set icons and extra clay shapes, all laid out on a square of
 * 320 units. Callers look up a name in the static table and pass a pen and a function that draws
 * set icons; the entry then builds a short-lived instance around the two and runs one drawing
 * method. Later shapes cover earlier ones, so the order of calls within a method is part of the
 * picture.
 */
using static Zimoweave.Outlines;

namespace Zimoweave.Art;

/// <summary>
/// Draws icons of the set together with other things that the cells of their level show. The picture that a won level
/// reveals must show all of them.
/// </summary>
/// <param name="drawSetIcon">Draws an icon of the icon set by its name, 320 units wide.</param>
internal sealed class WholePictures(ClayPen clay, Action<string> drawSetIcon)
{
    private static readonly Color brass = new(0xFFB97B52), jam = new(0xFFF0344B), paper = new(0xFFFFF3DC);
    private static readonly uint[] rainbow = [0xFFF4525E, 0xFFFF9F43, 0xFFFFD54A, 0xFF5CCB6B, 0xFF4F9BF5, 0xFF9A6BEA];

    public static readonly Dictionary<string, Action<ClayPen, Action<string>>> All = new()
    {
        ["lipstick"] = DrawWith(whole => whole.DrawLipstickAndMouth()),
        ["jar"] = DrawWith(whole => whole.DrawJamJar()),
        ["mount-fuji"] = DrawWith(whole => whole.DrawMountainInTheSun()),
        ["beach-with-umbrella"] = DrawWith(whole => whole.DrawBeachWithBall()),
        ["musical-score"] = DrawWith(whole => whole.DrawScoreWithNotes()),
        ["fruit-basket"] = DrawWith(whole => whole.DrawFruitBasket()),
        ["candlestick"] = DrawWith(whole => whole.DrawCandlestick()),
        ["rainbow-on-clouds"] = DrawWith(whole => whole.DrawRainbowOnClouds()),
    };

    /// <summary>
    /// The table is static and holds no pen, so each call wraps the caller's pen and icon function
    /// in a new instance.
    /// </summary>
    private static Action<ClayPen, Action<string>> DrawWith(Action<WholePictures> draw) =>
        (clay, icon) => draw(new(clay, icon));

    /// <summary>Draws an icon of the set. Its middle is at x and y.</summary>
    private void DrawIcon(string name, float x, float y, float size, float degrees = 0, bool isMirrored = false) =>
        clay.DrawPart(V(x, y), degrees * MathF.PI / 180, c =>
        {
            // Moves the icon's middle, (160, 160), to the origin, so that it turns, scales and
            // mirrors about its own middle. A size of 144 gives a scale of 0.45. The icon function
            // isn't handed this pen, so it must draw on the same canvas for the shift to reach it.
            c.Canvas.Translate(-160, -160);
            drawSetIcon(name);
        }, size / 320, isMirrored);

    private void DrawLipstickAndMouth()
    {
        // At size 256 the icon's square spans x from -44 to 212; the clip keeps only 7 to 161,
        // which leaves room for the mouth.
        clay.DrawInside(RoundRect(7, 0, 154, 276, 14), () => DrawIcon("lipstick", 84, 166, 256));
        DrawIcon("kiss-mark", 234, 132, 144, degrees: 44);
    }

    private void DrawJamJar()
    {
        drawSetIcon("jar");
        clay.Shape(RoundRect(60, 78, 200, 212, 24), jam, 14);
        clay.Line(V(232, 112), V(232, 252), 12, new Color(0xFFFFFFFF).Fade(.55f));
        clay.Shape(RoundRect(92, 136, 116, 104, 14), paper, 5);
        clay.Shape(Heart(34).Moved(150, 190), jam, 7);
    }

    private void DrawMountainInTheSun()
    {
        DrawIcon("sun", 256, 78, 116);
        var slopes = Curve(Points("28,276 82,196 124,84 144,48 170,48 190,84 232,196 288,276"));
        var snow = Blob("157,6 228,46 234,136 202,124 182,156 157,128 131,158 112,124 80,136 86,46");
        clay.Shape(slopes, new(0xFF4F8DF0), 20);
        // The snow's outline reaches above the summit, y 6 against 48, so it is clipped to the
        // slopes.
        clay.DrawInside(slopes, () => clay.Shape(snow, new(0xFFF7FAFF), 10));
        clay.Shape(Blob("10,282 70,250 160,240 250,250 310,282 282,304 160,308 38,304"), Palette.Leaf, 14);
    }

    private void DrawBeachWithBall()
    {
        drawSetIcon("beach-with-umbrella");
        var ball = Disc(V(264, 246), 36);
        clay.Shape(ball, new(0xFF3D8BF0), 10);
        clay.DrawInside(ball, () => clay.Shape(Oval(264, 246, 13, 40).Turned(.5f), paper, 5));
    }

    private void DrawScoreWithNotes()
    {
        drawSetIcon("musical-score");
        DrawIcon("musical-note", 258, 150, 84);
    }

    private void DrawFruitBasket()
    {
        DrawIcon("green-apple", 212, 106, 108);
        DrawIcon("red-apple", 126, 96, 140);
        // Comes after the apples, so that they seem to lie in it.
        drawSetIcon("basket");
    }

    private void DrawCandlestick()
    {
        clay.Line(Disc(V(262, 262), 26), 14, brass);
        drawSetIcon("candle");
        clay.Shape(RoundRect(60, 272, 200, 34, 17), brass, 10);
    }

    private void DrawRainbowOnClouds()
    {
        // With corners as large as half the width, the top is a half circle around (160, 162). The
        // cut at y 236 leaves straight, flat feet.
        SKPath Arch(float radius) =>
            RoundRect(160 - radius, 162 - radius, 2 * radius, 480, radius).Within(RoundRect(0, 0, 320, 236));
        // Each band's inner radius is the next one's outer: 138 to 123, then 123 to 108, down to
        // 63 to 48.
        foreach (var (i, colour) in rainbow.Index())
            clay.Shape(Arch(138 - 15 * i).Without(Arch(123 - 15 * i)), new(colour), 6);
        // The clouds come last to hide the cut feet of the bands.
        DrawIcon("cloud", 72, 238, 136);
        DrawIcon("cloud", 248, 238, 136, isMirrored: true);
    }
}
