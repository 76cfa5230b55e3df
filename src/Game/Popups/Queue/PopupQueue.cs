using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Chooses which popups the player sees on the map. Many features want to show one, and add it here. At the start of
/// the game and after levels, one popup is taken from each list: the most important one that wasn't shown recently.
/// </summary>
public sealed class PopupQueue : PersistentSingleton<PopupQueue>
{
    private readonly Dictionary<string, QueuedPopup> registry = [];
    private readonly List<QueuedPopup> waiting = [];
    private readonly Dictionary<string, Func<bool>> dueChecks = [];
    private int levelsAttemptedInSession;

    private static PopupsSave ShownPopups => SaveSystem.GetData<PopupsSave>();
    private static DateTime DeviceNow => App.Current.UtcNow.ToLocalTime();

    /// <summary>
    /// Does nothing itself, but the call creates the queue, which then reads its list of popups and starts to count
    /// levels.
    /// </summary>
    public void InitializeQueue() { }

    protected override void OnInstanceSet()
    {
        string json = App.Current.Assets.ReadText("settings/PopupQueue.json") ?? "[]";
        foreach (var entry in JsonConvert.DeserializeObject<QueuedPopup[]>(json)!) registry[entry.popupName] = entry;
        Listen(GameManager.OnEndGame, IncreaseLevelAttempted);
    }

    public QueuedPopup? Get(string popupName) => registry.GetValueOrDefault(popupName);

    /// <summary>Adds a popup that a feature wants to show.</summary>
    /// <param name="isDue">Called when it is the popup's turn. Returns false if the popup isn't needed any
    /// more.</param>
    /// <param name="priority">Replaces the usual priority.</param>
    public void AddToActivePopup(string popupName, Func<bool>? isDue = null, int? priority = null)
    {
        if (isDue != null) dueChecks[popupName] = isDue;
        if (Get(popupName) is not { } entry) return;
        waiting.RemoveAll(queued => queued.popupName == popupName);
        waiting.Add(entry with { priority = priority ?? entry.priority });
    }

    public bool IsDue(QueuedPopup entry) => dueChecks.GetValueOrDefault(entry.popupName)?.Invoke() != false;

    /// <summary>Shows a popup as soon as the player is on the map.</summary>
    /// <param name="priority">Replaces the usual priority.</param>
    /// <param name="line">Replaces the popup's entry in PopupQueue.json.</param>
    public void Show(string popupName, Func<bool> isDue, int? priority = null, QueuedPopup? line = null)
    {
        dueChecks[popupName] = isDue;
        var entry = line ?? Get(popupName);
        if (entry == null)
        {
            Log.Error($"{popupName} is missing in PopupQueue.json: nobody sees it");
            return;
        }
        waiting.RemoveAll(queued => queued.popupName == popupName);  // or it would open a second time, days later
        ForceAddInteraction(new InteractionQueuedPopup(entry with { priority = priority ?? entry.priority }));
    }

    /// <summary>Shows something on the map without waiting for its turn.</summary>
    public void ForceAddInteraction(ZimoInteraction interaction) => Game.AddMapInteraction(interaction);

    /// <summary>
    /// Drops everything else that was to be shown on this visit to the map, because the player has found something to
    /// do.
    /// </summary>
    public void ClearQueue() => Game.ClearMapInteractions();

    /// <summary>Chooses one popup from each list that is used at the start of the game.</summary>
    public void AddToEnterInteraction()
    {
        foreach (var list in new[] { PopupList.Daily, PopupList.Event, PopupList.Promo })
            AddPopupToInteraction(list, PopupPlacement.Enter);
    }

    private void IncreaseLevelAttempted(LevelStats stats)
    {
        if (!stats.Mode.PaysCoins) return;
        levelsAttemptedInSession++;
        foreach (var list in new[] { PopupList.Event, PopupList.Promo, PopupList.Info })
            if (waiting.Exists(entry => entry.list == list && IsLevelDue(entry)))
                AddPopupToInteraction(list, PopupPlacement.Level);
    }

    private bool IsLevelDue(QueuedPopup entry) =>
        entry.levelCooldownDuration == 0 || levelsAttemptedInSession % entry.levelCooldownDuration == 0;

    private void AddPopupToInteraction(PopupList list, PopupPlacement placement)
    {
        var candidates = waiting.Where(entry => entry.list == list && IsCooldownOver(entry));
        if (candidates.MaxBy(entry => entry.priority) is not { } chosen) return;
        ForceAddInteraction(new InteractionQueuedPopup(chosen) { popupPlacement = placement });
        waiting.Remove(chosen);
    }

    private static bool IsCooldownOver(QueuedPopup entry)
    {
        var lastShown = LastShown(entry.popupName);
        if (lastShown == default) return true;
        if (lastShown > DeviceNow.AddDays(1)) return true;  // a date in the future comes from a wrong clock
        return lastShown + Util.ConvertToTimeSpan(entry.cooldown) < DeviceNow;
    }

    /// <summary>Returns when the popup was shown last, or the default date if it never was.</summary>
    public static DateTime LastShown(string popupName) => ShownPopups.LastShownPopups.GetValueOrDefault(popupName);

    public void SetCooldown(string popupName) => Remember(popupName, DeviceNow);
    public void ClearCooldown(string popupName) => Remember(popupName, default);

    private void Remember(string popupName, DateTime time)
    {
        if (!registry.ContainsKey(popupName)) return;
        ShownPopups.LastShownPopups[popupName] = time;
        ShownPopups.Save();
    }
}
