namespace Zimoweave;

/// <summary>What a pet wants each day; a quest unlocks it.</summary>
public enum RavudadeQuestType { Feed, Play, Clean }

internal static class RavudadeQuestTypes
{
    /// <summary>Of three fields the one that belongs to it.</summary>
    public static ref T Of<T>(this RavudadeQuestType care, ref T feed, ref T play, ref T clean) => ref
        care == RavudadeQuestType.Feed ? ref feed : ref care == RavudadeQuestType.Play ? ref play : ref clean;
}
