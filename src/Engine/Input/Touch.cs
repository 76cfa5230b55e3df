namespace Engine;

/// <summary>
/// The phases of a touch. Cancel ends it without a release, e.g. when a list takes it over. Input.Send also gets a Drag
/// for a mouse that moves without a pressed button; no node hears of that.
/// </summary>
public enum TouchPhase { Press, Drag, Release, Cancel }

/// <summary>
/// A touch, as a node receives it: Position is in units of the node, ScreenPosition and ScreenDelta are on the screen.
/// </summary>
/// <param name="IsRightButton">True for the right mouse button.</param>
/// <param name="IsTap">True if the finger was lifted on the node that it had pressed.</param>
public readonly record struct Touch(
    TouchPhase Phase, Vector2 Position, Vector2 ScreenPosition, Vector2 ScreenDelta, bool IsRightButton = false,
    bool IsTap = false);
