namespace Zimoweave;

/// <summary>One player of the crowd: the place on the pillow, and the progress of the jump.</summary>
/// <param name="placeOnPillow">The place relative to the middle of the pillow. At the edge it has the length 1.</param>
public sealed class LavaEventAvatar(int number, string icon, Vector2 placeOnPillow, float scale)
{
    private const float JumpHeight = 300, DriftDistance = 300;

    public string IconName => icon;
    public int Number => number;
    /// <summary>True for the real player, who is the first of the crowd. All others are made up.</summary>
    public bool Me => number == 0;
    /// <summary>
    /// The drawing order. Players in front cover those behind them, and the real player covers everybody.
    /// </summary>
    public float Depth => Me ? float.MaxValue : placeOnPillow.Y;
    public float Size => (Me ? 118 : 88) * scale;

    /// <summary>The number of the pillow on which this player stands.</summary>
    public int Pillow;
    /// <summary>True if this player misses the next pillow.</summary>
    public bool WillFall;
    /// <summary>
    /// The progress of the jump: 0 is standing, 1 is landed. Players who have fallen drift away in a swimming ring
    /// until 2.
    /// </summary>
    public float JumpProgress;

    public bool IsInAir => JumpProgress is > 0 and < 1;
    public bool IsGone => JumpProgress >= 2;
    public bool IsSwimming => WillFall && JumpProgress >= 1;

    /// <summary>Returns where the feet are, and how large the player looks.</summary>
    public LakePlace GetPlace(Func<float, LakePlace> getPillowPlace)
    {
        LakePlace pillow = getPillowPlace(Pillow), nextPillow = getPillowPlace(Pillow + 1);
        int fallSide = MathF.Sign(pillow.Position.X - nextPillow.Position.X + .1f);
        var from = GetStandingPlace(pillow);
        var to = WillFall ? GetFallPlace(nextPillow, fallSide) : GetStandingPlace(nextPillow);
        float t = MathF.Min(JumpProgress, 1), scale = from.Scale + (to.Scale - from.Scale) * t;
        float height = JumpHeight * scale * MathF.Sin(t * MathF.PI);
        return new(Vector2.Lerp(from.Position, to.Position, t) - V(0, height), scale);
    }

    /// <summary>
    /// Returns the place in the lava beside a pillow where the player falls and then drifts off.
    /// </summary>
    /// <param name="side">The side of the pillow: -1 is left, 1 is right.</param>
    private LakePlace GetFallPlace(LakePlace pillow, int side)
    {
        float drift = MathF.Max(0, JumpProgress - 1);
        float sideways = LavaEventPillowObject.FullWidth * .58f + 240 * (1 + placeOnPillow.X) + DriftDistance * drift;
        var offset = V(side * sideways, 60 + 210 * placeOnPillow.Y + 90 * drift);
        return new(pillow.Position + offset * pillow.Scale, pillow.Scale * MathF.Min(1, 4 - 4 * drift));
    }

    private LakePlace GetStandingPlace(LakePlace pillow)
    {
        var offset = placeOnPillow * V(LavaEventPillowObject.FullWidth * .45f, LavaEventPillowObject.FullHeight * .39f);
        return new(pillow.Position + offset * pillow.Scale, pillow.Scale);
    }

    /// <summary>Creates a crowd on a pillow, with the real player in the middle and the others round about.</summary>
    public static List<LavaEventAvatar> MakeCrowd(int count, int pillow)
    {
        uint randomState = 0xD12310CD;  // a fixed start value, so that the faces are always the same
        float scale = Math.Clamp(MathF.Sqrt(50f / count), 1, 1.6f);
        var players = new List<LavaEventAvatar>
        {
            new(0, GameConstants.GetAvatarIcon(Player.PlayerAvatar), V(0, .1f), scale) { Pillow = pillow },
        };
        for (int i = 1; i < count; i++)
        {
            var placeOnPillow = OvalPoint(i * .381966f, 1, 1) * MathF.Sqrt((i + .5f) / count);
            string icon = GameConstants.GetAvatarIcon(PickAvatar(ref randomState));
            players.Add(new(i, icon, placeOnPillow, scale) { Pillow = pillow });
        }
        return players;
    }

    /// <summary>Picks an avatar, and then calculates the next random number.</summary>
    private static int PickAvatar(ref uint randomState)
    {
        int avatar = (int)((ulong)randomState * (ulong)Enum.GetValues<AvatarType>().Length >> 32);
        randomState ^= randomState << 13;
        randomState ^= randomState >> 17;
        randomState ^= randomState << 5;
        return avatar;
    }
}
