namespace Zimoweave;

/// <summary>
/// Today's quests, and the rewards that the player has claimed for them. Unclaimed rewards are lost when the quests of
/// another day begin.
/// </summary>
public sealed partial class DailyQuestSave : SaveData<DailyQuestSave>
{
    /// <summary>The day that these quests belong to, as the player's local date.</summary>
    public DateTime lastDailyQuest;
    /// <summary>The reward for completing all quests of the day.</summary>
    public List<Reward>? masterRewards = [];
    public bool MasterRewardClaimed;
    /// <summary>What each slot of the latest quests counts. The next day avoids the same.</summary>
    public List<QuestCounterType> yesterdayCounter = [default, default, default];
    /// <summary>True until the player has finished the tutorial about quests.</summary>
    public bool ShowDailyQuestTutorial;
    /// <summary>Counts the days with quests; the first is 0.</summary>
    public int day;
    /// <summary>The quests of the day; null until quests are unlocked.</summary>
    public List<DailyQuestState>? Quests;

    public static bool IsUnlocked => Game.currentLevel >= GameConstants.unlockLevelDailyQuest;

    // ---- queries

    private List<DailyQuestState> Today => Quests ?? [];
    /// <summary>True if these quests belong to an earlier day.</summary>
    public bool IsNextDay => lastDailyQuest < Util.Day;
    /// <summary>The time at which the next quests replace these.</summary>
    public DateTime DayEnds => lastDailyQuest.AddDays(1);
    public bool HasAnyContent => Today.Count > 0;
    public bool HasAnyCompletedUnclaimedQuest =>
        Today.Exists(quest => quest is { completed: true, rewardsCollected: false });
    /// <summary>True if Zimo explains how to claim a quest when the quests open the next time.</summary>
    public bool IsLessonDue => ShowDailyQuestTutorial && HasAnyCompletedUnclaimedQuest;
    /// <summary>True if a quest is completed, and the player hasn't seen that yet.</summary>
    public bool HasAnyUnshownQuests => Today.Exists(quest => quest is { completed: true, userShown: false });
    public bool HasAnyUncompletedQuest => Today.Exists(quest => !quest.completed);
    /// <summary>The number of completed quests.</summary>
    public int GetSolvedQuests => Today.Count(quest => quest.completed);
    public bool IsMasterRewardClaimable => !MasterRewardClaimed && HasAnyContent && !HasAnyUncompletedQuest;
    public bool ShouldShowQuestsIndicator => HasAnyCompletedUnclaimedQuest || IsMasterRewardClaimable;
    /// <summary>False on the first days, whose quests are the same for all players.</summary>
    public bool CanRerollQuests =>
        !DailyQuestGenerator.UsesOnboardingQuests(day) && !DailyQuestGenerator.UsesEloOnboardingQuests(day);

    // ---- the day

    /// <summary>
    /// Creates new quests if a new day has begun, even if a reward of yesterday hasn't been claimed. Called at the
    /// start of the game, when quests are unlocked, and when the player opens or closes the quests on a new day.
    /// </summary>
    public void Init()
    {
        if (!IsUnlocked) return;
        if (Quests == null)
        {
            Quests = [];
            day = -1;
            ShowDailyQuestTutorial = true;
        }
        CalculateQuests();
    }

    /// <summary>
    /// Called when the player opens the quests. Yesterday's quests stay as long as one of them can still be claimed.
    /// </summary>
    public void CheckQuestsSetup()
    {
        Util.CorrectFutureDay(ref lastDailyQuest);
        if (IsUnlocked && (!HasAnyContent || IsNextDay && !HasAnyCompletedUnclaimedQuest)) Init();
    }

    private void CalculateQuests()
    {
        Util.CorrectFutureDay(ref lastDailyQuest);
        if (IsNextDay || !HasAnyContent)
        {
            if (HasAnyContent) Lapsed.KeepCopy(this);
            // If the clock was ahead for a while, today's quests already exist. They replace this record.
            if (Lapsed.TakePostponed<DailyQuestSave>(record => record.lastDailyQuest == Util.Day) is { } postponed)
            {
                postponed.CalculateQuests();
                return;
            }
            SetupForNewDay();
        }
        else
        {
            // If the player closed the game during the first tutorial, nothing has been claimed yet: the tutorial
            // starts again.
            if (IsLessonDue) Today.ForEach(quest => quest.userShown = false);
            CompleteUnplayableLiveOpsQuests();
            OpenQuests.Instance.Track(Today);
        }
        Save();
        RefreshQuestsIndicator();
    }

    private void SetupForNewDay()
    {
        lastDailyQuest = Util.Day;
        MasterRewardClaimed = false;
        day++;
        Quests = DailyQuestGenerator.GenerateDay(
            QuestCatalog.Templates, yesterdayCounter, day, ConfigVariables.DynamicQuestKillswitch > 0);
        masterRewards = DailyQuestGenerator.MasterReward(day);
        OpenQuests.Instance.Track(Today);
        foreach (var quest in Today) Announce(quest);
    }

    private void Announce(DailyQuestState quest)
    {
        new QuestAvailableEvent(quest, day).Send();
        if (quest.type == DailyQuestType.Login) AddScore(quest.name, 1);
    }

    /// <summary>Replaces a quest by another one.</summary>
    public void SwitchQuests(DailyQuestState old)
    {
        int index = Today.IndexOf(old);
        if (index < 0 || old.completed || !CanRerollQuests) return;
        Replace(index, DailyQuestGenerator.Reroll(QuestCatalog.Templates, old, Today));
    }

    private void Replace(int index, DailyQuestState quest)
    {
        Today[index] = quest;
        OpenQuests.Instance.Track(Today);
        Announce(quest);
        Save();
        SaveOnline();
    }

    /// <summary>Completes the quests of live events that have ended, because nobody can play them any more.</summary>
    public void CompleteUnplayableLiveOpsQuests()
    {
        DailyQuestState[] unplayable = [.. Today.Where(quest => !quest.completed
            && quest.pool == QuestCategory.Liveops && QuestTriggers.IsLiveOpsEventOver(quest.counter))];
        foreach (var quest in unplayable) quest.RaiseScoreTo(quest.requiredScore);
        if (unplayable.Length == 0) return;
        Save();
        RefreshQuestsIndicator();
    }

    private static void RefreshQuestsIndicator() => Game.RefreshQuestsIndicator();

    private static void SaveOnline() => WebServiceController.Instance.Upload(Player.DailyQuests);
}
