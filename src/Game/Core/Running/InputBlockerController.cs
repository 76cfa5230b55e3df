namespace Zimoweave;

public enum BlockerType { Board, Ui }

/// <summary>
/// Keeps touches off the board, the screen around it, or both, by name: taken here, released there. A kind is blocked
/// while it holds a name. What one owner takes and releases itself is better taken with its own BlockInput.
/// </summary>
public static class InputBlockerController
{
    private static readonly BlockerType[] every = [BlockerType.Board, BlockerType.Ui];

    private sealed class Blockers : Owner
    {
        public readonly List<string>[] Names = [[], []];
        public InputBlock? Ui;
    }

    private static Blockers It => App.One<Blockers>();

    public static bool IsInputBlocked(BlockerType blockerType) => It.Names[(int)blockerType].Count > 0;

    /// <summary>Without kinds: both. A name counts once, however often it is taken.</summary>
    public static void BlockInput(string blockerName, params BlockerType[] blockTypes) =>
        BlockInput(true, blockerName, blockTypes);

    public static void UnblockInput(string blockerName, params BlockerType[] blockTypes) =>
        BlockInput(false, blockerName, blockTypes);

    /// <summary>Until it is given back, at the latest when its owner ends.</summary>
    public static Lease Block(Owner by, string blockerName, params BlockerType[] blockTypes)
    {
        BlockInput(blockerName, blockTypes);
        return by.Lease(blockerName, () => UnblockInput(blockerName, blockTypes));
    }

    public static void BlockInput(bool block, string blockerName, params BlockerType[] blockTypes)
    {
        foreach (var type in blockTypes.Length == 0 ? every : blockTypes)
        {
            var names = It.Names[(int)type];
            if (block == names.Contains(blockerName)) continue;
            if (block) names.Add(blockerName);
            else names.Remove(blockerName);
            if (names.Count == (block ? 1 : 0)) ActivateBlocker(block, type);
        }
        LogActiveBlocker();
    }

    /// <summary>Lifts everything: a new scene starts free.</summary>
    public static void ForceUnblock()
    {
        foreach (var type in every)
        {
            if (!IsInputBlocked(type)) continue;
            It.Names[(int)type].Clear();
            ActivateBlocker(false, type);
        }
        LogActiveBlocker();
    }

    private static void ActivateBlocker(bool block, BlockerType type)
    {
        if (type == BlockerType.Ui) ActivateUiBlocker(block);
        else if (block) Game.tileManager?.InvokeInterruptDrag();
    }

    private static void ActivateUiBlocker(bool block)
    {
        It.Ui?.End();
        It.Ui = block ? It.BlockInput("input blocker", except: IsFree) : null;
    }

    private static bool IsFree(Node node) =>
        node is BoardView or ScreenCover || node.Up<BoardView>() != null || node.Up<ScreenCover>() != null;

    private static void LogActiveBlocker()
    {
        if (!DebugLogger.IsLoggingTopicEnabled(LoggingTopic.InputBlocker)) return;
        var lines = every.SelectMany(type => It.Names[(int)type].Select(name => $"\n\t{name}").Prepend($"\n{type}"));
        string text = every.Any(IsInputBlocked) ? "ACTIVE BLOCKERS:" + string.Concat(lines) : "NO ACTIVE BLOCKERS";
        DebugLogger.LogError(LoggingTopic.InputBlocker, text);
    }
}
