namespace Zimoweave;

/// <summary>Sky, clouds and hills, behind every screen that has no picture of its own.</summary>
public class Backdrop : Node
{
    private readonly record struct Plant(string Icon, float X, float Up, float Size);

    private static readonly Plant[] far = [new("cherry-blossom", .90f, 440, 74), new("cherry-blossom", .20f, 455, 60)];
    // The middle stays free: there are the buttons.
    private static readonly Plant[] near =
    [
        new("sunflower", .07f, 310, 190), new("sunflower", .185f, 245, 140), new("four-leaf-clover", .06f, 105, 80),
        new("mushroom", .88f, 320, 170), new("mushroom", .965f, 215, 100), new("hedgehog", .885f, 135, 120),
    ];

    public Backdrop() => Width = Height = Length.Fill;

    protected override object? PaintKey => typeof(Backdrop);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        pen.Box(new Rect(0, 0, w, h), 0, Palette.Sky);
        Cloud(pen, w * .12f, 330, 1.1f);
        Cloud(pen, w * .93f, 440, 1.3f);
        Cloud(pen, w * .80f, 215, .6f);
        Hill(pen, Palette.FarHill, h - 420, new(w * .25f, h - 560), new(w * .45f, h - 470), new(w * .62f, h - 400),
            new(w * .8f, h - 330), new(w * .9f, h - 420), new(w, h - 470));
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

    private void Plants(Pen pen, Plant[] plants)
    {
        foreach (var (icon, x, up, size) in plants)
            pen.Icon(icon, Rect.Create(Extent.X * x - size / 2, Extent.Y - up, size, size));
    }

    private static void Cloud(Pen pen, float x, float y, float s)
    {
        using var path = Outlines.Build(p =>
        {
            Puff(-150, 0, 300, 74);
            Puff(-90, -50, 130, 100);
            Puff(-10, -26, 110, 90);
            void Puff(float left, float top, float width, float height)
            {
                float round = height / 2 * s;
                p.AddRoundRect(Rect.Create(x + left * s, y + top * s, width * s, height * s), round, round);
            }
        });
        pen.Path(path, new Fill(new(0xF0FFFFFF), new(0x88FFFFFF)));
    }
}
