namespace Zimoweave;

/// <summary>
/// The drawing order on the screen: the order of the root's children, and that of nodes lifted above them.
/// </summary>
public static class ScreenLayers
{
    public const int Scene = 0, Popups = 100;

    /// <summary>
    /// For nodes that are lifted above the whole tree: counters that stay visible above a popup, what flies to them,
    /// tooltips, transitions and so on.
    /// </summary>
    public const int Counter = 10, FlyingItem = 20, Tooltip = 30;
    public const int Transition = 100, Notification = 200, DebugTools = 300;
}
