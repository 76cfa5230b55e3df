namespace Zimoweave;

/// <summary>Who the player is, and how they like to play.</summary>
public sealed class MyPlayerSave : SaveData<MyPlayerSave>
{
    public string? deviceID, uniqueID, platformID, fcmID, playerName, CountryCode;
    public bool boardTooltips, tileSelection, disableNotifications, disableVibrations, disableHelper;
    /// <summary>Set by the server: not 0 switches the feature off.</summary>
    public int multilayeredKillSwitch, continueLevelKillSwitch;
    public string? selectedLanguage;
    public bool tcaccepted;
}
