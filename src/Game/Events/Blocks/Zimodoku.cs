using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Some days with a toy box: a game costs jello, which won levels pay. The points of all games together climb to
/// prizes.
/// </summary>
public sealed class Zimodoku : ZimoEventConfig
{
    public int JelloCostToPlay, RegularLevelJelloReward;
    /// <summary>The first game costs nothing.</summary>
    public bool FreeAttempt;

    // ---- who has lost may go on
    public int CoinsForRewind;
    /// <summary>So much dearer each time, in one game.</summary>
    public int CoinsForRewindIncrement;
    /// <summary>For a video; the next one so many minutes later.</summary>
    public int AdRewindCooldownMinutes;

    /// <summary>For a video; 0: there is none.</summary>
    public int AdWatchJelloReward;

    /// <summary>Each asks for so many points more than the one before it.</summary>
    public List<RankRewards> Prizes = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(Prizes)];
    /// <summary>Without prizes there is nothing to play for.</summary>
    internal override bool CanBePlayed =>
        Prizes is { Count: > 0 } && Prizes.TrueForAll(prize => prize.RequiredRank > 0);
}

[Stored("Zimodoku")]
public sealed class ZimodokuEventPlayerData : PlayerEventData
{
    /// <summary>Of all games.</summary>
    public int score;
    public bool freeAttempt;
    /// <summary>So many prizes were paid, from the first on.</summary>
    public int rewardsCollected;
    /// <summary>It went with the end.</summary>
    public int jelloAtEnd;
    /// <summary>UTC: when a video let the player go on.</summary>
    [JsonConverter(typeof(NotAhead))] public DateTime lastAdRewind;

    internal override long Reached => score;
    internal override bool OutlastsOlder => true;

    internal override void TakeBack(SaveData before)
    {
        bool goesOn = ((ZimodokuEventPlayerData)before).version == version;
        base.TakeBack(before);
        if (goesOn) Player.Currencies.Increase(Consumable.ZimodokuJello, jelloAtEnd, "zimodoku_goes_on", "map");
    }

    /// <summary>The server hears of points when a game is over: those of one that was killed stay.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (ZimodokuEventPlayerData)other;
        (score, rewardsCollected) =
            (Math.Max(score, theirs.score), Math.Max(rewardsCollected, theirs.rewardsCollected));
    }
}
