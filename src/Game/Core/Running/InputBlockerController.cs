namespace Zimoweave;

public enum BlockerType { Board, Ui }

/// <summary>
/// Blocks touches on the board, on the screen around it, or on both. Each block has a name, which is added in one place
/// of the code and removed in another. As long as a name is left, touches are blocked.
/// <para>
/// If the block begins and ends in the same routine or owner, use <see cref="Owner.BlockInput"/> for the whole screen
/// or a node, and <see cref="Block"/> for only the board or only the screen around it.
/// </para>
/// </summary>
public static class InputBlockerController
{
    private static readonly BlockerType[] allTypes = [BlockerType.Board, BlockerType.Ui];

    private sealed class Blockers : Owner
    {
        public readonly List<string>[] Names = [[], []];
        public InputBlock? Ui;
    }

    private static Blockers Current => App.Get<Blockers>();

    public static bool IsInputBlocked(BlockerType blockerType) => Current.Names[(int)blockerType].Count > 0;

    /// <summary>
    /// Adds a name. Without types, it blocks both the board and the screen around it. A name counts once, however often
    /// it is added.
    /// </summary>
    public static void BlockInput(string blockerName, params BlockerType[] blockTypes) =>
        BlockInput(true, blockerName, blockTypes);

    public static void UnblockInput(string blockerName, params BlockerType[] blockTypes) =>
        BlockInput(false, blockerName, blockTypes);

    /// <summary>Blocks touches until the lease is disposed, or at the latest until its owner ends.</summary>
    public static Lease Block(Owner owner, string blockerName, params BlockerType[] blockTypes)
    {
        BlockInput(blockerName, blockTypes);
        return owner.Lease(blockerName, () => UnblockInput(blockerName, blockTypes));
    }

    public static void BlockInput(bool block, string blockerName, params BlockerType[] blockTypes)
    {
        foreach (var type in blockTypes.Length == 0 ? allTypes : blockTypes)
        {
            var names = Current.Names[(int)type];
            bool wasBlocked = names.Count > 0;
            if (!block) names.Remove(blockerName);
            else if (!names.Contains(blockerName)) names.Add(blockerName);
            bool isBlocked = names.Count > 0;
            if (isBlocked != wasBlocked) ActivateBlocker(isBlocked, type);
        }
        LogActiveBlocker();
    }

    /// <summary>Removes all names, so that a new scene starts without blocks.</summary>
    public static void ForceUnblock()
    {
        foreach (var type in allTypes)
        {
            if (!IsInputBlocked(type)) continue;
            Current.Names[(int)type].Clear();
            ActivateBlocker(false, type);
        }
        LogActiveBlocker();
    }

    /// <summary>
    /// Blocks or frees the screen around the board. The board itself asks <see cref="IsInputBlocked"/> at each touch,
    /// so here only a drag that is under way has to be ended.
    /// </summary>
    private static void ActivateBlocker(bool block, BlockerType type)
    {
        if (type == BlockerType.Ui) ActivateUiBlocker(block);
        else if (block) Game.tileManager?.InvokeInterruptDrag();
    }

    private static void ActivateUiBlocker(bool block)
    {
        Current.Ui?.End();
        Current.Ui = block ? Current.BlockInput("input blocker", except: IsFree) : null;
    }

    /// <summary>True for the board, which is blocked separately, and for the cover of a scene change.</summary>
    private static bool IsFree(Node node) =>
        node is BoardView or ScreenCover || node.Up<BoardView>() != null || node.Up<ScreenCover>() != null;

    private static void LogActiveBlocker()
    {
        if (!DebugLogger.IsLoggingTopicEnabled(LoggingTopic.InputBlocker)) return;
        if (!allTypes.Any(IsInputBlocked))
        {
            DebugLogger.LogError(LoggingTopic.InputBlocker, "NO ACTIVE BLOCKERS");
            return;
        }
        string text = "ACTIVE BLOCKERS:";
        foreach (var type in allTypes)
        {
            text += $"\n{type}";
            foreach (string name in Current.Names[(int)type]) text += $"\n\t{name}";
        }
        DebugLogger.LogError(LoggingTopic.InputBlocker, text);
    }
}
