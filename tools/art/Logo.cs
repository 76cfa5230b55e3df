using static Zimoweave.Outlines;
using Rect = SkiaSharp.SKRect;

namespace Zimoweave.Art;

/// <summary>
/// The name of the game on a dark base. The dot of the i is a puzzle cell, and the o is wound from thread. The thread
/// runs on through the second line, in front of some letters and behind others.
/// </summary>
internal sealed class Logo : ClayPicture
{
    private static readonly Color night = new(0xFF3F43AE), sun = new(0xFFFFCB4D), silk = new(0xFFFF7482);

    /// <summary>
    /// A letter with the position of its lower left corner, its size and its rotation. If it is crossed, the thread
    /// runs in front of it.
    /// </summary>
    private sealed record Letter(string Text, float X, float Y, float Size, float Rotation, Color Colour,
        bool IsCrossed = false)
    {
        public readonly SKPath Shape = Outline(Text, X, Y, Size).Turned(Rotation);
    }

    public Logo()
    {
        Width = 1080;
        Height = 720;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override void Paint(ClayPen clay)
    {
        Letter[] letters =
        [
            new("Z", 118, 350, 430, -.07f, Materials.White),
            new("ı", 352, 338, 430, .02f, Materials.White),
            new("m", 456, 338, 430, -.02f, Materials.White),
            new("o", 790, 352, 430, .05f, silk),
            new("w", 70, 612, 370, -.05f, sun, IsCrossed: true),
            new("e", 338, 626, 370, .03f, sun),
            new("a", 518, 626, 370, -.03f, sun, IsCrossed: true),
            new("v", 696, 620, 370, .03f, sun),
            new("e", 854, 606, 370, .06f, sun, IsCrossed: true),
        ];
        var dot = RoundRect(368, 20, 92, 92, 26).Turned(.12f);
        const string threadPoints =
            "955,330 1030,400 1040,480 960,530 840,500 700,545 590,500 440,545 300,500 160,545 40,500";
        var thread = Curve(Points(threadPoints)).Thickened(17, line: true);
        DrawBase(clay, Union([.. letters.Select(letter => letter.Shape.Thickened(60)), dot.Thickened(60)]));
        clay.Shape(thread, silk, 7);
        foreach (var letter in letters) DrawLetter(clay, letter, thread);
        clay.Blur(dot.Moved(0, 10), 5, night.Darker().Fade(.6f));
        clay.Shape(dot, Materials.Cell, 18, .9f);
    }

    private static void DrawBase(ClayPen clay, SKPath outline)
    {
        var whole = FillHoles(outline);
        clay.Blur(whole.Moved(0, 40), 24, new Color(0x661C3C8C));
        for (int depth = 28; depth > 0; depth -= 2) clay.Flat(whole.Moved(0, depth), night.Darker().Darker());
        clay.Shape(whole, night, 14, .5f, .2f);
    }

    private static void DrawLetter(ClayPen clay, Letter letter, SKPath thread)
    {
        clay.Blur(letter.Shape.Moved(0, 10), 5, night.Darker().Fade(.6f));
        clay.Shape(letter.Shape, letter.Colour, 22, .8f);
        if (letter.Text == "o") clay.DrawInside(letter.Shape, () => DrawStrands(clay, letter.Shape.Bounds));
        if (!letter.IsCrossed) return;
        clay.DrawInside(letter.Shape, () => clay.Blur(thread.Moved(2, 9), 4, sun.Darker().Darker().Fade(.55f)));
        clay.DrawInside(letter.Shape.Thickened(6), () => clay.Shape(thread, silk, 7));
    }

    /// <summary>Draws the strands of thread across the o.</summary>
    private static void DrawStrands(ClayPen clay, Rect ring)
    {
        var middle = V(ring.MidX, ring.MidY);
        for (int i = 0; i < 18; i++)
        {
            float fraction = i / 18f;
            var strand = Arc(middle + OvalPoint(fraction, 40, 44), middle + OvalPoint(fraction, 92, 96),
                middle + OvalPoint(fraction + .09f, 140, 140));
            clay.Line(strand, 5, silk.Darker().Fade(.5f));
        }
    }

    private static SKPath Outline(string text, float x, float y, float size)
    {
        using var font = new SKFont(App.Current.Assets.Font("Baloo2-800"), size) { Hinting = SKFontHinting.None };
        return Union([font.GetTextPath(text, new SKPoint(x, y))]);
    }

    /// <summary>Closes the small holes in a shape, through which the sky would be visible.</summary>
    private static SKPath FillHoles(SKPath shape)
    {
        using var measure = new SKPathMeasure(shape);
        var contours = new List<SKPath>();
        do
        {
            contours.Add(measure.GetSegment(0, measure.Length, true)!);
        }
        while (measure.NextContour());
        return Union(contours);
    }
}
