namespace Zimoweave;

// What the map shows of the pet, and the reminders while the game is closed.
public sealed partial class RavudadeController
{
    /// <summary>The parameter with which the map opens the pet's popup to offer saving the pet.</summary>
    internal const string OpenWithOffer = "last_chance";
    private const string LastChancePopupName = "ravudade_last_chance";

    private static RavudadeQuestShowSave ShownState => SaveSystem.GetData<RavudadeQuestShowSave>();

    /// <summary>
    /// Leads the player to the pet: for a task that is done, or else to save the pet, or else for the first progress in
    /// a task. Each of these happens once a day, and only one of them at a time.
    /// </summary>
    protected override void ShowPopups()
    {
        if (State == EventState.Ending && IsNewerRunWaiting) Show(PopupName);  // this last visit ends the old run
        if (!IsInProgress) return;
        // The offer to save the pet may be in the queue since the end of the level. That was before the tasks were
        // counted, and a task that is done comes first.
        Game.RemoveMapInteractionType(LastChancePopupName);
        if (PlayerData.justActivated) ShowIntro();
        else if (HasFinishedTask) Queue.Show(PopupName, () => IsInProgress && HasFinishedTask);
        else if (NeedsHelp) Queue.Show(LastChancePopupName, ConsumeHelp);
        else if (HasProgress) Queue.Show(PopupName, ConsumeProgress);
        // The progress of the tasks is shown beside the button, before the popup hides the map.
        if (AdvancedTasks.Any() && Game.ContainsMapInteractionType(PopupName))
            Game.AddMapInteraction(new InteractionPetTasks());
    }

    private bool HasFinishedTask => PlayerData.IsGrowing
        && cares.Any(care => PlayerData.IsQuestCompleted(care) && !ShownState.IsShown(care));
    private bool NeedsHelp => !IsHelpShown
        && PlayerData is { petDead: true } or { petLives: 1, IsGrowing: true, isHatched: true };
    private bool HasProgress =>
        PlayerData is { IsGrowing: true, HasAnyDailyQuestScoreProgress: true } && !ShownState.isDailyPopupShown;

    /// <summary>
    /// True if the player has seen that the pet has died, or that it is about to die. Each of the two has its own
    /// record.
    /// </summary>
    private bool IsHelpShown =>
        PlayerData.petDead ? ShownState.isPetDeathShown : ShownState.isPetAboutToDieShown;

    /// <summary>True if the popup to save the pet is still due. It then counts as shown for today.</summary>
    private bool ConsumeHelp()
    {
        if (!IsInProgress || !NeedsHelp) return false;
        if (PlayerData.petDead) ShownState.isPetDeathShown = true;
        else ShownState.isPetAboutToDieShown = true;
        ShownState.Save();
        return true;
    }

    /// <summary>True if the popup for the first progress is still due. It then counts as shown for today.</summary>
    private bool ConsumeProgress()
    {
        if (!IsInProgress || !HasProgress) return false;
        ShownState.isDailyPopupShown = true;
        ShownState.Save();
        return true;
    }

    // ---- the button on the map
    public override bool IsLongRunning => true;
    public override Node MakeAnimatedIcon() => new RavudadeButton();

    /// <summary>True if the player already sees the egg on the map because only a few levels are missing.</summary>
    private bool IsTeaserShown => !isEventActive && EventData is { CustomConditions.WantsOnlyLevels: true } config
        && config.Version > PlayerData.version;
    public override bool IsOnMap => isEventActive || IsTeaserShown;
    public override string? WaitingText => IsTeaserShown
        ? Text.Misc("level_number", ("number", EventData!.CustomConditions!.RequiredLevel - 1)) : null;

    public override void Open()
    {
        if (isEventActive) base.Open();
        else PopupManager.Instance.ShowPopupNow(PopupType.RavudadeIntro);
    }

    // ---- progress by levels
    /// <summary>How much of today's tasks is done, from 0 to 1.</summary>
    public override float? Progress =>
        CanBeCaredFor ? cares.Average(care => Math.Min(1, PlayerData.GetProgress(care))) : null;
    public override bool ShowsInLevelResult => CanBeCaredFor && PlayerData.eventUnlocked && AdvancedTasks.Any();

    /// <summary>The tasks that have advanced since the player looked last. A grown pet has none.</summary>
    internal IEnumerable<Care> AdvancedTasks => cares.Where(care => PlayerData.IsGrowing && !ShownState.IsShown(care)
        && PlayerData.QuestScore(care) > PlayerData.PreviousQuestScore(care));

    internal void ResetPreviousQuestScores()
    {
        if (cares.All(care => PlayerData.PreviousQuestScore(care) == PlayerData.QuestScore(care))) return;
        foreach (var care in cares) PlayerData.PreviousQuestScore(care) = PlayerData.QuestScore(care);
        PlayerData.Save();
    }

    /// <summary>
    /// Saves that the player has seen the progress of all tasks, so that the map needn't announce it.
    /// </summary>
    internal void UpdateQuestSaveOnPopupEnter()
    {
        foreach (var care in cares) ShownState.IsShown(care) |= PlayerData.IsQuestCompleted(care);
        ShownState.Save();
        ResetPreviousQuestScores();
    }

    // ---- reminders
    public override IEnumerable<Reminder> Reminders =>
    [
        new(28, AfterNextStart, "title_56", "message_56"),
        new(29, CanStarve && currentPet.isHungry ? BeforeRunEnd(Util.DateUtcNow.Date.AddHours(19)) : null,
            "title_57", "message_57"),
        .. Enumerable.Range(1, 3).Select(hearts => new Reminder(33 - hearts,
            CanStarve && PlayerData.petLives == hearts ? NextLoss : null,
            $"title_{61 - hearts}", $"message_{61 - hearts}")),
    ];

    /// <summary>When the pet loses hearts if nobody feeds it.</summary>
    private DateTime? NextLoss => BeforeRunEnd(PetCalendar.GetMidnight(PlayerData.lastFed, 2));

    /// <summary>Returns the time of a reminder, or null if the event is over by then, and the pet can't be fed.</summary>
    private DateTime? BeforeRunEnd(DateTime time) => time < RunEndTime ? time : null;

    private bool CanBeCaredFor => IsInProgress && PlayerData.IsGrowing;
    private bool CanStarve => CanBeCaredFor && PlayerData.isHatched;
}
