namespace Zimoweave;

/// <summary>The face of a boss. Eyes, brows and mouth show its mood. Each kind of boss has a face of its own.</summary>
public sealed class BossFace : Node
{
    private const float MoodSeconds = 1.1f, GlanceSeconds = 1.9f, SecondsBetweenBlinks = 4.1f, BlinkSeconds = .12f;
    private BossMood mood;
    private BossPose pose = BossPose.Of(BossMood.Watching);
    private Vector2 gaze;
    private float moodTime, time;

    public BossType BossKind { get; set; } = BossType.HedgeBoss;
    /// <summary>True if the boss is about to attack.</summary>
    public bool IsFuming { get; set; }

    protected override bool IsAmbient => true;

    public void Show(BossMood newMood)
    {
        mood = newMood;
        moodTime = 0;
    }

    protected override void Update(float delta)
    {
        time += delta;
        moodTime += delta;
        if (mood is not (BossMood.Watching or BossMood.Beaten) && moodTime > MoodSeconds) Show(BossMood.Watching);
        var next = BossPose.Of(mood == BossMood.Watching && IsFuming ? BossMood.Fuming : mood);
        pose = Pose.Lerp(pose, next, MathF.Min(1, delta * 16));
        gaze += (GetGazeTarget() - gaze) * MathF.Min(1, delta * 12);
        Redraw();
    }

    /// <summary>
    /// Returns where the eyes look. They wander over the board, and hold still while the boss attacks or is hurt.
    /// </summary>
    private Vector2 GetGazeTarget()
    {
        if (mood != BossMood.Watching) return new(0, .5f);
        int glance = (int)(time / GlanceSeconds);
        return new(MathF.Sin(glance * 2.4f) * .8f, .35f + .35f * MathF.Cos(glance * 1.7f));
    }

    protected override void Draw(Pen pen)
    {
        bool blinks = time % SecondsBetweenBlinks < BlinkSeconds && pose.EyeOpening > .5f;
        var c = new ClayPen(pen, Light.Noon);
        BossFaces.Draw(c, BossKind, blinks ? pose with { EyeOpening = .2f } : pose, gaze, time, ActualSize.X);
    }
}
