namespace Zimoweave;

/// <summary>
/// The configuration of the block puzzle event, which lasts some days. A game costs jello, which the player gets for
/// won levels. The points of all games together lead to prizes.
/// </summary>
public sealed class Zimodoku : ZimoEventConfig
{
    /// <summary>The jello that a game costs, and that a won level brings.</summary>
    public int JelloCostToPlay, RegularLevelJelloReward;
    /// <summary>True if the first game costs nothing.</summary>
    public bool FreeAttempt;

    // ---- continuing a lost game
    /// <summary>The price of the first continuation, in coins.</summary>
    public int CoinsForRewind;
    /// <summary>By how many coins the price rises with each continuation of the same game.</summary>
    public int CoinsForRewindIncrement;
    /// <summary>The minutes between two continuations that are paid with a video.</summary>
    public int AdRewindCooldownMinutes;

    /// <summary>The jello that a video brings. 0 if no videos are offered.</summary>
    public int AdWatchJelloReward;

    /// <summary>
    /// The prizes. <see cref="RankRewards.RequiredRank"/> is the number of points that a prize takes after the one
    /// before it.
    /// </summary>
    public List<RankRewards> Prizes = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(Prizes)];
    /// <summary>Without prizes there is nothing to play for.</summary>
    internal override bool CanBePlayed =>
        Prizes is { Count: > 0 } && Prizes.TrueForAll(prize => prize.RequiredRank > 0);
}
