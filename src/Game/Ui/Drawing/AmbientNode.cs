namespace Zimoweave;

/// <summary>The base class of nodes that move by themselves and never stop. Behind a popup they stand still.</summary>
public abstract class AmbientNode : Node
{
    private float pendingTime;

    protected float Time { get; set; }

    protected sealed override bool IsAmbient => true;
    /// <summary>
    /// How many times per second the node moves. Slow or wide things override this; all others move in every frame.
    /// </summary>
    protected virtual float StepsPerSecond => float.PositiveInfinity;

    protected sealed override void Update(float delta)
    {
        pendingTime += delta;
        if (pendingTime < .99f / StepsPerSecond) return;
        Time += pendingTime;
        pendingTime = 0;
        Animate();
    }

    /// <summary>Called for each step of the movement. Calls Draw again, unless a class overrides this.</summary>
    protected virtual void Animate() => Redraw();
}
