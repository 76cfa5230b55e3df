namespace Zimoweave;

// The pet's days: each midnight brings new tasks, and a pet that wasn't fed loses hearts.
public sealed partial class RavudadeController
{
    private static readonly Care[] cares = Enum.GetValues<Care>();

    /// <summary>
    /// True if the configuration has tasks for the next prize. If it has none, the tasks of the last day stay.
    /// </summary>
    private bool HasNewTasks => PlayerData.milestonesPassed < EventData!.questsPerMilestone.Count;

    /// <summary>When the pet's day ends; null if the pet needs no more care.</summary>
    public DateTime? DayEndTime
    {
        get
        {
            if (!IsInProgress || !PlayerData.IsGrowing) return null;
            // Without new tasks, lastReset stays at an earlier day.
            var dayStart = HasNewTasks ? PlayerData.lastReset : PetCalendar.Now;
            return PetCalendar.GetMidnight(dayStart, daysLater: 1);
        }
    }

    internal void CheckDay()
    {
        var data = PlayerData;
        var now = PetCalendar.Now;
        data.CorrectFutureDates(now);
        if (!data.allRewardsClaimed && PetCalendar.CountNights(data.lastReset, now) > 0) AdvanceQuestsDay();
    }

    /// <summary>
    /// Begins a new day with new tasks. They stay the same for the whole day, even if a prize is reached meanwhile.
    /// </summary>
    public void AdvanceQuestsDay()
    {
        if (!HasNewTasks) return;
        var data = PlayerData;
        int nights = PetCalendar.CountMinNights(data.lastReset, PetCalendar.Now);
        data.lastReset = PetCalendar.Now;
        data.currentMilestone = data.milestonesPassed;
        PickQuests(data);
        foreach (var care in cares)
        {
            data.QuestScore(care) = 0;
            data.PreviousQuestScore(care) = 0;
        }
        SetLives(nights);
        data.Save();
        new RavudadeQuestShowSave().Save();
    }

    private void PickQuests(RavudadePlayerData data)
    {
        var today = EventData!.questsPerMilestone[data.currentMilestone];
        foreach (var quest in today.quests) quest.Day = data.currentMilestone;
        foreach (var care in cares) data.Quest(care) = today.GetQuest(care);
    }

    /// <summary>
    /// Takes hearts from the pet: one for each night, from the second day without food on. An egg loses none.
    /// </summary>
    private void SetLives(int nights)
    {
        var data = PlayerData;
        if (!data.isHatched || PetCalendar.CountMinNights(data.lastFed, PetCalendar.Now) < 2) return;
        data.petLives = Math.Max(0, data.petLives - nights);
        if (data is { petLives: 0, petDead: false }) currentPet.Die();
    }

    // ---- the tasks of today
    /// <summary>Counts a level for the tasks, if the player has visited the pet before.</summary>
    private void CountLevel(LevelStats level)
    {
        if (PlayerData.eventUnlocked) Count(requirement => requirement.GetPoints(level));
    }

    /// <summary>
    /// Adds points to the tasks of today. The configuration decides what is counted, even on the first day, when new
    /// players have easier tasks of their own.
    /// </summary>
    private void Count(Func<ConsumableBase, int> getPoints)
    {
        if (EventData?.questsPerMilestone.ElementAtOrDefault(PlayerData.currentMilestone) is not { } today) return;
        foreach (var quest in today.quests) IncreaseQuestScore(quest.QuestType, getPoints(quest.RequiredType));
    }

    public void IncreaseQuestScore(Care type, int amount)
    {
        var data = PlayerData;
        if (amount < 1 || data.petDead || !IsInProgress) return;
        bool wasDone = data.IsQuestCompleted(type);
        data.QuestScore(type) += amount;
        data.Save();
        if (wasDone || !data.IsQuestCompleted(type)) return;
        new RavudadeInteractionEvent($"ready_to_{type}".ToLowerInvariant(), data).Send();
    }
}
