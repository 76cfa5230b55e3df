namespace Zimoweave;

/// <summary>
/// The ground of a <see cref="PictureWindow"/>: a piece of a place in a card, all of it on a wide screen.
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
        whole ??= Add(new Backdrop(place) { Horizon = Horizon, Anchor = Engine.Place.Right });
        (whole.Width, whole.Sight) = (PictureWindow.SeenOf(this), MathF.Round(Up<PictureWindow>()!.Sight));
    }
}
