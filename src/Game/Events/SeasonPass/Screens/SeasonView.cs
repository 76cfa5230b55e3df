namespace Zimoweave;

/// <summary>A part of a season's place, for the window of a card.</summary>
public sealed class SeasonView : Camera
{
    private const float Wide = 1080, High = 1920;
    private readonly float top;
    private readonly Node place;

    /// <summary>All down to here is seen on a wide screen, too, and stands where no card hides it.</summary>
    public float Foot { private get; init; }

    public SeasonView(SeasonLook look, float top = 530)
    {
        (this.top, Width, Height, Clips, Touchable) = (top, Length.Fill, Length.Fill, true, false);
        place = Add(new Node { Width = Wide, Height = High, Anchor = Place.TopLeft, Children = [look.Place()] });
    }

    protected override void OnArranged()
    {
        bool isWhole = Foot > 0 && PictureWindow.FillsScreen(Extent.X);
        Zoom = isWhole ? Extent.Y / (Foot - top) : Extent.X / Wide;
        var seen = Extent / Zoom;
        float width = isWhole ? PictureWindow.SeenOf(this) / Zoom : Wide;
        (place.Width, place.Height) = (width, isWhole ? Foot : High);
        Look = new(width - seen.X / 2, top + seen.Y / 2);
    }
}
