using System.Security.Cryptography;
using System.Text;

namespace Zimoweave;

/// <summary>Who the player is, and how they like the game. What is set is saved.</summary>
public sealed partial class MyPlayer
{
    /// <summary>The account on the server. It is also kept beside the store, so that no lost save loses it.</summary>
    public string? UniqueID
    {
        get => Settings.uniqueID;
        set
        {
            Set(ref Settings.uniqueID, value);
            IdentityVault.Mirror(value);
        }
    }

    /// <summary>Whoever knows a whole id has the account: it is shown and logged like this.</summary>
    public static string Shortened(string? id) => id is { Length: > 8 } ? id[..8] + "…" : id ?? "";

    /// <summary>
    /// For services that only have to tell players apart: nobody finds the account with it. Empty before there is one.
    /// </summary>
    public string AnonymousID => UniqueID is { Length: > 0 } id
        ? Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes("zimoweave " + id)).AsSpan(0, 16)) : "";

    /// <summary>The account; before there is one, the device.</summary>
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
    /// <summary>They have drawn a line with a held key: nobody has to show them how.</summary>
    public bool DrawsByKeys { get => Settings.drawsByKeys; set => Set(ref Settings.drawsByKeys, value); }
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

    public DateTime TimeUntilDeleted
    {
        get => Settings.timeUntilDeleted;
        set => Set(ref Settings.timeUntilDeleted, value);
    }
    /// <summary>1: the player has asked for their data to be deleted. 2: that is done.</summary>
    public int DeleteFlag
    {
        get => Settings.deleteFlag;
        set
        {
            Set(ref Settings.deleteFlag, value);
            if (value > 0) AnalyticsRoad.Forget();
        }
    }

    // ---- what the server decides for them
    /// <summary>Not 0 switches the feature off.</summary>
    public int MultilayeredKillSwitch
    {
        get => Settings.multilayeredKillSwitch;
        set => Set(ref Settings.multilayeredKillSwitch, value);
    }
    /// <summary>Levels of several boards are played as single ones.</summary>
    public bool PlaysWithoutLayers => MultilayeredKillSwitch == 1;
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
