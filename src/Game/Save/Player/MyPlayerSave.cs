using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's identity and preferences, and what they were asked and shown.</summary>
public sealed partial class MyPlayerSave : SaveData<MyPlayerSave>
{
    // ---- identity
    /// <summary>
    /// The ids of the device, of the account on the server (uniqueID), and of the service with which the player signs
    /// in (platformID). The other two are only stored.
    /// </summary>
    public string? playerID, deviceID, uniqueID, platformID, fcmID;
    public string? playerName;
    /// <summary>The code of the player's country, such as "DE"; "none" if it isn't known.</summary>
    public string? CountryCode;

    // ---- preferences
    // Nothing sets these two. Analytics still reports disableTooltips.
    public bool disableTooltips;
    public int tileSelectionHelper;
    /// <summary>
    /// Whether a drag shows its number of cells (boardTooltips) and only marks them at first (tileSelection, see <see
    /// cref="TileSelectionHelper"/>).
    /// </summary>
    public bool boardTooltips, tileSelection;
    public bool disableNotifications, disableVibrations, drawsByKeys;
    public string? selectedLanguage;
    /// <summary>
    /// Whether the player has accepted the terms (tcaccepted), has ever paid with money (payer) and wants no hints
    /// (disableHelper).
    /// </summary>
    public bool tcaccepted, payer, disableHelper;

    // ---- consent, tests and switches
    /// <summary>The version of the last survey that the player has opened.</summary>
    public int lastSurveyCompleted;
    /// <summary>See <see cref="MyPlayer.DeleteFlag"/>.</summary>
    public int deleteFlag;
    public bool googleConsentAnswered, pushNotificationsPermissionAsked;
    /// <summary>True while the account prompt or the tutorial about avatars is due, but not shown yet.</summary>
    public bool accountPromptWaits, avatarLessonWaits;
    /// <summary>The player's group in each A/B test that they have ever joined.</summary>
    public Dictionary<string, int>? userAbTestGroup;
    public List<ABTestData> activeABTestDatas = [];
    public RemoteConfigData? currentRemoteConfig;
    public DateTime timeUntilDeleted;
    public int multilayeredKillSwitch, continueLevelKillSwitch;

    // ---- installation and version
    /// <summary>The time of the installation, in ticks of local time.</summary>
    public long installTimestamp = Util.DateNow.Ticks;
    /// <summary>When the account was created, in ticks of UTC. 0 if the server hasn't told.</summary>
    public long createdAtUtc;
    public string? lastPlayedAppVersion;
    /// <summary>True until the server is told about a new version of the app.</summary>
    public bool newAppVersionInstalled;
    /// <summary>
    /// True during the first start after the installation, unless the server already knows the player.
    /// </summary>
    public bool firstInstallTriggered = true;
    /// <summary>True if this run began without a local save.</summary>
    public bool emptyLocalSaveOnGameStart;
    /// <summary>The version of the app that last sent all settings to the server.</summary>
    public string? settingsSyncedVersion;

    // ---- ratings, advertisements, social pages
    public bool hasRated;
    /// <summary>When the player was last asked for a rating, or three days later if they declined.</summary>
    [JsonConverter(typeof(PastTimeConverter), 72.0)] public DateTime lastTimeRateUsShown;
    // These four only keep their places in the save file: AdsSave counts the adverts.
    public int liftimeAdsWatched, dailyAdsWatched;
    public DateTime dailyAdsWatchedDate, lastDatePlayed;
    /// <summary>What the first and the last rewarded advert that was loaded would earn.</summary>
    public ECPMRecord? firstRewardedEcpm, lastRewardedEcpm;
    public bool firstRewardedEcpmSynced;
    public bool claimedFacebookLikeReward, likePagePopupShown, claimedInstagramFollowReward, followProfilePopupShown;
    /// <summary>How much the player spends, as a level from 0 upward.</summary>
    public int segmentationLevel;
    public NewUserCohortPlayerData NewUserCohortPlayerData = new();

    // ---- gifts, and what was explained
    public List<string>? collectedDeepLinks;
    public List<Reward>? pendingDeepLinkRewards;
    /// <summary>What links have given on <see cref="deepLinkDay"/>, the last day on which one gave something.</summary>
    public Dictionary<Consumable, int> deepLinkGifts = [];
    public DateTime deepLinkDay;
    public bool onboardingCompleted, seenTimeLimitedBoosterInfo;
    public InfoPopupsData InfoPopupsData = new();
    public List<MessageData>? CurrentMessages;

    private static WebServiceController Server => WebServiceController.Instance;

    public void SetAsPayer()
    {
        if (payer) return;
        payer = true;
        Save();
    }

    /// <summary>
    /// Called at the start. Tells the server of a new version or installation, and sends all settings once for each
    /// version.
    /// </summary>
    public void CheckUpdateVersion()
    {
        if (newAppVersionInstalled || firstInstallTriggered)
        {
            if (newAppVersionInstalled) Server.Request(Server.SavePlayerSettings(nameof(lastPlayedAppVersion)));
            if (firstInstallTriggered) Server.Request(Server.SavePlayerSettings(nameof(installTimestamp)));
            newAppVersionInstalled = false;
            Save();
        }
        if (settingsSyncedVersion != Util.GetAppVersion) Server.Request(Server.SyncAllPlayerSettings());
    }

    /// <summary>Called at the end of the start-up.</summary>
    public void ClearFlags()
    {
        emptyLocalSaveOnGameStart = false;
        Save();
    }

    public bool HasPendingDeepLinkRewards => pendingDeepLinkRewards is { Count: > 0 };

    /// <summary>Notes that the reward of a link was given, because each link gives it only once.</summary>
    public void CollectDeepLinkReward(string path)
    {
        (collectedDeepLinks ??= []).Add(path);
        Server.Request(Server.SavePlayerSettings(nameof(collectedDeepLinks)));
        Save();
    }

    public void AddPendingDeepLinkReward(List<Reward> rewards)
    {
        (pendingDeepLinkRewards ??= []).AddRange(rewards);
        Save();
    }

    /// <summary>Returns the rewards from links that wait to be shown, and removes them here.</summary>
    public List<Reward> ConsumePendingDeepLinkRewards()
    {
        var rewards = pendingDeepLinkRewards ?? [];
        pendingDeepLinkRewards = null;
        Save();
        return rewards;
    }
}
