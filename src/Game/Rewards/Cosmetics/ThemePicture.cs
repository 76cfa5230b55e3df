namespace Zimoweave;

/// <summary>
/// A part of a theme's scenery. The scenery may be painted later than the rest of the screen; until then only its
/// colour is visible.
/// </summary>
public sealed class ThemePicture : Camera
{
    private const float PictureWidth = 1080, ScreenHeight = 1980, Horizon = 1540;

    /// <param name="top">The upper end of the visible part, from 0 to <see cref="ScreenHeight"/>.</param>
    /// <param name="bottom">The lower end of the visible part.</param>
    public ThemePicture(string id, float top = 900, float bottom = ScreenHeight, bool appearsLate = true)
    {
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        FitArea = new Rect(0, top, PictureWidth, bottom);
        var scenery = CosmeticLoader.GetThemePreview(id);
        Add(new Box
        {
            Width = PictureWidth, Height = ScreenHeight, Anchor = Place.TopLeft, Fill = scenery.Far[0],
            Children = [new Backdrop(scenery) { Horizon = Horizon, AppearsLate = appearsLate }],
        });
    }

    /// <summary>
    /// Returns the lower end of a theme, as the background of a popup. The height is given as a fraction of the width.
    /// This picture appears together with its popup.
    /// </summary>
    public static ThemePicture OfHeight(float heightFraction, string id) =>
        new(id, ScreenHeight - heightFraction * PictureWidth, appearsLate: false);
}
