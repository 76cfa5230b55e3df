using static Zimoweave.Outlines;

namespace Zimoweave;

// Where cards and buttons are. The pet is shown as large as they allow.
public sealed partial class RavudadePopup
{
    /// <summary>The height of the name plate, and of the card that shows how the pet grows.</summary>
    private const float PlateHigh = 116, GrowthHigh = 240;
    private const float TasksWide = QuestBarElement.Wide + Edge;
    private static readonly Layout lying = Layout.Row(Gap), upright = Layout.Column(Gap);

    /// <summary>The room and the window size for which everything was placed last.</summary>
    private (PetRoom? Room, Vector2 Window) placedFor;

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
        // otherwise the pet would jump when it has grown up and some cards disappear
        if (placedFor == (room, ActualSize)) return;
        placedFor = (room, ActualSize);
        bool isWide = ActualSize.IsWide();
        float aside = HasTaskColumn ? TasksWide : 0;
        (head.Anchor, head.Offset) = isWide ? (Place.TopLeft, V(190, Edge)) : (Place.Top, V(-aside / 2, Edge));
        plate.Anchor = isWide ? Place.Left : Place.Center;
        (foot.Anchor, foot.Offset) = isWide ? (Place.BottomRight, V(-Edge, -Edge)) : (Place.Bottom, V(0, -Edge));
        LayTasks(HasTaskColumn);
        room.Covered = isWide ? new(0, Edge, 0, Edge) : AroundPet(aside);
    }

    /// <summary>
    /// Returns the edges of the room that are hidden by cards. A grown-up pet only has its name and a line of text.
    /// </summary>
    private Insets AroundPet(float aside)
    {
        float above = Edge + PlateHigh + Gap, below = Edge + StatusHigh + Gap;
        if (Data.IsGrowing) above += GrowthHigh + Gap;
        if (Data.IsGrowing && !HasTaskColumn) below += QuestBarElement.Tall + Gap;
        return new(0, above, aside, below);
    }

    /// <summary>Places the tasks in a column or in a row. With a column, the time is shown below the pet.</summary>
    private void LayTasks(bool areUpright)
    {
        var time = status.Parent!;
        time.Loose = areUpright;
        time.Anchor = areUpright ? Place.Bottom : Place.Center;
        time.Offset = V(areUpright ? -TasksWide / 2 : 0, 0);
        foot.Width = areUpright ? Length.Fill : Length.Fit;
        foot.Padding = new(0, 0, areUpright ? Edge : 0, 0);
        (taskArea.Layout, taskArea.Anchor) = areUpright ? (upright, Place.Right) : (lying, Place.Center);
    }
}
