using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The path of a thrown die, calculated backwards. The result is known before the throw, so the die is turned back from
/// its final position, over an edge, two knocks and a flight, into the hand.
/// </summary>
internal sealed class DieThrow
{
    public static readonly (float At, float Force)[] Knocks = [(First, 1), (Second, .55f), (Tipped, .3f)];
    public const float Duration = 1.62f;
    private const float First = .40f, Second = .66f, Tipped = 1.32f;

    private readonly Quaternion end;
    private readonly Vector3 axis, wobble;
    private readonly Vector2 from, speed, to, along;
    private readonly float half;

    public DieThrow(int number, Vector2 from, Vector2 speed, Vector2 to, float half)
    {
        this.from = from;
        this.speed = speed;
        this.to = to;
        this.half = half;
        along = to == from ? V(0, -1) : Vector2.Normalize(to - from);
        axis = new Vector3(-along.Y, along.X, 0);                       // the die rolls about this axis
        wobble = Vector3.Normalize(new Vector3(along.X, along.Y, .7f));
        end = RotationFor(number, MathF.Atan2(along.X, -along.Y));
    }

    /// <summary>Returns the rotation of a die that lies flat with this number up.</summary>
    /// <param name="aslant">How far the die is turned about its vertical axis, in radians.</param>
    public static Quaternion RotationFor(int number, float aslant)
    {
        const float quarter = MathF.PI / 2;
        var up = number switch
        {
            1 => Quaternion.Identity,
            2 => Quaternion.CreateFromAxisAngle(Vector3.UnitX, quarter),
            3 => Quaternion.CreateFromAxisAngle(Vector3.UnitY, -quarter),
            4 => Quaternion.CreateFromAxisAngle(Vector3.UnitY, quarter),
            5 => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -quarter),
            _ => Quaternion.CreateFromAxisAngle(Vector3.UnitX, 2 * quarter),
        };
        return Quaternion.CreateFromAxisAngle(Vector3.UnitZ, aslant) * up;
    }

    public (Vector2 At, float Hop, Quaternion Turn) At(float time)
    {
        time = MathF.Min(time, Duration);
        float back = Rolled(time);
        var turn = Quaternion.CreateFromAxisAngle(axis, -back) * end;
        float loose = MathF.Max(0, 1 - time / Second);
        if (loose > 0) turn = Quaternion.CreateFromAxisAngle(wobble, 3.4f * loose * loose) * turn;
        return (Place(time, back), Hop(time), turn);
    }

    /// <summary>
    /// Returns the angle that the die still has to roll. At the last edge it climbs, balances for a moment and falls
    /// over.
    /// </summary>
    private static float Rolled(float time)
    {
        const float quarter = MathF.PI / 2;
        if (time < First) return quarter + 1.9f + 5.6f * (1 - time / First);
        if (time < Second) return quarter + 1.9f * (1 - (time - First) / (Second - First));
        if (time >= Tipped)                                                     // one last small rock
            return .07f * MathF.Sin((time - Tipped) / (Duration - Tipped) * MathF.PI) * (Duration - time) * 3.4f;
        return quarter * (1 - balance((time - Second) / (Tipped - Second)));
    }

    private static readonly Curve balance =
        Ease.Keys((0, 0, 2.6f), (.34f, .44f, .5f), (.66f, .53f, .32f), (1, 1, 3.4f));

    private static float Hop(float time)
    {
        static float Bow(float t, float high) => 4 * high * t * (1 - t);
        if (time < First) return 250 * (1 - time / First) + Bow(time / First, 110);
        return time < Second ? Bow((time - First) / (Second - First), 74) : 0;
    }

    /// <summary>
    /// Returns the die's place on the wood. The die starts at the finger's speed, and ends where its roll over the last
    /// edge carries it.
    /// </summary>
    private Vector2 Place(float time, float back)
    {
        var (sin, cos) = MathF.SinCos(MathF.Min(back, MathF.PI / 2));
        var lies = to - along * half * (sin - cos + 1);
        float t = MathF.Min(1, time / Second), left = 1 - t;
        var pull = speed * Second * .33f;
        if (pull.Length() > 700) pull *= 700 / pull.Length();
        return left * left * left * from + 3 * left * left * t * (from + pull) + 3 * left * t * t * (lies - along * 60)
            + t * t * t * lies;
    }
}
