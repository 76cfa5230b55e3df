using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>One day of the week that is shown, or a milestone.</summary>
/// <param name="day">The number of the day, from 0. For a milestone: its day in the cycle of thirty, from 1.</param>
public sealed record DailyPrizeState(int day, List<Reward> rewards, bool claimed, bool available);

/// <summary>
/// A prize for each day in a row, and milestones in a cycle of thirty days. An unclaimed prize waits, and so does the
/// streak. Players who have claimed a prize and then miss a day start again.
/// </summary>
public sealed partial class DailyPrizeSave : SaveData<DailyPrizeSave>
{
    internal const int DaysPerWeek = 7, DaysPerCycle = 30;

    /// <summary>The day of the last claim, or on which the current streak began, as the player's local date.</summary>
    public DateTime LastClaimedDate;
    /// <summary>The number of days in a row, including today; 0 before the first.</summary>
    public int streak;
    public int highestStreak;
    public bool currentPrizeAvailable;
    /// <summary>The day of the milestone that can be claimed; 0 if there is none.</summary>
    public int availableSpecialDay;
    /// <summary>
    /// True until the player's first streak is broken. Only the first week of that streak has better prizes.
    /// </summary>
    public bool showFirstWeek = true;

    private static DailyPrizeConfig Config => DailyPrizeConfig.Instance;

    public static bool IsUnlocked => Game.currentLevel >= ConfigVariables.OnboardingDailyPrizeUnlock;
    public bool HasAnyContent => streak != 0;
    public int DaysSinceLastClaim => (Util.Day - LastClaimedDate.Date).Days;

    /// <summary>The current day in the cycle of thirty, from 1 to 30.</summary>
    public int Position => (Math.Max(streak, 1) - 1) % DaysPerCycle + 1;
    /// <summary>
    /// How far the bar of the thirty-day cycle is filled. When everything in the cycle has been claimed, the bar is
    /// empty again.
    /// </summary>
    public int Progress =>
        Position == DaysPerCycle && !currentPrizeAvailable && availableSpecialDay == 0 ? 0 : Position;

    /// <summary>The seven days of the current week.</summary>
    public DailyPrizeState[] Prizes
    {
        get
        {
            int today = Math.Max(streak, 1) - 1;
            int firstOfWeek = today / DaysPerWeek * DaysPerWeek;
            return [.. Enumerable.Range(firstOfWeek, DaysPerWeek).Select(PrizeOf)];

            DailyPrizeState PrizeOf(int day)
            {
                bool isAvailable = day == today && currentPrizeAvailable;
                bool isClaimed = day <= today && !isAvailable;
                return new(day, Config.GetRewardsForDay(day, showFirstWeek), isClaimed, isAvailable);
            }
        }
    }

    /// <summary>The milestones of the thirty-day cycle.</summary>
    [JsonIgnore]
    public DailyPrizeState[] SpecialPrizes
    {
        get
        {
            return [.. Config.Milestones.Select(PrizeOf)];

            DailyPrizeState PrizeOf(DailyPrizeModel milestone)
            {
                bool isAvailable = milestone.day == availableSpecialDay;
                bool isClaimed = milestone.day <= Progress && !isAvailable;
                return new(milestone.day, milestone.rewards, isClaimed, isAvailable);
            }
        }
    }

