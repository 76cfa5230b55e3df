namespace Zimoweave;

// The layout of the calendar. On a phone, title and buttons are above and below the house. In a broad window they are
// beside it.
public sealed partial class AdventCalendarPopup
{
    /// <summary>
    /// On a phone: the space above the house for the title, and below it for the progress and the offer of the last
    /// days.
    /// </summary>
    private const float TitleSpace = 170, GoalSpace = 230, LastChanceSpace = 200;
    /// <summary>
    /// In a broad window: the space for the sky above the roof, and for the snow in front of the house.
    /// </summary>
    private const float SkySpace = 50, SnowSpace = 76;
    private const float HalfHouseWidth = 540, GoalWidth = 960;
    /// <summary>The width of the garden. In a window that is wider than this, the house stands in the middle.</summary>
    private const float GardenWidth = 5300;
    /// <summary>
    /// In other broad windows: the largest part of the window's width that is kept free beside the house.
    /// </summary>
    private const float MaxFreeShare = .46f;

    protected override void OnArranged()
    {
        if (ActualSize.IsWiderThanHigh()) LayOutSideBySide();
        else LayOutNarrow();
        title.EnlargeIfWide(ActualSize, Card.ScaleLimit);
        footer.EnlargeIfWide(ActualSize, Card.ScaleLimit);
    }

    private void LayOutNarrow()
    {
        float spaceBelow = GoalSpace + (lastChanceButton.Active ? LastChanceSpace : 0);
        house.Padding = new(0, TitleSpace, 0, spaceBelow);
        title.Offset = new(0, 120);
        offlineCard.Offset = default;
        footer.Anchor = footer.Origin = Place.Bottom;
        footer.Offset = new(0, -40);
    }

    /// <summary>
    /// Makes the house as high as the window, and puts everything else into the middle of the free space beside it.
    /// </summary>
    private void LayOutSideBySide()
    {
        float freeWidth = Math.Clamp(GardenWidth - ActualSize.X, 0, ActualSize.X * MaxFreeShare);
        float houseEdge = HalfHouseWidth - freeWidth / 2, columnX = (houseEdge + ActualSize.X / 2) / 2;
        house.Padding = new(0, SkySpace, freeWidth, SnowSpace);
        title.Offset = new(columnX, 350);
        offlineCard.Offset = new(columnX, 170);
        footer.Anchor = footer.Origin = Place.Top;
        footer.Offset = new(columnX, 530);
    }
}
