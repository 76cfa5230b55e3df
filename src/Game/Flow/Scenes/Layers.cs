namespace Zimoweave;

/// <summary>
/// The drawing order on the screen: the order of the root's children, and that of nodes lifted above them.
/// </summary>
public static class Layers
{
    public const int Scene = 0, Popups = 100;

    /// <summary>
    /// For nodes that are lifted above the whole tree: counters that stay visible above a popup, what flies to them,
    /// tooltips, transitions and so on.
    /// </summary>
    public const int Counter = 10, Flight = 20, Tip = 30, Transition = 100, Notice = 200, Testers = 300;
}
