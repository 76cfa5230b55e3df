namespace Zimoweave;

// A round: what a level is worth, who leads, and who is paid.
public sealed partial class RushHourController
{
    private const double MostMinutesApart = 5;

    /// <summary>The points of every level that counted.</summary>
    public readonly Signal<int> OnScoreUpdated = new();

    /// <summary>Seconds since the round began, by the device's own clock.</summary>
    public float RoundTime =>
        (float)(App.Current.UtcNow - PlayerData.startTime).TotalSeconds * BotManager.DebugTimeScale;

    private LevelBonus? Worth() =>
        WasActiveAtLevelStart(Game.levelStats) ? new(Icon, GetPointsForLevel(Game.levelStats)) : null;

    public int GetPointsForLevel(LevelStats stats) => EventData?.ScoringSystem[RushHour.KindOf(stats)] ?? 0;

    /// <summary>A level that began in time counts, though it ends later.</summary>
    public bool WasActiveAtLevelStart(LevelStats stats) =>
        isEventActive && PlayerData.IsStarted && stats.Begun < Ends;

    private void OnLevelOver(LevelStats stats)
    {
        if (!stats.passed || !WasActiveAtLevelStart(stats)) return;
        if (ClockTrouble is { } trouble)
        {
            EndUnpaid(": " + trouble);
            return;
        }
        int points = GetPointsForLevel(stats);
        PlayerData.Score += points;
        PlayerData.ScoreHistory.Add(new(RoundTime, PlayerData.Score));
        PlayerData.Save();
        SendLCAnalytics("score_change", points, GetRankings()[0], "level_passed");
        OnScoreUpdated.Raise(points);
    }

    /// <summary>The place of everybody, the player first. Who had their points earlier stands before others.</summary>
    public List<int> GetRankings()
    {
        BotManager.AdvanceBots();
        var all = PlayerData.Bots.Select(bot => (bot.Score, At: bot.ScoreReachedAt))
            .Prepend((PlayerData.Score, At: PlayerData.ScoreHistory.LastOrDefault().Time)).ToList();
        var order = Enumerable.Range(0, all.Count).OrderByDescending(i => all[i].Score).ThenBy(i => all[i].At).ToList();
        return [.. Enumerable.Range(0, all.Count).Select(i => order.IndexOf(i) + 1)];
    }

    /// <summary>What the winner gets, and what the season adds.</summary>
    public List<Reward> Prize => CurrentPrize.Shown(EventData?.Rewards ?? [], Called, PlayerData.version,
        "reward_rush_hour_leaderboard_1");

    /// <summary>
    /// Its time is up: the winner is paid, and in the same moment the round is over. Null: none has run out.
    /// </summary>
    public List<Reward>? Settle()
    {
        if (!isEventActive || State != EventState.Ending || !PlayerData.IsStarted) return null;
        int rank = GetRankings()[0];
        List<Reward> prize = rank == 1 && PlayerData.Score > 0 ? EventData!.Rewards ?? [] : [];
        return Pay(prize, $"reward_rush_hour_leaderboard_{rank}", "rush_hour_popup", PlayerData.version, () =>
        {
            PlayerData.HasCollectedRewards = prize.Count > 0;
            if (prize.Count > 0) Player.Achievements.AddStat(CustomStat.RushHourWon, 1);
            EndRound();
        });
    }

    /// <summary>The device's clock was set, or is wrong: such a round can't be compared.</summary>
    private string? ClockTrouble
    {
        get
        {
            var (me, now) = (Player, App.Current.UtcNow);
            if (RoundTime < PlayerData.ScoreHistory.LastOrDefault().Time) return "elapsed time went backwards";
            bool isWrong = me.LastServerTimeUpdate != default
                && (me.GetServerTime() - now).Duration().TotalMinutes > MostMinutesApart;
            return isWrong ? "device clock behind server time" : null;
        }
    }

    private void EndUnpaid(string how)
    {
        Log.Warn($"[RushHour] Time manipulation detected{how}. Ending event.");
        EndRound();
    }

    private void SendLCAnalytics(string step, int points, int rank, string context) =>
        new LeaderboardChangeEvent("RushHour", PlayerData.version, step, points, PlayerData.Score, rank, 0, "", context,
            (int)EventData!.Duration).Send();
}
