namespace Engine;

/// <summary>Blocks touches until it is disposed or its owner ends.</summary>
/// <param name="blockedNode">The node that is blocked, with everything in it. Null: everything is.</param>
/// <param name="except">Returns true for nodes that can still be touched.</param>
public sealed class InputBlock(string reason, Node? blockedNode, Func<Node, bool>? except) : OwnedObject, IDisposable
{
    /// <summary>False while the owner is paused: what nobody can see blocks nothing.</summary>
    internal bool HasEffect => Owner?.IsPaused != true;

    internal bool Covers(Node node)
    {
        if (!HasEffect) return false;
        bool isInside = blockedNode == null || node.IsIn(blockedNode);
        return isInside && except?.Invoke(node) != true;
    }

    internal InputBlock Begin()
    {
        if (!Ended) App.Current.Input.Add(this);
        return this;
    }

    protected override void OnEnd() => App.Current.Input.Remove(this);
    public void Dispose() => End();
    public override string ToString() => reason;
}
