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

    public MyPlayer() => IdentityVault.ReconcileAndRestore(Settings);

    /// <summary>Has every record written with this frame.</summary>
    public void RunFullLocalSave() => SaveSystem.SaveAll(true);
}
