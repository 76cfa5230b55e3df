namespace Zimoweave;

// What gives points.
public sealed partial class SeasonPassController
{
    private const int MostPictures = 9;
    private (LevelStats? Level, int Points) gained;

    public int Points => PlayerData.SeasonPassPoints;
    /// <summary>
    /// Until the player has seen the season's end, levels and quests give points. With the last tier they stop.
    /// </summary>
    private bool IsCollecting => isEventActive && !IsCompleted;

    private static bool Counts(LevelStats level) =>
        level.IsMode(GameMode.Regular) || level.IsMode(GameMode.ChampionsLottery);

    /// <summary>What the level on the screen has given.</summary>
    private int GainedInLevel => gained.Level == Game.levelStats ? gained.Points : 0;

    /// <summary>What a level gives that is won now: more after wins in a row, and double with the pass.</summary>
    public int GetSeasonPassCoinsForLevelEnd()
    {
        var streak = HotStreakController.Instance;
        var factors = streak.configData.streakLevelRewards!;
        int wins = streak.GetClampedLevelPassed();
        int factor = wins < 2 ? 1 : factors[Math.Min(wins / 2, factors.Count) - 1];
        return factor * (PlayerData.SeasonPassPurchased ? 2 : 1) * (EventData?.PerLevelPointAmount ?? 0);
    }

    private void OnLevelCompleted(LevelStats level)
    {
        if (!level.passed || !IsCollecting || !Counts(level)) return;
        int points = GetSeasonPassCoinsForLevelEnd();
        gained = (level, points);
        GiveDirectCurrency(points, "level_end", "level_map_pass");
        CountTrialLevel();
        SendProgressAnalytics(points);
    }

    /// <summary>What a quest of the day gives beside its own reward.</summary>
    public int PointsForQuest(int difficulty) => IsCollecting && EventData!.QuestPointsPerDifficulty is var all
        ? all[Math.Clamp(difficulty, 0, all.Count - 1)] : 0;

    private void OnQuestCompleted(string quest, int difficulty)
    {
        if (PointsForQuest(difficulty) is not (> 0 and var points)) return;
        string name = quest.ToLowerInvariant().Replace(' ', '_');
        GiveDirectCurrency(points, "quest", "reward_quest_" + (name.EndsWith('_') ? name[..^1] : name));
        SendProgressAnalytics(points);
    }

    private void OnConsumableAdded(Consumable what, int amount)
    {
        if (what == Consumable.SeasonPassPoints) GiveDirectCurrency(amount, "consumable_added", "reward_currency");
        if (what != Consumable.StoryPictureTicket) return;
        PlayerData.StoryProgressPoints = Math.Min(PlayerData.StoryProgressPoints + amount, MostPictures);
        PlayerData.Save();
    }

    public void GiveDirectCurrency(int amount, string location, string reason)
    {
        int before = CompletedTiers;
        PlayerData.SeasonPassPoints += amount;
        for (int tier = before; tier < CompletedTiers; tier++)
        {
            SetAside(tier, isPremium: false);
            if (PlayerData.SeasonPassPurchased) SetAside(tier, isPremium: true);
            MakeNextDearer(tier);
        }
        PlayerData.Save();
        DebugLogger.Log(LoggingTopic.Events, "CURRENCY_CHANGE_" + location);
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.None, true, "season_pass_currency",
            location, 0, amount, 0, 0, "get_" + reason, "SeasonPass", PlayerData.version);
    }

    // ---- a film
    private static AdSeasonalPassCurrency? Film => AdsController.Instance.GetAdPlacement<AdSeasonalPassCurrency>();

    /// <summary>There are points for a film, and tiers that still need them.</summary>
    public bool HasFilm => isEventActive && CompletedTiers < Tiers.Count && Film?.IsReady == true;
    /// <summary>So long after the last one, where countries set no limits.</summary>
    public bool AreAdConditionsMet => isEventActive
        && Now - PlayerData.LastAdDateTimeShown > TimeSpan.FromMinutes(EventData!.AdCooldownMinutes);

    /// <param name="isSpared">By the club: no pause begins, but against a country's limits it counts, too.</param>
    public void PayForFilm(bool isSpared = false)
    {
        if (AdsController.UsesCountryLimits) Film?.SaveValues();
        if (!isSpared) PlayerData.LastAdDateTimeShown = Now;
        GiveDirectCurrency(EventData!.AdPoints, "ad_watched", "reward_ad_watched");
        SendProgressAnalytics(EventData.AdPoints);
    }

    internal void SendProgressAnalytics(int gained) =>
        new SeasonPassProgressAnalytics(gained, PlayerData, Tiers, IsPlayerAhead).Send();
}

public sealed class SeasonPassProgressAnalytics(
    int gained, SeasonPassPlayerData run, SeasonPassTiers tiers, bool isAhead)
    : BaseAnalitycsEvent("season_pass_progress", "1-0-5", 0,
    ("amount_change", gained), ("milestone_reached", Tier(run, tiers)), ("premium_active", run.SeasonPassPurchased),
    ("powerful_active", isAhead), ("event_db_version", run.version),
    ("current_score", run.SeasonPassPoints - tiers.PointsBefore(Tier(run, tiers))),
    ("next_milestone_requirement", tiers.Costs.ElementAtOrDefault(Tier(run, tiers))),
    ("current_score_cumulative", run.SeasonPassPoints),
    PlayerElo)
{
    /// <summary>The one in which the player is; the last when all are done.</summary>
    private static int Tier(SeasonPassPlayerData run, SeasonPassTiers tiers) =>
        Math.Min(tiers.CountCompletedTiers(run.SeasonPassPoints), tiers.Count - 1);
}
