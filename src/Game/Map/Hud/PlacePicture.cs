namespace Zimoweave;

/// <summary>A mission's place as it will be when it lives, in any size: for popups and the bar above the map.</summary>
public sealed class PlacePicture : Camera
{
    public PlacePicture(int chapter, int mission, bool isOnIslet = false)
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        var spot = Island.Of(chapter - 1).Portrait(mission);
        spot.Offset = default;
        Fit = spot.Frame;
        if (isOnIslet)
        {
            Fit = new Rect(-290, MathF.Min(-300, Fit.Top), 290, 110);
            Add(new Islet());
        }
        Add(spot).Show(SpotLook.Solved);
    }
}
