using System.Security.Cryptography;
using System.Text;

namespace Zimoweave;

/// <summary>The player's identity and preferences. Every change is saved.</summary>
public sealed partial class MyPlayer
{
    /// <summary>
    /// The id of the account on the server. A copy is kept beside the save, so that it survives the loss of the save.
    /// </summary>
    public string? UniqueID
    {
        get => Settings.uniqueID;
        set
        {
            Set(ref Settings.uniqueID, value);
            IdentityVault.Mirror(value);
        }
    }

    /// <summary>
    /// Returns the beginning of an id, for the screen and the log. A whole id gives access to the account.
    /// </summary>
    public static string ShortenId(string? id) => id is { Length: > 8 } ? id[..8] + "…" : id ?? "";

    /// <summary>
    /// An id for services that only have to tell players apart. It doesn't lead to the account. Empty if there is no
    /// account yet.
    /// </summary>
    public string AnonymousID => UniqueID is { Length: > 0 } id
        ? Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes("zimoweave " + id)).AsSpan(0, 16)) : "";

    /// <summary>The id of the account or, before there is one, of the device.</summary>
    public string playerID => UniqueID is { Length: > 0 } id ? id : "AND-" + deviceID;

    public string deviceID
    {
        get
        {
            if (string.IsNullOrEmpty(Settings.deviceID)) Set(ref Settings.deviceID, Device.Instance.Id());
            return Settings.deviceID!;
        }
    }

    public string? PlatformID { get => Settings.platformID; set => Set(ref Settings.platformID, value); }
    public string? PlayerName { get => Settings.playerName; set => Set(ref Settings.playerName, value); }
    public string PlayerNameForShowing => SafePlayerName(Text.Misc("me"));
    public string SafePlayerName(string fallback) => PlayerName is { Length: > 0 } name ? name : fallback;

    /// <summary>The number of the chosen avatar.</summary>
    public int PlayerAvatar
    {
        get
        {
            if (CosmeticsSave.selectedAvatar == 0) PlayerAvatar = 1;
            return CosmeticsSave.selectedAvatar;
        }
        set
        {
            CosmeticsSave.selectedAvatar = value;
            CosmeticsSave.Save();
        }
    }

    public bool BoardTooltipsActive { get => Settings.boardTooltips; set => Set(ref Settings.boardTooltips, value); }
    public bool TileSelectionActive { get => Settings.tileSelection; set => Set(ref Settings.tileSelection, value); }
    /// <summary>True if the player has drawn a line with a held key, and needn't be shown how.</summary>
    public bool HasDrawnByKey { get => Settings.drawsByKeys; set => Set(ref Settings.drawsByKeys, value); }
    public bool DisableHelper { get => Settings.disableHelper; set => Set(ref Settings.disableHelper, value); }
    public bool DisableNotifications
    {
        get => Settings.disableNotifications;
        set => Set(ref Settings.disableNotifications, value);
    }
    public bool DisableVibrations
    {
        get => Settings.disableVibrations;
        set => Set(ref Settings.disableVibrations, value);
    }
    public string? SelectedLanguage
    {
        get => Settings.selectedLanguage;
        set => Set(ref Settings.selectedLanguage, value);
    }

    // ---- what the player agreed to, or asked for
    public bool TCAccepted => Settings.tcaccepted;

    public void AcceptTC()
    {
        // Only new players are asked to accept the terms, and these begin without saved progress.
        if (!Settings.tcaccepted) Settings.emptyLocalSaveOnGameStart = true;
        Set(ref Settings.tcaccepted, true);
    }

    public bool GoogleConsentAnswered
    {
        get => Settings.googleConsentAnswered;
        set
        {
            Set(ref Settings.googleConsentAnswered, value);
            new GoogleConsentAnsweredEvent(value).Send();
        }
    }

    /// <summary>The time, in UTC, at which the player's data will be deleted.</summary>
    public DateTime TimeUntilDeleted
    {
        get => Settings.timeUntilDeleted;
        set => Set(ref Settings.timeUntilDeleted, value);
    }
    /// <summary>1: the player has asked for their data to be deleted. 2: the data is deleted.</summary>
    public int DeleteFlag
    {
        get => Settings.deleteFlag;
        set
        {
            Set(ref Settings.deleteFlag, value);
            if (value > 0) AnalyticsGateway.Forget();
        }
    }

    // ---- what the server decides for this player
    /// <summary>1 switches off levels with several boards.</summary>
    public int MultilayeredKillSwitch
    {
        get => Settings.multilayeredKillSwitch;
        set => Set(ref Settings.multilayeredKillSwitch, value);
    }
    /// <summary>True if levels with several boards are played as single boards.</summary>
    public bool PlaysWithoutLayers => MultilayeredKillSwitch == 1;
    /// <summary>Anything but 0 means that an unfinished level can't be continued later.</summary>
    public int ContinueLevelKillSwitch
    {
        get => Settings.continueLevelKillSwitch;
        set => Set(ref Settings.continueLevelKillSwitch, value);
    }
    public Dictionary<string, int>? UserAbTestGroup
    {
        get => Settings.userAbTestGroup;
        set => Set(ref Settings.userAbTestGroup, value);
    }

    private void Set<T>(ref T setting, T value)
    {
        setting = value;
        Settings.Save();
    }
}
