namespace Zimoweave;

/// <summary>What a visit of the map goes through before the player may touch it.</summary>
public enum SelectLevelState { Loading, ChapterAnimations, AutoshowPopups, Player }

/// <summary>
/// Every visit of the map: first the animations of the chapter, then what is due, one thing at a time, and then the
/// player.
/// </summary>
public sealed partial class GameManager
{
    public SelectLevelState mapState;
    /// <summary>What is due on the map. It lives as long as the app.</summary>
    public readonly SaveableQueue MapInteractionQueue = new();
    /// <summary>All queues were cancelled: nothing that waited for them goes on.</summary>
    public bool interruptedFlow;

    /// <summary>A new visit begins; the scene calls <see cref="GoNextSelectLevelState"/> when it stands.</summary>
    public void EnterMap()
    {
        (mapState, interruptedFlow, KeepFailContext) = (SelectLevelState.Loading, false, false);
        waitingForMap?.End();
        if (ShowNoEnergyInScene) AddMapInteraction(new InteractionShowNoEnergyLater());
        ShowNoEnergyInScene = false;
    }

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
                break;
        }
    }

    /// <summary>Among a player's first events one climb is enough: the lake comes before the sea.</summary>
    private void CheckInteractionQueueExceptions()
    {
        var submarine = EventsManager.Get<DavurezizEzirEventController>();
        if (submarine.PlayerData.onboarding && !submarine.HasPrize
            && !EventsManager.Get<LavaEventController>().JustFailedEvent
            && ContainsMapInteractionType(typeof(InteractionShowLavaEventPopup)))
            RemoveMapInteractionType(typeof(InteractionDavurezizEzirProgressPopup));
    }

    /// <summary>
    /// Goes on when no mission waits to be completed. The map calls it again when its animations end.
    /// </summary>
    public void CheckAnimationsStateDone()
    {
        if (mapState != SelectLevelState.ChapterAnimations) return;
        if (!IsMissionWaiting) GoNextSelectLevelState();
        else if (ContainsMapInteractionType(typeof(InteractionOpenEvent))
            || ContainsMapInteractionType(typeof(InteractionShowAgain))) RunMapInteractionQueue();
    }

    /// <summary>A place comes alive only when the player says so.</summary>
    private bool IsMissionWaiting => playerInfo.Chapters.GetCurrentChapter()?.CanAnyMissionBeCompleted() == true;

    /// <summary>
    /// The next thing that is due; when there is none, the player's turn. Each calls it again when it is done.
    /// </summary>
    public void RunMapInteractionQueue()
    {
        if (!IsOnMap || IsMapArriving) return;
        if (!IsMapAtRest || Server.MayBringNews) waitingForMap = Start(RunWhenMapIsSeen());
        else if (!MapInteractionQueue.RunNext()) GoNextSelectLevelState();
    }

    /// <summary>Nothing is open, and nothing comes by itself, or not yet.</summary>
    public bool IsPlayersTurn => IsMapAtRest && (mapState == SelectLevelState.Player
        || mapState == SelectLevelState.ChapterAnimations && IsMissionWaiting || IsMapArriving);

    private static bool IsOnMap => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);

    private Routine? waitingForMap;

    /// <summary>What is due waits until the map is seen, with all that the last level brought.</summary>
    private bool IsMapArriving => waitingForMap is { Ended: false };

    /// <summary>
    /// It is uncovered, and the player has seen what the last level brought. What one popup has led to is closed, too.
    /// </summary>
    internal static bool IsMapAtRest => !ZimoSceneManager.Instance.SceneChangeInProgress
        && !PopupManager.Instance.IsAnyPopupOpened()
        && LevelsController.Instance?.currentChapter is not { IsArriving: true };

    private Steps RunWhenMapIsSeen()
    {
        yield return Wait.Until(() => IsMapAtRest && !Server.MayBringNews);         // it may have been paid elsewhere
        waitingForMap = null;
        RunMapInteractionQueue();
    }

    /// <summary>
    /// The player asks for it, or it has just become due. While the map still arrives it comes by itself, and over a
    /// level nothing comes.
    /// </summary>
    public void TryRunNext()
    {
        if (IsOnMap && !IsMapArriving && !ZimoSceneManager.Instance.SceneChangeInProgress)
            MapInteractionQueue.RunNext();
    }

    /// <summary>
    /// The player rests on the map, and something has become due. While they are away it waits: they may see it, and be
    /// paid, on another device.
    /// </summary>
    public void ShowWhatIsDue()
    {
        if (mapState != SelectLevelState.Player || Server.IsLeft) return;
        CheckForDailyPrize();                                                       // it may be another day
        if (!PopupManager.Instance.IsAnyPopupOpened()) TryRunNext();
    }

    /// <summary>
    /// What the player wants to do on the map. What is due comes first; when the last popup or lesson has gone, the wish
    /// still holds, unless one of them, or the player, has led elsewhere, or there is another. It ends with the map.
    /// </summary>
    public void AfterWhatIsDue(Action wish)
    {
        wishes++;
        WithNews(() => LevelsController.Instance?.Start(WaitForWhatIsDue(wish)));       // it may bring another map
    }

    private Steps WaitForWhatIsDue(Action wish)
    {
        int number = wishes;
        do
        {
            yield return Wait.Until(() => !IsMapCovered());
            if (mapState != SelectLevelState.AutoshowPopups) break;
            wishWaitsUntil = App.Current.RealTime + 3;
            yield return Wait.Until(() => mapState == SelectLevelState.Player || IsMapCovered()
                || App.Current.RealTime > wishWaitsUntil);
            if (IsMapArriving && IsMapCovered()) yield break;           // by then only the player opens anything
        }
        while (IsMapCovered());
        if (number == wishes) WithNews(wish);
    }

    /// <summary>
    /// Who has just come back may have taken a prize at another machine: whatever pays waits until the server has told.
    /// Of several taps meanwhile the last one counts.
    /// </summary>
    /// <param name="pays">Where nothing is to be had nobody waits.</param>
    public void WithNews(Action wish, bool pays = true)
    {
        waitingForNews?.End();
        if (pays && Server.MayBringNews) App.Current.Awaited = waitingForNews = Start(WaitForNews(wish));
        else wish();
    }

    private Routine? waitingForNews;

    /// <summary>The player has opened something that needn't wait, or wants something else.</summary>
    internal void ForgetTap() => waitingForNews?.End();

    /// <summary>If there is news the map comes anew, and what is due there comes first.</summary>
    private Steps WaitForNews(Action wish)
    {
        var scenes = ZimoSceneManager.Instance;
        yield return Wait.Until(() => !Server.MayBringNews);
        if (!scenes.SceneChangeInProgress)
        {
            wish();
            yield break;
        }
        yield return Wait.Until(() => !scenes.SceneChangeInProgress);
        AfterWhatIsDue(wish);
    }

    private int wishes;
    private double wishWaitsUntil;

    /// <summary>Somebody has a wish, and waits for what is due: what is only to be watched holds nobody up.</summary>
    public bool IsPlayerWaiting => App.Current.RealTime <= wishWaitsUntil;

    /// <summary>By a popup, or by a lesson.</summary>
    internal static bool IsMapCovered() => PopupManager.Instance.IsAnyPopupOpened() || ScreenLesson.IsOn;

    public void AddMapInteraction(ZimoInteraction interaction) => MapInteractionQueue.AddInteraction(interaction);

    /// <summary>The player has found something else to do: what they wanted before doesn't come either.</summary>
    public void ClearMapInteractions()
    {
        MapInteractionQueue.ClearAll();
        wishes++;
        ForgetTap();
    }

    public bool HasMapInteraction() => MapInteractionQueue.HasInteraction();
    public bool ContainsMapInteractionType(object kind) => MapInteractionQueue.HasInteraction(kind);
    public void RemoveMapInteractionType(object kind) => MapInteractionQueue.RemoveInteraction(kind);

    /// <summary>A level has ended: what does the map have to show for it?</summary>
    /// <param name="isPassed">A level of the campaign was: other kinds have numbers of their own.</param>
    public void CheckForMapInteraction(int passedLevel, bool isPassed)
    {
        if (isPassed && passedLevel == ConfigVariables.OnboardingMissionsUnlock)
        {
            playerInfo.Chapters.CheckUnlockMissions();
            AddMapInteraction(new InteractionGenerateDailyQuests());
            AddMapInteraction(new InteractionShowDailyQuestsLater());
        }
        if (isPassed && passedLevel == ConfigVariables.OnboardingDailyPrizeUnlock)
        {
            AddMapInteraction(new InteractionInitDailyPrize());
            PopupQueue.Instance.Show("daily_prize", () => playerInfo.DailyPrize.currentPrizeAvailable);
        }
        if (isPassed && passedLevel == ConfigVariables.OnboardingAchievementsUnlock)
        {
            AddMapInteraction(new InteractionInitAchievements());
            AddMapInteraction(new InteractionShowAchievementsPopupLater());
        }
        if (isPassed && passedLevel == ConfigVariables.OnboardingRateUsUnlock) MapChecks.AskForRating();
        if (isPassed) MapChecks.Await(passedLevel);
        if (isPassed) EventsManager.ZimoClubController.Introduce();
        if (isPassed) Log.Guard(() => OnboardingEvents.CheckOnboardingEventStart(passedLevel), passedLevel);
        MapChecks.CheckFeatures();
        if (!playerInfo.Currencies.HaveEnergy && !HasMapInteraction() && IsLastGameModePlayedInSessionEnergyBased)
            AddMapInteraction(new InteractionShowNoEnergyLater());
    }

    // ---- what was played last
    public GameMode LastGameModePlayedInSession { get; private set; } = GameMode.Regular;
    public bool IsLastGameModePlayedInSessionEnergyBased => LevelMode.Of(LastGameModePlayedInSession).CostsEnergy;

    public int LastLevelCompleted
    {
        get => (int)Preferences.Current.GetInt("lastLevelCompletedCheck", currentLevel);
        set => Preferences.Current.Set("lastLevelCompletedCheck", value);
    }

    public int LastLevelPlayed => (int)Preferences.Current.GetInt("lastLevelPlayed", currentLevel);
    public string LastGameModePlayed => Preferences.Current.GetString("lastGameModePlayed", "Regular");

    public void SetLastLevelPlayed(int level, GameMode mode)
    {
        Preferences.Current.Set("lastLevelPlayed", level);
        Preferences.Current.Set("lastGameModePlayed", mode.ToString());
        LastGameModePlayedInSession = mode;
    }
}
