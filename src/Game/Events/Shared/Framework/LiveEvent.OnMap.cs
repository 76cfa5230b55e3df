namespace Zimoweave;

// The event on the map: its button with a badge, and the popups that open by themselves.
public abstract partial class LiveEvent
{
    // ---- the button
    public virtual bool IsOnMap => isEventActive;
    /// <summary>
    /// The number on the button's badge, such as the number of gifts to collect. Null if there is none.
    /// </summary>
    public virtual int? BadgeNumber => null;
    /// <summary>The text of the badge. If it is empty, there is no badge.</summary>
    public virtual string BadgeText => BadgeNumber is > 0 ? $"{BadgeNumber}" : "";
    /// <summary>True if the badge blinks, because the player should use soon what it counts.</summary>
    public virtual bool BadgeBlinks => false;
    /// <summary>
    /// How much of the way to the next prize is done, from 0 to 1, drawn as a ring around the button. Null for no ring.
    /// </summary>
    public virtual float? Progress => null;
    /// <summary>
    /// The progress that the ring has last shown since the game started. New progress is animated from there.
    /// </summary>
    internal float? SeenProgress { get; set; }
    /// <summary>
    /// True if the level that was just won has changed something in this event. The popup with the level's result then
    /// shows the event's button.
    /// </summary>
    public virtual bool ShowsInLevelResult => false;
    /// <summary>
    /// True if a tutorial is about to point at the event's button. The button must then stand first, or it might be
    /// hidden behind the one for more events.
    /// </summary>
    internal virtual bool IsButtonFirst => false;
    /// <summary>True for offers: their buttons stand on the other side of the map.</summary>
    public virtual bool IsOffer => false;
    /// <summary>
    /// True for events that last a week or longer. Their buttons stand on the side of the offers, above these.
    /// </summary>
    public virtual bool IsLongRunning => false;
    /// <summary>
    /// Creates something animated that takes the place of the icon on the button. Null if the icon stays.
    /// </summary>
    public virtual Node? MakeAnimatedIcon() => null;
    /// <summary>
    /// The text on the button, in place of the remaining time, while the event can't begin yet. Null if it can.
    /// </summary>
    public virtual string? WaitingText => null;
    public virtual void Open() => PopupManager.Instance.ShowPopupNow(MainPopup, popupInfo: OpenReason);
    /// <summary>The reason that analytics is told when the player opens the event's popup.</summary>
    internal virtual PopupInfo? OpenReason => null;
    /// <summary>The key of the text that replaces the remaining time when the time is up.</summary>
    public virtual string EndedText => "event_ended";
    /// <summary>
    /// The popup behind the button. An event without an entry in the popup queue has a popup of the event's own name.
    /// </summary>
    protected virtual PopupType MainPopup =>
        QueueEntry?.popup ?? (Enum.TryParse($"{name}", out PopupType popupType) ? popupType : PopupType.None);
    internal bool IsPopupOpen => PopupManager.Instance.IsPopupOpened(MainPopup);

    /// <summary>Opens the event on the map, after the player has clicked its button in a level.</summary>
    internal void OpenOnMap()
    {
        Game.RemoveMapInteractionType(PopupName);  // or the popup would open a second time by itself
        if (isEventActive) Open();
    }

    /// <summary>
    /// True if the event's popup must open before the next level: the event has ended, or has something for the player.
    /// </summary>
    internal virtual bool ShouldOpenBeforeLevel => false;
    internal virtual void OpenBeforeLevel() => Open();
    /// <summary>
    /// Called when a level was won and the map comes next: the event may show its progress there by itself.
    /// </summary>
    internal virtual void ShowAfterLevel() { }
    /// <summary>
    /// True if the next level has to explain this event, provided that the player hasn't seen that tutorial yet.
    /// </summary>
    public virtual bool IsTutorialDue => false;

    // ---- popups
    protected static PopupQueue Queue => PopupQueue.Instance;
    /// <summary>The name of the event's main popup in the popup queue.</summary>
    protected string PopupName { get; } = popup ?? eventId;
    /// <summary>The main popup's entry in the popup queue, with the settings that apply now.</summary>
    protected virtual QueuedPopup? QueueEntry => Queue.Get(PopupName);
    /// <summary>
    /// True if a popup of this event is still worth showing. The queue asks when the popup's turn has come: the event
    /// may be over by then.
    /// </summary>
    protected virtual bool IsPopupDue => isEventActive;

    /// <summary>Asks the queue to show a popup when its turn comes. The queue goes by priorities and pauses.</summary>
    protected void QueuePopup(string popupName) => Queue.AddToActivePopup(popupName, () => IsPopupDue);

    /// <summary>Shows a popup at the next opportunity on the map.</summary>
    /// <param name="isStillDue">Asked at that moment: false if the popup isn't needed any more.</param>
    protected void Show(string popupName, Func<bool>? isStillDue = null) =>
        Queue.Show(popupName, isStillDue ?? (() => IsPopupDue), line: popupName == PopupName ? QueueEntry : null);
}
