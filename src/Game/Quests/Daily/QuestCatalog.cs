/*
 * Supplies DailyQuestGenerator with the quests it chooses from. On the first days the generator
 * takes a fixed array with its own rewards; later it filters Templates by eligibility, category,
 * slot and counter, and draws at random from what is left. The tables are built once, when the
 * class is initialised, but the triggers inside them are delegates that run only when eligibility
 * is asked for. An id becomes the name of the stored quest, and progress is reported by that name,
 * so a changed id no longer matches quests that are already in a save.
 */
using static Zimoweave.DailyQuestType;
using static Zimoweave.QuestCategory;
using static Zimoweave.QuestCounterType;
using static Zimoweave.QuestTriggers;

namespace Zimoweave;

/// <summary>
/// All quests that can appear on a day: one row for each, with its goals for the easy, medium and hard slot.
/// </summary>
public static class QuestCatalog
{
    /// <summary>
    /// Each template that fits a slot is equally likely to be drawn, so another row makes the rest
    /// of its category rarer. The counter limits the draw too: all Progression rows count
    /// LevelWins, so a slot that counted LevelWins yesterday gets no Progression quest from the
    /// draw today.
    /// </summary>
    public static readonly IReadOnlyList<QuestTemplate> Templates =
    [
        .. Row("pass_levels", Level, Progression, LevelWins, [3, 7, 12]),
        .. Row("place_green_tiles", MovesFill, Progression, LevelWins, [300, 600, 1100]),
        .. Row("place_x_tiles", MovesCross, Progression, LevelWins, [300, 600, 1100]),
        .. Row("map_upgrade", Mission, Progression, LevelWins, [1, 1, 1], MapUpgradeWithin),
        .. Row("discover_chapter", FinishChapter, Progression, LevelWins, [1, 1, 1], NextChapterWithin),
        WithObstacle("slime", SlimeLevel, LevelFeatures.Slime),
        WithObstacle("bubble", BubbleLevel, LevelFeatures.Bubble),
        WithObstacle("hedge", HedgeLevel, LevelFeatures.Hedge),
        WithObstacle("soap", SoapLevel, LevelFeatures.Soap),
        WithObstacle("shell", ShellLevel, LevelFeatures.Shell),
        WithObstacle("frost", FrostLevel, LevelFeatures.Frost),
        WithObstacle("bee", BeeLevel, LevelFeatures.Bee),
        WithObstacle("hedge_boss", DailyQuestType.HedgeBoss, LevelFeatures.HedgeBoss),
        WithObstacle("spider_boss", DailyQuestType.SpiderBoss, LevelFeatures.SpiderBoss),
        WithObstacle("ice_boss", DailyQuestType.IceBoss, LevelFeatures.IceBoss),
        .. Row("pass_in_row", LevelInRow, Skill, Streak, [5, 10, 15]),
        .. Row("pass_no_mistake", LevelNoMistake, Skill, Flawless, [3, 6, 10]),
        .. Row("spend_energy", EnergySpend, Spend, Energy, [50, 150, 200]),
        .. Row("spend_coins", CoinSpend, Spend, Coins, [500, 1000, 1500]),
        .. Row("use_shovel", UseShovel, Spend, Boosters, [1, 2, 3], _ => IsBoosterUnlocked(Consumable.BoosterShovel)),
        .. Row("use_rocket", UseRocket, Spend, Boosters, [1, 2, 3], _ => IsBoosterUnlocked(Consumable.BoosterRocket)),
        .. Row("use_paint_roller", UsePaintBooster, Spend, Boosters, [1, 2, 3],
            _ => IsBoosterUnlocked(Consumable.BoosterPaint)),
        .. Row("use_any_booster", UseBooster, Spend, Boosters, [2, 4, 6], _ => IsAnyBoosterUnlocked),
        .. Event("collect_honey_jar", CollectHoneyJar, EventRadizIvadure, [10, 25, 50]),
        .. Event("jewel_rush_throw_dice", JewelThrowDice, EventJewelRush, [5, 10, 15]),
        .. Event("zimodoku_reach_score", ZimodokuScore, EventZimodoku, [300, 800, 1500]),
        .. Event("tiny_sprint_reach_streak", TinySprintReachStreak, EventTinySprint, [1, 2, 3]),
        .. Event("play_zimodoku", PlayZimodoku, EventZimodoku, [1, 3, 5]),
        .. Event("rush_hour_reach_score", RushHourScore, EventRushHour, [2, 4, 6]),
        .. Event("jigsaw_place_new_piece", JigsawPlacePiece, EventJigsaw, [1, 2, 3]),
        .. Pack("jigsaw_open_pack_common", JigsawOpenPackCommon, Consumable.jigsaw_pack_common, [1, 0, 0]),
        .. Pack("jigsaw_open_pack_rare", JigsawOpenPackRare, Consumable.jigsaw_pack_rare, [0, 1, 0]),
        .. Pack("jigsaw_open_pack_epic", JigsawOpenPackEpic, Consumable.jigsaw_pack_epic, [0, 0, 1]),
    ];

    // ---- a new player's first days
    private static readonly QuestTemplate questsUnlocked =
        Onboarding("quests_unlocked", Login, Progression, None, 0, 1, new(Consumable.Energy, 100));

