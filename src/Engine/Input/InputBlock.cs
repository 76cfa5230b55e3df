namespace Engine;

/// <summary>Keeps touches away while it lasts.</summary>
public sealed class InputBlock(string why, Node? part) : Thing, IDisposable
{
    internal readonly Node? Part = part;

    internal InputBlock Begin()
    {
        if (!Ended) App.Current.Input.Add(this);
        return this;
    }

    protected override void OnEnd() => App.Current.Input.Drop(this);
    public void Dispose() => End();
    public override string ToString() => why;
}
