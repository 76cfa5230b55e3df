namespace Zimoweave;

/// <summary>
/// The player: the door to everything they own. Records are always read through it, since a download may put a new
/// one in the place of the old.
/// </summary>
public sealed partial class MyPlayer
{
    public MyPlayerSave Settings => SaveSystem.GetData<MyPlayerSave>();
    public LevelsSave Levels => SaveSystem.GetData<LevelsSave>();
    public CurrenciesSave Currencies => SaveSystem.GetData<CurrenciesSave>();
    public CosmeticsSave CosmeticsSave => SaveSystem.GetData<CosmeticsSave>();

    public int GetCurrentLevel() => Levels.currentLevel;
    public int lastLevelPassed => Levels.currentLevel;
    public int CurrentLevelTries { get => Levels.currentLevelTries; set { Levels.currentLevelTries = value; Levels.Save(); } }
    public bool IsLevelPlayed(int level) => Levels.isLevelPlayed(level);

    /// <summary>Is this booster within the player's reach at their next level?</summary>
    public bool IsBoosterUnlocked(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => Levels.currentLevel + 1 >= ConfigVariables.OnboardingShovelUnlock,
        Consumable.BoosterRocket => Levels.currentLevel + 1 >= ConfigVariables.OnboardingRocketUnlock,
        Consumable.BoosterPaint => Levels.currentLevel + 1 >= ConfigVariables.OnboardingRollerUnlock,
        _ => false,
    };

    public bool IsTurboChargerUnlocked => Levels.currentLevel + 1 >= ConfigVariables.ChargerBarUnlockLevel;

    /// <summary>Does the player play the new set of first levels?</summary>
    public bool OnboardingNewLevels => !ConfigVariables.ForceOriginalOnboardingLevels && (ConfigVariables.OnboardingNewLevels
        || ConfigVariables.OnboardingNewLevelsPersistent && Levels.onboardingNewLevels);

    // ---- how the player likes the board
    public bool BoardTooltipsActive { get => Settings.boardTooltips; set { Settings.boardTooltips = value; Settings.Save(); } }
    public bool TileSelectionActive { get => Settings.tileSelection; set { Settings.tileSelection = value; Settings.Save(); } }
    public bool DisableHelper { get => Settings.disableHelper; set { Settings.disableHelper = value; Settings.Save(); } }

    // ---- what the server can switch off
    public int MultilayeredKillSwitch { get => Settings.multilayeredKillSwitch; set { Settings.multilayeredKillSwitch = value; Settings.Save(); } }
    public int ContinueLevelKillSwitch { get => Settings.continueLevelKillSwitch; set { Settings.continueLevelKillSwitch = value; Settings.Save(); } }

    /// <summary>The player began chapter 1 when it still had its old missions, and keeps them.</summary>
    public bool UsesLegacyChapter1 { get; set; }
}
