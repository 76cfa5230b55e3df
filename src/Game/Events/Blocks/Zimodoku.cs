using Newtonsoft.Json;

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

[Stored("Zimodoku")]
public sealed class ZimodokuEventPlayerData : PlayerEventData
{
    /// <summary>The points of all games together.</summary>
    public int score;
    /// <summary>True while the player still has the free game.</summary>
    public bool freeAttempt;
    /// <summary>The number of prizes that were paid, from the first on.</summary>
    public int rewardsCollected;
    /// <summary>
    /// The jello that was taken away when the event ended. The player gets it back if the end is undone.
    /// </summary>
    public int jelloAtEnd;
    /// <summary>When the player last continued a lost game by watching a video, in UTC.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime lastAdRewind;

    internal override long RunProgress => score;
    internal override bool ReplacesOlderRuns => true;

    internal override void UndoClockError(SaveData before)
    {
        bool isSameRun = ((ZimodokuEventPlayerData)before).version == version;
        base.UndoClockError(before);
        if (isSameRun) Player.Currencies.Increase(Consumable.ZimodokuJello, jelloAtEnd, "zimodoku_goes_on", "map");
    }

    /// <summary>
    /// Takes the higher values of both devices. The server gets the points only at the end of a game, so those of a
    /// game that was cut short are only on the device.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (ZimodokuEventPlayerData)other;
        score = Math.Max(score, theirs.score);
        rewardsCollected = Math.Max(rewardsCollected, theirs.rewardsCollected);
    }
}
