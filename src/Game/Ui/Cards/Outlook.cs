namespace Zimoweave;

/// <summary>
/// The background of a <see cref="PictureWindow" />: a small picture of a landscape while the window is above the text
/// of a card, and the whole landscape where the window is larger.
/// </summary>
public sealed class Outlook : Node
{
    private const float Horizon = 400;
    private readonly Scenery place;
    private readonly ThemePicture piece;
    private Backdrop? whole;

    public Outlook(Scenery place, ThemePicture piece)
    {
        (this.place, this.piece, Width, Height) = (place, piece, Length.Fill, Length.Fill);
        Children = [piece];
    }

    protected override void OnArranged()
    {
        bool isAside = PictureWindow.LiesAside(Extent.X);
        piece.Active = !isAside;
        whole?.Active = isAside;
        if (!isAside) return;
        whole ??= Add(new Backdrop(place)
        {
            Horizon = Horizon, Anchor = Engine.Place.TopRight, Origin = Engine.Place.TopRight, StandsScaled = true,
        });
        var window = Up<PictureWindow>()!;
        var (scale, sight) = window.Lies == PicturePlace.OnScreen ? PictureWindow.ForAnyCard(App.Current.Extent.X)
            : (window.Scale, window.Sight);
        whole.Scale = scale / window.Scale;
        (whole.Width, whole.Height) = (PictureWindow.SeenOf(this) / whole.Scale, Extent.Y / whole.Scale);
        whole.Sight = MathF.Round(sight);
    }
}
