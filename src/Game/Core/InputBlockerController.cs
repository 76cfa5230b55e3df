namespace Zimoweave;

public enum BlockerType { Board, Ui }

/// <summary>
/// Keeps touches off the board, the screen or both, by name: taken here, released there. A kind is blocked while it
/// holds a name. What one owner takes and releases itself is better taken with its own BlockInput.
/// </summary>
public static class InputBlockerController
{
    private static readonly BlockerType[] every = [BlockerType.Board, BlockerType.Ui];

    private sealed class Names
    {
        public readonly List<string>[] Of = [[], []];
        public readonly Signal<bool> BoardBlocked = new();
        public InputBlock? Screen;
    }

    /// <summary>The board was blocked (true) or set free: a drag in progress ends.</summary>
    public static Signal<bool> BoardBlocked => App.One<Names>().BoardBlocked;

    /// <summary>Without kinds: both.</summary>
    public static void BlockInput(string blockerName, params BlockerType[] blockTypes) => BlockInput(true, blockerName, blockTypes);
    public static void UnblockInput(string blockerName, params BlockerType[] blockTypes) => BlockInput(false, blockerName, blockTypes);

    public static void BlockInput(bool block, string blockerName, params BlockerType[] blockTypes)
    {
        foreach (var type in blockTypes.Length == 0 ? every : blockTypes)
        {
            var names = App.One<Names>().Of[(int)type];
            if (block == names.Contains(blockerName)) continue;
            if (block) names.Add(blockerName); else names.Remove(blockerName);
            if (names.Count == (block ? 1 : 0)) ActivateBlocker(block, type);
        }
    }

    public static bool IsInputBlocked(BlockerType blockerType) => App.One<Names>().Of[(int)blockerType].Count > 0;

    /// <summary>Lifts everything: a new scene starts free.</summary>
    public static void ForceUnblock()
    {
        foreach (var type in every)
        {
            if (!IsInputBlocked(type)) continue;
            App.One<Names>().Of[(int)type].Clear();
            ActivateBlocker(false, type);
        }
    }

    private static void ActivateBlocker(bool block, BlockerType type)
    {
        var names = App.One<Names>();
        if (type == BlockerType.Board) { names.BoardBlocked.Raise(block); return; }
        names.Screen?.End();
        names.Screen = block ? App.Current.BlockInput("input blocker") : null;
    }
}
