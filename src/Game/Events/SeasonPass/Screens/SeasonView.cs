namespace Zimoweave;

/// <summary>
/// Shows a part of a season's background in the picture of a card. On a wide screen, it shows everything from the sky
/// to the ground.
/// </summary>
public sealed class SeasonView : Camera
{
    private const float Wide = 1080, High = 1920, Sky = 130, Foot = 930;
    private readonly float top;
    private readonly Node place;

    public SeasonView(SeasonLook look, float top = 530)
    {
        this.top = top;
        Width = Length.Fill;
        Height = Length.Fill;
        Clips = true;
        Touchable = false;
        place = Add(new Node { Width = Wide, Height = High, Anchor = Place.TopLeft, Children = [look.Place()] });
        foreach (var ground in place.All<Backdrop>()) ground.IsBare = true;
    }

    protected override void OnArranged()
    {
        bool isAside = PictureWindow.IsEnlarged(ActualSize.X);
        Zoom = isAside ? ActualSize.Y / (Foot - Sky) : ActualSize.X / Wide;
        (place.Width, place.Height) = isAside ? (PictureWindow.VisibleWidthOf(this) / Zoom, Foot) : (Wide, High);
        var seen = ActualSize / Zoom;
        Target = new(place.Width.Value - seen.X / 2, (isAside ? Sky : top) + seen.Y / 2);
    }
}
