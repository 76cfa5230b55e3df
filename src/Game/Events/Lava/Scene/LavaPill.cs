namespace Zimoweave;

/// <summary>A small label with an icon and a number, over the lake.</summary>
public sealed class LavaPill : Box
{
    private readonly Label label = new() { FontSize = 46, Colour = Palette.Soft };
    public string Text { set => label.Text = value; }

    public LavaPill(string icon)
    {
        Height = 76;
        Radius = 38;
        Fill = Palette.Mist;
        Padding = new(18, 0, 30, 0);
        Layout = Layout.Row(12);
        Children = [new Icon(icon, 54), label];
    }
}
