namespace Zimoweave;

// The event on the map: its announcement, the popups that open by themselves, and the bubble at its button.
public sealed partial class ZimoClashEventController
{
    /// <summary>Regular levels won since the game was started.</summary>
    private int levelCompletedInSession;
    private Countdown? startCountdown;

    // ---- before the event begins for the player
    /// <summary>True if the event begins in a few days.</summary>
    public bool IsEventStartingSoon => State == EventState.Unavailable && PlayerData.ended
        && UpcomingRun is { StartsSoon: true };

    /// <summary>True if the event is running, but the player hasn't reached the level that it needs.</summary>
    public bool IsEventNotStartedAndTimeAvailableAndLevelLocked => State == EventState.Unavailable && PlayerData.ended
        && Conditions is { WantsOnlyLevels: true };

    private ZimoEventConditions? Conditions => EventData?.CustomConditions;
    private bool IsTeaserShown => IsEventStartingSoon || IsEventNotStartedAndTimeAvailableAndLevelLocked;
    /// <summary>
    /// The conditions to show on the map: those of the next run if it starts soon, or else those of the current run.
    /// </summary>
    public ZimoEventConditions? ShownConditions => IsEventStartingSoon ? UpcomingRun : Conditions;

    public override bool IsOnMap => isEventActive || IsTeaserShown;
    public override DateTime EndTime => IsEventStartingSoon ? UpcomingRun!.DateStart : base.EndTime;
    public override string? WaitingText =>
        IsEventStartingSoon ? "<icon=hourglass-not-done> " + Text.Misc("soon") : null;

    public override void UpdateRun()
    {
        base.UpdateRun();
        startCountdown?.End();
        // The event isn't available at DateStart itself, but right after it.
        if (IsEventStartingSoon) startCountdown = CountDownTo(UpcomingRun!.DateStart.AddTicks(1), OnEventStart);
        bool isNewVisit = Game.mapState == SelectLevelState.AutoshowPopups;
        if (isNewVisit && IsEventNotStartedAndTimeAvailableAndLevelLocked && CheckTimeToShow())
            Game.AddMapInteraction(new InteractionZimoClashStart());
    }

    /// <summary>
    /// Called when the event starts: its button and an open announcement change to the running event.
    /// </summary>
    private void OnEventStart()
    {
        UpdateRun();
        stateChanged.Raise();  // players below the required level now see another announcement
    }

    /// <summary>Remembers that the player has seen the announcement, and removes it from the map's queue.</summary>
    public void MarkDuelIntroSeen()
    {
        PlayerData.SetSeenPopupOnce();
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashStart));
    }

    // ---- popups that open by themselves
    /// <summary>
    /// Queues the result of an event that has ended, or the bubble at the button. The event's main popup isn't queued
    /// here: <see cref="CheckShowEventStartPopup"/> does that.
    /// </summary>
    protected override void ShowPopups()
    {
        if (State == EventState.Ending) Game.AddMapInteraction(new InteractionZimoClashEvent(isResult: true));
        else if (BubbleTextKey != null) Game.AddMapInteraction(new InteractionZimoClashIconBubble());
    }

    /// <summary>
    /// Queues the event's main popup if it is time to show it, or its announcement if the player hasn't seen that yet.
    /// </summary>
    public void CheckShowEventStartPopup()
    {
        bool isIntroduced = PlayerData.hasSeenStartPopup;
        if (!CheckTimeToShow()) return;
        Game.AddMapInteraction(isIntroduced ? new InteractionZimoClashEvent() : new InteractionZimoClashStart());
    }

    /// <summary>
    /// True if the event's popup may open by itself: at every second check, or a day after it last opened. Counts the
    /// check.
    /// </summary>
    private bool CheckTimeToShow()
    {
        var data = PlayerData;
        bool isDue = data.sessionCount % 2 == 0 || data.eventStartShowedDateTime.AddDays(1) <= Util.DateUtcNow;
        if (isDue) data.eventStartShowedDateTime = Util.DateUtcNow;
        data.sessionCount++;
        data.Save();
        return isDue;
    }

    // ---- the speech bubble at the event's button
    private void CountLevel(LevelStats level)
    {
        if (level is { gameMode: GameMode.Regular, passed: true }) levelCompletedInSession++;
    }

    /// <summary>
    /// The text key of the speech bubble for players who have hardly played yet; null if there is none.
    /// </summary>
    internal string? BubbleTextKey => (PlayerData.matchCount, PlayerData.sessionCount, levelCompletedInSession) switch
    {
        ( <= 1, 1, 1) => "clash_icon_bubble_1",
        (0, <= 2, 3) => "clash_icon_bubble_2",
        (_, 2, 1 or 3) when TowersWon == 0 => "clash_icon_bubble_3",
        _ => null,
    };
}
