namespace Zimoweave;

// Everything that gives points.
public sealed partial class SeasonPassController
{
    /// <summary>The number of pictures in the longest story.</summary>
    private const int MaxPictures = 9;
    /// <summary>The level that has last given points, and how many.</summary>
    private (LevelStats? Level, int Points) lastGain;

    public int Points => PlayerData.SeasonPassPoints;
    /// <summary>
    /// True while levels and quests give points. They do so until the player has seen the season's end or has got the
    /// prize of the last tier.
    /// </summary>
    private bool IsCollecting => isEventActive && !IsCompleted;

    private static bool CountsLevel(LevelStats level) =>
        level.IsMode(GameMode.Regular) || level.IsMode(GameMode.ChampionsLottery);

    /// <summary>The points that the current level has given.</summary>
    private int GainedInLevel => lastGain.Level == Game.levelStats ? lastGain.Points : 0;

    /// <summary>Returns the points for a level that was won just now, when the win streak has already grown.</summary>
    public int GetSeasonPassCoinsForLevelEnd() => GetPointsForWin(StreakController.Instance.LevelsPassedCount);

    /// <summary>
    /// Returns the points for the last level of a win streak. A long streak brings more, and the pass doubles them.
    /// </summary>
    private int GetPointsForWin(int streakLength)
    {
        var streak = HotStreakController.Instance;
        var factors = streak.configData.streakLevelRewards!;
        int wins = Math.Clamp(streakLength, 0, streak.SegmentsCount);
        int streakFactor = wins < 2 ? 1 : factors[Math.Min(wins / 2, factors.Count) - 1];
        int passFactor = PlayerData.SeasonPassPurchased ? 2 : 1;
        return streakFactor * passFactor * (EventData?.PerLevelPointAmount ?? 0);
    }

    private void OnLevelCompleted(LevelStats level)
    {
        if (!level.passed || !IsCollecting || !CountsLevel(level)) return;
        int points = GetSeasonPassCoinsForLevelEnd();
        lastGain = (level, points);
        GiveDirectCurrency(points, "level_end", "level_map_pass");
        CountTrialLevel();
        SendProgressAnalytics(points);
    }

    /// <summary>Returns the points that a daily quest gives in addition to its own reward.</summary>
    public int PointsForQuest(int difficulty)
    {
        if (!IsCollecting) return 0;
        var points = EventData!.QuestPointsPerDifficulty;
        return points[Math.Clamp(difficulty, 0, points.Count - 1)];
    }

    private void OnQuestCompleted(string quest, int difficulty)
    {
        int points = PointsForQuest(difficulty);
        if (points <= 0) return;
        string name = quest.ToLowerInvariant().Replace(' ', '_');
        if (name.EndsWith('_')) name = name[..^1];
        GiveDirectCurrency(points, "quest", "reward_quest_" + name);
        SendProgressAnalytics(points);
    }

    private void OnConsumableAdded(Consumable added, int amount)
    {
        if (added == Consumable.SeasonPassPoints) GiveDirectCurrency(amount, "consumable_added", "reward_currency");
        if (added != Consumable.StoryPictureTicket) return;
        PlayerData.StoryProgressPoints = Math.Min(PlayerData.StoryProgressPoints + amount, MaxPictures);
        PlayerData.Save();
    }

    /// <summary>
    /// Gives the player points of the season. The prizes of the tiers that are reached now are paid later.
    /// </summary>
    public void GiveDirectCurrency(int amount, string location, string reason)
    {
        int tiersBefore = CompletedTiers;
        PlayerData.SeasonPassPoints += amount;
        for (int tier = tiersBefore; tier < CompletedTiers; tier++)
        {
            QueueReward(tier, isPremium: false);
            if (PlayerData.SeasonPassPurchased) QueueReward(tier, isPremium: true);
            DoubleNextCost(tier);
        }
        PlayerData.Save();
        DebugLogger.Log(LoggingTopic.Events, "CURRENCY_CHANGE_" + location);
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.None, true, "season_pass_currency",
            location, 0, amount, 0, 0, "get_" + reason, "SeasonPass", PlayerData.version);
    }

    // ---- video ads
    private static AdSeasonalPassCurrency? VideoAd => AdsController.Instance.GetAdPlacement<AdSeasonalPassCurrency>();

    /// <summary>True if the player can watch an ad for points, and there are tiers left to reach.</summary>
    public bool HasVideoAd => isEventActive && EventData!.AdPoints > 0 && CompletedTiers < Tiers.Count
        && VideoAd?.IsReady == true;
    /// <summary>
    /// True if enough time has passed since the last ad. This is only asked where no limits by country hold.
    /// </summary>
    public bool AreAdConditionsMet => isEventActive
        && Now - PlayerData.LastAdDateTimeShown > TimeSpan.FromMinutes(EventData!.AdCooldownMinutes);

    /// <param name="isAdSkipped">True if the player was allowed to skip the ad, as a member of the club. The waiting
    /// time then doesn't begin again, but the ad still counts for the limits by country.</param>
    public void PayForVideoAd(bool isAdSkipped = false)
    {
        if (AdsController.UsesCountryLimits) VideoAd?.SaveValues();
        if (!isAdSkipped) PlayerData.LastAdDateTimeShown = Now;
        GiveDirectCurrency(EventData!.AdPoints, "ad_watched", "reward_ad_watched");
        SendProgressAnalytics(EventData.AdPoints);
    }

    internal void SendProgressAnalytics(int gainedPoints) =>
        new SeasonPassProgressAnalytics(gainedPoints, PlayerData, Tiers, IsPlayerAhead).Send();
}

public sealed class SeasonPassProgressAnalytics(
    int gainedPoints, SeasonPassPlayerData data, SeasonPassTiers tiers, bool isAhead)
    : BaseAnalitycsEvent("season_pass_progress", "1-0-5", 0,
        ("amount_change", gainedPoints), ("milestone_reached", GetTier(data, tiers)),
        ("premium_active", data.SeasonPassPurchased), ("powerful_active", isAhead), ("event_db_version", data.version),
        ("current_score", data.SeasonPassPoints - tiers.PointsBefore(GetTier(data, tiers))),
        ("next_milestone_requirement", tiers.Costs.ElementAtOrDefault(GetTier(data, tiers))),
        ("current_score_cumulative", data.SeasonPassPoints), PlayerElo)
{
    /// <summary>Returns the tier that the player is in, or the last one if all are done.</summary>
    private static int GetTier(SeasonPassPlayerData data, SeasonPassTiers tiers) =>
        Math.Min(tiers.CountCompletedTiers(data.SeasonPassPoints), tiers.Count - 1);
}
