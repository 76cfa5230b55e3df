namespace Zimoweave;

/// <summary>
/// Synchronises the raffle with the server, which remembers whether it is running. So it goes on after a new
/// installation.
/// </summary>
public sealed partial class WebServiceController
{
    private static ChampionsLotteryPlayerData Lottery => Player.ChampionsLotteryPlayerData;

    public Steps LoadLotteryData()
    {
        var call = new WebCall("loadNewLotteryData", ("id", Player.UniqueID));
        return SendAndApply(call, reply =>
        {
            long lastUpdate = Player.LastLotteryUpdate;
            long serverUpdate = long.Parse(reply["lastUpdate"]);  // when the server's copy was written
            if (serverUpdate <= lastUpdate) return;
            Lottery.FromDatabaseFormat(reply);
            if (lastUpdate == 0) ChampionsLotteryController.Instance.RegenerateAfterReinstall();
            Player.LastLotteryUpdate = serverUpdate;
        });
    }

    /// <summary>Takes over the score from the raffle's former leaderboard for the weekly leaderboard.</summary>
    public Steps LoadOldLotteryData()
    {
        var call = new WebCall("loadLotteryData", ("id", Player.UniqueID));
        return SendAndApply(call, reply =>
        {
            if (long.Parse(reply["lastUpdate"]) <= Player.LastLotteryUpdate) return;
            if (!reply.TryGetValue("score", out string? score)) return;
            Lottery.Score = int.Parse(score);
            Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = Lottery.Score;
            Lottery.Save();
            Player.WeeklyLeaderboard.Save();
        });
    }

    public Steps SyncLotteryData()
    {
        bool sentEnded = Lottery.Ended;
        var call = new WebCall("syncNewLotteryData", [("id", Player.UniqueID), .. Lottery.ToDatabaseFormat()]);
        return SendAndApply(call, reply =>
        {
            // If the raffle has begun or ended since the request, the reply is out of date.
            if (Lottery.Ended == sentEnded) Lottery.FromDatabaseFormat(reply);
            Player.LastLotteryUpdate = long.Parse(reply["lastUpdate"]);
        });
    }
}
