namespace Zimoweave;

/// <summary>
/// The text on a progress bar. Dark letters with a light outline are readable on the filled and on the empty part.
/// </summary>
public sealed class BarLabel : Label
{
    public BarLabel(string text = "", float size = 48) : base(text)
    {
        FontSize = size;
        Weight = 800;
        OutlineColour = Palette.Paper;
        OutlineWidth = size / 7;
    }
}
