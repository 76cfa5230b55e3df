namespace Zimoweave;

/// <summary>
/// The name of a place that has just come alive: in large letters below the island, or where that fills the height on a
/// ribbon at the foot of the place.
/// </summary>
public sealed class PlaceName : Node
{
    /// <summary>So far below the place, and at least so far above the foot of the window.</summary>
    private const float Below = 200, Above = 150;

    public PlaceName(string name, Spot place)
    {
        Touchable = false;
        bool isBelowIsland = MapPlan.Of(App.Current.Extent) == MapPlan.Column;
        (Anchor, Pivot, Offset) = isBelowIsland ? (Place.Bottom, Place.Bottom, new Vector2(0, -380))
            : (Place.TopLeft, Place.Top, new(place.Seen.MidX,
                MathF.Min(place.Seen.Bottom + Below, App.Current.Extent.Y - Above)));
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
