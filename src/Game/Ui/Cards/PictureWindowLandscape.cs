namespace Zimoweave;

/// <summary>
/// The background of a <see cref="PictureWindow" />: a small picture of a landscape while the window is above the text
/// of a card, and the whole landscape where the window is larger.
/// </summary>
public sealed class PictureWindowLandscape : Node
{
    /// <summary>How far down the sky of the whole landscape reaches.</summary>
    private const float Horizon = 400;
    /// <summary>How much larger the small picture is beside a caption than it needs to be.</summary>
    private const float ScaleBesideCaption = 1.25f;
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
        var window = Up<PictureWindow>()!;
        bool isEnlarged = PictureWindow.IsEnlarged(ActualSize.X);
        smallPicture.Active = !isEnlarged;
        fullLandscape?.Active = isEnlarged;
        if (!isEnlarged)
        {
            FitSmallPicture(window);
            return;
        }
        fullLandscape ??= Add(new Backdrop(scenery)
        {
            Horizon = Horizon, Anchor = Engine.Place.TopRight, Origin = Engine.Place.TopRight, PaintsAtScale = true,
        });
        var (scale, visibleWidth) = window.Placement == PicturePosition.OnScreen
            ? PictureWindow.SharedLayout(App.Current.ScreenSize.X)
            : (window.Scale, window.VisibleWidth);
        fullLandscape.Scale = scale / window.Scale;
        float width = PictureWindow.VisibleWidthOf(this), height = ActualSize.Y;
        fullLandscape.Width = width / fullLandscape.Scale;
        fullLandscape.Height = height / fullLandscape.Scale;
        fullLandscape.VisibleWidth = MathF.Round(visibleWidth);
    }

    /// <summary>Beside a caption, only the middle of the small picture is visible.</summary>
    private void FitSmallPicture(PictureWindow window)
    {
        smallPicture.Anchor = Engine.Place.Bottom;
        var size = ActualSize;
        if (window.IsBesideCaption)
            size = window.StandardSize * (ScaleBesideCaption * ActualSize.Y / window.StandardSize.Y);
        smallPicture.Width = size.X;
        smallPicture.Height = size.Y;
    }
}
