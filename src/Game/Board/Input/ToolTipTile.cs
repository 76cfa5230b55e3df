namespace Zimoweave;

/// <summary>
/// Shows the number of cells in a drag, above the cell where the drag began. Hidden while there is only one cell.
/// </summary>
public sealed class ToolTipTile : Box
{
    private const float Tall = 76;
    /// <summary>The height of the bubble's upper edge above its position.</summary>
    public const float Reach = 1.5f * Tall;

    private readonly Label text = new() { FontSize = 54, Weight = 800, Color = Palette.Paper };
    private int shown;
    private bool isOut;

    public ToolTipTile()
    {
        Width = 104;
        Height = Tall;
        Radius = 38;
        Fill = Palette.Ink;
        Shadow = 12;
        Anchor = Place.TopLeft;
        Touchable = false;
        Scale = 0;
        Pivot = new(.5f, Reach / Tall);
        Add(text);
    }

    public void Count(int cells, Vector2 place)
    {
        if (shown == 0 && cells > 0) Offset = place;      // the bubble stays there until the drag is over
        if (cells == shown) return;
        shown = cells;
        isOut = cells > 1 || cells == 1 && isOut;           // a drag that comes back counts down to 1
        if (isOut) text.Text = cells.ToString();
        float from = Scale, to = isOut ? 1 : 0;
        if (from != to) Tween(.14f, t => Scale = from + (to - from) * t, Ease.OutBack);
        else if (to == 1) text.Tween(.16f, t => text.Scale = 1 + .2f * t, Ease.Punch(1));
    }
}
