namespace Zimoweave;

/// <summary>The play button and the name of the chapter. Both hide while a popup is open.</summary>
public sealed class PlayCorner : Node
{
    private const float MaxButtonWidth = 640;
    /// <summary>The space between the bottom bar and the play button beside it.</summary>
    private const float BarDistance = 12;
    /// <summary>The limits of the space between the play button and the edge of a wide window.</summary>
    private const float MinEdgeDistance = 27, MaxEdgeDistance = 200;
    /// <summary>
    /// The width of the island and of the play button, with a small gap. In a wide window, a name that is centred above
    /// the button may take the rest.
    /// </summary>
    private const float IslandAndButtonWidth = 1730;

    private readonly ChapterTitle name = new()
    {
        IgnoresLayout = true, Anchor = Place.Top, Pivot = Place.Bottom, Offset = new(0, -30),
    };
    private readonly PlayLevelButtonUi play = new();
    private readonly Label comingSoonText = new(Text.Misc("new_levels_coming_soon"))
    {
        Width = Length.Fill, Height = 190, FontSize = 48, MaxLines = 3, Colour = Palette.Paper,
        OutlineColour = new(0x70204A90), OutlineWidth = 7,
    };

    public PlayCorner() => Children = [name, play, comingSoonText];

    protected override void OnEnter()
    {
        _ = new UiPopupInteraction(this, away: 900);
        Listen(ChapterObject.refreshExternalUi, Refresh);
        Refresh();
    }

    /// <summary>Shows the play button, or, after the last level, a note that new levels are coming soon.</summary>
    private void Refresh()
    {
        comingSoonText.Active = Game.LastLevelReached && !ChampionsLotteryController.Instance.isEventActive;
        play.Active = !comingSoonText.Active;
    }

    /// <summary>
    /// Places the corner below the island or, in a wide window, at its right. There a long name takes two lines.
    /// </summary>
    public void PutInPlace(Vector2 window)
    {
        var layout = MapLayout.For(window);
        bool isWide = layout == MapLayout.Wide;
        float spaceBesideBar = (window.X - BottomBar.FullWidth) / 2 - BarDistance;
        float wideWidth = MathF.Min(MaxButtonWidth, spaceBesideBar - MinEdgeDistance);
        float edgeDistance = MathF.Min(MaxEdgeDistance, spaceBesideBar - wideWidth);
        if (layout == MapLayout.Column)
        {
            Anchor = Place.Bottom;
            Offset = new(0, -74 - BottomBar.FullHeight);
            Width = 860;
        }
        else if (layout == MapLayout.Row)
        {
            Anchor = Place.BottomRight;
            Offset = new(-30, -40);
            const float margins = 3 * 30;  // beside the bar, between it and the button, and beside the button
            Width = MathF.Min(MaxButtonWidth, window.X - BottomBar.FullWidth - margins);
        }
        else
        {
            Anchor = Place.BottomRight;
            Offset = new(-edgeDistance, -84);
            Width = wideWidth;
        }
        play.Width = MathF.Min(MaxButtonWidth, Width.Value);
        name.Active = layout != MapLayout.Row;
        name.Width = isWide ? window.X - 2 * edgeDistance - IslandAndButtonWidth : 1000;
        name.MaxLines = isWide ? 2 : 1;
    }
}
