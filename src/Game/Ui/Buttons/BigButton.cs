namespace Zimoweave;

/// <summary>A thick toy button: a face on a darker edge, with a light on top. One warm one a screen.</summary>
public class BigButton : ZimoButton
{
    private const float Thick = 16;
    public readonly Label Caption;

    public Tone Tone { get; set { field = value; Caption?.Outline = value.Rim; Repaint(); } } = Tone.Warm;

    public BigButton(string text, Action? tap = null, string? icon = null)
    {
        (Width, Height, Radius) = (560, 168, 64);
        (Layout, Padding) = (Layout.Row(16), new(44, 0, 44, Thick));
        if (icon != null) Add(new Icon(icon, 84));
        Caption = Add(new Label(text) { FontSize = 68, Weight = 800, Color = Palette.Paper, Outline = Tone.Rim, OutlineWidth = 5 });
        SetOnClickEvent(tap);
    }

    protected override object? PaintKey => (Tone, Radius);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        pen.Shadow(new Rect(8, 18, w - 8, h + 8), Radius, 20, Palette.Shade);
        pen.Box(new Rect(0, 10, w, h), Radius, Tone.Edge);
        pen.Box(new Rect(0, 0, w, h - Thick), Radius, Tone.Face);
        pen.Box(new Rect(22, 10, w - 22, h * .40f), Radius * .6f, new Color(0x38FFFFFF));
    }
}

/// <summary>A big button with its price: the coin lies on white, for on orange it drowns.</summary>
public class PriceButton : BigButton
{
    public readonly Label Price;

    public PriceButton(string text, int price, Action? tap = null, string coin = "coin") : base(text, tap)
    {
        (Width, Padding) = (700, new(44, 0, 26, 16));
        Caption.Width = Length.Fill;                                    // a long word gives way to the price
        Add(new Box
        {
            Height = 104, Radius = 52, Fill = Palette.Glass, Padding = new(14, 0, 30, 0), Layout = Layout.Row(8),
            Children = [new Icon(coin, 80), Price = new Label(Numbers.Written(price)) { FontSize = 56, Weight = 800 }],
        });
    }
}

/// <summary>Only words: for what one may do, but is not asked to.</summary>
public class QuietButton : ZimoButton
{
    public QuietButton(string text, Action? tap = null)
    {
        (Width, Height) = (500, 90);
        Add(new Label(text) { FontSize = 50, Color = Palette.Soft });
        SetOnClickEvent(tap);
    }
}
