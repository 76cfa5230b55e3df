namespace Zimoweave;

/// <summary>
/// A window on the place where one plays, as it is in this season. What a popup is about stands there: Zimo, the
/// picture of a level, a heart.
/// </summary>
public sealed class PlaceWindow : PictureWindow
{
    private const float Air = 150, Ground = 36;

    public PlaceWindow(float height, params Node[] scene) : base(height, [new Outlook(height / Wide), .. scene]) { }

    /// <summary>Zimo stands on the ground.</summary>
    public PlaceWindow(float size, Pose pose)
        : this(size + Air, new Zimo(size, pose) { Anchor = Place.Bottom, Offset = new(0, -Ground) }) { }

    /// <summary>A piece of it in a card, all of it on a wide screen.</summary>
    private sealed class Outlook : Node
    {
        private const float Horizon = 400;
        private readonly ThemePicture piece;
        private Backdrop? whole;

        public Outlook(float part)
        {
            (Width, Height) = (Length.Fill, Length.Fill);
            Children = [piece = ThemePicture.OfHeight(part, SceneGame.Surroundings.id)];
        }

        protected override void OnArranged()
        {
            bool isWide = FillsScreen(Extent.X);
            piece.Active = !isWide;
            whole?.Active = isWide;
            if (!isWide) return;
            whole ??= Add(new Backdrop(SceneGame.Surroundings) { Horizon = Horizon, Anchor = Place.Right });
            whole.Width = (Extent.X + Up<PictureWindow>()!.Sight) / 2;                  // its left edge is the screen's
        }
    }
}
