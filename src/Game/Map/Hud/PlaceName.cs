namespace Zimoweave;

/// <summary>
/// The name of a place that has just come alive: in large letters below the island, or where that fills the height on a
/// ribbon at the foot of the place.
/// </summary>
public sealed class PlaceName : Node
{
    public PlaceName(string name, Spot place)
    {
        Touchable = false;
        bool isBelowIsland = MapPlan.Of(App.Current.Extent) == MapPlan.Column;
        (Anchor, Pivot, Offset) = isBelowIsland ? (Place.Bottom, Place.Bottom, new Vector2(0, -380))
            : (Place.TopLeft, Place.Top, new(place.Seen.MidX, place.Seen.Bottom + 200));
        Add<Node>(!isBelowIsland ? new Ribbon(name) { Loose = false, Offset = default } : new Label(name)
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
