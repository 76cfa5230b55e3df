namespace Zimoweave;

/// <summary>A pose of Zimo. Angles are in radians; larger numbers raise the wings, feelers and arms.</summary>
public readonly record struct ZimoPose()
{
    /// <summary>How high Zimo is above the ground.</summary>
    public float Hop { get; init; }
    /// <summary>The angle of the whole body.</summary>
    public float Lean { get; init; }
    /// <summary>How far the head is lowered.</summary>
    public float Nod { get; init; }
    /// <summary>The angle of the head.</summary>
    public float Tilt { get; init; }
    public float Wings { get; init; }
    public float Feelers { get; init; }
    public float LeftArm { get; init; }
    public float RightArm { get; init; }
    /// <summary>How much a raised arm grows, so that the wide head doesn't hide it.</summary>
    public float Reach { get; init; } = .42f;
    /// <summary>How far the face is moved in the direction in which Zimo looks.</summary>
    public Vector2 Gaze { get; init; }
    /// <summary>1 open, 0 asleep, -1 laughing.</summary>
    public float Eyes { get; init; } = 1;
    /// <summary>From -1 (sad) to 1 (happy).</summary>
    public float Smile { get; init; } = .7f;
    /// <summary>From 0 (closed) to 1 (wide open).</summary>
    public float Mouth { get; init; }
    /// <summary>How worried the eyes look, from 0 to 1.</summary>
    public float Worry { get; init; }
    /// <summary>1: the wings are wrapped around Zimo like a blanket.</summary>
    public float Wrap { get; init; }

    public static readonly ZimoPose Stand = new();
    public static readonly ZimoPose Look = new()
    {
        Lean = .05f, Tilt = .12f, Feelers = .12f, RightArm = 2.35f, Gaze = V(12, -3), Smile = .45f, Mouth = .12f,
    };
    public static readonly ZimoPose Cheer = new()
    {
        Hop = 46, Wings = .34f, Feelers = .22f, LeftArm = 2, RightArm = 2, Eyes = -1, Smile = 1, Mouth = 1,
    };
    public static readonly ZimoPose Sorry = new()
    {
        Nod = 16, Tilt = -.09f, Wings = -.42f, Feelers = -.75f, LeftArm = -.55f, RightArm = -.55f,
        Gaze = V(0, 4), Smile = -.6f, Worry = 1,
    };
    public static readonly ZimoPose Point = new()
    {
        Lean = .04f, Tilt = .06f, Wings = .72f, Feelers = .1f, LeftArm = -.3f, RightArm = 1.36f, Reach = .72f,
        Gaze = V(11, 0), Smile = 1, Mouth = .55f,
    };
    public static readonly ZimoPose Sleep = new()
    {
        Nod = 24, Tilt = .16f, Wings = -.3f, Feelers = -.55f, LeftArm = -.5f, RightArm = -.5f,
        Eyes = 0, Smile = .35f, Wrap = 1,
    };

    public static readonly ZimoPose Wave = new()
    {
        Lean = -.04f, Tilt = -.08f, Feelers = .14f, RightArm = 2.6f, Reach = .6f, Eyes = -1, Smile = 1, Mouth = .5f,
    };
    /// <summary>Waves with hanging feelers, because somebody leaves.</summary>
    public static readonly ZimoPose Farewell = Sorry with { Nod = 4, Feelers = -.4f, RightArm = 2.15f, Reach = .9f };
    /// <summary>Comes down from the air with spread wings.</summary>
    public static readonly ZimoPose Fly = new()
    {
        Hop = 330, Lean = -.10f, Wings = .55f, Feelers = -.25f, LeftArm = .9f, RightArm = .9f, Smile = .9f, Mouth = .4f,
    };
    /// <summary>Points along a finished row, from left to right.</summary>
    public static readonly ZimoPose Across = new()
    {
        Hop = 10, Lean = .07f, Tilt = .10f, Wings = .3f, Feelers = .2f, LeftArm = -.2f, RightArm = 1.5f, Reach = .6f,
        Gaze = V(12, 0), Smile = 1, Mouth = .45f,
    };
    /// <summary>Points up along a finished column.</summary>
    public static readonly ZimoPose Up = new()
    {
        Hop = 34, Nod = -6, Wings = .45f, Feelers = .3f, LeftArm = 2.1f, RightArm = 2.1f,
        Gaze = V(0, -9), Smile = 1, Mouth = .5f,
    };
    public static readonly ZimoPose Crouch = new()
    {
        Hop = -6, Nod = 16, Wings = .1f, Feelers = .05f, LeftArm = .8f, RightArm = .8f,
        Eyes = -1, Smile = 1, Mouth = .7f,
    };
    public static readonly ZimoPose Ouch = new()
    {
        Nod = 8, Tilt = .16f, Wings = -.2f, Feelers = -.6f, LeftArm = -.3f, RightArm = 2.1f, Reach = .5f,
        Eyes = .12f, Smile = -.5f, Worry = 1,
    };
}
