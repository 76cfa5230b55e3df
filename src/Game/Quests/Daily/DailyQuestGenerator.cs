namespace Zimoweave;

/// <summary>
/// Chooses the three quests of a day, from easy to hard. Quests that are drawn are each of another category, and a slot
/// avoids what it counted on the day before.
/// </summary>
public static class DailyQuestGenerator
{
    private static readonly int[] passLevelsGoals = [3, 7, 12];

    private static Random Random => App.Current.Random;

    // ---- rewards

    public static List<Reward> SlotReward(int slot) => slot switch
    {
        0 => [new(Consumable.Energy, 30)],
        1 => [new(Consumable.Coin, 50)],
        _ => [new(Consumable.Coin, 100)],
    };

    /// <summary>Returns the reward for completing all three quests of a day.</summary>
    public static List<Reward> MasterReward(int day)
    {
        List<Reward>? onboardingReward = null;
        if (UsesEloOnboardingQuests(day)) onboardingReward = QuestCatalog.EloOnboardingMasterReward(day);
        else if (UsesOnboardingQuests(day)) onboardingReward = QuestCatalog.OnboardingMasterReward(day);
        var booster = day % 2 == 0 ? Consumable.BoosterShovel : Consumable.BoosterRocket;
        return onboardingReward ?? [new(Consumable.Coin, 100), new(booster, 1)];
    }

    // ---- the first days, which are the same for all new players

    public static bool UsesEloOnboardingQuests(int day) =>
        EloSystemController.Instance.IsServingLevels && QuestCatalog.EloOnboardingDay(day) != null;
    public static bool UsesOnboardingQuests(int day) =>
        ConfigVariables.OnboardingQuests && QuestCatalog.OnboardingDay(day) != null;

    // ---- the quests of a day

    /// <param name="yesterdayCounter">What each slot counted on the day before. The new quests' counters replace these
    /// values.</param>
    /// <param name="killswitch">True if no quests are drawn. All three then ask the player to win levels.</param>
    public static List<DailyQuestState> GenerateDay(
        IReadOnlyList<QuestTemplate> catalog, List<QuestCounterType> yesterdayCounter, int day, bool killswitch)
    {
        var chosen = ChooseQuests(catalog, yesterdayCounter, day, killswitch);
        for (int slot = 0; slot < chosen.Length; slot++) yesterdayCounter[slot] = chosen[slot].counter;
        return [.. chosen.Select(CreateQuestState)];
    }

    private static QuestTemplate[] ChooseQuests(
        IReadOnlyList<QuestTemplate> catalog, List<QuestCounterType> yesterdayCounters, int day, bool killswitch)
    {
        if (UsesEloOnboardingQuests(day)) return QuestCatalog.EloOnboardingDay(day)!;
        if (UsesOnboardingQuests(day)) return QuestCatalog.OnboardingDay(day)!;
        var drawn = killswitch ? null : DrawQuests(catalog, yesterdayCounters);
        return drawn ?? [.. Enumerable.Range(0, 3).Select(PassLevels)];
    }

    /// <summary>
    /// Draws three quests of different categories: progression, skill and spending. If there is a quest of a live
    /// event, it takes the place of skill or spending. Returns null if too few quests can be done today.
    /// </summary>
    private static QuestTemplate[]? DrawQuests(
        IReadOnlyList<QuestTemplate> catalog, List<QuestCounterType> yesterdayCounters)
    {
        List<QuestTemplate> eligible = [.. catalog.Where(template => template.Eligible)];
        bool hasEvent = eligible.Exists(template => template.category == QuestCategory.Liveops);
        QuestCategory[] skillAndSpend = [QuestCategory.Skill, QuestCategory.Spend];
        Random.Shuffle(skillAndSpend);
        QuestCategory[] categories = hasEvent
            ? [QuestCategory.Liveops, QuestCategory.Progression, skillAndSpend[0]]
            : [QuestCategory.Progression, .. skillAndSpend];
        var quests = TryBuildDay(eligible, categories, yesterdayCounters);
        if (!hasEvent) return quests;
        // If that fails, the category that was left out replaces each of the others in turn.
        for (int i = 0; quests == null && i < categories.Length; i++)
        {
            QuestCategory[] otherCategories = [.. categories];
            otherCategories[i] = skillAndSpend[1];
            quests = TryBuildDay(eligible, otherCategories, yesterdayCounters);
        }
        return quests;
    }

    /// <summary>
    /// Distributes the categories over the slots at random. Returns null if no order has a quest for each slot.
    /// </summary>
    private static QuestTemplate[]? TryBuildDay(
        List<QuestTemplate> eligible, QuestCategory[] categories, List<QuestCounterType> yesterdayCounters)
    {
        int[][] orders = [[0, 1, 2], [0, 2, 1], [1, 0, 2], [1, 2, 0], [2, 0, 1], [2, 1, 0]];
        Random.Shuffle(orders);
        foreach (int[] order in orders)
        {
            QuestCategory[] slotCategories = [.. order.Select(i => categories[i])];
            if (TryFill(eligible, slotCategories, yesterdayCounters) is { } quests) return quests;
        }
        return null;
    }

    private static QuestTemplate[]? TryFill(
        List<QuestTemplate> eligible, QuestCategory[] slotCategories, List<QuestCounterType> yesterdayCounters)
    {
        var quests = new List<QuestTemplate>();
        for (int slot = 0; slot < slotCategories.Length; slot++)
        {
            var blockedCounters = quests.Select(quest => quest.counter).Append(yesterdayCounters[slot]);
            if (PickForSlot(eligible, slotCategories[slot], slot, blockedCounters) is not { } chosen) return null;
            quests.Add(chosen);
        }
        return [.. quests];
    }

    private static QuestTemplate? PickForSlot(IEnumerable<QuestTemplate> eligible, QuestCategory category, int slot,
        IEnumerable<QuestCounterType> blockedCounters, string? excludeId = null)
    {
        QuestTemplate[] candidates = [.. eligible.Where(template => template.category == category
            && template.slot == slot && template.id != excludeId && !blockedCounters.Contains(template.counter))];
        return candidates.Length == 0 ? null : candidates[Random.Next(candidates.Length)];
    }

    /// <summary>
    /// Returns another quest for the same slot and category. If there is none, the new quest is to win some levels.
    /// </summary>
    public static DailyQuestState Reroll(
        IReadOnlyList<QuestTemplate> catalog, DailyQuestState replaced, IReadOnlyList<DailyQuestState> currentDay)
    {
        var category = replaced.pool ?? QuestCategory.Progression;
        int slot = replaced.difficulty;
        QuestTemplate[] eligible = [.. catalog.Where(template => template.Eligible)];
        var otherCounters = currentDay.Where(quest => quest != replaced).Select(quest => quest.counter);
        var chosen = PickForSlot(eligible, category, slot, otherCounters, replaced.name)
            ?? PickForSlot(eligible, category, slot, [], replaced.name)  // counts the same as another quest of the day
            ?? PassLevels(slot);
        return CreateQuestState(chosen);
    }

    private static QuestTemplate PassLevels(int slot) => new("pass_levels", DailyQuestType.Level,
        QuestCategory.Progression, QuestCounterType.LevelWins, slot, passLevelsGoals[slot]);

    public static DailyQuestState CreateQuestState(QuestTemplate template) => new()
    {
        name = template.id, type = template.type, difficulty = template.slot, requiredScore = template.goal,
        rewards = template.rewards is { } templateRewards ? [.. templateRewards] : SlotReward(template.slot),
        pool = template.category, counter = template.counter,
    };
}
