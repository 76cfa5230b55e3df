namespace Zimoweave;

/// <summary>
/// How a player sits or stands. All angles are in radians: arms hang at 0 and point up at 3, Tilt turns the head, and
/// Lean the whole body. Nod lowers the head, and Hop raises the body.
/// </summary>
public readonly record struct DuelPose(
    float LeftArm = .35f, float RightArm = .35f, float Tilt = 0, float Nod = 0, float Lean = 0, float Hop = 0)
{
    public static readonly DuelPose Stand = new();
    /// <summary>The hands lie on the table.</summary>
    public static readonly DuelPose Sit = new(.75f, .75f);
    public static readonly DuelPose Think = new(.75f, -2.55f, -.09f, 5);
    public static readonly DuelPose Reach = new(.6f, .2f, -.05f, 2, .04f);
    public static readonly DuelPose Cheer = new(2.6f, 2.6f, 0, -8);
    public static readonly DuelPose Sorry = new(.15f, .15f, .13f, 16);
    public static readonly DuelPose Wobble = new(1.7f, 2.1f, -.1f, 0, .16f);
}
