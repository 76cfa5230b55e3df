namespace Zimoweave;

/// <summary>The steps of a visit to the map. The player can act in the last one.</summary>
public enum SelectLevelState { Loading, ChapterAnimations, AutoshowPopups, Player }

/// <summary>
/// Controls every visit to the map: first the chapter's animations, then everything that is due, one thing at a time,
/// and then it is the player's turn.
/// </summary>
public sealed partial class GameManager
{
    public SelectLevelState mapState;
    /// <summary>Everything that is due on the map. The queue lives as long as the app.</summary>
    public readonly SaveableQueue MapInteractionQueue = new();
    /// <summary>True after all queues were cancelled. Code that waited for them must not continue.</summary>
    public bool interruptedFlow;
    private Routine? waitingForMap, waitingForFreeMap;
    /// <summary>The day on which <see cref="MapChecks.CheckForEvents"/> was last called.</summary>
    internal DateTime EventsCheckedDay { get; set; }
    private bool IsEventCheckDue => EventsCheckedDay != Util.Day;

    /// <summary>Begins a new visit. The scene calls <see cref="GoNextSelectLevelState"/> when it is ready.</summary>
    public void EnterMap()
    {
        mapState = SelectLevelState.Loading;
        interruptedFlow = false;
        KeepFailContext = false;
        waitingForMap?.End();
        if (ShowNoEnergyInScene) AddMapInteraction(new InteractionShowNoEnergyLater());
        ShowNoEnergyInScene = false;
    }

    /// <summary>Begins the next step of the visit, or runs the last one again.</summary>
    public void GoNextSelectLevelState()
    {
        if (mapState < SelectLevelState.Player) mapState++;
        RunCurrentState();
    }

    private void RunCurrentState()
    {
        switch (mapState)
        {
            case SelectLevelState.ChapterAnimations: CheckAnimationsStateDone(); break;
            case SelectLevelState.AutoshowPopups:
                MapChecks.CheckFeatures();
                CheckInteractionQueueExceptions();
                RunMapInteractionQueue();
                break;
            case SelectLevelState.Player:
                ClaimSupportToolRewards();
                PlayerMapStateEntered.Raise();
                if (IsEventCheckDue) ShowDueInteractions();  // the queue was not done when the player came back
                break;
        }
    }

    /// <summary>
    /// For new players, leaves out the submarine's popup if the lava event has one to show, too, because one of them is
    /// enough.
    /// </summary>
    private void CheckInteractionQueueExceptions()
    {
        var submarine = EventsManager.Get<DavurezizEzirEventController>();
        if (!submarine.PlayerData.onboarding || submarine.HasUnpaidPrize) return;
        if (EventsManager.Get<LavaEventController>().JustFailedEvent) return;
        if (ContainsMapInteractionType(typeof(InteractionShowLavaEventPopup)))
            RemoveMapInteractionType(typeof(InteractionDavurezizEzirProgressPopup));
    }

    /// <summary>
    /// Goes on to the next step, unless a mission waits to be completed. The map calls this again when its animations
    /// end.
    /// </summary>
    public void CheckAnimationsStateDone()
    {
        if (mapState != SelectLevelState.ChapterAnimations) return;
        if (!IsMissionWaiting)
        {
            GoNextSelectLevelState();
            return;
        }
        // An event that the player has chosen, and a popup that was open before, don't wait for the mission.
        bool hasChosenEvent = ContainsMapInteractionType(typeof(InteractionOpenEvent));
        if (hasChosenEvent || ContainsMapInteractionType(typeof(InteractionShowAgain))) RunMapInteractionQueue();
    }

    /// <summary>
    /// Runs the next thing that is due or, if there is none, gives the player the turn. Everything in the queue calls
    /// this again when it is done.
    /// </summary>
    public void RunMapInteractionQueue()
    {
        if (!IsOnMap || IsWaitingForMap) return;
        if (!IsMapAtRest || Server.MayPay() != PayAnswer.Yes)
        {
            waitingForMap = Start(RunWhenMapIsSeen());
            return;
        }
        bool wasAnythingDue = MapInteractionQueue.RunNext();
        if (!wasAnythingDue) GoNextSelectLevelState();
    }

    private Steps RunWhenMapIsSeen()
    {
        yield return Wait.Until(() => IsMapAtRest && Server.MayPay() == PayAnswer.Yes);
        waitingForMap = null;
        RunMapInteractionQueue();
    }

    /// <summary>
    /// Runs the next thing that is due, because the player asks for it or it has just become due. Does nothing during a
    /// level, or while the map is still arriving: the queue then runs by itself.
    /// </summary>
    public void TryRunNext()
    {
        if (IsOnMap && !IsWaitingForMap && !ZimoSceneManager.Instance.SceneChangeInProgress)
            MapInteractionQueue.RunNext();
    }

