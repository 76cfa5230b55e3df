using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>The player's pet, its tasks of today, and what the player has seen of them.</summary>
[Stored("Ravudade")]
public sealed class RavudadePlayerData : EventBaseDataWithActivation
{
    /// <summary>The name of a pet that has none yet.</summary>
    public const string NoName = "Ravudade";
    public const int MostLives = 3;

    public string petName = NoName;
    public int petLives = MostLives;
    public DateTimeOffset lastFed, lastPlayedWith, lastCleaned;
    /// <summary>When the day of the current tasks began.</summary>
    public DateTimeOffset lastReset;
    /// <summary>How often it has been cared for; previous: as the player saw it last.</summary>
    public int totalScore, previousTotalScore;
    public int feedQuestScore, previousFeedQuestScore, playQuestScore, previousPlayQuestScore, cleanQuestScore,
        previousCleanQuestScore;
    /// <summary>Prizes that were given. The pet's age follows them.</summary>
    public int milestonesPassed;
    /// <summary>Whose tasks are those of today.</summary>
    public int currentMilestone;
    /// <summary>Nothing lies beside it.</summary>
    public bool poopRemoved = true;
    /// <summary>The player has been there: what levels bring counts from now on.</summary>
    public bool eventUnlocked;
    /// <summary>It is grown, and needs nothing any more.</summary>
    public bool allRewardsClaimed;
    public bool petDead, isHatched, ghostAvatarClaimed, petRenamedForFree;
    public RavudadeQuestData? currentFeedQuest, currentPlayQuest, currentCleanQuest;

    internal PetAge Age => (PetAge)Math.Min(milestonesPassed, (int)PetAge.Adult);
    /// <summary>It can still be cared for.</summary>
    internal bool IsGrowing => !petDead && !allRewardsClaimed;

    internal ref int QuestScore(Care type) =>
        ref type == Care.Feed ? ref feedQuestScore : ref type == Care.Play ? ref playQuestScore : ref cleanQuestScore;

    /// <summary>As the player saw it last.</summary>
    internal ref int PreviousQuestScore(Care type) => ref type == Care.Feed ? ref previousFeedQuestScore
        : ref type == Care.Play ? ref previousPlayQuestScore : ref previousCleanQuestScore;

    internal ref RavudadeQuestData? Quest(Care type) =>
        ref type == Care.Feed ? ref currentFeedQuest : ref type == Care.Play ? ref currentPlayQuest : ref currentCleanQuest;

    internal ref DateTimeOffset LastTime(Care type) =>
        ref type == Care.Feed ? ref lastFed : ref type == Care.Play ? ref lastPlayedWith : ref lastCleaned;

    internal int Required(Care type) => Quest(type)?.RequiredType.RequiredScore ?? 0;
    public bool IsQuestCompleted(Care type) => QuestScore(type) >= Required(type);

    /// <summary>The clock was set back: what seems still to come was a moment ago.</summary>
    internal void PutDatesRight(DateTimeOffset now)
    {
        foreach (var type in Enum.GetValues<Care>()) PutRight(ref LastTime(type));
        PutRight(ref lastReset);

        void PutRight(ref DateTimeOffset date) { if (date > now) date = now; }
    }
}

/// <summary>What the map has told of the pet today.</summary>
public sealed class RavudadeQuestShowSave : SaveData<RavudadeQuestShowSave>
{
    public bool isCleanQuestShown, isFeedQuestShown, isPlayQuestShown, isPetDeathShown, isPetAboutToDieShown,
        isDailyPopupShown;

    internal ref bool IsShown(Care type) =>
        ref type == Care.Feed ? ref isFeedQuestShown : ref type == Care.Play ? ref isPlayQuestShown : ref isCleanQuestShown;
}
