using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Calculates where the pillows are seen: one behind the other, smaller and smaller towards the mountain.
/// </summary>
/// <param name="Room">The size of the scene.</param>
/// <param name="Front">The number of the pillow in front. It is a fraction while the view moves on to the next
/// pillow.</param>
public readonly record struct LavaPath(Vector2 Room, float Front)
{
    private const float ScalePerPillow = .62f, FullHeight = 960, LowWindowLimit = 1200;

    public static float HorizonOf(float height) => height * (height < LowWindowLimit ? .2f : .335f);

    /// <summary>The scale of everything: 1 on a phone, less in low scenes, more in a wide window.</summary>
    private float OverallScale =>
        IsWide ? 1.3f
        : MathF.Min(1, (NearestY - HorizonOf(Room.Y)) / (Room.Y < LowWindowLimit ? FullHeight * .9f : FullHeight));
    private bool IsWide => Room.IsWide() && Room.Y > LowWindowLimit;
    private float NearestY => Room.Y * (Room.Y < LowWindowLimit ? .78f : IsWide ? .66f : .74f);

    /// <summary>Returns where the middle of a pillow is, and how large the pillow looks.</summary>
    public (Vector2 At, float Scale) PositionOf(float number)
    {
        float depth = MathF.Pow(ScalePerPillow, number - Front), horizon = HorizonOf(Room.Y);
        float aside = (IsWide ? 884 : 190 * OverallScale) * depth;
        return (V(Room.X / 2 + aside * (Bend(number) - Bend(Front)), horizon + (NearestY - horizon) * depth),
            depth * OverallScale);
    }

    private static float Bend(float number) => MathF.Sin(number * 2.3f);
}