    /// <summary>
    /// Shows what has become due while the player is resting on the map. If the player may be away, it waits, because
    /// they could see it and be paid on another device.
    /// </summary>
    public void ShowDueInteractions()
    {
        if (mapState != SelectLevelState.Player || Server.MayPay(needsPlayer: true) != PayAnswer.Yes) return;
        CheckForDailyPrize();  // the day may have changed
        if (IsEventCheckDue) MapChecks.CheckForEvents();  // some may have begun, or the pet may have starved
        if (!IsMapCovered()) TryRunNext();
        else if (!waitingForFreeMap.IsRunning) waitingForFreeMap = Start(ShowDueInteractionsLater());
    }

    /// <summary>Shows what is due when nothing covers the map any more, unless the player goes on to a level.</summary>
    private Steps ShowDueInteractionsLater()
    {
        yield return Wait.Until(() => IsMapAtRest && !IsMapCovered() || !IsOnMap);
        yield return null;  // the closed popup may open another one
        if (!IsOnMap) yield break;
        waitingForFreeMap = null;  // so that the next call can wait again
        ShowDueInteractions();
    }

    // ---- queries
    /// <summary>True if nothing is open on the map, and nothing will open by itself right now.</summary>
    public bool IsPlayersTurn
    {
        get
        {
            if (!IsMapAtRest) return false;
            if (mapState == SelectLevelState.Player || IsWaitingForMap) return true;
            return mapState == SelectLevelState.ChapterAnimations && IsMissionWaiting;
        }
    }

    internal static bool IsOnMap => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);

    /// <summary>
    /// True while everything that is due waits until the map is visible and has shown what the last level brought.
    /// </summary>
    internal bool IsWaitingForMap => waitingForMap.IsRunning;

    /// <summary>True if the map is visible, has shown what the last level brought, and no popup is open.</summary>
    internal static bool IsMapAtRest => !ZimoSceneManager.Instance.SceneChangeInProgress
        && !PopupManager.Instance.IsAnyPopupOpened()
        && LevelsController.Instance?.currentChapter is not { IsArriving: true };

    /// <summary>True if a popup or a tutorial covers the map.</summary>
    internal static bool IsMapCovered() => PopupManager.Instance.IsAnyPopupOpened() || ScreenTutorial.IsShowing;

    /// <summary>True if a mission can be completed. The player has to do that, so the map waits.</summary>
    private bool IsMissionWaiting => Player.Chapters.GetCurrentChapter()?.CanAnyMissionBeCompleted() == true;

    // ---- what is due
    public void AddMapInteraction(ZimoInteraction interaction) => MapInteractionQueue.AddInteraction(interaction);

    /// <summary>
    /// Removes everything that is due and drops what the player has chosen, because they do something else now.
    /// </summary>
    public void ClearMapInteractions()
    {
        MapInteractionQueue.ClearAll();
        PendingActions.Instance.CancelAll();
    }

    public bool HasMapInteraction() => MapInteractionQueue.HasInteraction();
    public bool ContainsMapInteractionType(object kind) => MapInteractionQueue.HasInteraction(kind);
    public void RemoveMapInteractionType(object kind) => MapInteractionQueue.RemoveInteraction(kind);

    /// <summary>Adds what the map has to show after a level.</summary>
    /// <param name="isPassed">True if a level of the campaign was passed. Levels of other modes have their own
    /// numbers.</param>
    public void CheckForMapInteraction(int passedLevel, bool isPassed)
    {
        if (isPassed) AddUnlockedFeatures(passedLevel);
        MapChecks.CheckFeatures();
        if (!Player.Currencies.HaveEnergy && !HasMapInteraction() && IsLastGameModePlayedInSessionEnergyBased)
            AddMapInteraction(new InteractionShowNoEnergyLater());
    }

    /// <summary>Adds the features that open for the player after this level.</summary>
    private void AddUnlockedFeatures(int passedLevel)
    {
        int missionsUnlock = ConfigVariables.OnboardingMissionsUnlock;
        if (passedLevel == missionsUnlock) Player.Chapters.CheckUnlockMissions();
        // The server may open missions before there are quests.
        if (passedLevel == Math.Max(missionsUnlock, GameConstants.unlockLevelDailyQuest))
        {
            AddMapInteraction(new InteractionGenerateDailyQuests());
            AddMapInteraction(new InteractionShowDailyQuestsLater());
        }
        if (passedLevel == ConfigVariables.OnboardingDailyPrizeUnlock)
        {
            AddMapInteraction(new InteractionInitDailyPrize());
            PopupQueue.Instance.Show("daily_prize", () => Player.DailyPrize.currentPrizeAvailable);
        }
        if (passedLevel == ConfigVariables.OnboardingAchievementsUnlock)
        {
            AddMapInteraction(new InteractionInitAchievements());
            AddMapInteraction(new InteractionShowAchievementsPopupLater());
        }
        if (passedLevel == ConfigVariables.OnboardingRateUsUnlock) MapChecks.CheckForRateUsPopup();
        MapChecks.ScheduleAfterLevel(passedLevel);
        EventsManager.ZimoClubController.Introduce();
        Log.Guard(() => OnboardingEvents.CheckOnboardingEventStart(passedLevel), passedLevel);
    }
}
