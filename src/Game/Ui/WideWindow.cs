namespace Zimoweave;

/// <summary>
/// A window as a desk has it, much wider than a tablet: there a scene reaches the edges, as large as the height allows,
/// and what lies below it on a phone stands beside it. Ask in OnArranged: windows are maximised while a screen is open.
/// </summary>
public static class WideWindow
{
    public static bool IsWide(this Vector2 window) => window.X > 1.4f * window.Y;
    /// <summary>For what is smaller than the window.</summary>
    public static bool IsWide(this App app) => app.Extent.IsWide();

    /// <summary>As half of a desk's screen: not wide, but what is narrow finds room beside what is high.</summary>
    public static bool IsHalf(this Vector2 window) => window.X > .85f * window.Y && !window.IsWide();

    /// <summary>A size is rounded to whole pixels before it is seen larger: it would end short of the edges.</summary>
    private const float Over = 1.003f;

    /// <summary>There a part of a screen stands so much larger, round its Origin, and is as sharp.</summary>
    public static void EnlargeIn(this Node part, Vector2 window, float scale) =>
        (part.Scale, part.StandsScaled) = (window.IsWide() ? scale : 1, true);

    /// <summary>So many times as broad as a tablet it is, if that is more than once and no more than this.</summary>
    public static float Breadth(this Vector2 window, float most) => Math.Clamp(window.X / Length.Stage.Value, 1, most);

    /// <summary>What has room around it is larger in half a screen, too.</summary>
    public static void EnlargeUpTo(this Node part, Vector2 window, float most) =>
        (part.Scale, part.StandsScaled) = (window.Breadth(most), true);

    /// <summary>There all of a scene is seen larger. It fills its parent as before.</summary>
    public static void GrowIn(this Node scene, Vector2 window, float scale)
    {
        scene.EnlargeIn(window, scale);
        scene.Width = scene.Height = Length.Share(window.IsWide() ? Over / scale : 1);
    }
}
