using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What each day pays: a first week, then weeks that are all alike, and milestones on the way.</summary>
public sealed class DailyPrizeConfig
{
    internal sealed class DailyPrizeSettings
    {
        public List<DailyPrizeModel> DailyPrizes = [], RecurringDailyPrizes = [], SpecialDailyPrizes = [];
    }

    private readonly DailyPrizeSettings own = JsonConvert.DeserializeObject<DailyPrizeSettings>(
        TextAsset.Load("DailyPrize/DailyPrizeSettings")?.Text ?? "{}")!;

    public static DailyPrizeConfig Instance => App.One<DailyPrizeConfig>();

    // What the server sends takes the place of the game's own, list by list.
    private static DailyPrizesConfig? Remote =>
        Player.Settings.currentRemoteConfig?.dailyPrizes;

    public List<DailyPrizeModel> FirstCycle =>
        Remote?.dailyPrizesFirstCycle is { Count: > 0 } sent ? sent : own.DailyPrizes;
    public List<DailyPrizeModel> RecurringCycle =>
        Remote?.dailyPrizesRecurringCycle is { Count: > 0 } sent ? sent : own.RecurringDailyPrizes;
    public List<DailyPrizeModel> Milestones =>
        Remote?.dailyPrizeMilestones is { Count: > 0 } sent ? sent : own.SpecialDailyPrizes;

    /// <param name="index">The first day is 0.</param>
    public List<Reward> GetRewardsForDay(int index, bool includeFirstCycle)
    {
        int first = includeFirstCycle ? FirstCycle.Count : 0;
        if (index < first) return FirstCycle[index].rewards;
        return RecurringCycle.Count == 0 ? [] : RecurringCycle[(index - first) % RecurringCycle.Count].rewards;
    }
}
