namespace Zimoweave;

public enum HamsterMood { Calm, Watching, Eating, Worried, Asleep, Sad }

/// <summary>
/// A pose of the hamster, in numbers that can be blended. Angles are in radians.
/// </summary>
public readonly record struct HamsterPose()
{
    /// <summary>How far the body is lifted from its seat.</summary>
    public float Hop { get; init; }
    /// <summary>The rotation of the body.</summary>
    public float Lean { get; init; }
    /// <summary>How far the head sinks.</summary>
    public float Nod { get; init; }
    /// <summary>The rotation of the head.</summary>
    public float Tilt { get; init; }
    /// <summary>The rotation of the ears. Higher numbers raise them.</summary>
    public float Ears { get; init; }
    /// <summary>The rotation of the arms. Higher numbers raise them.</summary>
    public float Arms { get; init; }
    /// <summary>How far the eyes are open: 1 is open, 0 is asleep, and -1 is laughing.</summary>
    public float Eyes { get; init; } = 1;
    /// <summary>From -1, sad, to 1, happy.</summary>
    public float Smile { get; init; } = .6f;
    /// <summary>How far the mouth is open, from 0 to 1.</summary>
    public float Mouth { get; init; }
    /// <summary>How worried the hamster looks, from 0 to 1. It raises its brows and shivers.</summary>
    public float Worry { get; init; }
    /// <summary>How much the hamster follows <see cref="Hamster.LooksAt"/>, from 0 to 1.</summary>
    public float Gaze { get; init; } = .35f;

    /// <summary>The poses, in the order of <see cref="HamsterMood"/>.</summary>
    private static readonly HamsterPose[] moods =
    [
        new(),
        new() { Hop = 16, Nod = -10, Ears = .42f, Arms = -.72f, Gaze = 1, Eyes = 1.12f, Smile = .8f, Mouth = .12f },
        new() { Hop = 18, Nod = -12, Ears = .3f, Arms = 2.75f, Smile = 1, Mouth = 1, Gaze = .2f },
        new() { Nod = 10, Ears = -.45f, Arms = -2.45f, Smile = -.5f, Worry = 1, Gaze = .8f },
        new() { Hop = -14, Nod = 34, Tilt = .16f, Ears = -.5f, Arms = .1f, Eyes = 0, Smile = .4f, Gaze = 0 },
        new() { Hop = -18, Nod = 26, Tilt = -.08f, Ears = -.85f, Arms = -.1f, Eyes = .55f, Smile = -1, Worry = 1,
            Gaze = 0 },
    ];

    public static HamsterPose Of(HamsterMood mood) => moods[(int)mood];
}
