namespace Zimoweave;

/// <summary>
/// The pose of a pet. Angles are in radians, distances in drawing units. Higher values raise the ears, arms, trunk and
/// tail.
/// </summary>
public readonly record struct PetPose()
{
    /// <summary>How high the pet is above the ground.</summary>
    public float Hop { get; init; }
    /// <summary>The angle by which the whole pet leans to the side.</summary>
    public float Lean { get; init; }
    /// <summary>The pet stretches if this is above 0, and crouches if it is below.</summary>
    public float Stretch { get; init; }
    /// <summary>How far the head is lowered.</summary>
    public float Nod { get; init; }
    /// <summary>The angle by which the head is tilted to the side.</summary>
    public float Tilt { get; init; }
    public float Ears { get; init; }
    /// <summary>How far the trunk curls up, for pets that have one.</summary>
    public float Nose { get; init; }
    public float Tail { get; init; }
    /// <summary>How hard the tail wags.</summary>
    public float Wag { get; init; } = .3f;
    public float LeftArm { get; init; }
    public float RightArm { get; init; }
    /// <summary>The angle by which the legs are spread.</summary>
    public float Legs { get; init; }
    /// <summary>How far the face is shifted in the direction in which the pet looks.</summary>
    public Vector2 Gaze { get; init; }
    /// <summary>How far the eyes are open: 1 for open, 0 for asleep, -1 for laughing.</summary>
    public float Eyes { get; init; } = 1;
    /// <summary>How the mouth is bent: 1 for a broad smile, below 0 for a sad pet.</summary>
    public float Smile { get; init; } = .7f;
    /// <summary>How far the mouth is open; 0 for closed.</summary>
    public float Mouth { get; init; }
    /// <summary>How clearly the worried eyebrows are seen, from 0 to 1.</summary>
    public float Worry { get; init; }
    /// <summary>How much the pet chews, with full cheeks.</summary>
    public float Chew { get; init; }
    /// <summary>How much the pet trembles, with joy or because it is wet.</summary>
    public float Shake { get; init; }

    public static readonly PetPose Stand = new();
    public static readonly PetPose Crouch = new()
    {
        Stretch = -.2f, Nod = 6, Ears = -.25f, LeftArm = -.2f, RightArm = -.2f, Eyes = -1, Smile = .8f,
    };
    public static readonly PetPose Leap = new()
    {
        Hop = 74, Stretch = .13f, Ears = .35f, Nose = .9f, Tail = .35f, Wag = 1, LeftArm = 2.2f, RightArm = 2.2f,
        Legs = .4f, Eyes = -1, Smile = 1, Mouth = 1,
    };
    public static readonly PetPose Glad = new()
    {
        Tilt = .07f, Ears = .2f, Nose = .5f, Tail = .2f, Wag = 1, LeftArm = .7f, RightArm = .7f, Eyes = -1, Smile = 1,
        Mouth = .75f,
    };
    public static readonly PetPose Sad = new()
    {
        Stretch = -.07f, Nod = 13, Tilt = -.07f, Ears = -.75f, Nose = -.25f, Tail = -.35f, Wag = 0, LeftArm = -.15f,
        RightArm = -.15f, Gaze = V(-3, 6), Smile = -.6f, Worry = 1,
    };
    public static readonly PetPose Bite = new()
    {
        Lean = .03f, Stretch = -.1f, Nod = 24, Ears = -.1f, Nose = .8f, LeftArm = .5f, RightArm = .5f, Gaze = V(0, 8),
        Smile = 1, Mouth = 1.15f, Wag = .8f,
    };
    public static readonly PetPose Munch = new()
    {
        Nod = 4, Ears = .05f, Nose = .2f, LeftArm = .25f, RightArm = .25f, Eyes = -1, Smile = .7f, Chew = 1, Wag = .8f,
    };
    public static readonly PetPose HeadBall = new()
    {
        Hop = 34, Stretch = .12f, Nod = -8, Ears = -.2f, Nose = .7f, LeftArm = 1.1f, RightArm = 1.1f, Legs = .25f,
        Gaze = V(0, -11), Smile = 1, Mouth = .7f, Wag = 1,
    };
    public static readonly PetPose Ready = new()
    {
        Stretch = -.09f, Nod = 2, Ears = .15f, Nose = .3f, LeftArm = .45f, RightArm = .45f, Gaze = V(0, -11),
        Smile = .9f, Mouth = .35f, Wag = 1,
    };
    public static readonly PetPose Bathe = new()
    {
        Nod = -5, Tilt = .1f, Ears = -.3f, Nose = 1.1f, LeftArm = 2, RightArm = 1.2f, Eyes = 0, Smile = 1, Mouth = .2f,
        Wag = .6f,
    };
    public static readonly PetPose Scrub = Bathe with { Tilt = -.1f, LeftArm = 1.2f, RightArm = 2, Eyes = -1 };
    public static readonly PetPose Dry = new()
    {
        Stretch = -.05f, Nod = 4, Ears = .3f, Eyes = -1, Smile = .6f, Shake = 1, Wag = 1, LeftArm = .5f, RightArm = .5f,
    };
    public static readonly PetPose Sleep = new()
    {
        Stretch = -.13f, Nod = 20, Tilt = .12f, Ears = -.55f, Nose = -.15f, Tail = -.1f, Wag = 0, LeftArm = -.25f,
        RightArm = -.25f, Eyes = 0, Smile = .4f,
    };
    public static readonly PetPose Yawn = new()
    {
        Stretch = .08f, Nod = -6, Tilt = -.05f, Ears = -.35f, LeftArm = 2.1f, RightArm = .2f, Eyes = 0, Smile = .2f,
        Mouth = 1.1f, Wag = 0,
    };
    public static readonly PetPose Wave = new()
    {
        Tilt = -.06f, Ears = .1f, Nose = .6f, RightArm = 2.5f, LeftArm = .15f, Smile = 1, Mouth = .45f, Wag = .8f,
    };
    public static readonly PetPose WaveBack = Wave with { Tilt = .02f, RightArm = 1.75f, Eyes = -1 };
    /// <summary>The pose while the player strokes the pet.</summary>
    public static readonly PetPose Stroked = new()
    {
        Stretch = -.05f, Nod = 5, Ears = -.4f, Nose = .2f, Wag = 1, LeftArm = .1f, RightArm = .1f, Eyes = -1,
        Smile = .9f,
    };
}
