namespace Zimoweave;

/// <summary>
/// The kinds of care that a pet wants each day. Each one must be earned by a task. The code calls this type Care.
/// </summary>
public enum RavudadeQuestType { Feed, Play, Clean }

internal static class RavudadeQuestTypes
{
    /// <summary>Returns the one of three fields that belongs to this kind of care.</summary>
    public static ref T ChooseFrom<T>(this RavudadeQuestType care, ref T feed, ref T play, ref T clean)
    {
        if (care == RavudadeQuestType.Feed) return ref feed;
        if (care == RavudadeQuestType.Play) return ref play;
        return ref clean;
    }
}
