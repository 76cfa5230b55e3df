using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The packs with which a new player is welcomed: each for some days, and when it has run out the next one that is for
/// them. When there is none, the daily offer begins.
/// </summary>
public sealed class WelcomePackSave : SaveData<WelcomePackSave>
{
    private const string Default = "welcomepack_default";

    /// <summary>The place in its list of the one that the player got last.</summary>
    public int SegmentationLevel;
    public SegmentedWelcomePack? CurrentPack;
    /// <summary>Local time.</summary>
    [JsonConverter(typeof(NotAhead), 168 + NotAhead.Month)] public DateTime ExpirationDate;
    public bool WelcomePackFinished, IsElevatedPack;
    /// <summary>It has come by itself: from now on it stays, though another list of packs may hold for new players.</summary>
    public bool IntroPopupShown;
    /// <summary>The list from which it came.</summary>
    public string? ConfigKey;
    public bool Initialized;

    private static bool IsElevated => EventsManager.UseElevatedSegmentation;
    private static Dictionary<string, List<SegmentedWelcomePack>> SegmentedOffers =>
        (IsElevated ? Player.EventConfigData.SegmentedWelcomePacksElevated
            : Player.EventConfigData.SegmentedWelcomePacks) ?? [];
    private static string CurrentConfigKey =>
        IsElevated ? ConfigVariables.WelcomePackElevatedCurrentConfig : ConfigVariables.WelcomePackCurrentConfig;
    private static List<SegmentedWelcomePack>? CurrentList => SegmentedOffers.GetValueOrDefault(CurrentConfigKey);

    public bool IsCurrentPackActive => ExpirationDate > Util.DateNow;

    /// <summary>On the first day only to those who have come some way.</summary>
    public bool ShownInUi => !WelcomePackFinished && IsCurrentPackActive && (!SessionManager.isFirstSession
        || Player.LastPassedLevel + 1 >= ConfigVariables.WelcomePackUiUnlock);

    public override void Save(bool saveOnline = true)
    {
        base.Save(false);
        var server = WebServiceController.Instance;
        if (saveOnline) server.Request(server.SavePlayerSettings("welcomePackSave"));
    }

    /// <summary>A pack that can be of these days stays.</summary>
    internal override void TakeBack(SaveData before)
    {
        bool isOfNow = !WelcomePackFinished
            && (ExpirationDate - Util.DateNow).TotalHours < (CurrentPack?.durationHours ?? 0) + 20;
        if (!isOfNow) base.TakeBack(before);
    }

    /// <summary>Keeps the pack, or finds the next one.</summary>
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
        // The catalogue begins anew with each start.
        if (CurrentPack is { } pack)
            PurchaseController.Instance.UpdateProductData(pack.name, pack.rewards, "percentage_more");
    }

    /// <summary>Who had the game before there were such packs begins in the middle, or not at all.</summary>
    private void HotfixUpdatingUsersMidJourney()
    {
        if (CurrentPack != null || Player.Settings.firstInstallTriggered) return;
        double days = Player.DaysSinceInstall;
        if (days > 7)
        {
            (CurrentPack, IsElevatedPack) = (SegmentedOffers.GetValueOrDefault(Default)?.FirstOrDefault(), IsElevated);
            Finish();
        }
        else if (days > 5) SegmentationLevel = 1;
        else if (CurrentList is [{ } first, ..] && days * 24 < first.durationHours)
            Take(first, 0, CurrentConfigKey, Player.InstallDateTime);
    }

    private void ResolveCurrentPack()
    {
        if (WelcomePackFinished || TryRestartOnConfigChange()) return;
        if (IsElevatedPack == IsElevated && IsCurrentPackActive) return;
        if (CurrentPack != null) Lapsed.Keep(this);
        if (ConfigVariables.WelcomePackSegmentationKillswitch > 0 || CurrentList is not { } list)
        {
            SetupDefaultWelcomePack();
            return;
        }
        int next = list.FindIndex(pack => pack.SegmentationConditions?.PassedConditions() == true);
        if (next < 0) Finish();
        else Take(list[next], next, CurrentConfigKey, Util.DateNow);
    }

    /// <summary>Another list holds, and the player hasn't been shown a pack yet: the days that are left stay.</summary>
    private bool TryRestartOnConfigChange()
    {
        ConfigKey ??= CurrentConfigKey;
        if (CurrentPack == null || ConfigKey == CurrentConfigKey || SegmentationLevel != 0 || IntroPopupShown
            || ConfigVariables.WelcomePackSegmentationKillswitch > 0 || CurrentList is not { } list) return false;
        int first = FirstOf(list);
        if (first < 0) return false;
        Take(list[first], first, CurrentConfigKey, Player.InstallDateTime);
        return true;
    }

    /// <summary>For whoever has had none.</summary>
    private static int FirstOf(List<SegmentedWelcomePack> list) => list.FindIndex(pack =>
        pack.SegmentationConditions is { WelcomeSegmentationLevel: null } conditions
            && conditions.PassedConditionsIgnoringFirstInstall());

    /// <summary>For testers. False: the first pack isn't meant for this player.</summary>
    public bool StartAnew()
    {
        bool isUsable = ConfigVariables.WelcomePackSegmentationKillswitch == 0 && CurrentList is { Count: > 0 };
        var list = isUsable ? CurrentList! : SegmentedOffers[Default];
        int first = FirstOf(list);
        (WelcomePackFinished, IntroPopupShown) = (false, false);
        Take(list[Math.Max(0, first)], Math.Max(0, first), isUsable ? CurrentConfigKey : Default, Util.DateNow);
        return first >= 0;
    }

    /// <summary>Without a list that can be used.</summary>
    private void SetupDefaultWelcomePack()
    {
        if (SegmentedOffers.GetValueOrDefault(Default) is [{ } first, ..])
            Take(first, 0, Default, Player.InstallDateTime);
        if (!IsCurrentPackActive) Finish();
    }

    private void Take(SegmentedWelcomePack pack, int level, string list, DateTime since)
    {
        (CurrentPack, SegmentationLevel, ConfigKey, IsElevatedPack) = (pack, level, list, IsElevated);
        ExpirationDate = since.AddHours(pack.durationHours);
        Save();
        PopupQueue.Instance.ClearCooldown("nwelcome");
    }

    private void Finish()
    {
        WelcomePackFinished = true;
        Save();
    }
}
