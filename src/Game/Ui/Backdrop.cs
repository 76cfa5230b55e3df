namespace Zimoweave;

/// <summary>The colours and plants of a place: one for each theme of the board.</summary>
public sealed class Scenery(string id, string sky, string far, string near, string cloud, string plants, string trees)
{
    public string id { get; } = id;
    internal readonly Fill Sky = Colours(sky), Far = Colours(far), Near = Colours(near);
    internal readonly Color Cloud = Colours(cloud).First;
    internal readonly string[] Plants = plants.Split(' ');
    internal readonly string Trees = trees;

    private static Fill Colours(string text) => new([.. text.Split(' ').Select(c => Color.Parse("#" + c))]);
}

/// <summary>Sky, clouds and hills, behind every screen that has no picture of its own.</summary>
public class Backdrop : Node
{
    // The middle stays free: there are the buttons.
    private static readonly (float X, float Up, float Size)[] near =
        [(.07f, 310, 190), (.185f, 245, 140), (.06f, 105, 80), (.88f, 320, 170), (.965f, 215, 100), (.885f, 135, 120)];
    private static readonly (float X, float Up, float Size)[] far = [(.90f, 440, 74), (.20f, 455, 60)];

    private const float Phone = 1080;
    private readonly Scenery scenery;

    /// <summary>No plants in front: they would peep out from behind buttons.</summary>
    public bool IsBare
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    }

    public Backdrop(Scenery? scenery = null)
    {
        Width = Height = Length.Fill;
        this.scenery = scenery ?? CosmeticLoader.GetThemePreview(CosmeticsSave.Default);
    }

    protected override object? PaintKey => (scenery, IsBare);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        pen.Box(new Rect(0, 0, w, h), 0, scenery.Sky);
        Cloud(pen, w * .12f, 330, 1.1f);
        Cloud(pen, w * .93f, 440, 1.3f);
        Cloud(pen, w * .80f, 215, .6f);
        Hill(pen, scenery.Far, h - 420, new(w * .25f, h - 560), new(w * .45f, h - 470), new(w * .62f, h - 400),
            new(w * .8f, h - 330), new(w * .9f, h - 420), new(w, h - 470));
        foreach (var place in far) Plant(pen, scenery.Trees, place);
        Hill(pen, scenery.Near, h - 230, new(w * .3f, h - 160), new(w * .5f, h - 330), new(w, h - 270));
        for (int i = 0; i < near.Length && !IsBare; i++) Plant(pen, scenery.Plants[i], near[i]);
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

    /// <summary>As far from the nearer edge as on a phone, so that it stays clear of the buttons.</summary>
    private void Plant(Pen pen, string icon, (float X, float Up, float Size) place)
    {
        float x = place.X < .5f ? place.X * Phone : Extent.X - (1 - place.X) * Phone;
        pen.Icon(icon, Rect.Create(x - place.Size / 2, Extent.Y - place.Up, place.Size, place.Size));
    }

    private void Cloud(Pen pen, float x, float y, float s)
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
        pen.Path(path, new Fill(scenery.Cloud.WithAlpha(0xF0), scenery.Cloud.WithAlpha(0x88)));
    }
}
