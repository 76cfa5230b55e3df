namespace Zimoweave;

/// <summary>
/// The lists of the popup queue. At the start of the game one popup is taken from each of Daily, Event and Promo, and
/// after levels from each of Event, Promo and Info.
/// </summary>
public enum PopupList { Daily, Event, Promo, Info }

/// <summary>
/// A popup that can be shown on the map, and how often. All of them are listed in assets/settings/PopupQueue.json. A
/// new feature adds a line there, and adds its popup to the queue when there is something to show.
/// </summary>
/// <param name="popupName">The name under which the time of the last showing is stored.</param>
/// <param name="priority">The popup with the highest number is shown first. The main popups of most events have 670 to
/// 700, and their introductions 770 to 800.</param>
/// <param name="cooldown">The least time between two showings, in hours; fractions are rounded down to whole
/// minutes.</param>
/// <param name="levelCooldownDuration">While this popup waits, a popup is taken from its list after every so many
/// levels: 5 means after every fifth level, and 0 after every level. The one with the highest priority is taken, which
/// may be another one.</param>
/// <param name="placement">The moment of the choice for analytics, if it is always the same.</param>
/// <param name="reason">The name of the opening in analytics. If it begins with "_", the placement is put before it.
/// Null: nothing is sent.</param>
/// <param name="param">What the popup is opened with, if it needs anything.</param>
public sealed record QueuedPopup(PopupList list, string popupName, PopupType popup, int priority, float cooldown = 0,
    int levelCooldownDuration = 0, PopupGroup group = PopupGroup.Basic, PopupPlacement? placement = null,
    PopupPlacementType placementType = PopupPlacementType.None, string? reason = null, string? param = null)
{
    /// <param name="currentPlacement">The moment at which the popup was chosen.</param>
    public PopupInfo? Info(PopupPlacement currentPlacement)
    {
        if (reason == null) return null;
        var reportedPlacement = placement ?? currentPlacement;
        string name = reason.StartsWith('_') ? reportedPlacement + reason : reason;
        return new(group, reportedPlacement, placementType, name);
    }
}

/// <summary>Shows a popup of the queue on the map, and remembers when.</summary>
public sealed class InteractionQueuedPopup : ZimoInteraction
{
    private readonly QueuedPopup entry;

    public InteractionQueuedPopup(QueuedPopup entry)
    {
        this.entry = entry;
        priority = entry.priority;
    }

    public override object Kind => entry.popupName;

    public override void Run()
    {
        var queue = PopupQueue.Instance;
        if (!queue.IsDue(entry))
        {
            Game.RunMapInteractionQueue();
            return;
        }
        PopupManager.Instance.ShowPopupLater(entry.popup, entry.param,
            onHideCallback: Game.RunMapInteractionQueue, popupInfo: entry.Info(popupPlacement));
        queue.SetCooldown(entry.popupName);
    }
}
