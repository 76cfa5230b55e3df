namespace Zimoweave;

/// <summary>
/// What lies over what on the screen: the order of the root's children, and of what is lifted above them.
/// </summary>
public static class Layers
{
    public const int Scene = 0, Popups = 100;

    /// <summary>
    /// Lifted above the whole tree: counters seen above a popup's veil, what flies to them, transitions.
    /// </summary>
    public const int Counter = 10, Flight = 20, Tip = 30, Transition = 100, Notice = 200, Testers = 300;
}
