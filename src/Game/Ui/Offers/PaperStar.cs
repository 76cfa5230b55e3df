namespace Zimoweave;

/// <summary>
/// A paper star on an offer. Its text says how much the player saves, or that the offer is the best one.
/// </summary>
internal sealed class PaperStar : ClayPicture
{
    private const float StarSize = 210;

    public PaperStar(string text)
    {
        Size = StarSize;
        Touchable = false;
        bool isLong = text.Length > 5;
        Add(new Label(text)
        {
            FontSize = isLong ? 44 : 66, Weight = 800, Colour = Palette.Paper, OutlineColour = Tone.Red.Rim,
            OutlineWidth = 7, Rotation = .1f, Width = isLong ? 150 : 176, MaxLines = isLong ? 2 : 1,
        });
    }

    protected override void Paint(ClayPen c)
    {
        using var star = Polygon(7, [.. Enumerable.Range(0, 28).Select(i =>
            V(StarSize, StarSize) / 2 + OvalPoint(i / 28f, 1, 1) * (i % 2 == 0 ? 102 : 86))]);
        c.Blur(star.Moved(0, 8), 8, Palette.Shade);
        c.Shape(star, Palette.Coral, 12);
    }
}
