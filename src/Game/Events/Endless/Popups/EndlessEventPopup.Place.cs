namespace Zimoweave;

// Where all of it lies. The podium stands on the surface of the sea; in a wide window the board is larger, and title
// and buttons stand at its right.
public sealed partial class EndlessEventPopup
{
    private const float PodiumTall = 412, UnderWater = 46, Column = 1440;
    /// <summary>So wide is what stands beside the board: title and buttons.</summary>
    private const float Beside = 1120;
    /// <summary>Waves rise so far above the surface, and hide what lies so far beneath it.</summary>
    private const float Crest = 18, Trough = 40;
    /// <summary>The dark ends so far below the last line.</summary>
    private const float Gap = 20;
    /// <summary>From the board's upper left corner: Zimo rocks in the water at the podium's foot.</summary>
    private static readonly Vector2 bathing = new(152, PodiumTall - 62);
    /// <summary>In a window so high the card about the network lies in the middle, in a higher one lower.</summary>
    private const float Usual = 1500;

    private static readonly Layout upright = Layout.Column(50), lying = Layout.Row(24);

    private static float Larger => IsWide ? Math.Clamp((App.Current.Extent.X - Beside) / Column, 1, Card.Larger) : 1;
    /// <summary>Above the podium, and below the last line.</summary>
    private static float Head => IsWide ? 96 : 296;
    private static float Feet => IsWide ? 150 : 250;
    private static float Surface => (Head + PodiumTall) * Larger;

    /// <summary>The player's line may float at the lower end: that lies above the deep.</summary>
    protected override float Rows =>
        MathF.Max(2, ((App.Current.Root.Extent.Y - Surface - Feet) / Larger - UnderWater) / (LeaderboardItem.Tall + 12)
            - .1f);

    protected override void OnArranged()
    {
        base.OnArranged();
        Find<NoConnectionCard>()?.Shift = new(0, MathF.Max(0, Extent.Y - Usual) / 2);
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
        (beach.Scale, beach.StandsScaled, beach.Offset) = (Larger, true, new(IsWide ? -Beside / 2 : 0, 0));
    }

    private void PlaceTitleAndButtons()
    {
        float right = Column * Larger / 2;                              // the middle of what the board leaves free
        foreach (var part in new[] { heading, ways }) (part.Scale, part.StandsScaled) = (Larger, true);
        (heading.Anchor, heading.Offset) = (Place.Top, IsWide ? new(right, 240) : new(0, 44));
        (ways.Anchor, ways.Offset) = IsWide ? (Place.Center, new Vector2(right, 260))
            : (Place.Bottom, new Vector2(0, -50));
        ways.Layout = IsWide ? upright : lying;
    }
}
