namespace Engine;

/// <summary>
/// Something that is held for a while. Calls <paramref name="onEnd"/> once: when the lease is disposed, or at the
/// latest when its owner ends.
/// </summary>
public sealed class Lease(string reason, Action onEnd) : OwnedObject, IDisposable
{
    internal override bool EndsWhenHidden => false;
    protected override void OnEnd() => onEnd();
    public void Dispose() => End();
    public override string ToString() => reason;
}
