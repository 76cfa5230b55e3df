namespace Zimoweave;

// The rules of a single round: points, ranks and the prize.
public sealed partial class RushHourController
{
    /// <summary>By how many minutes the device's clock may differ from the server's.</summary>
    private const double MaxClockDifference = 5;

    /// <summary>Raised after each level that counts, with the points for it.</summary>
    public readonly Signal<int> OnScoreUpdated = new();

    /// <summary>Seconds since the round began, by the device's own clock.</summary>
    public float RoundTime =>
        (float)(App.Current.UtcNow - PlayerData.startTime).TotalSeconds * BotManager.DebugTimeScale;

    private LevelBonus? GetLevelBonus() =>
        WasActiveAtLevelStart(Game.levelStats) ? new(Icon, GetPointsForLevel(Game.levelStats)) : null;

    public int GetPointsForLevel(LevelStats stats) => EventData?.ScoringSystem[RushHour.KindOf(stats)] ?? 0;

    /// <summary>True if the level was begun during the round. It counts even if it ends later.</summary>
    public bool WasActiveAtLevelStart(LevelStats stats) =>
        isEventActive && PlayerData.IsStarted && stats.StartTime < EndTime;

    private void OnLevelOver(LevelStats stats)
    {
        if (!stats.passed || !WasActiveAtLevelStart(stats)) return;
        if (ClockError is { } clockError)
        {
            EndWithoutPrize(": " + clockError);
            return;
        }
        int points = GetPointsForLevel(stats);
        PlayerData.Score += points;
        PlayerData.ScoreHistory.Add(new(RoundTime, PlayerData.Score));
        PlayerData.Save();
        SendLCAnalytics("score_change", points, OwnRank, "level_passed");
        OnScoreUpdated.Raise(points);
    }

    /// <summary>The player, as the ranking shows them.</summary>
    public Standing OwnStanding => new(Player.PlayerNameForShowing, Player.PlayerAvatar, PlayerData.Score, IsMe: true);

    /// <summary>The player's rank in the current round.</summary>
    public int OwnRank => GetRankings()[0];

    /// <summary>
    /// Returns all ranks, first the player's and then the bots'. With equal points, the rank is better for whoever
    /// reached them earlier.
    /// </summary>
    public List<int> GetRankings()
    {
        BotManager.AdvanceBots();
        var scores = PlayerData.Bots.Select(bot => (bot.Score, ReachedAt: bot.ScoreReachedAt))
            .Prepend((PlayerData.Score, ReachedAt: PlayerData.ScoreHistory.LastOrDefault().Time)).ToList();
        var seats = Enumerable.Range(0, scores.Count);
        var bestFirst = seats.OrderByDescending(seat => scores[seat].Score)
            .ThenBy(seat => scores[seat].ReachedAt).ToList();
        return [.. seats.Select(seat => bestFirst.IndexOf(seat) + 1)];
    }

    /// <summary>The prize for the winner, together with the sweets that the seasonal collection adds to it.</summary>
    public List<Reward> Prize => WithExtras(EventData?.Rewards ?? [], "reward_rush_hour_leaderboard_1");

    /// <summary>
    /// Ends a round whose time is up, and pays the prize if the player has won. Returns null if there is no such round.
    /// </summary>
    public List<Reward>? PayFinishedRound()
    {
        if (!isEventActive || State != EventState.Ending || !PlayerData.IsStarted) return null;
        int rank = OwnRank;
        List<Reward> prize = rank == 1 && PlayerData.Score > 0 ? EventData!.Rewards ?? [] : [];
        return Pay(prize, $"reward_rush_hour_leaderboard_{rank}", "rush_hour_popup", () =>
        {
            PlayerData.HasCollectedRewards = prize.Count > 0;
            if (prize.Count > 0) Player.Achievements.AddStat(CustomStat.RushHourWon, 1);
            EndRound();
        });
    }

    /// <summary>
    /// Tells what is wrong with the device's clock; null if nothing is. With a wrong clock, the player can't be
    /// compared with the bots.
    /// </summary>
    private string? ClockError
    {
        get
        {
            if (RoundTime < PlayerData.ScoreHistory.LastOrDefault().Time) return "elapsed time went backwards";
            if (Player.LastServerTimeUpdate == default) return null;
            var difference = (Player.GetServerTime() - App.Current.UtcNow).Duration();
            return difference.TotalMinutes > MaxClockDifference ? "device clock behind server time" : null;
        }
    }

    private void EndWithoutPrize(string details)
    {
        Log.Warn($"[RushHour] Time manipulation detected{details}. Ending event.");
        EndRound();
    }

    /// <summary>Reports the player's score and rank to analytics.</summary>
    private void SendLCAnalytics(string step, int points, int rank, string context) =>
        new LeaderboardChangeEvent("RushHour", PlayerData.version, step, points, PlayerData.Score, rank, 0, "", context,
            (int)EventData!.Duration).Send();
}
