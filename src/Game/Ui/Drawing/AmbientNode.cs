namespace Zimoweave;

/// <summary>The base class of nodes that move by themselves and never stop. Behind a popup they stand still.</summary>
public abstract class AmbientNode : Node
{
    private float pendingTime;

    protected float Time { get; set; }

    protected sealed override bool IsAmbient => true;
    /// <summary>How many times per second the node moves. Override this with less for slow or wide things.</summary>
    protected virtual float StepsPerSecond => 60;

    protected sealed override void Update(float delta)
    {
        pendingTime += delta;
        if (pendingTime * StepsPerSecond < .99f) return;
        Time += pendingTime;
        pendingTime = 0;
        Animate();
    }

    /// <summary>Called for each step of the movement.</summary>
    protected virtual void Animate() { }
}