    /// <summary>
    /// Has to stay below questsUnlocked, because static fields are initialised in textual order and
    /// the array would otherwise hold null. The two pass_levels quests share each win: after five
    /// wins the medium one is complete and the hard one stands at 5 of 11.
    /// </summary>
    public static readonly QuestTemplate[] OnboardingDay1 =
    [
        questsUnlocked,
        Onboarding("pass_levels", Level, Progression, LevelWins, 1, 5, new(Consumable.Energy, 100)),
        Onboarding("pass_levels", Level, Progression, LevelWins, 2, 11, new(Consumable.Coin, 50)),
    ];

    /// <summary>
    /// The counters of these quests are remembered by slot like those of drawn ones. On the
    /// following day slot 1 therefore avoids LevelWins, and a Progression quest can only be drawn
    /// for slot 0 or 2.
    /// </summary>
    public static readonly QuestTemplate[] OnboardingDay2 =
    [
        Onboarding("spend_energy", EnergySpend, Spend, Energy, 0, 30, new(Consumable.Coin, 50)),
        Onboarding("pass_levels", Level, Progression, LevelWins, 1, 5, new(Consumable.Energy, 100)),
        Onboarding("pass_no_mistake", LevelNoMistake, Skill, Flawless, 2, 3, new(Consumable.Coin, 50)),
    ];

    /// <summary>
    /// The login quest gets its single point as soon as it is announced, so it is complete at once.
    /// Here map_upgrade carries no trigger, unlike its row in Templates.
    /// </summary>
    public static readonly QuestTemplate[] EloOnboardingDay1 =
    [
        questsUnlocked,
        Onboarding("pass_levels", Level, Progression, LevelWins, 1, 10, new(Consumable.BoosterShovel, 1)),
        Onboarding("map_upgrade", Mission, Progression, LevelWins, 2, 1, new(Consumable.Energy, 100)),
    ];

    /// <summary>
    /// Days count from 0, so day 0 returns OnboardingDay1. Null tells the generator to draw quests
    /// instead. The arrays are shared, but progress is kept in the DailyQuestState made from each
    /// template.
    /// </summary>
    public static QuestTemplate[]? OnboardingDay(int day) =>
        day switch { 0 => OnboardingDay1, 1 => OnboardingDay2, _ => null };
    /// <summary>
    /// Asked before OnboardingDay. It is null from day 1 on, so that day can still use
    /// OnboardingDay2.
    /// </summary>
    public static QuestTemplate[]? EloOnboardingDay(int day) => day == 0 ? EloOnboardingDay1 : null;

    /// <summary>
    /// Covers the same days as OnboardingDay; for null the generator falls back to coins and a
    /// booster.
    /// </summary>
    public static List<Reward>? OnboardingMasterReward(int day) =>
        day is 0 or 1 ? [new(Consumable.Coin, 100), new(Consumable.Energy, day == 0 ? 100 : 50)] : null;
    public static List<Reward>? EloOnboardingMasterReward(int day) =>
        day == 0 ? [new(Consumable.Energy, 100)] : null;

    // ---- helpers for the common kinds of rows

    /// <param name="goals">The goals for the three slots. With 0, the quest doesn't appear in that slot.</param>
    /// <param name="trigger">Returns true if the quest can be done today in a slot. Null means always.</param>
    private static IEnumerable<QuestTemplate> Row(string id, DailyQuestType type, QuestCategory category,
        QuestCounterType counter, int[] goals, Func<int, bool>? trigger = null)
    {
        foreach (var (slot, goal) in goals.Index())
        {
            // For example, [0, 1, 0] yields a single quest, in slot 1.
            if (goal == 0) continue;
            // Binds the slot without calling the trigger yet, since the answer can change while
            // the game runs. Each pass has its own slot variable, so the quest in slot 2 keeps
            // asking with 2.
            Func<bool>? slotTrigger = trigger == null ? null : () => trigger(slot);
            yield return new QuestTemplate(id, type, category, counter, slot, goal, slotTrigger);
        }
    }

    /// <summary>
    /// The counter also identifies the event: it decides whether the quest can appear, and later
    /// whether the event is over and the quest gets completed for the player.
    /// </summary>
    private static IEnumerable<QuestTemplate> Event(
        string id, DailyQuestType type, QuestCounterType counter, int[] goals) =>
        Row(id, type, Liveops, counter, goals, _ => IsLiveOpsEventActive(counter));

    /// <summary>Returns the quests to open a jigsaw pack. They appear only if the player can get such a pack.</summary>
    private static IEnumerable<QuestTemplate> Pack(string id, DailyQuestType type, Consumable pack, int[] goals) =>
        Row(id, type, Liveops, EventJigsaw, goals,
            _ => IsLiveOpsEventActive(EventJigsaw) && EventsManager.Get<JigsawEventController>().CanGetPack(pack));

    /// <summary>
    /// Exists only for the easy slot, with one win as its goal, because the condition looks at the
    /// next level alone.
    /// </summary>
    private static QuestTemplate WithObstacle(string obstacle, DailyQuestType type, LevelFeatures feature) =>
        new("pass_with_" + obstacle, type, Progression, LevelWins, 0, 1, () => NextLevelHasFeature(feature));

    /// <summary>
    /// The slot must equal the quest's position in its array, because yesterday's counters are
    /// stored by position while the quest keeps the slot as its difficulty. The reward given here
    /// replaces the usual one for the slot.
    /// </summary>
    private static QuestTemplate Onboarding(string id, DailyQuestType type, QuestCategory category,
        QuestCounterType counter, int slot, int goal, Reward reward) =>
        new(id, type, category, counter, slot, goal, rewards: [reward]);
}
