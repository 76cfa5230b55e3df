namespace Zimoweave;

/// <summary>
/// The background of a <see cref="PictureWindow" />: a small picture of a landscape while the window is above the text
/// of a card, and the whole landscape where the window is larger.
/// </summary>
public sealed class PictureWindowLandscape : Node
{
    /// <summary>How far down the sky of the whole landscape reaches.</summary>
    private const float Horizon = 400;
    private readonly Scenery scenery;
    private readonly ThemePicture smallPicture;
    private Backdrop? fullLandscape;

    public PictureWindowLandscape(Scenery scenery, ThemePicture smallPicture)
    {
        this.scenery = scenery;
        this.smallPicture = smallPicture;
        Size = Length.Fill;
        Children = [smallPicture];
    }

    protected override void OnArranged()
    {
        bool isEnlarged = PictureWindow.IsEnlarged(ActualSize.X);
        smallPicture.Active = !isEnlarged;
        fullLandscape?.Active = isEnlarged;
        if (!isEnlarged) return;
        fullLandscape ??= Add(new Backdrop(scenery)
        {
            Horizon = Horizon, Anchor = Engine.Place.TopRight, Origin = Engine.Place.TopRight, PaintsAtScale = true,
        });
        var window = Up<PictureWindow>()!;
        var (scale, visibleWidth) = window.Placement == PicturePosition.OnScreen
            ? PictureWindow.SharedLayout(App.Current.ScreenSize.X)
            : (window.Scale, window.VisibleWidth);
        fullLandscape.Scale = scale / window.Scale;
        float width = PictureWindow.VisibleWidthOf(this), height = ActualSize.Y;
        fullLandscape.Width = width / fullLandscape.Scale;
        fullLandscape.Height = height / fullLandscape.Scale;
        fullLandscape.VisibleWidth = MathF.Round(visibleWidth);
    }
}
