namespace Zimoweave;

/// <summary>The daily login prizes from the server, which replace the game's own.</summary>
public sealed class DailyPrizesConfig
{
    public List<DailyPrizeModel>? dailyPrizesFirstCycle, dailyPrizesRecurringCycle, dailyPrizeMilestones;
}

public sealed class DailyPrizeModel
{
    public int day;
    public List<Reward> rewards = [];
}
