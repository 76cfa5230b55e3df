namespace Zimoweave;

/// <summary>
/// The background of a <see cref="PictureWindow" />: a small picture of a landscape while the window is above the text
/// of a card, and the whole landscape where the window is larger.
/// </summary>
public sealed class WindowLandscape : Node
{
    private const float Horizon = 400;
    private readonly Scenery place;
    private readonly ThemePicture piece;
    private Backdrop? whole;

    public WindowLandscape(Scenery place, ThemePicture piece)
    {
        this.place = place;
        this.piece = piece;
        Width = Length.Fill;
        Height = Length.Fill;
        Children = [piece];
    }

    protected override void OnArranged()
    {
        bool isAside = PictureWindow.IsEnlarged(ActualSize.X);
        piece.Active = !isAside;
        whole?.Active = isAside;
        if (!isAside) return;
        whole ??= Add(new Backdrop(place)
        {
            Horizon = Horizon, Anchor = Engine.Place.TopRight, Origin = Engine.Place.TopRight, PaintsAtScale = true,
        });
        var window = Up<PictureWindow>()!;
        var (scale, sight) = window.Placement == PicturePlace.OnScreen
            ? PictureWindow.SharedLayout(App.Current.ScreenSize.X)
            : (window.Scale, window.VisibleWidth);
        whole.Scale = scale / window.Scale;
        (whole.Width, whole.Height) = (PictureWindow.VisibleWidthOf(this) / whole.Scale, ActualSize.Y / whole.Scale);
        whole.VisibleWidth = MathF.Round(sight);
    }
}
