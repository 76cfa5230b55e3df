namespace Zimoweave;

/// <summary>Stores the choices of testers for the next start.</summary>
public sealed class DebugSave : SaveData<DebugSave>
{
    public bool LoadingBlocked, ConsentEnabled;
    /// <summary>True if FirstRewardedEcpmOverride replaces the player's own record, even if it is null.</summary>
    public bool FirstRewardedEcpmOverridden;
    public ActiveSeasonality? SeasonOverride;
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
