using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Who the player is, how they like to play, and what they have been asked and shown.</summary>
public sealed partial class MyPlayerSave : SaveData<MyPlayerSave>
{
    // ---- who
    public string? playerID, deviceID, uniqueID, platformID, fcmID, playerName, CountryCode;

    // ---- how they like to play
    public bool disableTooltips;
    public int tileSelectionHelper;
    public bool boardTooltips, tileSelection, disableNotifications, disableVibrations, drawsByKeys;
    public string? selectedLanguage;
    public bool tcaccepted, payer, disableHelper;

    // ---- what they were asked
    public int lastSurveyCompleted, deleteFlag;
    public bool googleConsentAnswered, pushNotificationsPermissionAsked;
    /// <summary>Due, and not yet seen.</summary>
    public bool accountPromptWaits, avatarLessonWaits;
    /// <summary>The group in each test that the player has ever joined.</summary>
    public Dictionary<string, int>? userAbTestGroup;
    public List<ABTestData> activeABTestDatas = [];
    public RemoteConfigData? currentRemoteConfig;
    public DateTime timeUntilDeleted;
    public int multilayeredKillSwitch, continueLevelKillSwitch;

    // ---- since when, and with which version
    public long installTimestamp = Util.DateNow.Ticks;
    public long createdAtUtc;
    public string? lastPlayedAppVersion;
    public bool newAppVersionInstalled;
    public bool firstInstallTriggered = true;
    /// <summary>This run began without a local save.</summary>
    public bool emptyLocalSaveOnGameStart;
    public string? settingsSyncedVersion;

    // ---- ratings, advertisements, social pages
    public bool hasRated;
    /// <summary>Three days later, if the player didn't want to.</summary>
    [JsonConverter(typeof(NotAhead), 72.0)] public DateTime lastTimeRateUsShown;
    public int liftimeAdsWatched, dailyAdsWatched;
    public DateTime dailyAdsWatchedDate, lastDatePlayed;
    public ECPMRecord? firstRewardedEcpm, lastRewardedEcpm;
    public bool firstRewardedEcpmSynced;
    public bool claimedFacebookLikeReward, likePagePopupShown, claimedInstagramFollowReward, followProfilePopupShown;
    /// <summary>How much the player spends, in steps.</summary>
    public int segmentationLevel;
    public NewUserCohortPlayerData NewUserCohortPlayerData = new();

    // ---- what they were given and shown
    public List<string>? collectedDeepLinks;
    public List<Reward>? pendingDeepLinkRewards;
    /// <summary>What links gave on the last day on which one did.</summary>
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

    /// <summary>At the start: tells the server of a new version, and once for each version everything.</summary>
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

    /// <summary>The start is over.</summary>
    public void ClearFlags()
    {
        emptyLocalSaveOnGameStart = false;
        Save();
    }

    public bool HasPendingDeepLinkRewards => pendingDeepLinkRewards is { Count: > 0 };

    /// <summary>The reward of this link was given: once is enough.</summary>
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

    /// <summary>They are shown now, and not again.</summary>
    public List<Reward> ConsumePendingDeepLinkRewards()
    {
        var rewards = pendingDeepLinkRewards ?? [];
        pendingDeepLinkRewards = null;
        Save();
        return rewards;
    }
}
