namespace Zimoweave;

/// <summary>The picture after the last place: Zimo looks out for the islands that are still to come.</summary>
public sealed class LookoutPicture : Camera
{
    public LookoutPicture()
    {
        Size = Length.Fill;
        Touchable = false;
        FitArea = new Rect(-290, -400, 290, 110);
        Children = [new Islet(), new Zimo(380, ZimoPose.Look) { Anchor = Place.TopLeft, Pivot = Zimo.Feet }];
    }
}
