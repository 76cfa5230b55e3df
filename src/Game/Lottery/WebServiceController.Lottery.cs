namespace Zimoweave;

/// <summary>The server remembers whether the raffle runs: after a new installation it goes on.</summary>
public sealed partial class WebServiceController
{
    private static ChampionsLotteryPlayerData Lottery => Player.ChampionsLotteryPlayerData;

    public Steps LoadLotteryData()
    {
        var call = new WebCall("loadNewLotteryData", ("id", Player.UniqueID));
        return Send(call, Success(call, reply =>
        {
            long before = Player.LastLotteryUpdate, stamp = long.Parse(reply["lastUpdate"]);
            if (stamp <= before) return;
            Lottery.FromDatabaseFormat(reply);
            if (before == 0) ChampionsLotteryController.Instance.RegenerateAfterReinstall();
            Player.LastLotteryUpdate = stamp;           // when it was written, which may be days ago
        }));
    }

    /// <summary>What was won in the raffle while it had a board of its own counts on the week's.</summary>
    public Steps LoadOldLotteryData()
    {
        var call = new WebCall("loadLotteryData", ("id", Player.UniqueID));
        return Send(call, Success(call, reply =>
        {
            if (long.Parse(reply["lastUpdate"]) <= Player.LastLotteryUpdate) return;
            if (!reply.TryGetValue("score", out string? score)) return;
            Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = Lottery.Score = int.Parse(score);
            Lottery.Save();
            Player.WeeklyLeaderboard.Save();
        }));
    }

    public Steps SyncLotteryData()
    {
        bool told = Lottery.Ended;
        var call = new WebCall("syncNewLotteryData", [("id", Player.UniqueID), .. Lottery.ToDatabaseFormat()]);
        return Send(call, Success(call, reply =>
        {
            if (Lottery.Ended == told) Lottery.FromDatabaseFormat(reply);       // else it has begun or ended since
            Player.LastLotteryUpdate = long.Parse(reply["lastUpdate"]);
        }));
    }
}
