using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The prizes for each day: a special first week, then weeks that are all the same, and milestones in between.
/// </summary>
public sealed class DailyPrizeConfig
{
    internal sealed class DailyPrizeSettings
    {
        public List<DailyPrizeModel> DailyPrizes = [], RecurringDailyPrizes = [], SpecialDailyPrizes = [];
    }

    private readonly DailyPrizeSettings builtIn = JsonConvert.DeserializeObject<DailyPrizeSettings>(
        TextAsset.Load("DailyPrize/DailyPrizeSettings")?.Text ?? "{}")!;

    public static DailyPrizeConfig Instance => App.Get<DailyPrizeConfig>();

    // Lists from the server replace the game's own, one by one.
    private static DailyPrizesConfig? Remote => Player.Settings.currentRemoteConfig?.dailyPrizes;

    public List<DailyPrizeModel> FirstCycle =>
        Remote?.dailyPrizesFirstCycle is { Count: > 0 } prizes ? prizes : builtIn.DailyPrizes;
    public List<DailyPrizeModel> RecurringCycle =>
        Remote?.dailyPrizesRecurringCycle is { Count: > 0 } prizes ? prizes : builtIn.RecurringDailyPrizes;
    public List<DailyPrizeModel> Milestones =>
        Remote?.dailyPrizeMilestones is { Count: > 0 } prizes ? prizes : builtIn.SpecialDailyPrizes;

    /// <param name="index">The first day is 0.</param>
    public List<Reward> GetRewardsForDay(int index, bool includeFirstCycle)
    {
        int daysInFirstCycle = includeFirstCycle ? FirstCycle.Count : 0;
        if (index < daysInFirstCycle) return FirstCycle[index].rewards;
        if (RecurringCycle.Count == 0) return [];
        return RecurringCycle[(index - daysInFirstCycle) % RecurringCycle.Count].rewards;
    }
}
