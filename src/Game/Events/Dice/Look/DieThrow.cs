namespace Zimoweave;

/// <summary>
/// The path of a thrown die, calculated backwards. The result is known before the throw, so the die is turned back from
/// its final position, over an edge, two knocks and a flight, into the hand.
/// </summary>
internal sealed class DieThrow
{
    public const float Duration = 1.62f;
    private const float FirstKnock = .40f, SecondKnock = .66f, LastKnock = 1.32f;
    private const float QuarterTurn = MathF.PI / 2;
    /// <summary>How far the die rolls before the first knock, and between the first two knocks, in radians.</summary>
    private const float RollInFlight = 5.6f, RollAfterKnock = 1.9f;

    public static readonly (float Time, float Force)[] Knocks =
        [(FirstKnock, 1), (SecondKnock, .55f), (LastKnock, .3f)];
    /// <summary>How the die tips over its last edge: it climbs, balances for a moment and falls over.</summary>
    private static readonly Curve balance =
        Ease.Keys((0, 0, 2.6f), (.34f, .44f, .5f), (.66f, .53f, .32f), (1, 1, 3.4f));

    private readonly Quaternion endOrientation;
    private readonly Vector3 axis, wobble;
    private readonly Vector2 from, speed, to, direction;
    private readonly float halfSize;

    public DieThrow(int number, Vector2 from, Vector2 speed, Vector2 to, float halfSize)
    {
        this.from = from;
        this.speed = speed;
        this.to = to;
        this.halfSize = halfSize;
        direction = to == from ? V(0, -1) : Vector2.Normalize(to - from);
        axis = new Vector3(-direction.Y, direction.X, 0);  // the die rolls about this axis
        wobble = Vector3.Normalize(new Vector3(direction.X, direction.Y, .7f));
        endOrientation = OrientationFor(number, MathF.Atan2(direction.X, -direction.Y));
    }

    /// <summary>Returns the rotation of a die that lies flat with this number up.</summary>
    /// <param name="angle">How far the die is turned about its vertical axis, in radians.</param>
    public static Quaternion OrientationFor(int number, float angle)
    {
        var numberUp = number switch
        {
            1 => Quaternion.Identity,
            2 => Quaternion.CreateFromAxisAngle(Vector3.UnitX, QuarterTurn),
            3 => Quaternion.CreateFromAxisAngle(Vector3.UnitY, -QuarterTurn),
            4 => Quaternion.CreateFromAxisAngle(Vector3.UnitY, QuarterTurn),
            5 => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -QuarterTurn),
            _ => Quaternion.CreateFromAxisAngle(Vector3.UnitX, 2 * QuarterTurn),
        };
        return Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle) * numberUp;
    }

    public (Vector2 Position, float Height, Quaternion Orientation) PoseAt(float time)
    {
        time = MathF.Min(time, Duration);
        float remainingRoll = RemainingRoll(time);
        var orientation = Quaternion.CreateFromAxisAngle(axis, -remainingRoll) * endOrientation;
        float wobbleStrength = MathF.Max(0, 1 - time / SecondKnock);
        if (wobbleStrength > 0)
        {
            float angle = 3.4f * wobbleStrength * wobbleStrength;
            orientation = Quaternion.CreateFromAxisAngle(wobble, angle) * orientation;
        }
        return (PositionAt(time, remainingRoll), HeightAt(time), orientation);
    }

    /// <summary>Returns the angle that the die still has to roll.</summary>
    private static float RemainingRoll(float time)
    {
        if (time < FirstKnock) return QuarterTurn + RollAfterKnock + RollInFlight * (1 - time / FirstKnock);
        if (time < SecondKnock)
            return QuarterTurn + RollAfterKnock * (1 - (time - FirstKnock) / (SecondKnock - FirstKnock));
        if (time < LastKnock) return QuarterTurn * (1 - balance((time - SecondKnock) / (LastKnock - SecondKnock)));
        // After the last knock the die rocks a little.
        return .07f * MathF.Sin((time - LastKnock) / (Duration - LastKnock) * MathF.PI) * (Duration - time) * 3.4f;
    }

    private static float HeightAt(float time)
    {
        static float ArcHeight(float t, float height) => 4 * height * t * (1 - t);
        if (time < FirstKnock) return 250 * (1 - time / FirstKnock) + ArcHeight(time / FirstKnock, 110);
        return time < SecondKnock ? ArcHeight((time - FirstKnock) / (SecondKnock - FirstKnock), 74) : 0;
    }

    /// <summary>
    /// Returns the die's place on the wood. The die starts at the finger's speed, and ends where its roll over the last
    /// edge carries it.
    /// </summary>
    private Vector2 PositionAt(float time, float remainingRoll)
    {
        var (sin, cos) = MathF.SinCos(MathF.Min(remainingRoll, QuarterTurn));
        var restPoint = to - direction * halfSize * (sin - cos + 1);
        var startPull = speed * SecondKnock * .33f;
        if (startPull.Length() > 700) startPull *= 700 / startPull.Length();
        // The path is a cubic Bézier curve.
        float t = MathF.Min(1, time / SecondKnock), u = 1 - t;
        return u * u * u * from + 3 * u * u * t * (from + startPull) + 3 * u * t * t * (restPoint - direction * 60)
            + t * t * t * restPoint;
    }
}
