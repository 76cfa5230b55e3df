namespace Zimoweave;

/// <summary>
/// Shows a part of a season's background in the picture of a card. On a wide screen, it shows everything from the sky
/// to the ground.
/// </summary>
public sealed class SeasonView : Camera
{
    private const float FullWidth = 1080, FullHeight = 1920, VisibleTop = 130, VisibleBottom = 930;
    /// <summary>
    /// The width that is visible at least if the picture is enlarged. In less, the palms at both sides would cover each
    /// other.
    /// </summary>
    private const float MinVisibleWidth = 980;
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
        float visibleWidth = isEnlarged ? PictureWindow.VisibleWidthOf(this) : ActualSize.X;
        Zoom = visibleWidth / FullWidth;
        if (isEnlarged) Zoom = MathF.Min(ActualSize.Y / (VisibleBottom - VisibleTop), visibleWidth / MinVisibleWidth);
        var visibleSize = ActualSize / Zoom;
        landscape.Width = isEnlarged ? visibleWidth / Zoom : FullWidth;
        landscape.Height = isEnlarged ? VisibleTop + visibleSize.Y : FullHeight;
        Target = new(landscape.Width.Value - visibleSize.X / 2, (isEnlarged ? VisibleTop : top) + visibleSize.Y / 2);
    }
}
