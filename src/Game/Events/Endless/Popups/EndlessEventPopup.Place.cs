namespace Zimoweave;

// The layout of the popup. The podium stands on the surface of the sea. In a wide window the board is larger, with
// title and buttons at its right.
public sealed partial class EndlessEventPopup
{
    private const float PodiumHeight = 412, ListTopPadding = 46, BoardWidth = 1440;
    /// <summary>The width of the title and the buttons where they stand beside the board.</summary>
    private const float SideWidth = 1120;
    /// <summary>How far the waves rise above the surface, and how far below it they hide what is there.</summary>
    private const float WaveCrest = 18, WaveTrough = 40;
    /// <summary>The distance between the last row and the dark water below it.</summary>
    private const float Gap = 20;
    /// <summary>Where Zimo rocks in the water at the foot of the podium, from the board's upper left corner.</summary>
    private static readonly Vector2 swimmingZimoOffset = new(152, PodiumHeight - 62);
    /// <summary>
    /// Up to this window height the card about the missing network keeps its place; in a higher window it moves down.
    /// </summary>
    private const float UsualWindowHeight = 1500;

    private static readonly Layout columnLayout = Layout.Column(50), rowLayout = Layout.Row(24);

    private static float BoardScale =>
        IsWide ? Math.Clamp((App.Current.ScreenSize.X - SideWidth) / BoardWidth, 1, Card.ScaleLimit) : 1;
    /// <summary>The space above the podium, and the space below the last row.</summary>
    private static float SpaceAbove => IsWide ? 96 : 296;
    private static float SpaceBelow => IsWide ? 150 : 250;
    private static float Surface => (SpaceAbove + PodiumHeight) * BoardScale;

    /// <summary>
    /// The number of rows that fit between the surface and the dark water, so that the player's own row, which may
    /// float at the lower end, stays above the dark.
    /// </summary>
    protected override float VisibleRows
    {
        get
        {
            float listHeight = (App.Current.Root.ActualSize.Y - Surface - SpaceBelow) / BoardScale - ListTopPadding;
            return MathF.Max(2, listHeight / LeaderboardUi.RowPitch - .1f);
        }
    }

    protected override void OnArranged()
    {
        base.OnArranged();
        Find<NoConnectionCard>()?.Translation = new(0, MathF.Max(0, ActualSize.Y - UsualWindowHeight) / 2);
        PlaceSea();
        PlaceBoard();
        PlaceTitleAndButtons();
    }

    private void PlaceSea()
    {
        sea.Surface = Surface;
        waves.Offset = new(0, Surface - WaveCrest);
        haze.Offset = new(0, Surface + WaveTrough);
        abyss.Height = SpaceBelow - Gap;
    }

    private void PlaceBoard()
    {
        standings.Offset = new(0, SpaceAbove);
        swimmingZimo.Offset = new Vector2(0, SpaceAbove) + swimmingZimoOffset;
        boardArea.Scale = BoardScale;
        boardArea.PaintsAtScale = true;
        boardArea.Offset = new(IsWide ? -SideWidth / 2 : 0, 0);
    }

    private void PlaceTitleAndButtons()
    {
        float sideOffset = BoardWidth * BoardScale / 2;  // the middle of the space beside the board
        foreach (var area in new[] { heading, buttonArea })
        {
            area.Scale = BoardScale;
            area.PaintsAtScale = true;
        }
        heading.Anchor = Place.Top;
        heading.Offset = IsWide ? new(sideOffset, 240) : new(0, 44);
        buttonArea.Anchor = IsWide ? Place.Center : Place.Bottom;
        buttonArea.Offset = IsWide ? new(sideOffset, 260) : new(0, -50);
        buttonArea.Layout = IsWide ? columnLayout : rowLayout;
    }
}
