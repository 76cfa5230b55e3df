namespace Zimoweave;

/// <summary>
/// A white label below a thing that stands free in a picture. On a gift it shows the amount.
/// </summary>
public sealed class GiftLabel : Box
{
    /// <summary>The height of a label as a part of its font size.</summary>
    public const float RelativeHeight = 1.2f;
    private readonly Label label;
    public string Caption { set => label.Text = value; }

    public GiftLabel(string text, float fontSize = 50)
    {
        Anchor = Place.Bottom;
        Height = fontSize * RelativeHeight;
        Radius = fontSize * .36f;
        Fill = Palette.Glass;
        Padding = new(fontSize * .36f, fontSize * .08f, fontSize * .36f, 0);
        Shadow = 9;
        ShadowColour = Palette.Shade;
        ShadowDrop = 5;
        label = Add(new Label(text) { FontSize = fontSize, Weight = 800 });
    }
}
