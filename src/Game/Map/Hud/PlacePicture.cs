namespace Zimoweave;

/// <summary>A mission's place as it will be when it lives, in any size: for popups and the bar above the map.</summary>
public sealed class PlacePicture : Camera
{
    public PlacePicture(int chapter, int mission)
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        var spot = Island.Of(chapter - 1).Portrait(mission);
        Fit = spot.Frame;
        Add(spot).Show(SpotLook.Solved);
    }
}
