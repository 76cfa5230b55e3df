using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's progress in the block puzzle event.</summary>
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
