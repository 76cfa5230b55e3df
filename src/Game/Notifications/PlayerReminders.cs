namespace Zimoweave;

/// <summary>
/// The reminders that belong to no live event: full energy, the morning's puzzle, quests, and greetings from Zimo.
/// </summary>
public static class PlayerReminders
{
    private const int MinSecondsAhead = 600;

    private static DailyQuestSave Quests => Player.DailyQuests;
    private static DateTime Now => Util.DateUtcNow;
    private static DateTime Morning => Now + Util.TimeUntilHours(8, 5);
    private static DateTime Evening => Now + Util.TimeUntilHours(21);

    /// <summary>The numbers at the end are those of the first and the last text to choose from.</summary>
    public static IEnumerable<Reminder> All =>
    [
        new(1, EnergyFullTime, 2, 5),
        new(2, Morning, 6, 11), new(3, Morning.AddDays(1), 6, 11), new(4, Morning.AddDays(2), 6, 11),
        new(5, TimeIf(IsRewardLeft, UnlessTooSoon(Evening.AddHours(2))), 12, 13),
        new(6, TimeIf(Quests.HasAnyUncompletedQuest, UnlessTooSoon(Evening)), 14, 15),
        new(7, TimeIf(Quests.HasAnyUncompletedQuest, Evening.AddDays(1)), 14, 15),
        new(8, Now.AddHours(72), "title_0", "message_0"), new(9, Now.AddHours(120), "title_1", "message_1"),
    ];

    /// <summary>
    /// True if a completed quest still has a reward to claim. False on the next day: the running game would still pay
    /// it, but the next start brings new quests.
    /// </summary>
    private static bool IsRewardLeft => Quests is { HasAnyCompletedUnclaimedQuest: true, IsNextDay: false };

    /// <summary>
    /// The time at which the energy will be full; null if it is full now. Reading IsEnergyFull also adds the energy
    /// that has come back, which nothing else does during a level.
    /// </summary>
    private static DateTime? EnergyFullTime =>
        Player.Currencies is { IsEnergyFull: false } wallet ? Now.AddSeconds(wallet.GetTimeUntilFullEnergy()) : null;

    private static DateTime? TimeIf(bool condition, DateTime? time) => condition ? time : null;
    /// <summary>
    /// Returns null if the time is less than ten minutes away. A player who has just left needs no reminder.
    /// </summary>
    private static DateTime? UnlessTooSoon(DateTime time) => TimeIf((time - Now).TotalSeconds >= MinSecondsAhead, time);
}
