using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The packs that welcome a new player. Each lasts some days, and is followed by the next one that fits the player.
/// When none is left, the daily offer begins.
/// </summary>
public sealed class WelcomePackSave : SaveData<WelcomePackSave>
{
    private const string DefaultList = "welcomepack_default";

    /// <summary>The index of the player's last pack in its list.</summary>
    public int SegmentationLevel;
    public SegmentedWelcomePack? CurrentPack;
    /// <summary>In local time.</summary>
    [JsonConverter(typeof(PastTimeConverter), 168 + PastTimeConverter.Month)] public DateTime ExpirationDate;
    /// <summary>
    /// Whether the last pack has ended, and whether the current one comes from the "elevated" lists for new players.
    /// </summary>
    public bool WelcomePackFinished, IsElevatedPack;
    /// <summary>
    /// True if the popup has opened by itself. From then on the pack stays, even if new players get packs of another
    /// list.
    /// </summary>
    public bool IntroPopupShown;
    /// <summary>The name of the list that the pack comes from.</summary>
    public string? ConfigKey;
    /// <summary>True since the game has first looked for a pack. Only stored, for those who read the record.</summary>
    public bool Initialized;

    private static bool IsElevated => EventsManager.UseElevatedSegmentation;
    private static Dictionary<string, List<SegmentedWelcomePack>> SegmentedOffers =>
        (IsElevated ? Player.EventConfigData.SegmentedWelcomePacksElevated
            : Player.EventConfigData.SegmentedWelcomePacks) ?? [];
    private static string CurrentConfigKey =>
        IsElevated ? ConfigVariables.WelcomePackElevatedCurrentConfig : ConfigVariables.WelcomePackCurrentConfig;
    private static List<SegmentedWelcomePack>? CurrentList => SegmentedOffers.GetValueOrDefault(CurrentConfigKey);

    public bool IsCurrentPackActive => ExpirationDate > Util.DateNow;

    /// <summary>
    /// True if the game shows the pack. On the first day, the player has to reach a certain level first.
    /// </summary>
    public bool ShownInUi => !WelcomePackFinished && IsCurrentPackActive && (!SessionManager.isFirstSession
        || Player.LastPassedLevel + 1 >= ConfigVariables.WelcomePackUiUnlock);

    public override void Save(bool saveOnline = true)
    {
        base.Save(false);
        var server = WebServiceController.Instance;
        if (saveOnline) server.Request(server.SavePlayerSettings("welcomePackSave"));
    }

    /// <summary>
    /// Restores the record from before a wrong clock had changed it, unless the current pack can have begun in the last
    /// days.
    /// </summary>
    internal override void UndoClockError(SaveData before)
    {
        const int tolerance = 20;  // in hours; SteadyClock does not correct smaller changes of the clock
        double maxHoursLeft = (CurrentPack?.durationHours ?? 0) + tolerance;
        bool isCurrent = !WelcomePackFinished && (ExpirationDate - Util.DateNow).TotalHours < maxHoursLeft;
        if (!isCurrent) base.UndoClockError(before);
    }

    /// <summary>Keeps the current pack if it is still running; otherwise starts the next one.</summary>
    public void Refresh()
    {
        if (WelcomePackFinished) return;
        Initialized = true;
        try
        {
            HotfixUpdatingUsersMidJourney();
            ResolveCurrentPack();
        }
        catch (Exception e)
        {
            Log.Error(e, CurrentConfigKey);
            SetupDefaultWelcomePack();
        }
        // The catalogue is empty after each start of the game, so the pack has to be registered again.
        if (CurrentPack is { } pack)
            PurchaseController.Instance.UpdateProductData(pack.name, pack.rewards, "percentage_more");
    }

