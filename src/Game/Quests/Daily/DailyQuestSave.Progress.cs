namespace Zimoweave;

/// <summary>The progress of quests, their rewards, and the record's copy on the server.</summary>
public sealed partial class DailyQuestSave
{
    /// <summary>
    /// Returns all quests of the day with this name. Two quests may share a name; they then advance together.
    /// </summary>
    public List<DailyQuestState> FindQuests(string questName) => Today.FindAll(quest => quest.name == questName);

    public void AddScore(string questName, int increase) =>
        ChangeQuests(questName, quest => quest.RaiseScoreTo(quest.score + increase));

    /// <summary>Reports a result to quests in which only the best result counts.</summary>
    public void AddStreakScore(string questName, int newScore) =>
        ChangeQuests(questName, quest =>
        {
            if (newScore >= quest.score) quest.RaiseScoreTo(newScore);
        });

    public void ResetQuest(string questName) =>
        ChangeQuests(questName, quest =>
        {
            if (!quest.completed) quest.score = 0;
        });

    private void ChangeQuests(string questName, Action<DailyQuestState> change)
    {
        var quests = FindQuests(questName);
        if (quests.Count == 0) return;
        int solvedBefore = GetSolvedQuests;
        quests.ForEach(change);
        OpenQuests.Instance.CountCompleted(GetSolvedQuests - solvedBefore);
        if (quests.TrueForAll(quest => quest.completed)) OpenQuests.Instance.Stop(questName);
        Save();
        RefreshQuestsIndicator();
    }

    // ---- rewards

    /// <summary>Pays a completed quest. Returns false if there is nothing to pay.</summary>
    public bool ClaimReward(DailyQuestState quest)
    {
        if (quest is not { completed: true, rewardsCollected: false } || !Today.Contains(quest)) return false;
        quest.rewardsCollected = true;
        new QuestCompletedEvent(quest, day).Send();
        Pay(quest.Prize, $"reward_quest_{quest.name}_{quest.difficulty}");
        GameManager.OnDailyQuestRewardClaimed.Raise(quest.name, quest.GetDifficultyIndex());
        return true;
    }

    /// <summary>
    /// Pays the reward for completing all quests of the day. Returns false if there is nothing to pay.
    /// </summary>
    public bool ClaimMasterRewards()
    {
        if (!IsMasterRewardClaimable) return false;
        MasterRewardClaimed = true;
        new QuestCompletedEvent(day).Send();
        Pay(MasterPrize, "reward_quest_master");
        return true;
    }

    private void Pay(List<Reward> rewards, string reason)
    {
        Player.Currencies.Increase(rewards, reason, "daily_quest_popup");
        Game.AnalyticsCloseCurrentGroup();
        Save();
        RefreshQuestsIndicator();
        SaveOnline();
    }

    /// <summary>The reward for completing all quests, including what the jigsaw event adds.</summary>
    internal List<Reward> MasterPrize => CurrentPrize.Of("quest_master", EnsureMasterRewards());

    public List<Reward> EnsureMasterRewards()
    {
        if (masterRewards is { Count: > 0 } existing) return existing;
        masterRewards = DailyQuestGenerator.MasterReward(day);
        Save();
        return masterRewards;
    }

    public void SetAllCompletedQuestsToShown()
    {
        foreach (var quest in Today) quest.userShown |= quest.completed;
        Save();
    }

    // ---- on several devices

    internal override long RunNumber => lastDailyQuest.Date.Ticks;
    internal override long RunProgress => Today.Sum(quest => quest.Percentage);
    internal override bool ReplacesOlderRuns => true;

    /// <summary>
    /// Merges another device's record. Only quests with the same name are merged, because each device may have chosen
    /// its own.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (DailyQuestSave)other;
        foreach (var (quest, theirQuest) in Today.Zip(theirs.Today))
            if (quest.name == theirQuest.name) quest.MergeWith(theirQuest);
        MasterRewardClaimed |= theirs.MasterRewardClaimed;
    }

    // ---- the server's copy, in which each value is a JSON text of its own

    public string ToDatabaseFormat() => ServerCopy.Write(
        ("quests", Quests),
        (nameof(lastDailyQuest), lastDailyQuest),
        (nameof(masterRewards), masterRewards),
        (nameof(MasterRewardClaimed), MasterRewardClaimed),
        (nameof(day), day),
        (nameof(yesterdayCounter), yesterdayCounter));

    /// <summary>
    /// Takes over the server's copy, after all of it could be read. The caller has to call Init afterwards.
    /// </summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = new ServerCopy(json);
        var quests = copy.Read("quests", Quests);
        var date = copy.ReadDay(nameof(lastDailyQuest), lastDailyQuest);
        var newMasterRewards = copy.Read(nameof(masterRewards), masterRewards) ?? [];
        bool isMasterRewardClaimed = copy.Read(nameof(MasterRewardClaimed), MasterRewardClaimed);
        int dayNumber = copy.Read(nameof(day), day);
        var counters = copy.Read(nameof(yesterdayCounter), yesterdayCounter);
        Quests = quests;
        lastDailyQuest = date;
        masterRewards = newMasterRewards;
        MasterRewardClaimed = isMasterRewardClaimed;
        day = dayNumber;
        if (counters.Count == yesterdayCounter.Count) yesterdayCounter = counters;
    }
}
