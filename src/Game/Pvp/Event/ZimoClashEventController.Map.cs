namespace Zimoweave;

// When the event shows itself on the map.
public sealed partial class ZimoClashEventController
{
    /// <summary>Levels won in this run of the game.</summary>
    private int levelCompletedInSession;
    private Countdown? beginning;

    // ---- before it begins for the player
    /// <summary>It begins in a few days.</summary>
    public bool IsEventStartingSoon => State == EventState.Unavailable && PlayerData.ended
        && Incoming is { StartsSoon: true };

    /// <summary>It is on, and only some levels are missing: then it begins for this player, too.</summary>
    public bool IsEventNotStartedAndTimeAvailableAndLevelLocked => State == EventState.Unavailable && PlayerData.ended
        && Conditions is { WantsOnlyLevels: true };

    private ZimoEventConditions? Conditions => EventData?.CustomConditions;
    private bool IsTeased => IsEventStartingSoon || IsEventNotStartedAndTimeAvailableAndLevelLocked;
    /// <summary>What holds for the player now: of this event, or of the next.</summary>
    public ZimoEventConditions? Shown => IsEventStartingSoon ? Incoming : Conditions;

    public override bool IsOnMap => isEventActive || IsTeased;
    public override DateTime Ends => IsEventStartingSoon ? Incoming!.DateStart : base.Ends;
    public override string? Awaits => IsEventStartingSoon ? "<icon=hourglass-not-done> " + Text.Misc("soon") : null;

    public override void Check()
    {
        base.Check();
        beginning?.End();
        if (IsEventStartingSoon) beginning = Until(Incoming!.DateStart.AddTicks(1), Begin);
        bool isNewVisit = Game.mapState == SelectLevelState.AutoshowPopups;
        if (isNewVisit && IsEventNotStartedAndTimeAvailableAndLevelLocked && IsTimeToShow())
            Game.AddMapInteraction(new InteractionZimoClashStart());
    }

    /// <summary>Its button, and the popup that announces it, turn into the event.</summary>
    private void Begin()
    {
        Check();
        stateChanged.Raise();                                   // who is below its level sees another teaser
    }

    /// <summary>The player has been told of it.</summary>
    public void SetIntroduced()
    {
        PlayerData.SetSeenPopupOnce();
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashStart));
    }

    // ---- popups that come by themselves
    /// <summary>It decides itself when it is seen: once a run, and every other time at most once a day.</summary>
    protected override void ShowPopups()
    {
        if (State == EventState.Ending) Game.AddMapInteraction(new InteractionZimoClashEvent(isResult: true));
        else if (IconBubble != null) Game.AddMapInteraction(new InteractionZimoClashIconBubble());
    }

    public void CheckShowEventStartPopup()
    {
        bool isIntroduced = PlayerData.hasSeenStartPopup;
        if (!IsTimeToShow()) return;
        Game.AddMapInteraction(isIntroduced ? new InteractionZimoClashEvent() : new InteractionZimoClashStart());
    }

    private bool IsTimeToShow()
    {
        var data = PlayerData;
        bool isTime = data.sessionCount % 2 == 0 || data.eventStartShowedDateTime.AddDays(1) <= Util.DateUtcNow;
        if (isTime) data.eventStartShowedDateTime = Util.DateUtcNow;
        data.sessionCount++;
        data.Save();
        return isTime;
    }

    // ---- the bubble at its button
    private void CountLevel(LevelStats level)
    {
        if (level is { gameMode: GameMode.Regular, passed: true }) levelCompletedInSession++;
    }

    /// <summary>What the button says to who hasn't played yet, as the key of a text.</summary>
    internal string? IconBubble => (PlayerData.matchCount, PlayerData.sessionCount, levelCompletedInSession) switch
    {
        ( <= 1, 1, 1) => "clash_icon_bubble_1",
        (0, <= 2, 3) => "clash_icon_bubble_2",
        (_, 2, 1 or 3) when Towers == 0 => "clash_icon_bubble_3",
        _ => null,
    };
}

/// <summary>A match waits for the player: before everything else.</summary>
public sealed class InteractionRejoinZimoClashMatch : ZimoInteraction
{
    public InteractionRejoinZimoClashMatch() => priority = 99999;
    public override void Run()
    {
        if (EventsManager.Get<ZimoClashEventController>().currentMatch == null) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(PopupType.ZimoClashMatchRejoin);
    }
}

/// <param name="isDue">Whatever has become of the event.</param>
public abstract class InteractionZimoClash(PopupType popup, bool isDue = false) : ZimoInteraction
{
    public override void Run()
    {
        if (!isDue && !EventsManager.Get<ZimoClashEventController>().IsOnMap) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(popup, onHideCallback: Game.RunMapInteractionQueue);
    }
}

public sealed class InteractionZimoClashEvent : InteractionZimoClash
{
    public InteractionZimoClashEvent(bool isResult = false) : base(PopupType.ZimoClashEvent, isResult) => priority = 55;
}

public sealed class InteractionZimoClashStart : InteractionZimoClash
{
    public InteractionZimoClashStart() : base(PopupType.ZimoClashEventStart) => priority = 54;
}

/// <summary>The button on the map says something; the map goes on meanwhile.</summary>
public sealed class InteractionZimoClashIconBubble : ZimoInteraction
{
    private const int Fewest = 80, Most = 130;

    public InteractionZimoClashIconBubble() => priority = 20;

    public override void Run()
    {
        string? text = EventsManager.Get<ZimoClashEventController>().IconBubble;
        if (text != null && App.Current.Root.Find<EventButton>($"{EventName.ZimoClash}") is { Shown: true } button)
            button.Start(Say(button, Text.LiveOps(text, ("NUMBER", App.Current.Random.Next(Fewest, Most)))));
        Game.RunMapInteractionQueue();
    }

    private static Steps Say(EventButton button, string text)
    {
        yield return Wait.Seconds(1);
        if (GameManager.IsMapCovered()) yield break;
        ToolTipBubble.ShowToolTip(text, new(button.Center.X, button.Bounds.Top));
        new ShowPopupEvent(PopupType.ZimoClashBubble,
            new PopupInfo(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, ""), "", 0).Send();
    }
}
