using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Many features want to show a popup when the player comes to the map. They only mark it as wanted; at the start and
/// after levels one of each list is taken, the most important whose pause is over.
/// </summary>
public sealed class PopupQueue : PersistentSingleton<PopupQueue>
{
    private readonly Dictionary<string, QueuedPopup> registry = [];
    private readonly List<QueuedPopup> active = [];
    private readonly Dictionary<string, Func<bool>> due = [];
    private int levelsAttemptedInSession;

    private static PopupsSave Shown => SaveSystem.GetData<PopupsSave>();
    private static DateTime DeviceNow => App.Current.UtcNow.ToLocalTime();

    /// <summary>Reads the list of popups; from now on levels count.</summary>
    public void InitializeQueue() { }

    protected override void OnInstanceSet()
    {
        string file = App.Current.Assets.Text("settings/PopupQueue.json") ?? "[]";
        foreach (var entry in JsonConvert.DeserializeObject<QueuedPopup[]>(file)!) registry[entry.popupName] = entry;
        Listen(GameManager.OnEndGame, IncreaseLevelAttempted);
    }

    public QueuedPopup? Get(string popupName) => registry.GetValueOrDefault(popupName);

    /// <summary>A feature has something to show.</summary>
    /// <param name="isDue">Asked when its turn has come: it may have become needless.</param>
    /// <param name="priority">Another than it usually has.</param>
    public void AddToActivePopup(string popupName, Func<bool>? isDue = null, int? priority = null)
    {
        if (isDue != null) due[popupName] = isDue;
        if (Get(popupName) is not { } entry) return;
        active.RemoveAll(one => one.popupName == popupName);
        active.Add(entry with { priority = priority ?? entry.priority });
    }

    public bool IsDue(QueuedPopup entry) => due.GetValueOrDefault(entry.popupName)?.Invoke() != false;

    /// <summary>Shows it at the next moment on the map.</summary>
    /// <param name="priority">Another than it usually has.</param>
    /// <param name="line">In place of its own.</param>
    public void Show(string popupName, Func<bool> isDue, int? priority = null, QueuedPopup? line = null)
    {
        due[popupName] = isDue;
        if ((line ?? Get(popupName)) is not { } entry)
            Log.Error($"{popupName} is missing in PopupQueue.json: nobody sees it");
        else ForceAddInteraction(new InteractionQueuedPopup(entry with { priority = priority ?? entry.priority }));
    }

    /// <summary>Without waiting for its turn.</summary>
    public void ForceAddInteraction(ZimoInteraction interaction) => Game.AddMapInteraction(interaction);

    /// <summary>The player has found something to do: nothing else that was due comes on this visit.</summary>
    public void ClearQueue() => Game.ClearMapInteractions();

    /// <summary>At the start of the game: one of each list that matters then.</summary>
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
            if (active.Exists(e => e.list == list && IsItsLevel(e)))
                AddPopupToInteraction(list, PopupPlacement.Level);
    }

    private bool IsItsLevel(QueuedPopup entry) =>
        entry.levelCooldownDuration == 0 || levelsAttemptedInSession % entry.levelCooldownDuration == 0;

    private void AddPopupToInteraction(PopupList list, PopupPlacement placement)
    {
        if (active.Where(e => e.list == list && IsRested(e)).MaxBy(e => e.priority) is not { } next) return;
        ForceAddInteraction(new InteractionQueuedPopup(next) { popupPlacement = placement });
        active.Remove(next);
    }

    private static bool IsRested(QueuedPopup entry) =>
        LastShown(entry.popupName) is var last && (last == default || last > DeviceNow.AddDays(1)  // by a wrong clock
            || last + Util.ConvertToTimeSpan(entry.cooldown) < DeviceNow);

    /// <summary>The first date there is, if it was never shown.</summary>
    public static DateTime LastShown(string popupName) => Shown.LastShownPopups.GetValueOrDefault(popupName);

    public void SetCooldown(string popupName) => Remember(popupName, DeviceNow);
    public void ClearCooldown(string popupName) => Remember(popupName, default);

    private void Remember(string popupName, DateTime when)
    {
        if (!registry.ContainsKey(popupName)) return;
        Shown.LastShownPopups[popupName] = when;
        Shown.Save();
    }
}
