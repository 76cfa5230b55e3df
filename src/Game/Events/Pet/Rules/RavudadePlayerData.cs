namespace Zimoweave;

/// <summary>The player's pet, today's tasks, and how much of their progress the player has seen.</summary>
[Stored("Ravudade")]
public sealed class RavudadePlayerData : EventBaseDataWithActivation
{
    /// <summary>The name of a pet that the player hasn't named yet.</summary>
    public const string NoName = "Ravudade";
    public const int MaxLives = 3;

    public string petName = NoName;
    public int petLives = MaxLives;
    /// <summary>How many times the player has bought all hearts back.</summary>
    public int secondChances;
    public DateTimeOffset lastFed, lastPlayedWith, lastCleaned;
    /// <summary>When the day of the current tasks began.</summary>
    public DateTimeOffset lastReset;
    /// <summary>How many times the pet was cared for: now, and when the player looked last.</summary>
    public int totalScore, previousTotalScore;
    /// <summary>The progress in each of today's tasks: now, and when the player looked last.</summary>
    public int feedQuestScore, previousFeedQuestScore, playQuestScore, previousPlayQuestScore, cleanQuestScore,
        previousCleanQuestScore;
    /// <summary>The number of prizes that were paid. The pet's age follows from it.</summary>
    public int milestonesPassed;
    /// <summary>The number of the milestone that today's tasks belong to.</summary>
    public int currentMilestone;
    /// <summary>True if there is no mess beside the pet.</summary>
    public bool poopRemoved = true;
    /// <summary>True if the player has visited the pet. Levels count from then on.</summary>
    public bool eventUnlocked;
    /// <summary>True if the pet has grown up and needs no more care.</summary>
    public bool allRewardsClaimed;
    public bool petDead, isHatched, ghostAvatarClaimed, petRenamedForFree;
    public RavudadeQuestData? currentFeedQuest, currentPlayQuest, currentCleanQuest;

    internal override long RunProgress => totalScore;
    internal override string Revision => $"{base.Revision} {petName}";

    /// <summary>
    /// Takes over hearts that were bought on another device. If both devices have the tasks of the same day, the higher
    /// progress counts.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (RavudadePlayerData)other;
        if (theirs.secondChances > secondChances)
        {
            secondChances = theirs.secondChances;
            petLives = theirs.petLives;
            petDead = theirs.petDead;
        }
        if (PetCalendar.CountNights(lastReset, theirs.lastReset) != 0) return;
        foreach (var care in Enum.GetValues<Care>())
            QuestScore(care) = Math.Max(QuestScore(care), theirs.QuestScore(care));
    }

    internal PetAge Age => (PetAge)Math.Min(milestonesPassed, (int)PetAge.Adult);
    /// <summary>True if the pet can still be cared for.</summary>
    internal bool IsGrowing => !petDead && !allRewardsClaimed;

    // ---- the fields of one kind of care, which can also be assigned
    internal ref int QuestScore(Care care) =>
        ref care.ChooseFrom(ref feedQuestScore, ref playQuestScore, ref cleanQuestScore);

    /// <summary>Returns the progress that the player saw last.</summary>
    internal ref int PreviousQuestScore(Care care) =>
        ref care.ChooseFrom(ref previousFeedQuestScore, ref previousPlayQuestScore, ref previousCleanQuestScore);

    internal ref RavudadeQuestData? Quest(Care care) =>
        ref care.ChooseFrom(ref currentFeedQuest, ref currentPlayQuest, ref currentCleanQuest);

    internal ref DateTimeOffset LastCareTime(Care care) =>
        ref care.ChooseFrom(ref lastFed, ref lastPlayedWith, ref lastCleaned);

    // ---- progress
    internal int RequiredScore(Care care) => Quest(care)?.RequiredType.RequiredScore ?? 0;
    internal bool HasAnyDailyQuestScoreProgress => feedQuestScore + playQuestScore + cleanQuestScore > 0;
    /// <summary>Returns how much of a task is done. 1 is all of it, and more is possible.</summary>
    internal float GetProgress(Care care) => (float)QuestScore(care) / Math.Max(RequiredScore(care), 1);
    internal float GetPreviousProgress(Care care) => (float)PreviousQuestScore(care) / Math.Max(RequiredScore(care), 1);
    public bool IsQuestCompleted(Care care) => QuestScore(care) >= RequiredScore(care);

    /// <summary>Returns the progress as text, such as 3/15, with a picture of what is counted.</summary>
    internal string FormatProgress(Care care, string separator = "/") =>
        $"{QuestScore(care)}{separator}{RequiredScore(care)} <icon={GetGoalIcon(care)}>";

    /// <summary>Returns the name of the picture for what a task counts.</summary>
    internal string GetGoalIcon(Care care) =>
        GameConstants.GetIconFor(Quest(care)?.RequiredType.IconType ?? QuestIcon.Fill);

    /// <summary>Gives the pet all its hearts, and makes it want every kind of care.</summary>
    internal void ResetNeeds()
    {
        lastFed = lastPlayedWith = lastCleaned = PetCalendar.Now.AddDays(-1);
        petLives = MaxLives;
        petDead = false;
    }

    /// <summary>Corrects dates in the future, which are there because the clock was set back.</summary>
    internal void CorrectFutureDates(DateTimeOffset now)
    {
        foreach (var care in Enum.GetValues<Care>()) Correct(ref LastCareTime(care));
        Correct(ref lastReset);

        void Correct(ref DateTimeOffset date)
        {
            if (date > now) date = now;
        }
    }
}

/// <summary>What the map has already shown the player about the pet today.</summary>
public sealed class RavudadeQuestShowSave : SaveData<RavudadeQuestShowSave>
{
    /// <summary>
    /// The first three are true if the player knows that the task is done. isDailyPopupShown is true if the popup for
    /// the day's first progress was shown.
    /// </summary>
    public bool isCleanQuestShown, isFeedQuestShown, isPlayQuestShown, isPetDeathShown, isPetAboutToDieShown,
        isDailyPopupShown;

    internal ref bool IsShown(Care care) =>
        ref care.ChooseFrom(ref isFeedQuestShown, ref isPlayQuestShown, ref isCleanQuestShown);
}
