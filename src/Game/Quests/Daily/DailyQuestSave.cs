namespace Zimoweave;

/// <summary>
/// The quests of today, and what the player has had for them. What isn't claimed when the day ends lapses.
/// </summary>
public sealed partial class DailyQuestSave : SaveData<DailyQuestSave>
{
    /// <summary>The player's own date of the day that these quests belong to.</summary>
    public DateTime lastDailyQuest;
    public List<Reward>? masterRewards = [];
    public bool MasterRewardClaimed;
    /// <summary>What each place of the day counted last.</summary>
    public List<QuestCounterType> yesterdayCounter = [default, default, default];
    /// <summary>The player has never seen quests.</summary>
    public bool ShowDailyQuestTutorial;
    /// <summary>Counts the days with quests; the first is 0.</summary>
    public int day;
    public List<DailyQuestState>? Quests;

    public static bool IsUnlocked => Game.currentLevel >= GameConstants.unlockLevelDailyQuest;

    // ---- questions
    private List<DailyQuestState> Today => Quests ?? [];
    public bool IsNextDay => lastDailyQuest < Util.Day;
    /// <summary>When these quests make room for the next.</summary>
    public DateTime DayEnds => lastDailyQuest.AddDays(1);
    public bool HasAnyContent => Today.Count > 0;
    public bool HasAnyCompletedUnclaimedQuest =>
        Today.Exists(quest => quest is { completed: true, rewardsCollected: false });
    /// <summary>The next time they open, Zimo tells how to claim the first one.</summary>
    public bool IsLessonDue => ShowDailyQuestTutorial && HasAnyCompletedUnclaimedQuest;
    public bool HasAnyUnshownQuests => Today.Exists(quest => quest is { completed: true, userShown: false });
    public bool HasAnyUncompletedQuest => Today.Exists(quest => !quest.completed);
    public int GetSolvedQuests => Today.Count(quest => quest.completed);
    public bool IsMasterRewardClaimable => !MasterRewardClaimed && HasAnyContent && !HasAnyUncompletedQuest;
    public bool ShouldShowQuestsIndicator => HasAnyCompletedUnclaimedQuest || IsMasterRewardClaimable;
    /// <summary>The first days are the same for all.</summary>
    public bool CanRerollQuests =>
        !DailyQuestGenerator.UsesOnboardingQuests(day) && !DailyQuestGenerator.UsesEloOnboardingQuests(day);

    // ---- the day
    /// <summary>At the start, and when quests open: a new day brings new ones.</summary>
    public void Init()
    {
        if (!IsUnlocked) return;
        if (Quests == null) (Quests, day, ShowDailyQuestTutorial) = ([], -1, true);
        CalculateQuests();
    }

    /// <summary>The player looks at them: yesterday's stay while one of them still waits to be claimed.</summary>
    public void CheckQuestsSetup()
    {
        Util.PutRight(ref lastDailyQuest);
        if (IsUnlocked && (!HasAnyContent || IsNextDay && !HasAnyCompletedUnclaimedQuest)) Init();
    }

    private void CalculateQuests()
    {
        Util.PutRight(ref lastDailyQuest);
        if (IsNextDay || !HasAnyContent)
        {
            if (HasAnyContent) Lapsed.Keep(this);
            if (Lapsed.Recall<DailyQuestSave>(day => day.lastDailyQuest == Util.Day) is { } begun)
            {
                begun.CalculateQuests();
                return;
            }
            SetupForNewDay();
        }
        else
        {
            // Whoever closed the game in the middle of the first lesson has claimed nothing: it comes again.
            if (IsLessonDue) Today.ForEach(quest => quest.userShown = false);
            CompleteUnplayableLiveOpsQuests();
            OpenQuests.Instance.Follow(Today);
        }
        Save();
        RefreshQuestsIndicator();
    }

    private void SetupForNewDay()
    {
        (lastDailyQuest, MasterRewardClaimed) = (Util.Day, false);
        day++;
        Quests = DailyQuestGenerator.GenerateDay(
            QuestCatalog.Templates, yesterdayCounter, day, ConfigVariables.DynamicQuestKillswitch > 0);
        masterRewards = DailyQuestGenerator.MasterReward(day);
        OpenQuests.Instance.Follow(Today);
        foreach (var quest in Today) Announce(quest);
    }

    private void Announce(DailyQuestState quest)
    {
        new QuestAvailableEvent(quest, day).Send();
        if (quest.type == DailyQuestType.Login) AddScore(quest.name, 1);
    }

    /// <summary>Another quest takes its place.</summary>
    public void SwitchQuests(DailyQuestState old)
    {
        if (!CanRerollQuests || old.completed || Today.IndexOf(old) is var i && i < 0) return;
        Replace(i, DailyQuestGenerator.Reroll(QuestCatalog.Templates, old, Today));
    }

    private void Replace(int place, DailyQuestState quest)
    {
        Today[place] = quest;
        OpenQuests.Instance.Follow(Today);
        Announce(quest);
        Save();
        SaveOnline();
    }

    /// <summary>The live event is over: its quest counts as done.</summary>
    public void CompleteUnplayableLiveOpsQuests()
    {
        DailyQuestState[] over = [.. Today.Where(quest => !quest.completed
            && quest.pool == QuestCategory.Liveops && QuestTriggers.IsLiveOpsEventOver(quest.counter))];
        foreach (var quest in over) quest.Reach(quest.requiredScore);
        if (over.Length == 0) return;
        Save();
        RefreshQuestsIndicator();
    }

    private static void RefreshQuestsIndicator() => Game.RefreshQuestsIndicator();

    private static void SaveOnline() => WebServiceController.Instance.Changed(Player.DailyQuests);
}
