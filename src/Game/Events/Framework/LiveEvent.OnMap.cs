namespace Zimoweave;

// What the player sees of it on the map: a button with its badge, and popups that come by themselves.
public abstract partial class LiveEvent
{
    // ---- the button
    public virtual bool IsOnMap => isEventActive;
    /// <summary>A number that matters, such as gifts that wait.</summary>
    public virtual int? Number => null;
    /// <summary>What the badge says; nothing, and there is none.</summary>
    public virtual string BadgeText => Number is > 0 ? $"{Number}" : "";
    /// <summary>It comes and goes: what it counts is to be used now.</summary>
    public virtual bool BadgeBlinks => false;
    /// <summary>How much of the way to the next prize is done: a ring round the button, up to 1.</summary>
    public virtual float? Progress => null;
    /// <summary>So much of it has been seen since the start: what is new runs into the ring.</summary>
    internal float? SeenProgress { get; set; }
    /// <summary>A level that was won has moved something in it: the way there stands beside the result.</summary>
    public virtual bool IsSeenInLevel => false;
    /// <summary>The player is about to be shown the way there: its button mustn't lie behind others.</summary>
    internal virtual bool ComesFirst => false;
    /// <summary>Things to buy stand on their own side of the map.</summary>
    public virtual bool IsOffer => false;
    /// <summary>It lasts for a week or longer, and stands on the other side, too: first of all there.</summary>
    public virtual bool IsLong => false;
    /// <summary>Something alive in place of the icon on its button.</summary>
    public virtual Node? MakeSign() => null;
    /// <summary>It can't begin yet: what its button says in place of the time.</summary>
    public virtual string? Awaits => null;
    public virtual void Open() => PopupManager.Instance.ShowPopupNow(Screen, popupInfo: WhyOpen);
    /// <summary>What analytics hears when the player opens it.</summary>
    internal virtual PopupInfo? WhyOpen => null;
    /// <summary>The key of what stands in place of the time when that is up.</summary>
    public virtual string IsOverText => "event_ended";
    /// <summary>The popup behind the button. One without a line in the popup queue is called like the event.</summary>
    protected virtual PopupType Screen =>
        Line?.popup ?? (Enum.TryParse($"{name}", out PopupType own) ? own : PopupType.None);
    internal bool IsOpened => PopupManager.Instance.IsPopupOpened(Screen);

    /// <summary>The player has asked for it in a level, and now the map is there.</summary>
    internal void OpenOnMap()
    {
        Game.RemoveMapInteractionType(Popup);                       // it needn't come by itself any more
        if (isEventActive) Open();
    }

    /// <summary>The player must see its end before the next level, or it has something for them.</summary>
    internal virtual bool ComesBeforeLevel => false;
    internal virtual void OpenBeforeLevel() => Open();
    /// <summary>A level was won, and the map follows: there it may show by itself how it stands.</summary>
    internal virtual void ShowAfterLevel() { }
    /// <summary>The next level shows what it is about, if the player hasn't had that lesson.</summary>
    public virtual bool IsLessonDue => false;

    // ---- popups
    protected static PopupQueue Queue => PopupQueue.Instance;
    /// <summary>As the queue calls the one behind the button.</summary>
    protected string Popup { get; } = popup ?? called;
    /// <summary>Of its popup in the queue, as it holds now.</summary>
    protected virtual QueuedPopup? Line => Queue.Get(Popup);
    /// <summary>Asked when the turn of a popup has come: by then others may be on, or this one over.</summary>
    protected virtual bool IsPopupDue => isEventActive;

    /// <summary>When its turn comes, by the priorities and pauses of the queue.</summary>
    protected void Want(string popupName) => Queue.AddToActivePopup(popupName, () => IsPopupDue);

    /// <summary>At the next moment on the map, unless it has become needless by then.</summary>
    protected void Show(string popupName, Func<bool>? ifStill = null) =>
        Queue.Show(popupName, ifStill ?? (() => IsPopupDue), line: popupName == Popup ? Line : null);
}
