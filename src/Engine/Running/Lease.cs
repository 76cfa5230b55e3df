namespace Engine;

/// <summary>
/// Something that is held for a while. Calls <paramref name="ended"/> once: when the lease is disposed, or at the
/// latest when its owner ends.
/// </summary>
public sealed class Lease(string why, Action ended) : OwnedObject, IDisposable
{
    internal override bool EndsWhenHidden => false;
    protected override void OnEnd() => ended();
    public void Dispose() => End();
    public override string ToString() => why;
}
