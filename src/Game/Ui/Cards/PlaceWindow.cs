namespace Zimoweave;

/// <summary>
/// A window on the place where one plays, as it is in this season. What a popup is about stands there: Zimo, the
/// picture of a level, a heart.
/// </summary>
public sealed class PlaceWindow : PictureWindow
{
    private const float Air = 150, Foot = 36;

    public PlaceWindow(float height, params Node[] scene) : this(SceneGame.Surroundings, height, scene) { }

    public PlaceWindow(Scenery place, float height, params Node[] scene)
        : base(height, [Ground(place, height / Wide), .. scene]) => Grows = 1.2f;

    /// <summary>On a wide screen it hangs in the middle, almost as high as the screen: a picture, a board.</summary>
    public bool Hangs { init => (Keeps, Grows) = (Place.Center, 1.35f); }

    /// <summary>Zimo stands on the ground.</summary>
    public PlaceWindow(float size, Pose pose)
        : this(size + Air, new Zimo(size, pose) { Anchor = Place.Bottom, Offset = new(0, -Foot) }) { }

    private static Outlook Ground(Scenery place, float part) => new(place, ThemePicture.OfHeight(part, place.id));
}
