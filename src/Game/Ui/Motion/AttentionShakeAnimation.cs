namespace Zimoweave;

/// <summary>Makes its children pulse and shake every few seconds, until it is stopped or hidden.</summary>
public class AttentionShakeAnimation : Node
{
    private Routine? sequence;

    public float pulseScale = 1.08f, pulseDuration = .15f, shakeAngle = 6, wiggleDistance, shakeDuration = .6f;
    public float repeatDelay = 4, startDelay;
    public int vibrato = 10;
    public bool playOnEnable;

    protected override bool HasAmbientAnimation => true;
    protected override void OnShow() { if (playOnEnable) Play(); }
    protected override void OnHide() => Stop();

    public void Play()
    {
        if (sequence is not { Ended: false }) sequence = Start(Shake());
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
