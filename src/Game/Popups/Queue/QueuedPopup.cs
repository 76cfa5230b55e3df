namespace Zimoweave;

/// <summary>When the popups of a list are chosen.</summary>
public enum PopupList { Daily, Event, Promo, Info }

/// <summary>
/// A popup that wants to be seen on the map, and how often it may. All of them stand in
/// assets/settings/PopupQueue.json: a new feature adds a line there, and marks its popup when it has something to show.
/// </summary>
/// <param name="popupName">The name under which its last showing is stored.</param>
/// <param name="priority">The highest is shown first.</param>
/// <param name="cooldown">Hours between two showings; the fraction counts in whole minutes.</param>
/// <param name="levelCooldownDuration">Chosen after so many levels: 0 after every one.</param>
/// <param name="placement">When it was chosen, as analytics calls it, if that is always the same.</param>
/// <param name="reason">
/// How analytics calls the opening; before "_" comes the placement. Nothing, and nothing is said of it.
/// </param>
public sealed record QueuedPopup(PopupList list, string popupName, PopupType popup, int priority, float cooldown = 0,
    int levelCooldownDuration = 0, PopupGroup group = PopupGroup.Basic, PopupPlacement? placement = null,
    PopupPlacementType placementType = PopupPlacementType.None, string? reason = null, string? param = null)
{
    /// <param name="chosen">When its turn came.</param>
    public PopupInfo? Info(PopupPlacement chosen) => reason == null ? null
        : new(group, placement ?? chosen, placementType,
            reason.StartsWith('_') ? (placement ?? chosen) + reason : reason);
}

/// <summary>Shows a popup of the queue on the map, and remembers when.</summary>
public sealed class InteractionQueuedPopup : ZimoInteraction
{
    private readonly QueuedPopup entry;

    public InteractionQueuedPopup(QueuedPopup entry) => (this.entry, priority) = (entry, entry.priority);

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
