/*
 * Looks up each of the player's records in SaveSystem by its type, anew on every access, so that
 * callers get the record that is in place now. The other parts of the class build on these
 * properties: their setters change a record and then save it. GameManager creates the object on
 * the first use of playerInfo and keeps it, so values held in the object itself, such as
 * LastPassedLevel, last only for the run.
 */
namespace Zimoweave;

/// <summary>
/// Gives access to everything that the player owns. Always read records through this class and never keep them in a
/// field, because a download may replace them.
/// </summary>
public sealed partial class MyPlayer
{
    public MyPlayerSave Settings => SaveSystem.GetData<MyPlayerSave>();
    public LevelsSave Levels => SaveSystem.GetData<LevelsSave>();
    public CurrenciesSave Currencies => SaveSystem.GetData<CurrenciesSave>();
    public SeasonalitySave SeasonalitySave => SaveSystem.GetData<SeasonalitySave>();
    public CosmeticsSave CosmeticsSave => SaveSystem.GetData<CosmeticsSave>();
    public TutorialSave Tutorials => SaveSystem.GetData<TutorialSave>();
    public TimedLevelsSave TimedLevels => SaveSystem.GetData<TimedLevelsSave>();
    public StatsSave Stats => SaveSystem.GetData<StatsSave>();
    public DailyQuestSave DailyQuests => SaveSystem.GetData<DailyQuestSave>();
    public AchievementsSave Achievements => SaveSystem.GetData<AchievementsSave>();
    public DailyPrizeSave DailyPrize => SaveSystem.GetData<DailyPrizeSave>();
    public DailyWinStreakManager DailyWinStreak => SaveSystem.GetData<DailyWinStreakManager>();
    public AdsSave AdsSave => SaveSystem.GetData<AdsSave>();
    public PurchaseHistorySave PurchaseHistorySave => SaveSystem.GetData<PurchaseHistorySave>();
    public ChampionsLotteryPlayerData ChampionsLotteryPlayerData => SaveSystem.GetData<ChampionsLotteryPlayerData>();
    public ChampionsLotteryLeaderboardSave ChampionsLotteryLeaderboard =>
        SaveSystem.GetData<ChampionsLotteryLeaderboardSave>();
    public EventConfigData EventConfigData => SaveSystem.GetData<EventConfigData>();
    public SegmentationSave SegmentationSave => SaveSystem.GetData<SegmentationSave>();
    public ClusterSave ClustersSave => SaveSystem.GetData<ClusterSave>();
    public SegmentationMonetizationSave SegmentationMonetizationSave =>
        SaveSystem.GetData<SegmentationMonetizationSave>();
    public WelcomePackSave WelcomePackSave => SaveSystem.GetData<WelcomePackSave>();
    public DailyOfferSave DailyOfferSave => SaveSystem.GetData<DailyOfferSave>();
    public CustomUserHistorySave CustomUserHistorySave => SaveSystem.GetData<CustomUserHistorySave>();

    /// <summary>
    /// Runs before playerInfo has its value, so code called from here must not use playerInfo,
    /// which would construct a second player. If the settings have no uniqueID, this waits for
    /// pending background writes and takes the id from the vault's file. An id that is known or
    /// restored is then written to that file.
    /// </summary>
    public MyPlayer() => IdentityVault.ReconcileAndRestore(Settings);

    /// <summary>Saves all records at the end of this frame.</summary>
    public void RunFullLocalSave() => SaveSystem.SaveAll(true);
}
