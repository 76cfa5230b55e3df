namespace Zimoweave;

/// <summary>
/// Shows the name of a place that was just completed: in large letters below the island, or, if the island fills the
/// height of the window, on a ribbon below the place.
/// </summary>
public sealed class PlaceName : Node
{
    /// <summary>
    /// The distance from the place down to the ribbon, and the least distance from the ribbon to the bottom of the
    /// window.
    /// </summary>
    private const float RibbonDistance = 200, BottomMargin = 150;

    public PlaceName(string name, MissionSpot place)
    {
        Touchable = false;
        bool isBelowIsland = MapLayout.For(App.Current.ScreenSize) == MapLayout.Column;
        if (isBelowIsland)
        {
            Anchor = Place.Bottom;
            Pivot = Place.Bottom;
            Offset = new(0, -380);
            Add(new Label(name)
            {
                Width = 980, FontSize = 130, Weight = 800, Colour = Palette.Paper,
                OutlineColour = new(0xB0204A90), OutlineWidth = 18,
            });
        }
        else
        {
            var area = place.ScreenArea;
            Anchor = Place.TopLeft;
            Pivot = Place.Top;
            Offset = new(area.MidX, MathF.Min(area.Bottom + RibbonDistance, App.Current.ScreenSize.Y - BottomMargin));
            Add(new Ribbon(name) { IgnoresLayout = false, Offset = default });
        }
    }

    protected override void OnShow()
    {
        AudioManager.Instance.PlaySound(AudioType.Map_Success);
        GrowIn(.4f);
    }
}
