namespace Zimoweave;

/// <summary>
/// A picture of a mission's place, in any size. It shows the place solved, with everything that moves.
/// </summary>
public sealed class PlacePicture : Camera
{
    public PlacePicture(int chapter, int mission, bool isOnIslet = false)
    {
        Size = Length.Fill;
        Touchable = false;
        var spot = Island.Of(chapter - 1).MakeSpot(mission);
        spot.Offset = default;
        FitArea = spot.Frame;
        if (isOnIslet)
        {
            // enlarges small places, such as a pond
            spot.Scale = Math.Clamp(MathF.Min(420 / FitArea.Width, 270 / FitArea.Height), 1, 1.6f);
            spot.PaintsAtScale = true;
            FitArea = new Rect(-290, MathF.Min(-300, FitArea.Top), 290, 110);
            Add(new Islet());
        }
        Add(spot).Show(MissionSpotLook.Solved);
    }
}
