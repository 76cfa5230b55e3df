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
    /// <summary>So often coins have given it all its hearts back.</summary>
    public int secondChances;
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

    internal override long Reached => totalScore;
    internal override string Stand => $"{base.Stand} {petName}";

    /// <summary>Hearts that were paid for, and what levels have brought for the tasks of the same day.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (RavudadePlayerData)other;
        if (theirs.secondChances > secondChances)
            (secondChances, petLives, petDead) = (theirs.secondChances, theirs.petLives, theirs.petDead);
        if (PetCalendar.Nights(lastReset, theirs.lastReset) != 0) return;
        foreach (var care in Enum.GetValues<Care>())
            QuestScore(care) = Math.Max(QuestScore(care), theirs.QuestScore(care));
    }

    internal PetAge Age => (PetAge)Math.Min(milestonesPassed, (int)PetAge.Adult);
    /// <summary>It can still be cared for.</summary>
    internal bool IsGrowing => !petDead && !allRewardsClaimed;

    internal ref int QuestScore(Care care) =>
        ref care.Of(ref feedQuestScore, ref playQuestScore, ref cleanQuestScore);

    /// <summary>As the player saw it last.</summary>
    internal ref int PreviousQuestScore(Care care) =>
        ref care.Of(ref previousFeedQuestScore, ref previousPlayQuestScore, ref previousCleanQuestScore);

    internal ref RavudadeQuestData? Quest(Care care) =>
        ref care.Of(ref currentFeedQuest, ref currentPlayQuest, ref currentCleanQuest);

    internal ref DateTimeOffset LastTime(Care care) => ref care.Of(ref lastFed, ref lastPlayedWith, ref lastCleaned);

    internal int Required(Care care) => Quest(care)?.RequiredType.RequiredScore ?? 0;
    internal bool HasAnyDailyQuestScoreProgress => feedQuestScore + playQuestScore + cleanQuestScore > 0;
    /// <summary>How much of it: 1 is all, and more is possible.</summary>
    internal float Done(Care care) => (float)QuestScore(care) / Math.Max(Required(care), 1);
    internal float PreviouslyDone(Care care) => (float)PreviousQuestScore(care) / Math.Max(Required(care), 1);
    public bool IsQuestCompleted(Care care) => QuestScore(care) >= Required(care);

    /// <summary>3/15, and of what.</summary>
    internal string Written(Care care, string of = "/") =>
        $"{QuestScore(care)}{of}{Required(care)} <icon={Goal(care)}>";

    /// <summary>The picture of what is counted.</summary>
    internal string Goal(Care care) => GameConstants.GetIconFor(Quest(care)?.RequiredType.IconType ?? QuestIcon.Fill);

    /// <summary>It has had nothing since yesterday, and all its hearts.</summary>
    internal void ComeHungry()
    {
        lastFed = lastPlayedWith = lastCleaned = PetCalendar.Now.AddDays(-1);
        (petLives, petDead) = (MostLives, false);
    }

    /// <summary>The clock was set back: what seems still to come was a moment ago.</summary>
    internal void PutDatesRight(DateTimeOffset now)
    {
        foreach (var care in Enum.GetValues<Care>()) PutRight(ref LastTime(care));
        PutRight(ref lastReset);

        void PutRight(ref DateTimeOffset date) { if (date > now) date = now; }
    }
}

/// <summary>What the map has told of the pet today.</summary>
public sealed class RavudadeQuestShowSave : SaveData<RavudadeQuestShowSave>
{
    public bool isCleanQuestShown, isFeedQuestShown, isPlayQuestShown, isPetDeathShown, isPetAboutToDieShown,
        isDailyPopupShown;

    internal ref bool IsShown(Care care) =>
        ref care.Of(ref isFeedQuestShown, ref isPlayQuestShown, ref isCleanQuestShown);
}
