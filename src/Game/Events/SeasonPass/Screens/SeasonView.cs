namespace Zimoweave;

/// <summary>A part of a season's place, for the window of a card.</summary>
public sealed class SeasonView : Camera
{
    private const float Wide = 1080;
    private readonly float top;

    public SeasonView(SeasonLook look, float top = 530)
    {
        (this.top, Width, Height, Clips, Touchable) = (top, Length.Fill, Length.Fill, true, false);
        Add(new Node { Width = Wide, Height = 1920, Anchor = Place.TopLeft, Children = [look.Place()] });
    }

    protected override void OnArranged()
    {
        Zoom = Extent.X / Wide;
        Look = new(Wide / 2, top + Extent.Y / Zoom / 2);
    }
}
