namespace Zimoweave;

/// <summary>Something that moves by itself, for ever. Behind a popup it rests, like all that is calm.</summary>
public abstract class Lively : Node
{
    private float late;

    protected float Time { get; set; }

    protected sealed override bool IsCalm => true;
    /// <summary>
    /// What moves slowly, or is wide, needs only so many pictures a second; half of them when nobody has touched the
    /// game for a while.
    /// </summary>
    protected virtual float Steps => 60;
    private const float Long = 10;

    protected sealed override void Update(float delta)
    {
        late += delta;
        if (late * Steps < (App.Current.Untouched < Long ? .99f : 1.98f)) return;
        Time += late;
        late = 0;
        Stir();
    }

    /// <summary>Every frame in which it moves.</summary>
    protected virtual void Stir() { }
}
