namespace Engine;

/// <summary>Moves a value from 0 to 1 along a curve.</summary>
public sealed class Tween(float seconds, Action<float> set, Curve curve, float delay) : Job
{
    private float time = -delay;

    internal override float RemainingTime => seconds - time;
    internal override void FinishMotion() => Finish();

    internal override void Step(float delta)
    {
        time += delta;
        // The tweens of other owners only change volumes. If one moved a node, that node would ask for the full rate.
        if (time >= 0 && Host is Node node) node.RequestFullRate();
        float t = time < 0 ? 0 : 1;
        if (seconds > 0) t = Math.Clamp(time / seconds, 0, 1);
        set(curve(t));
        if (t >= 1) End();
    }

    /// <summary>Sets the final value at once, even if the tween was ended early.</summary>
    public void Finish()
    {
        time = seconds;
        Step(0);
    }
}
