namespace Zimoweave;

// Where cards and buttons are. The pet is shown as large as they allow.
public sealed partial class RavudadePopup
{
    /// <summary>The height of the name plate, and of the card that shows how the pet grows.</summary>
    private const float NamePlateHeight = 116, GrowthCardHeight = 240;
    private const float TaskColumnWidth = QuestBarElement.FullWidth + Edge;
    private static readonly Layout rowLayout = Layout.Row(Gap), columnLayout = Layout.Column(Gap);

    /// <summary>The room and the window size for which everything was placed last.</summary>
    private (PetRoom? Room, Vector2 Window) lastPlacement;

    /// <summary>
    /// True in a window that takes up half of the screen: the tasks then stand one below the other, to the right of the
    /// pet.
    /// </summary>
    private static bool HasTaskColumn => IsHalfScreen && Data.IsGrowing;

    /// <summary>
    /// Places the cards to the left and right of the pet in a wide window, and above and below it in all others.
    /// </summary>
    protected override void OnArranged()
    {
        // Nothing is moved without need: the pet would jump when it has grown up and some cards disappear.
        if (lastPlacement == (room, ActualSize)) return;
        lastPlacement = (room, ActualSize);
        bool isWide = ActualSize.IsWide();
        float columnWidth = HasTaskColumn ? TaskColumnWidth : 0;
        header.Anchor = isWide ? Place.TopLeft : Place.Top;
        header.Offset = V(isWide ? 190 : -columnWidth / 2, Edge);
        namePlate.Anchor = isWide ? Place.Left : Place.Center;
        footer.Anchor = isWide ? Place.BottomRight : Place.Bottom;
        footer.Offset = V(isWide ? -Edge : 0, -Edge);
        ArrangeTasks(HasTaskColumn);
        room.CoveredEdges = isWide ? new(0, Edge, 0, Edge) : GetCoveredEdges(columnWidth);
    }

    /// <summary>
    /// Returns the edges of the room that are hidden by cards. A grown-up pet only has its name and a line of text.
    /// </summary>
    private Insets GetCoveredEdges(float columnWidth)
    {
        float above = Edge + NamePlateHeight + Gap, below = Edge + StatusHeight + Gap;
        if (Data.IsGrowing) above += GrowthCardHeight + Gap;
        if (Data.IsGrowing && !HasTaskColumn) below += QuestBarElement.FullHeight + Gap;
        return new(0, above, columnWidth, below);
    }

    /// <summary>Places the tasks in a column or in a row. With a column, the time is shown below the pet.</summary>
    private void ArrangeTasks(bool isColumn)
    {
        var statusCard = status.Parent!;
        statusCard.IgnoresLayout = isColumn;
        statusCard.Anchor = isColumn ? Place.Bottom : Place.Center;
        statusCard.Offset = V(isColumn ? -TaskColumnWidth / 2 : 0, 0);
        footer.Width = isColumn ? Length.Fill : Length.Fit;
        footer.Padding = new(0, 0, isColumn ? Edge : 0, 0);
        taskArea.Layout = isColumn ? columnLayout : rowLayout;
        taskArea.Anchor = isColumn ? Place.Right : Place.Center;
    }
}
