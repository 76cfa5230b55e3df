namespace Zimoweave;

/// <summary>The prizes for coming back each day, if they are others than the game's own.</summary>
public sealed class DailyPrizesConfig
{
    public List<DailyPrizeModel>? dailyPrizesFirstCycle, dailyPrizesRecurringCycle, dailyPrizeMilestones;
}

public sealed class DailyPrizeModel
{
    public int day;
    public List<Reward> rewards = [];
}
