namespace Zimoweave;

/// <summary>The daily login prizes from the server, which replace the game's own.</summary>
public sealed class DailyPrizesConfig
{
    /// <summary>The prizes of the first cycle of days, those of each later cycle, and the extra ones.</summary>
    public List<DailyPrizeModel>? dailyPrizesFirstCycle, dailyPrizesRecurringCycle, dailyPrizeMilestones;
}

/// <summary>The prizes of one day.</summary>
public sealed class DailyPrizeModel
{
    public int day;
    public List<Reward> rewards = [];
}
