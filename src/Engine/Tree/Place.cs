namespace Engine;

/// <summary>
/// Names for points of an area, used for anchors: from (0, 0) at the top left to (1, 1) at the bottom right.
/// </summary>
public static class Place
{
    public static readonly Vector2 TopLeft = new(0, 0), Top = new(.5f, 0), TopRight = new(1, 0);
    public static readonly Vector2 Left = new(0, .5f), Center = new(.5f, .5f), Right = new(1, .5f);
    public static readonly Vector2 BottomLeft = new(0, 1), Bottom = new(.5f, 1), BottomRight = new(1, 1);
}
