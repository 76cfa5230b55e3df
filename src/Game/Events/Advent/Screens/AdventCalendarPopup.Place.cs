namespace Zimoweave;

// Where all of it lies: on a phone above and below the house, and beside it as soon as there is room.
public sealed partial class AdventCalendarPopup
{
    /// <summary>On a phone the house leaves so much free: above for the title, below for what is there.</summary>
    private const float TitleRoom = 170, GoalRoom = 230, DoorsRoom = 240, ChanceRoom = 200;
    /// <summary>Else so much of the sky above its roof, and of the snow before it.</summary>
    private const float Sky = 50, Snow = 76;
    private const float HalfHouse = 540, GoalWide = 960;
    /// <summary>The garden has an end: in a wider window the house stands in the middle.</summary>
    private const float MostGarden = 5300;
    /// <summary>Else it moves aside, by no more than this part of the window.</summary>
    private const float MostAside = .46f;

    protected override void OnArranged()
    {
        if (Extent.IsBroad()) PlaceBeside();
        else PlaceAround();
        title.EnlargeIn(Extent, Card.Larger);
        foot.EnlargeIn(Extent, Card.Larger);
    }

    private void PlaceAround()
    {
        float below = GoalRoom + (slots.Count > 0 ? DoorsRoom : 0) + (chance.Active ? ChanceRoom : 0);
        house.Padding = new(0, TitleRoom, 0, below);
        (title.Offset, offline.Offset) = (new(0, 120), default);
        (foot.Anchor, foot.Offset) = (Place.Bottom, new(0, -40));
    }

    /// <summary>The house is as high as the window; all else stands in the middle of what is free beside it.</summary>
    private void PlaceBeside()
    {
        float aside = Math.Clamp(MostGarden - Extent.X, 0, Extent.X * MostAside);
        float wall = HalfHouse - aside / 2, column = (wall + Extent.X / 2) / 2;
        house.Padding = new(0, Sky, aside, Snow);
        (title.Offset, offline.Offset) = (new(column, 330), new(column, 150));
        (foot.Anchor, foot.Offset) = (Place.Center, new(column, 120));
    }
}
