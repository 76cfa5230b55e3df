namespace Engine;

/// <summary>Something taken for a while: calls back once when it is given back, or when its owner goes.</summary>
public sealed class Lease(string why, Action ended) : Thing, IDisposable
{
    internal override bool EndsWhenHidden => false;
    protected override void OnEnd() => ended();
    public void Dispose() => End();
    public override string ToString() => why;
}

public static class LeaseExtensions
{
    public static Lease Lease(this Owner owner, string why, Action ended) => owner.Hold(new Lease(why, ended));
}
