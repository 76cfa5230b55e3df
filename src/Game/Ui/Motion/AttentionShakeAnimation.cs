namespace Zimoweave;

/// <summary>Makes its children pulse and shake every few seconds, until it is stopped or hidden.</summary>
public class AttentionShakeAnimation : Node
{
    private Routine? sequence;

    /// <summary>How large the children get, and the time for a quarter of their pulsing, in seconds.</summary>
    public float pulseScale = 1.08f, pulseDuration = .15f;
    /// <summary>How far the children turn, in degrees, and move to the side, and for how many seconds.</summary>
    public float shakeAngle = 6, wiggleDistance, shakeDuration = .6f;
    /// <summary>The seconds between two shakes, and before the first one.</summary>
    public float repeatDelay = 4, startDelay;
    /// <summary>How often the children swing to and fro in a shake.</summary>
    public int vibrato = 10;
    /// <summary>True to start whenever the node is shown.</summary>
    public bool playOnEnable;

    protected override bool HasAmbientAnimation => true;
    protected override void OnShow() { if (playOnEnable) Play(); }
    protected override void OnHide() => Stop();

    public void Play()
    {
        if (!sequence.IsRunning) sequence = Start(Shake());
    }

    public void Stop()
    {
        sequence?.End();
        Scale = 1;
        Rotation = 0;
        Translation = default;
    }

    private Steps Shake()
    {
        if (startDelay > 0) yield return Wait.Seconds(startDelay);
        var shake = Ease.Punch(vibrato);
        while (true)
        {
            Tween(pulseDuration * 4, t => Scale = 1 + (pulseScale - 1) * MathF.Abs(MathF.Sin(t * MathF.Tau)),
                Ease.Linear);
            yield return Tween(shakeDuration, t =>
            {
                Rotation = float.DegreesToRadians(shakeAngle) * shake(t);
                Translation = new(wiggleDistance * shake(t), 0);
            }, Ease.Linear);
            yield return Wait.LoopPause(repeatDelay);
        }
    }
}
