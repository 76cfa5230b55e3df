namespace Zimoweave;

/// <summary>The player's progress in the event with ice lollies.</summary>
[Stored("ZodedeDariduri")]
public sealed class ZodedeDariduriPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The ice creams that the player has collected, and how many of them the popup has shown.</summary>
    public int iceCreamsCollected, iceCreamsCollectedBeforePopup;
    public int boostersSpent;
    /// <summary>
    /// The highest level that was played during the event. Only higher levels have ice creams, so that nobody collects
    /// twice in the same level.
    /// </summary>
    public int lastLevelPlayed;
    /// <summary>
    /// The last draw of the raffle that was played; -1 before the first. Draws are counted apart from levels, because
    /// the raffle uses the numbers of old levels again.
    /// </summary>
    public int lastDrawPlayed = -1;
    /// <summary>The number of milestones that were paid.</summary>
    public int currentMilestone;
    /// <summary>The ice creams of the present level, by what the player took them with.</summary>
    public int tokens_collected_boosters, tokens_collected_timed_boosters, tokens_collected_regular_moves,
        tokens_collected_total;

    internal override long RunProgress => iceCreamsCollected;

    internal override void AddGainsFrom(SaveData other)
    {
        base.AddGainsFrom(other);
        currentMilestone = Math.Max(currentMilestone, ((ZodedeDariduriPlayerData)other).currentMilestone);
    }
}
