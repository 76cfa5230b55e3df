namespace Zimoweave;

// Takes over the leaderboard that an older version of the game has saved.
public sealed partial class WeeklyLeaderboardManager
{
    /// <summary>
    /// True if the board comes from an older version of the game. The server doesn't know this board, so scores are
    /// kept on this device only.
    /// </summary>
    public bool IsOldLeaderboard;

    public override bool IsFinal => IsOldLeaderboard || base.IsFinal;
    public override Steps UpdateLeaderboard() => IsOldLeaderboard ? DoNothing() : base.UpdateLeaderboard();
    private static Steps DoNothing() { yield break; }

    /// <summary>
    /// Moves the week to the new save format, with its players and points. The raffle gets the same opponents.
    /// </summary>
    public void MigrateOldData()
    {
        var old = SaveSystem.GetData<LeaderboardSave>();
        if (old is not { WeeklyLeaderboard: { } oldBoard, WeeklyStats: { } oldStats }) return;
        Init();
        oldBoard.others.ForEach(AddOrUpdateEntry);
        if (!Me.ChampionsLotteryPlayerData.Ended)
        {
            Me.ChampionsLotteryLeaderboard.bots = [.. oldBoard.others];
            Me.ChampionsLotteryLeaderboard.Save();
        }
        if (oldBoard.maxPlayers > 0) WeeklyLeaderboardData.MaxPlayersInLeaderboard = oldBoard.maxPlayers;
        ResetDateTime = oldStats.resetCooldown;
        IsOldLeaderboard = true;
        WeeklyPlayerStats.Score = oldStats.Stats.GetValueOrDefault("GoldEarnedInLevel");
        WeeklyPlayerStats.LeaderboardId = Me.playerID;
        old.WeeklyLeaderboard = null;
        old.WeeklyStats = null;
        old.Save();
        Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.LoadOldLotteryData());
    }
}
