namespace Zimoweave;

/// <summary>Stores the choices of testers for the next start.</summary>
public sealed class DebugSave : SaveData<DebugSave>
{
    /// <summary>
    /// LoadingBlocked is for <see cref="InteractionShowDebugOptions"/>, which is not in use. Only the debug menu reads
    /// ConsentEnabled.
    /// </summary>
    public bool LoadingBlocked, ConsentEnabled;
    /// <summary>True if FirstRewardedEcpmOverride replaces the player's own record, even if it is null.</summary>
    public bool FirstRewardedEcpmOverridden;
    /// <summary>
    /// The season that was chosen last in the debug menu; null for the server's season. It doesn't apply after a
    /// restart.
    /// </summary>
    public ActiveSeasonality? SeasonOverride;
    /// <summary>True or false replaces the server's answer; null keeps it.</summary>
    public bool? NewUserCohortOverride;
    public ECPMRecord? FirstRewardedEcpmOverride;

    /// <summary>The stored choices. Null if debugging is off, so that they never affect players.</summary>
    public static DebugSave? Current => DebugLogger.IsDebugActive ? SaveSystem.GetData<DebugSave>() : null;

    public void SetConsentEnabled(bool isOn) => Set(() => ConsentEnabled = isOn);
    public void SetSeasonOverride(ActiveSeasonality? season) => Set(() => SeasonOverride = season);
    public void SetNewUserCohortOverride(bool? isNew) => Set(() => NewUserCohortOverride = isNew);
    public void SetFirstRewardedEcpmOverride(ECPMRecord? record) =>
        OverrideFirstRewardedEcpm(true, record);
    public void ClearFirstRewardedEcpmOverride() => OverrideFirstRewardedEcpm(false, null);

    private void OverrideFirstRewardedEcpm(bool isOverridden, ECPMRecord? record)
    {
        FirstRewardedEcpmOverridden = isOverridden;
        FirstRewardedEcpmOverride = record;
        Save();
    }

    private void Set(Action change)
    {
        change();
        Save();
    }
}