    /// <summary>
    /// Handles players who already had the game before there were welcome packs. Depending on how long they have had
    /// it, they get the first pack for the rest of its time, a later one, or none.
    /// </summary>
    private void HotfixUpdatingUsersMidJourney()
    {
        if (CurrentPack != null || Player.Settings.firstInstallTriggered) return;
        double days = Player.DaysSinceInstall;
        if (days > 7)
        {
            CurrentPack = SegmentedOffers.GetValueOrDefault(DefaultList)?.FirstOrDefault();
            IsElevatedPack = IsElevated;
            Finish();
        }
        else if (days > 5) SegmentationLevel = 1;
        else if (CurrentList is [{ } first, ..] && days * 24 < first.durationHours)
            SetPack(first, 0, CurrentConfigKey, Player.InstallDateTime);
    }

    private void ResolveCurrentPack()
    {
        if (WelcomePackFinished || TryRestartOnConfigChange()) return;
        if (IsElevatedPack == IsElevated && IsCurrentPackActive) return;
        if (CurrentPack != null) Lapsed.KeepCopy(this);
        if (ConfigVariables.WelcomePackSegmentationKillswitch > 0 || CurrentList is not { } list)
        {
            SetupDefaultWelcomePack();
            return;
        }
        int next = list.FindIndex(pack => pack.SegmentationConditions?.PassedConditions() == true);
        if (next < 0) Finish();
        else SetPack(list[next], next, CurrentConfigKey, Util.DateNow);
    }

    /// <summary>
    /// Switches to another list if it has become the current one and the player hasn't seen a pack yet. The days that
    /// have passed still count.
    /// </summary>
    private bool TryRestartOnConfigChange()
    {
        ConfigKey ??= CurrentConfigKey;
        bool hasConfigChanged = CurrentPack != null && ConfigKey != CurrentConfigKey;
        bool isFirstPackUnseen = SegmentationLevel == 0 && !IntroPopupShown;
        if (!hasConfigChanged || !isFirstPackUnseen) return false;
        if (ConfigVariables.WelcomePackSegmentationKillswitch > 0 || CurrentList is not { } list) return false;
        int firstIndex = FindFirstPack(list);
        if (firstIndex < 0) return false;
        SetPack(list[firstIndex], firstIndex, CurrentConfigKey, Player.InstallDateTime);
        return true;
    }

    /// <summary>Returns the index of the first pack for players who haven't had one; -1 if none fits.</summary>
    private static int FindFirstPack(List<SegmentedWelcomePack> list) => list.FindIndex(pack =>
        pack.SegmentationConditions is { WelcomeSegmentationLevel: null } conditions
            && conditions.PassedConditionsIgnoringFirstInstall());

    /// <summary>Restarts the packs for testers. Returns false if no first pack is meant for this player.</summary>
    public bool RestartPacks()
    {
        bool isUsable = ConfigVariables.WelcomePackSegmentationKillswitch == 0 && CurrentList is { Count: > 0 };
        var list = isUsable ? CurrentList! : SegmentedOffers[DefaultList];
        int firstIndex = FindFirstPack(list);
        WelcomePackFinished = false;
        IntroPopupShown = false;
        int index = Math.Max(0, firstIndex);
        SetPack(list[index], index, isUsable ? CurrentConfigKey : DefaultList, Util.DateNow);
        return firstIndex >= 0;
    }

    /// <summary>Uses the default pack, because no other list can be used.</summary>
    private void SetupDefaultWelcomePack()
    {
        if (SegmentedOffers.GetValueOrDefault(DefaultList) is [{ } first, ..])
            SetPack(first, 0, DefaultList, Player.InstallDateTime);
        if (!IsCurrentPackActive) Finish();
    }

    private void SetPack(SegmentedWelcomePack pack, int index, string listName, DateTime start)
    {
        CurrentPack = pack;
        SegmentationLevel = index;
        ConfigKey = listName;
        IsElevatedPack = IsElevated;
        ExpirationDate = start.AddHours(pack.durationHours);
        Save();
        PopupQueue.Instance.ClearCooldown("nwelcome");
    }

    private void Finish()
    {
        WelcomePackFinished = true;
        Save();
    }
}
