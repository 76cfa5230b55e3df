namespace Engine;

/// <summary>
/// Handles the pointer and the keys. A touch goes to the topmost node that accepts it (see Input.Touches.cs). When it
/// turns into a drag, a list around that node may take it over.
/// </summary>
public sealed partial class Input(App app)
{
    /// <summary>
    /// The longest time, in seconds, and the largest distance, in units, between the two clicks of a double click.
    /// </summary>
    internal const float DoubleClickTime = .45f, DoubleClickDistance = 40;

    /// <summary>When the player last did something, in seconds since the start.</summary>
    public double LastInputTime { get; internal set; }
    /// <summary>
    /// Set while a press or a key is reported that quickly follows another one: the time of that earlier one.
    /// </summary>
    public double? PreviousPressTime { get; private set; }
    /// <summary>True if the player has used the keys last, not a finger or the mouse.</summary>
    public bool UsesKeyboard { get; private set; }

    /// <summary>Called when the window loses the focus: lets go of everything that a finger or a key holds.</summary>
    internal void ReleaseAll()
    {
        queue.Clear();
        Cancel();
        foreach (var key in heldKeys.ToArray()) Release(key);
    }

    // ---- blocks

    private readonly List<InputBlock> blocks = [];
    /// <summary>The reasons of all input blocks that have an effect now.</summary>
    public IEnumerable<string> BlockReasons => blocks.Where(b => b.HasEffect).Select(b => b.ToString());

    internal void Add(InputBlock block)
    {
        blocks.Add(block);
        if (touchedNode != null && IsBlocked(touchedNode)) Cancel();
    }

    internal void Remove(InputBlock block) => blocks.Remove(block);

    private bool IsBlocked(Node node)
    {
        foreach (var block in blocks)
            if (block.Covers(node)) return true;
        return false;
    }

    /// <summary>
    /// True if a press at this point of the screen would reach the node. Needed for keys that stand for a finger.
    /// </summary>
    public bool Reaches(Node node, Vector2 position)
    {
        if (!app.Root.Bounds.Contains(position.X, position.Y)) return false;
        for (var n = app.HitTest(position); n != null && !IsBlocked(n); n = n.Parent)
        {
            if (n == node) return true;
            if (n.BlocksTouches) return false;
        }
        return false;
    }

    // ---- finding out whether something follows from a touch

    /// <summary>True while code runs that follows from a touch, or from a key that stands for one.</summary>
    public bool IsUserAction { get; private set; }

    /// <summary>
    /// For code that follows from the current touch, but runs only later, e.g. at the end of an animation. Returns a
    /// function that runs such code: IsUserAction is then true in it, too.
    /// </summary>
    public Action<Action> ContinueUserAction() => IsUserAction ? RunAsUserAction : static action => action();

    /// <summary>Runs code as if it followed from a touch, because a key stands for one.</summary>
    public void RunAsUserAction(Action action)
    {
        bool wasUserAction = IsUserAction;
        IsUserAction = true;
        try { action(); }
        finally { IsUserAction = wasUserAction; }
    }
}
