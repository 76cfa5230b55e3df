namespace Engine;

/// <summary>Something taken for a while: calls back once when it is given back, or when its owner goes.</summary>
public sealed class Lease(string why, Action ended) : Thing, IDisposable
{
    internal override bool EndsWhenHidden => false;
    protected override void OnEnd() => ended();
    public void Dispose() => End();
    public override string ToString() => why;
}