    /// <summary>
    /// Checks whether a new day has begun. Called at the start of the game, and whenever the day may have changed.
    /// </summary>
    public void Init()
    {
        if (!IsUnlocked) return;
        Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.feature_dailyprize);
        if (Util.CorrectFutureDay(ref LastClaimedDate)) Save();
        if (currentPrizeAvailable) return;
        int daysSinceClaim = streak == 0 && LastClaimedDate == default ? int.MaxValue : DaysSinceLastClaim;
        if (daysSinceClaim < 1) return;  // also when the clock was set back
        bool isClockDoubtful = streak > 0 && SaveSystem.GetData<SteadyClock>().Doubted.ToLocalTime() > LastClaimedDate;
        BeginDay(continuesStreak: daysSinceClaim == 1 || isClockDoubtful);
    }

    /// <summary>Makes today's prize available, and a milestone if the streak has reached one.</summary>
    private void BeginDay(bool continuesStreak)
    {
        if (continuesStreak) streak++;
        else StartNewStreak();
        highestStreak = Math.Max(highestStreak, streak);
        currentPrizeAvailable = true;
        bool isMilestone = Config.Milestones.Exists(milestone => milestone.day == Position);
        if (availableSpecialDay == 0 && isMilestone) availableSpecialDay = Position;
        if (Player.Stats.LifetimeStats is { } stats)
            stats.daysEnteredOnStreak = continuesStreak ? stats.daysEnteredOnStreak + 1 : 1;
        Player.Stats.Save();
        Save();
    }

    private void StartNewStreak()
    {
        if (streak > 0) Lapsed.KeepCopy(this);
        showFirstWeek &= streak == 0;
        streak = 1;
        LastClaimedDate = Util.Day;
        availableSpecialDay = 0;
    }

    internal override long RunProgress => streak;
    /// <summary>Includes the date, because a streak that starts again reaches the same numbers again.</summary>
    internal override string Revision => $"{base.Revision} {LastClaimedDate.Ticks} {currentPrizeAvailable}";

    /// <summary>
    /// True if this record takes precedence over another device's. Of the same streak, the longer record does; of two
    /// different streaks, the later one.
    /// </summary>
    internal override bool Replaces(SaveData theirs, string? lastServerRevision)
    {
        var other = (DailyPrizeSave)theirs;
        if (Revision == lastServerRevision) return false;
        return IsContinuedBy(other) ? streak > other.streak : LastClaimedDate > other.LastClaimedDate;
    }

    private bool IsContinuedBy(DailyPrizeSave other) =>
        Math.Abs((LastClaimedDate.Date - other.LastClaimedDate.Date).Days) <= 1;

    /// <summary>
    /// Merges another device's record: a prize that was claimed there can't be claimed here again, even if the streaks
    /// have different lengths.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (DailyPrizeSave)other;
        if (!IsContinuedBy(theirs)) return;
        bool isClaimedLater = theirs.LastClaimedDate > LastClaimedDate;
        bool isSamePrize = currentPrizeAvailable && theirs.streak == streak;
        if (!theirs.currentPrizeAvailable && (isClaimedLater || isSamePrize))
        {
            currentPrizeAvailable = false;
            LastClaimedDate = theirs.LastClaimedDate;
        }
        if (theirs.streak == streak) availableSpecialDay = Math.Min(availableSpecialDay, theirs.availableSpecialDay);
    }

    /// <summary>
    /// Restores the streak that was lost because of a wrong clock, and adds the days on which prizes were claimed
    /// since.
    /// </summary>
    internal override void UndoClockError(SaveData before)
    {
        var lost = (DailyPrizeSave)before;
        int claimedDays = currentPrizeAvailable ? streak - 1 : streak;
        var lastClaimed = lost.LastClaimedDate.AddDays(claimedDays);
        if (lastClaimed > Util.Day) lastClaimed = Util.Day;
        lost.streak += Math.Max(0, (lastClaimed - lost.LastClaimedDate).Days);
        if (lost.streak < streak) return;
        lost.LastClaimedDate = lastClaimed;
        lost.Save();
    }

    /// <summary>Pays today's prize. Returns null if it was already claimed.</summary>
    public List<Reward>? Claim()
    {
        if (!currentPrizeAvailable) return null;
        currentPrizeAvailable = false;
        LastClaimedDate = Util.Day;
        return Pay(Config.GetRewardsForDay(streak - 1, showFirstWeek), "reward_daily_prize");
    }

    /// <summary>Pays the milestone that can be claimed. Returns null if there is none.</summary>
    public List<Reward>? ClaimSpecial()
    {
        if (Config.Milestones.Find(milestone => milestone.day == availableSpecialDay) is not { } milestone) return null;
        availableSpecialDay = 0;
        return Pay(milestone.rewards, "reward_daily_prize_special");
    }

    private List<Reward> Pay(List<Reward> rewards, string reason)
    {
        Player.Currencies.Increase(rewards, reason, "daily_prize_popup");
        Save();
        WebServiceController.Instance.Upload(this);
        return rewards;
    }
}
