namespace Zimoweave;

/// <summary>
/// The shapes of window for which screens have different layouts. Every window of 9:16 or broader is 1,920 units high,
/// so its width tells its shape. The constants are the widths from which each layout is used, the narrowest first. Ask
/// in OnArranged, because the window may change while a screen is open.
/// </summary>
public static class WindowShape
{
    /// <summary>
    /// A tablet, such as 960 x 1280. Everything is stacked as on a phone, but the landscape is visible beside the board
    /// and its buttons.
    /// </summary>
    public const float Tablet = 1300;
    /// <summary>
    /// Half of a desktop screen, such as 958 x 1040. What is below the board or the picture on a tablet is beside it
    /// here: the tools of a level, a duel and the block puzzle; the players, pieces, tasks or list of an event. On the
    /// map the play button is beside the bar of buttons. A card is larger, and its picture is at the left if that makes
    /// the text clearly larger. The shop has its offers beside the coins as soon as both fit.
    /// </summary>
    public const float HalfScreen = 1600;
    /// <summary>
    /// Half a screen that is broader than high, such as 1100 x 900. The map's island is as high as the window, between
    /// its name and the play button. In the calendar, the club, the story and the flower fest, things are at the side
    /// that are below the picture in narrower windows.
    /// </summary>
    public const float WiderThanHigh = 2250;
    /// <summary>
    /// A desktop screen, such as 1440 x 900. A scene reaches all edges, as large as the height allows, and everything
    /// else is beside it: a board is as high as the window, and a card's picture fills the window.
    /// </summary>
    public const float Wide = 2688;

    private const float StandardHeight = 1920, LowHeight = 2100;
    /// <summary>
    /// Makes a scene a little too large. Its size is rounded to whole pixels before it is scaled up, so it could end
    /// short of the edges.
    /// </summary>
    private const float SceneOversize = 1.003f;

    public static bool IsTablet(this Vector2 window) => window.Reaches(Tablet);
    /// <summary>True for half of a desktop screen, broad or not, but not for a wide window.</summary>
    public static bool IsHalfScreen(this Vector2 window) => window.Reaches(HalfScreen) && !window.IsWide();
    /// <summary>True for a broad window and for a wide one.</summary>
    public static bool IsWiderThanHigh(this Vector2 window) => window.Reaches(WiderThanHigh);
    public static bool IsWide(this Vector2 window) => window.Reaches(Wide);
    /// <summary>True if the whole window is wide. For nodes that are smaller than the window.</summary>
    public static bool IsWide(this App app) => app.ScreenSize.IsWide();
    /// <summary>
    /// True if the window is hardly higher than 9:16: it has room for only one row of buttons below a board.
    /// </summary>
    public static bool IsLow(this Vector2 window) => window.Y < LowHeight;

    /// <summary>Compares the proportions, because a page within the window isn't as high as the window.</summary>
    private static bool Reaches(this Vector2 size, float width) => size.X * StandardHeight > width * size.Y;

    /// <summary>Shows a part of a screen larger in a wide window, scaled around its Origin. It stays sharp.</summary>
    public static void EnlargeIfWide(this Node node, Vector2 window, float scale)
    {
        node.Scale = window.IsWide() ? scale : 1;
        node.PaintsAtScale = true;
    }

    /// <summary>Returns how many times as broad as a tablet's screen the window is, from 1 to a maximum.</summary>
    public static float RelativeWidth(this Vector2 window, float maximum) =>
        Math.Clamp(window.X / Length.FillCapped.Value, 1, maximum);

    /// <summary>
    /// Shows a part of a screen larger the broader the window is, even in half a screen. For parts with room around
    /// them.
    /// </summary>
    public static void EnlargeWithWindow(this Node node, Vector2 window, float maximum)
    {
        node.Scale = window.RelativeWidth(maximum);
        node.PaintsAtScale = true;
    }

    /// <summary>Shows a whole scene larger in a wide window. It still fills its parent.</summary>
    public static void EnlargeSceneIfWide(this Node scene, Vector2 window, float scale)
    {
        scene.EnlargeIfWide(window, scale);
        scene.Size = Length.Share(window.IsWide() ? SceneOversize / scale : 1);
    }
}
