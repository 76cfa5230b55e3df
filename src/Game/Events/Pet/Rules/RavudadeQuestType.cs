namespace Zimoweave;

/// <summary>The kinds of care that a pet wants each day. Each one must be earned by a task.</summary>
public enum RavudadeQuestType { Feed, Play, Clean }

internal static class RavudadeQuestTypes
{
    /// <summary>Returns the one of three fields that belongs to this kind of care.</summary>
    public static ref T ChooseFrom<T>(this RavudadeQuestType care, ref T feed, ref T play, ref T clean) => ref
        care == RavudadeQuestType.Feed ? ref feed : ref care == RavudadeQuestType.Play ? ref play : ref clean;
}
