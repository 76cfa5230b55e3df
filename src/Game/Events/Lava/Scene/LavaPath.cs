namespace Zimoweave;

/// <summary>A place on the lake, and how large things look there.</summary>
public readonly record struct LakePlace(Vector2 Position, float Scale);

/// <summary>
/// Calculates where the pillows are seen: one behind the other, smaller and smaller towards the mountain.
/// </summary>
/// <param name="FrontPillow">The number of the pillow in front. It is a fraction while the view moves on to the next
/// pillow.</param>
public readonly record struct LavaPath(Vector2 SceneSize, float FrontPillow)
{
    private const float ScalePerPillow = .62f, LowWindowLimit = 1200;
    /// <summary>The distance between the horizon and the pillow in front, if the scene isn't made smaller.</summary>
    private const float FullDistance = 960;

    /// <summary>Returns where the middle of a pillow is, and how large the pillow looks.</summary>
    public LakePlace PlaceOf(float pillow)
    {
        float scale = MathF.Pow(ScalePerPillow, pillow - FrontPillow), horizon = HorizonOf(SceneSize.Y);
        float sideways = (IsWide ? 884 : 190 * OverallScale) * scale * (GetBend(pillow) - GetBend(FrontPillow));
        return new(V(SceneSize.X / 2 + sideways, horizon + (NearestY - horizon) * scale), scale * OverallScale);
    }

    /// <summary>Returns the distance of the horizon from the top of a scene with this height.</summary>
    public static float HorizonOf(float height) => height * (height < LowWindowLimit ? .2f : .335f);

    /// <summary>Returns how far to the left or right a pillow lies, between -1 and 1.</summary>
    private static float GetBend(float pillow) => MathF.Sin(pillow * 2.3f);

    private bool IsLow => SceneSize.Y < LowWindowLimit;
    private bool IsWide => SceneSize.IsWide() && SceneSize.Y > LowWindowLimit;

    /// <summary>The scale of everything: 1 on a phone, less in low scenes, more in a wide window.</summary>
    private float OverallScale
    {
        get
        {
            if (IsWide) return 1.3f;
            float fullDistance = IsLow ? FullDistance * .9f : FullDistance;
            return MathF.Min(1, (NearestY - HorizonOf(SceneSize.Y)) / fullDistance);
        }
    }

    /// <summary>The height at which the pillow in front is seen.</summary>
    private float NearestY
    {
        get
        {
            if (IsLow) return SceneSize.Y * .78f;
            return SceneSize.Y * (IsWide ? .66f : .74f);
        }
    }
}
