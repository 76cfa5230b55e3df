namespace Engine;

/// <summary>Blocks touches until it is disposed or its owner ends.</summary>
public sealed class InputBlock(string why, Node? part, Func<Node, bool>? except) : OwnedObject, IDisposable
{
    /// <summary>False while the owner is paused: what nobody can see blocks nothing.</summary>
    internal bool HasEffect => Owner?.IsPaused != true;
    internal bool Covers(Node node) => HasEffect && (part == null || node.IsIn(part)) && except?.Invoke(node) != true;

    internal InputBlock Begin()
    {
        if (!Ended) App.Current.Input.Add(this);
        return this;
    }

    protected override void OnEnd() => App.Current.Input.Drop(this);
    public void Dispose() => End();
    public override string ToString() => why;
}
