namespace Zimoweave;

// The layout of the popup. The podium stands on the surface of the sea. In a wide window the board is larger, with
// title and buttons at its right.
public sealed partial class EndlessEventPopup
{
    private const float PodiumTall = 412, UnderWater = 46, Column = 1440;
    /// <summary>The width of the title and the buttons where they stand beside the board.</summary>
    private const float Beside = 1120;
    /// <summary>How far the waves rise above the surface, and how far below it they hide what is there.</summary>
    private const float Crest = 18, Trough = 40;
    /// <summary>The distance between the last row and the dark water below it.</summary>
    private const float Gap = 20;
    /// <summary>Where Zimo rocks in the water at the foot of the podium, from the board's upper left corner.</summary>
    private static readonly Vector2 bathing = new(152, PodiumTall - 62);
    /// <summary>
    /// Up to this window height the card about the missing network keeps its place; in a higher window it moves down.
    /// </summary>
    private const float Usual = 1500;

    private static readonly Layout upright = Layout.Column(50), lying = Layout.Row(24);

    private static float Larger =>
        IsWide ? Math.Clamp((App.Current.ScreenSize.X - Beside) / Column, 1, Card.ScaleLimit) : 1;
    /// <summary>The space above the podium, and the space below the last row.</summary>
    private static float Head => IsWide ? 96 : 296;
    private static float Feet => IsWide ? 150 : 250;
    private static float Surface => (Head + PodiumTall) * Larger;

    /// <summary>
    /// The number of rows that fit between the surface and the dark water, so that the player's own row, which may
    /// float at the lower end, stays above the dark.
    /// </summary>
    protected override float Rows =>
        MathF.Max(2,
            ((App.Current.Root.ActualSize.Y - Surface - Feet) / Larger - UnderWater) / (LeaderboardItem.Tall + 12)
            - .1f);

    protected override void OnArranged()
    {
        base.OnArranged();
        Find<NoConnectionCard>()?.Translation = new(0, MathF.Max(0, ActualSize.Y - Usual) / 2);
        PlaceSea();
        PlaceBoard();
        PlaceTitleAndButtons();
    }

    private void PlaceSea()
    {
        sea.Surface = Surface;
        (waves.Offset, haze.Offset) = (new(0, Surface - Crest), new(0, Surface + Trough));
        abyss.Height = Feet - Gap;
    }

    private void PlaceBoard()
    {
        (standings.Offset, bather.Offset) = (new(0, Head), new Vector2(0, Head) + bathing);
        (beach.Scale, beach.PaintsAtScale, beach.Offset) = (Larger, true, new(IsWide ? -Beside / 2 : 0, 0));
    }

    private void PlaceTitleAndButtons()
    {
        float right = Column * Larger / 2;                              // the middle of the space beside the board
        foreach (var part in new[] { heading, ways })
        {
            part.Scale = Larger;
            part.PaintsAtScale = true;
        }
        (heading.Anchor, heading.Offset) = (Place.Top, IsWide ? new(right, 240) : new(0, 44));
        (ways.Anchor, ways.Offset) = IsWide ? (Place.Center, new Vector2(right, 260))
            : (Place.Bottom, new Vector2(0, -50));
        ways.Layout = IsWide ? upright : lying;
    }
}
