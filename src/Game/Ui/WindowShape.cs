namespace Zimoweave;

/// <summary>
/// What a window has room for. From 9:16 on each is 1,920 units high, so its width tells its shape: these are the
/// widths from which screens lie differently. Ask in OnArranged, since a window changes while a screen is open.
/// </summary>
public static class WindowShape
{
    /// <summary>
    /// As 960 x 1280. All lies as on a phone, one below the other, but there is ground to be seen beside a board and
    /// its buttons.
    /// </summary>
    public const float Tablet = 1300;
    /// <summary>
    /// Half of a desk's screen, as 958 x 1040. What is narrow stands beside what is high: the tools beside the board,
    /// in a level, a duel and the block puzzle; players, tray, tasks or list in dice night, jigsaw, pet, flower fest
    /// and pass; the way on beside the doors of the map. A card is larger, and has its picture at its left if its words
    /// are clearly larger so; the shop has its offers beside the coins as soon as both fit.
    /// </summary>
    public const float Half = 1600;
    /// <summary>
    /// Half a screen that is broader than high, as 1100 x 900. The map's island is as high as the window, between its
    /// name and the way on. The calendar's house, the club's box office and the story's pages have beside them what lay
    /// below.
    /// </summary>
    public const float Broad = 2250;
    /// <summary>
    /// A desk's screen, as 1440 x 900. A scene reaches the edges, as large as the height allows, and all else stands
    /// beside it: a board is as high as the window, and a card's picture fills it.
    /// </summary>
    public const float Wide = 2688;

    private const float High = 1920, Low = 2100;

    public static bool IsTablet(this Vector2 window) => window.Reaches(Tablet);
    /// <summary>Not in a wide window.</summary>
    public static bool IsHalf(this Vector2 window) => window.Reaches(Half) && !window.IsWide();
    /// <summary>Also in a wide window.</summary>
    public static bool IsBroad(this Vector2 window) => window.Reaches(Broad);
    public static bool IsWide(this Vector2 window) => window.Reaches(Wide);
    /// <summary>For what is smaller than the window.</summary>
    public static bool IsWide(this App app) => app.Extent.IsWide();
    /// <summary>Hardly higher than 9:16: there is room for one row of buttons below a board.</summary>
    public static bool IsLow(this Vector2 window) => window.Y < Low;

    /// <summary>A page in it isn't as high: there the proportion counts.</summary>
    private static bool Reaches(this Vector2 room, float width) => room.X * High > width * room.Y;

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
