namespace Zimoweave;

/// <summary>Sky, clouds and hills, behind every screen that has no picture of its own.</summary>
public class Backdrop : Node
{
    private static readonly (string Icon, float X, float Up, float Size)[] far = [("cherry-blossom", .90f, 440, 74), ("cherry-blossom", .20f, 455, 60)];
    private static readonly (string Icon, float X, float Up, float Size)[] near =
    [
        ("sunflower", .07f, 300, 190), ("sunflower", .19f, 235, 150), ("mushroom", .87f, 300, 170),
        ("mushroom", .76f, 215, 110), ("four-leaf-clover", .47f, 175, 90), ("hedgehog", .6f, 235, 130),
    ];

    public Backdrop() => Width = Height = Length.Fill;

    protected override object? PaintKey => typeof(Backdrop);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        pen.Box(new Rect(0, 0, w, h), 0, Palette.Sky);
        foreach (var (x, y, size) in new[] { (.12f, 330f, 1.1f), (.93f, 440f, 1.3f), (.8f, 215f, .6f) }) Cloud(pen, w * x, y, size);
        Hill(pen, Palette.FarHill, h - 420, new(w * .25f, h - 560), new(w * .45f, h - 470), new(w * .62f, h - 400), new(w * .8f, h - 330), new(w * .9f, h - 420), new(w, h - 470));
        Plants(pen, far);
        Hill(pen, Palette.NearHill, h - 230, new(w * .3f, h - 160), new(w * .5f, h - 330), new(w, h - 270));
        Plants(pen, near);
    }

    /// <summary>From the left edge along curves of three points each, and closed below.</summary>
    private void Hill(Pen pen, Fill fill, float left, params SKPoint[] line)
    {
        using var path = Outlines.Build(p =>
        {
            p.MoveTo(0, left);
            for (int i = 0; i < line.Length; i += 3) p.CubicTo(line[i], line[i + 1], line[i + 2]);
            p.LineTo(Extent.X, Extent.Y);
            p.LineTo(0, Extent.Y);
        });
        pen.Path(path, fill);
    }

    private void Plants(Pen pen, (string Icon, float X, float Up, float Size)[] plants)
    {
        foreach (var (icon, x, up, size) in plants) pen.Icon(icon, Rect.Create(Extent.X * x - size / 2, Extent.Y - up, size, size));
    }

    private static void Cloud(Pen pen, float x, float y, float s)
    {
        using var path = Outlines.Build(p =>
        {
            Puff(-150, 0, 300, 74);
            Puff(-90, -50, 130, 100);
            Puff(-10, -26, 110, 90);
            void Puff(float left, float top, float width, float height) =>
                p.AddRoundRect(Rect.Create(x + left * s, y + top * s, width * s, height * s), height / 2 * s, height / 2 * s);
        });
        pen.Path(path, new Fill(new(0xF0FFFFFF), new(0x88FFFFFF)));
    }
}
