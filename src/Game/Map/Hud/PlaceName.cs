namespace Zimoweave;

/// <summary>
/// The name of a place that has just come alive: in large letters below the island, or where that fills the height on a
/// ribbon, in a wide window out at sea.
/// </summary>
public sealed class PlaceName : Node
{
    /// <param name="isOnRight">Where the place is: there is more sea on that side.</param>
    public PlaceName(string name, bool isOnRight)
    {
        Touchable = false;
        var plan = MapPlan.Of(App.Current.Extent);
        (Anchor, Offset) = plan == MapPlan.Column ? (Place.Bottom, new(0, -380))
            : plan == MapPlan.Row ? (Place.Bottom, new(0, -60))
            : isOnRight ? (Place.BottomRight, new(-130, -80)) : (Place.BottomLeft, new Vector2(130, -80));
        Add<Node>(plan != MapPlan.Column ? new Ribbon(name) { Loose = false, Offset = default } : new Label(name)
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
