namespace Engine;

/// <summary>Keeps touches away while it lasts.</summary>
public sealed class InputBlock(string why, Node? part, Func<Node, bool>? except) : Thing, IDisposable
{
    /// <summary>What nobody sees blocks nothing.</summary>
    internal bool Counts => Owner?.IsPaused != true;
    internal bool Covers(Node node) => Counts && (part == null || node.IsIn(part)) && except?.Invoke(node) != true;

    internal InputBlock Begin()
    {
        if (!Ended) App.Current.Input.Add(this);
        return this;
    }

    protected override void OnEnd() => App.Current.Input.Drop(this);
    public void Dispose() => End();
    public override string ToString() => why;
}
