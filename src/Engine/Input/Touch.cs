namespace Engine;

public enum Phase { Press, Drag, Release, Cancel }

/// <summary>What a node hears of the finger: places in its own units and on the screen.</summary>
/// <param name="Secondary">The right button of the mouse.</param>
/// <param name="IsTap">The finger is lifted on what it pressed.</param>
public readonly record struct Touch(
    Phase Phase, Vector2 At, Vector2 Screen, Vector2 Move, bool Secondary = false, bool IsTap = false);
