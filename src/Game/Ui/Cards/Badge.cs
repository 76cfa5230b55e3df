namespace Zimoweave;

/// <summary>A small round sign on the corner of something: a number, "!" or "New". It grows with its text.</summary>
public class Badge : Box
{
    private readonly Label label;

    public string Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            Width = value.Length > 1 ? Length.Fit : Height;
        }
    }

    /// <summary>The colour of the badge. The text has an outline in a darker shade of it.</summary>
    public Color Colour
    {
        set
        {
            Fill = value;
            label.OutlineColour = value.Darker().Mix(Palette.Ink, .4f);
        }
    }

    public Badge(string text, Color? colour = null)
    {
        IgnoresLayout = true;
        Anchor = Place.TopRight;
        Pivot = Place.Center;
        Offset = new(-14, 14);
        Touchable = false;
        Height = 60;
        Radius = 30;
        Padding = (16, 0);
        label = Add(new Label { FontSize = 40, Weight = 800, Colour = Palette.Paper, OutlineWidth = 5 });
        Colour = colour ?? Palette.Coral;
        Text = text;
    }
}
