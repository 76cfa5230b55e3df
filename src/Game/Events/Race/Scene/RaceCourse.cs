namespace Zimoweave;

/// <summary>Calculates positions along the race track, which is as long as the window allows.</summary>
/// <param name="Width">The width of the track that can be seen.</param>
public readonly record struct RaceCourse(float Width)
{
    /// <summary>How much shorter the farthest lane looks than the nearest, as a part of its length.</summary>
    private const float FarLaneShortening = .17f;

    /// <summary>
    /// The position of the start line. The racers' names stand to its left, with more room in a wide window.
    /// </summary>
    public float StartX => 240 + .5f * (Width - PictureWindow.StandardWidth);
    public float FinishX => Width - 128;

    /// <summary>
    /// Returns where a point of the track appears on the screen: the farther away a lane, the shorter it looks.
    /// </summary>
    /// <param name="depth">0 for the far side of the track, 1 for the near one.</param>
    public float ToScreenX(float x, float depth) => Width / 2 + (x - Width / 2) * (1 - FarLaneShortening * (1 - depth));

    /// <summary>Returns the upper edge of one of the three steps behind the finish line.</summary>
    public Vector2 GetStepPosition(int rank) => V(Width - 138 - 132 * (rank - 1), 188 + 17 * (rank - 1));
}
