namespace Zimoweave;

/// <summary>Conditions that tell whether a quest can be done today.</summary>
public static class QuestTriggers
{
    /// <summary>How many levels away a goal may be, for the easy, medium and hard slot.</summary>
    private static readonly (int Min, int Max)[] levelWindows = [(1, 3), (4, 9), (10, 12)];

    private static bool Within(int? levels, int slot) =>
        levels >= levelWindows[slot].Min && levels <= levelWindows[slot].Max;

    /// <summary>True if the next upgrade of the map is as many levels away as suits a quest in this slot.</summary>
    public static bool MapUpgradeWithin(int slot) => Within(LevelsUntilMapUpgrade, slot);
    /// <summary>True if the next chapter is as many levels away as suits a quest in this slot.</summary>
    public static bool NextChapterWithin(int slot) => Within(LevelsUntilNextChapter, slot);

    /// <summary>The number of levels until the map is upgraded; null on a map that is finished.</summary>
    public static int? LevelsUntilMapUpgrade =>
        !Game.LastLevelReached && Player.Chapters.GetCurrentMission() is { } mission
            ? Math.Max(0, mission.maxScore - mission.score) : null;

    public static int? LevelsUntilNextChapter =>
        Game.FinalChapterReached ? null : Player.Chapters.GetAmountOfLevelsLeftInChapter();

    public static bool NextLevelHasFeature(LevelFeatures feature) => Game.GetNextLevelFeatures().Contains(feature);

    public static bool IsBoosterUnlocked(Consumable booster) => Player.IsBoosterUnlocked(booster);
    public static bool IsAnyBoosterUnlocked => IsBoosterUnlocked(Consumable.BoosterShovel)
        || IsBoosterUnlocked(Consumable.BoosterRocket) || IsBoosterUnlocked(Consumable.BoosterPaint);

    // ---- live events

    private static LiveEvent? LiveOpsEventFor(QuestCounterType counter) => counter switch
    {
        QuestCounterType.EventRadizIvadure => Find(EventName.RadizIvadure),
        QuestCounterType.EventJewelRush => Find(EventName.Vedarudo),
        QuestCounterType.EventZimodoku => Find(EventName.Zimodoku),
        QuestCounterType.EventTinySprint => Find(EventName.RaceEvent),
        QuestCounterType.EventRushHour => Find(EventName.RushHour),
        QuestCounterType.EventJigsaw => Find(EventName.Jigsaw),
        _ => null,
    };

    private static LiveEvent? Find(EventName name) => EventsManager.Instance.Find(name);

    /// <summary>True if the event is running and will still run when the day is over.</summary>
    public static bool IsLiveOpsEventActive(QuestCounterType counter) =>
        LiveOpsEventFor(counter) is { State: EventState.InProgress, HasQuests: true } liveEvent
            && liveEvent.RunEndTime >= Util.Today.AddDays(1).ToUniversalTime();

    /// <summary>True if the event has ended, so that its quest can't be done any more.</summary>
    public static bool IsLiveOpsEventOver(QuestCounterType counter)
    {
        if (LiveOpsEventFor(counter) is not { } liveEvent) return false;
        bool isRunning = liveEvent.isEventActive && liveEvent.HasQuests;
        return !isRunning || liveEvent.RunEndTime < Util.DateUtcNow;
    }
}
