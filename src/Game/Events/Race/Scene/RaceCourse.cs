using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Where things are along the track, which is as long as the window allows.</summary>
/// <param name="Wide">So much of it is in sight.</param>
public readonly record struct RaceCourse(float Wide)
{
    /// <summary>The farthest lane is so much shorter than the nearest.</summary>
    private const float Shorter = .17f;

    /// <summary>Names stand before it: a wide window leaves them more room.</summary>
    public float Start => 240 + .5f * (Wide - PictureWindow.Wide);
    public float Finish => Wide - 128;

    /// <summary>Lines along the way of the race draw together in the distance.</summary>
    public float Seen(float x, float depth) => Wide / 2 + (x - Wide / 2) * (1 - Shorter * (1 - depth));

    /// <summary>Behind the line stand three steps: the upper edge of each.</summary>
    public Vector2 Step(int rank) => V(Wide - 138 - 132 * (rank - 1), 188 + 17 * (rank - 1));
}
