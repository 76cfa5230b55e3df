namespace Zimoweave;

/// <summary>
/// Shows the number of cells in a drag, above the cell where the drag began. Hidden while there is only one cell.
/// </summary>
public sealed class ToolTipTile : Box
{
    private const float BubbleHeight = 76;
    /// <summary>The height of the bubble's upper edge above its position.</summary>
    public const float TopOffset = 1.5f * BubbleHeight;

    private readonly Label text = new() { FontSize = 54, Weight = 800, Colour = Palette.Paper };
    private int shownCount;
    private bool isCountVisible;

    public ToolTipTile()
    {
        Width = 104;
        Height = BubbleHeight;
        Radius = 38;
        Fill = Palette.Ink;
        Shadow = 12;
        Anchor = Place.TopLeft;
        Touchable = false;
        Scale = 0;
        Pivot = new(.5f, TopOffset / BubbleHeight);
        Add(text);
    }

    public void ShowCount(int count, Vector2 position)
    {
        if (shownCount == 0 && count > 0) Offset = position;  // the bubble stays there until the drag is over
        if (count == shownCount) return;
        shownCount = count;
        isCountVisible = count > 1 || count == 1 && isCountVisible;  // a drag that comes back counts down to 1
        if (isCountVisible) text.Text = count.ToString();
        float from = Scale, to = isCountVisible ? 1 : 0;
        if (from != to) Tween(.14f, t => Scale = from + (to - from) * t, Ease.OutBack);
        else if (to == 1) text.Pulse(.16f, growth: .2f);
    }
}
