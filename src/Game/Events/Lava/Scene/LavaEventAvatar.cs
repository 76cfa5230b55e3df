using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>One player of the crowd: the place on the pillow, and the progress of the jump.</summary>
public sealed class LavaEventAvatar(int number, string picture, Vector2 place, float size)
{
    private const float JumpHeight = 300, DriftDistance = 300;

    public string IconName => picture;
    public int Number => number;
    /// <summary>True for the real player, who is the first of the crowd. All others are made up.</summary>
    public bool Me => number == 0;
    /// <summary>
    /// The drawing order. Players in front cover those behind them, and the real player covers everybody.
    /// </summary>
    public float Depth => Me ? float.MaxValue : place.Y;
    public float Size => (Me ? 118 : 88) * size;

    /// <summary>The number of the pillow on which this player stands.</summary>
    public int Pillow;
    /// <summary>True if this player misses the next pillow.</summary>
    public bool WillFall;
    /// <summary>
    /// The progress of the jump: 0 is standing, 1 is landed. Players who have fallen drift away in a swimming ring
    /// until 2.
    /// </summary>
    public float Jump;

    public bool IsGone => Jump >= 2;
    public bool IsSwimming => WillFall && Jump >= 1;

    /// <summary>Returns where the feet are, and how large the player looks.</summary>
    public (Vector2 At, float Scale) GetPosition(Func<float, (Vector2 At, float Scale)> pillow)
    {
        var (old, next) = (pillow(Pillow), pillow(Pillow + 1));
        int fallSide = MathF.Sign(old.At.X - next.At.X + .1f);
        var from = GetStandingPlace(old);
        var to = WillFall ? GetFallPlace(next, fallSide) : GetStandingPlace(next);
        float t = MathF.Min(Jump, 1), scale = from.Scale + (to.Scale - from.Scale) * t;
        return (Vector2.Lerp(from.At, to.At, t) - V(0, JumpHeight * scale * MathF.Sin(t * MathF.PI)), scale);
    }

    /// <summary>
    /// Returns the place in the lava beside a pillow where a player falls, and then the way on which they drift off.
    /// </summary>
    private (Vector2 At, float Scale) GetFallPlace((Vector2 At, float Scale) pillow, int side)
    {
        float swim = MathF.Max(0, Jump - 1);
        var way = V(side * (LavaEventPillowObject.FullWidth * .58f + 240 * (1 + place.X) + DriftDistance * swim),
            60 + 210 * place.Y + 90 * swim);
        return (pillow.At + way * pillow.Scale, pillow.Scale * MathF.Min(1, 4 - 4 * swim));
    }

    private (Vector2 At, float Scale) GetStandingPlace((Vector2 At, float Scale) pillow)
    {
        var way = place * V(LavaEventPillowObject.FullWidth * .45f, LavaEventPillowObject.FullHeight * .39f);
        return (pillow.At + way * pillow.Scale, pillow.Scale);
    }

    /// <summary>Creates a crowd on a pillow, with the real player in the middle and the others round about.</summary>
    public static List<LavaEventAvatar> MakeCrowd(int count, int pillow)
    {
        uint state = 0xD12310CD;  // a fixed start value, so that the faces are always the same
        float size = Math.Clamp(MathF.Sqrt(50f / count), 1, 1.6f);
        var all = new List<LavaEventAvatar>
        {
            new(0, GameConstants.GetAvatarIcon(Player.PlayerAvatar), V(0, .1f), size) { Pillow = pillow },
        };
        for (int i = 1; i < count; i++)
        {
            var place = OvalPoint(i * .381966f, 1, 1) * MathF.Sqrt((i + .5f) / count);
            all.Add(new(i, GameConstants.GetAvatarIcon(Next(ref state)), place, size) { Pillow = pillow });
        }
        return all;
    }

    private static int Next(ref uint state)
    {
        int avatar = (int)((ulong)state * (ulong)Enum.GetValues<AvatarType>().Length >> 32);
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return avatar;
    }
}
