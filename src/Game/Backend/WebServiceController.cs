namespace Zimoweave;

/// <summary>
/// Talks to the game's server. A request ends whether it succeeded or not: nobody waits for a network.
/// </summary>
public sealed partial class WebServiceController : PersistentSingleton<WebServiceController>
{
    /// <summary>Is there a server that keeps a copy of what the player owns?</summary>
    [NotBuiltYet("the connection to the game server")] public static bool HasServer => false;

    /// <summary>Runs a request, and calls back when it has ended.</summary>
    public void Request(Steps request, Action? callback = null)
    {
        Start(Run());
        Steps Run()
        {
            yield return Start(request);
            callback?.Invoke();
        }
    }

    // ---- asked at the start of the game
    [NotBuiltYet("the connection to the game server")] public Steps CheckDataDeletion() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps SyncFullPlayer() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps GetInGameMessages() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps UpdateCompetitiveData() { yield break; }

    // ---- told after levels
    [NotBuiltYet("the connection to the game server")]
    public Steps SavePlayerProgress(bool levels, bool chapters = false, bool tutorials = false) { yield break; }
    [NotBuiltYet("the connection to the game server")]
    public Steps SavePlayerStats(bool quests, bool achievements, bool leaderboards, bool dailyWinStreak = false,
        bool dailyPrize = false)
    {
        yield break;
    }

    // ---- told when the player's things change
    /// <summary>Sends the settings that are named.</summary>
    [NotBuiltYet("the connection to the game server")]
    public Steps SavePlayerSettings(
        bool settingsPopup = false, bool lastPlayedAppVersion = false, bool installTimestamp = false,
        bool hasRated = false, bool fcmID = false, bool survey = false, bool userAbTestGroup = false,
        bool claimedLikeReward = false, bool claimedFollowReward = false, bool segmentationLevel = false,
        bool infoPopupsData = false, bool purchaseHistory = false, bool tileSelection = false,
        bool boardTooltips = false, bool deepLinks = false, bool onboardingCompleted = false,
        bool seenTimeLimitedBoosterInfo = false, bool firstRewardedEcpm = false) { yield break; }

    [NotBuiltYet("the connection to the game server")] public Steps SyncAllPlayerSettings() { yield break; }

    // ---- asked whenever the player comes back
    /// <summary>Answers through GameManager.SetSupportToolChanges.</summary>
    [NotBuiltYet("the connection to the game server")] public Steps GetSupportToolChanges() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps SupportToolChangeDone(string key) { yield break; }
}
