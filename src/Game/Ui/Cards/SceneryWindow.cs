namespace Zimoweave;

/// <summary>
/// A window that shows the place where the player currently plays, in this season. The subject of the popup stands
/// there: Zimo, the picture of a level, or a heart.
/// </summary>
public sealed class SceneryWindow : PictureWindow
{
    private const float Headroom = 150, FootMargin = 36;

    public SceneryWindow(float height, params Node[] scene) : this(SceneGame.CurrentScenery, height, scene) { }

    public SceneryWindow(Scenery scenery, float height, params Node[] scene)
        : base(height, [MakeBackground(scenery, height / StandardWidth), .. scene]) => ContentScale = 1.2f;

    /// <summary>Creates a window in which Zimo stands on the ground.</summary>
    public SceneryWindow(float size, ZimoPose pose)
        : this(size + Headroom, new Zimo(size, pose) { Anchor = Place.Bottom, Offset = new(0, -FootMargin) }) { }

    /// <summary>
    /// Set this to true for a picture or a board: on a wide screen it hangs in the middle, almost as high as the
    /// screen.
    /// </summary>
    public bool Hangs
    {
        init
        {
            ContentAnchor = Place.Center;
            ContentScale = 1.35f;
        }
    }

    private static PictureWindowLandscape MakeBackground(Scenery scenery, float heightRatio) =>
        new(scenery, ThemePicture.OfHeight(heightRatio, scenery.id));
}
