namespace Zimoweave;

// The layout of the calendar. On a phone, title and buttons are above and below the house. In a broad window they are
// beside it.
public sealed partial class AdventCalendarPopup
{
    /// <summary>
    /// On a phone: the space above the house for the title, and below it for the progress, for doors without a window,
    /// and for the offer of the last days.
    /// </summary>
    private const float TitleRoom = 170, GoalRoom = 230, DoorsRoom = 240, ChanceRoom = 200;
    /// <summary>
    /// In a broad window: the space for the sky above the roof, and for the snow in front of the house.
    /// </summary>
    private const float Sky = 50, Snow = 76;
    private const float HalfHouse = 540, GoalWide = 960;
    /// <summary>The width of the garden. In a window that is wider than this, the house stands in the middle.</summary>
    private const float MostGarden = 5300;
    /// <summary>
    /// In other broad windows: the largest part of the window's width that is kept free beside the house.
    /// </summary>
    private const float MostAside = .46f;

    protected override void OnArranged()
    {
        if (ActualSize.IsBroad()) PlaceBeside();
        else PlaceAround();
        title.EnlargeIfWide(ActualSize, Card.ScaleLimit);
        foot.EnlargeIfWide(ActualSize, Card.ScaleLimit);
    }

    private void PlaceAround()
    {
        float below = GoalRoom + (slots.Count > 0 ? DoorsRoom : 0) + (chance.Active ? ChanceRoom : 0);
        house.Padding = new(0, TitleRoom, 0, below);
        title.Offset = new(0, 120);
        offline.Offset = default;
        foot.Anchor = Place.Bottom;
        foot.Offset = new(0, -40);
    }

    /// <summary>
    /// Makes the house as high as the window, and puts everything else into the middle of the free space beside it.
    /// </summary>
    private void PlaceBeside()
    {
        float aside = Math.Clamp(MostGarden - ActualSize.X, 0, ActualSize.X * MostAside);
        float wall = HalfHouse - aside / 2, column = (wall + ActualSize.X / 2) / 2;
        house.Padding = new(0, Sky, aside, Snow);
        title.Offset = new(column, 330);
        offline.Offset = new(column, 150);
        foot.Anchor = Place.Center;
        foot.Offset = new(column, 120);
    }
}
