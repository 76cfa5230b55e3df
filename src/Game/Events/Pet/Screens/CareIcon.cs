/*
 * Paints one of three pictures in daytime colours, chosen by the kind of care fixed at
 * construction.
 */
namespace Zimoweave;

/// <summary>The picture for a kind of care: a full bowl, the ball, or the tub.</summary>
public sealed class CareIcon : ClayPicture
{
    private readonly Care care;
    public CareIcon(Care care, float size)
    {
        this.care = care;
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => care;
    protected override void Paint(ClayPen c)
    {
        var day = PetRoomColours.Day;
        // A hundredth of the width, used for heights too: at a width of 200 it is 2, and the bowl
        // goes to (100, 168).
        float unit = ActualSize.X / 100;
        switch (care)
        {
            case Care.Feed:
                c.DrawAt(50 * unit, 84 * unit, 50 * unit, () =>
                {
                    // Later shapes cover earlier ones, so the food must come between the bowl's
                    // inside and its front.
                    PetThings.DrawBowlInside(c, day);
                    PetThings.DrawFood(c, day);
                    PetThings.DrawBowlFront(c, day);
                });
                break;
            case Care.Play: c.DrawAt(50 * unit, 50 * unit, 66 * unit, () => PetThings.DrawBall(c, day)); break;
            // Takes Care.Clean, the only named kind left.
            default:
                c.DrawAt(50 * unit, 78 * unit, 24 * unit, () =>
                {
                    PetThings.DrawTubInside(c, day);
                    c.DrawPart(V(0, -168), 0, _ => PetThings.DrawFoam(c, day, 165));
                    PetThings.DrawTubFront(c, day);
                });
                break;
        }
    }
}
