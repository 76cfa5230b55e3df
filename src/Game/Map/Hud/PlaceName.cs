namespace Zimoweave;

/// <summary>
/// The name of a place that has just come alive: in large letters below the island, or in a wide window on a ribbon out
/// at sea.
/// </summary>
public sealed class PlaceName : Node
{
    /// <param name="isOnRight">Where the place is: there is more sea on that side.</param>
    public PlaceName(string name, bool isOnRight)
    {
        Touchable = false;
        bool isWide = App.Current.IsWide();
        (Anchor, Offset) = !isWide ? (Place.Bottom, new(0, -380))
            : isOnRight ? (Place.BottomRight, new(-130, -80)) : (Place.BottomLeft, new Vector2(130, -80));
        Add<Node>(isWide ? new Ribbon(name) { Loose = false, Offset = default } : new Label(name)
        {
            Width = 980, FontSize = 130, Weight = 800, Color = Palette.Paper,
            Outline = new(0xB0204A90), OutlineWidth = 18,
        });
    }

    protected override void OnShow()
    {
        AudioManager.Instance.PlaySound(AudioType.Map_Success);
        Tween(.4f, t => Scale = t, Ease.Settle);
    }
}
