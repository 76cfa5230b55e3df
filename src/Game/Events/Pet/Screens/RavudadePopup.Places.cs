using static Zimoweave.Outlines;

namespace Zimoweave;

// Where cards and buttons lie: the pet is seen as large as they leave room for it.
public sealed partial class RavudadePopup
{
    /// <summary>The name plate, and the card that tells how the pet grows.</summary>
    private const float PlateHigh = 116, GrowthHigh = 240;
    private const float TasksWide = QuestBarElement.Wide + Edge;
    private static readonly Layout lying = Layout.Row(Gap), upright = Layout.Column(Gap);

    /// <summary>The room and the window for which it was decided how much of it one sees.</summary>
    private (PetRoom? Room, Vector2 Window) seen;

    /// <summary>In half a screen the tasks stand one below the other, at the right of the pet.</summary>
    private static bool TasksStand => IsHalf && Data.IsGrowing;

    /// <summary>In a wide window the cards lie left and right of the pet, else above and below it.</summary>
    protected override void OnArranged()
    {
        if (seen == (room, Extent)) return;                 // nothing leaps when it has grown up, and cards go
        seen = (room, Extent);
        bool isWide = Extent.IsWide();
        float aside = TasksStand ? TasksWide : 0;
        (head.Anchor, head.Offset) = isWide ? (Place.TopLeft, V(190, Edge)) : (Place.Top, V(-aside / 2, Edge));
        plate.Anchor = isWide ? Place.Left : Place.Center;
        (foot.Anchor, foot.Offset) = isWide ? (Place.BottomRight, V(-Edge, -Edge)) : (Place.Bottom, V(0, -Edge));
        LayTasks(TasksStand);
        room.Covered = isWide ? new(0, Edge, 0, Edge) : AroundPet(aside);
    }

    /// <summary>When it doesn't grow any more, only its name and a word about it are left.</summary>
    private Insets AroundPet(float aside)
    {
        float above = Edge + PlateHigh + Gap, below = Edge + StatusHigh + Gap;
        if (Data.IsGrowing) above += GrowthHigh + Gap;
        if (Data.IsGrowing && !TasksStand) below += QuestBarElement.Tall + Gap;
        return new(0, above, aside, below);
    }

    /// <summary>Where they stand, the time is told below the pet.</summary>
    private void LayTasks(bool areUpright)
    {
        var time = status.Parent!;
        (time.Loose, time.Anchor) = (areUpright, areUpright ? Place.Bottom : Place.Center);
        time.Offset = V(areUpright ? -TasksWide / 2 : 0, 0);
        (foot.Width, foot.Padding) = (areUpright ? Length.Fill : Length.Fit, new(0, 0, areUpright ? Edge : 0, 0));
        (wishes.Layout, wishes.Anchor) = areUpright ? (upright, Place.Right) : (lying, Place.Center);
    }
}
