namespace Zimoweave;

/// <summary>
/// Shows a part of a season's background in the picture of a card. On a wide screen, it shows everything from the sky
/// to the ground.
/// </summary>
public sealed class SeasonView : Camera
{
    private const float FullWidth = 1080, FullHeight = 1920, VisibleTop = 130, VisibleBottom = 930;
    private readonly float top;
    private readonly Node landscape;

    /// <param name="top">The height in the background at which the visible part begins, if the screen isn't
    /// wide.</param>
    public SeasonView(SeasonLook look, float top = 530)
    {
        this.top = top;
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        landscape = Add(new Node
        {
            Width = FullWidth, Height = FullHeight, Anchor = Place.TopLeft, Children = [look.MakeBackground()],
        });
        foreach (var backdrop in landscape.All<Backdrop>()) backdrop.IsBare = true;
    }

    protected override void OnArranged()
    {
        bool isEnlarged = PictureWindow.IsEnlarged(ActualSize.X);
        Zoom = isEnlarged ? ActualSize.Y / (VisibleBottom - VisibleTop) : ActualSize.X / FullWidth;
        landscape.Width = isEnlarged ? PictureWindow.VisibleWidthOf(this) / Zoom : FullWidth;
        landscape.Height = isEnlarged ? VisibleBottom : FullHeight;
        var visibleSize = ActualSize / Zoom;
        Target = new(landscape.Width.Value - visibleSize.X / 2, (isEnlarged ? VisibleTop : top) + visibleSize.Y / 2);
    }
}
