namespace Zimoweave;

/// <summary>Something that moves by itself, for ever. Behind a popup it rests, like all that is calm.</summary>
public abstract class Lively : Node
{
    private float late;

    protected float Time { get; set; }

    protected sealed override bool IsCalm => true;
    /// <summary>What moves slowly, or is wide, needs only so many pictures a second.</summary>
    protected virtual float Steps => 60;

    protected sealed override void Update(float delta)
    {
        late += delta;
        if (late * Steps < .99f) return;
        Time += late;
        late = 0;
        Stir();
    }

    /// <summary>Every frame in which it moves.</summary>
    protected virtual void Stir() { }
}
