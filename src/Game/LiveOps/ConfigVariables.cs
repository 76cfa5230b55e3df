/*
 * Gives the game typed access to its tuning values. A getter or setter passes its own property
 * name, filled in by the compiler, to Get or Set, which use it as the key in the run's store of
 * values. The first read converts the entry of that name in the settings file and caches it; an
 * assignment replaces the cached value, so later reads no longer reach the file. At the start,
 * RemoteConfigController writes the stored server configuration through these setters and then
 * raises Applied, so code that reads earlier can still see the file's value.
 */
namespace Zimoweave;

/// <summary>
/// The numbers, prices, unlock levels and switches that the game is tuned with. Their values, and what each is for,
/// stand in assets/settings/ConfigVariables.json; a constant belongs to the levels or the rules and never changes.
/// </summary>
public static partial class ConfigVariables
{
    // Energy
    public static int EnergyPerPeriod { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Without an entry in limits, an assigned number is held between 0 and int.MaxValue: −5 is
    /// stored as 0, and 12 stays 12. The non-generic Set does this, because C# prefers it to
    /// Set&lt;T&gt; for an int argument. Changing a property's type to float or a list therefore
    /// drops the clamping without a compile error.
    /// </summary>
    public static int EnergyCostFull { get => Get<int>(); set => Set(value); }
    public static int EnergyCostReduced { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// limits allows 1 to 100,000 here. If the server sends null, TunableValue.Parse turns it into
    /// 0, and the setter then raises that to 1.
    /// </summary>
    public static int EnergyAdReduceDuration { get => Get<int>(); set => Set(value); }
    public static int EnergyReduceUnlock { get => Get<int>(); set => Set(value); }
    public static int EnergyReduceBonusOnInstall { get => Get<int>(); set => Set(value); }
    public static int EnergyCostPerLevel { get => Get<int>(); set => Set(value); }
    public static int EnergyCostPerHardLevel { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The range 1 to 100,000 is applied on assignment only. Values.Get caches a number from the
    /// file directly, without consulting limits, so the number in the file has to lie in the range
    /// by itself.
    /// </summary>
    public static int MaximumEnergy { get => Get<int>(); set => Set(value); }
    public static int EnergyABTestGroup { get => Get<int>(); set => Set(value); }

    // Analytics milestones
    public static int[] MilestoneAnalyticsLevels => Get<int[]>();

    // Booster packs for coins
    public static int CoinPriceBoosterShovel { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The server's text must be a whole number: "5" and " 5 " are read, while "5.0", "1,000" or a
    /// number beyond the int range makes int.Parse throw. The guard around each variable logs this,
    /// the value in force stays, and the remaining variables are still applied.
    /// </summary>
    public static int AmountBoosterShovelsCoins { get => Get<int>(); set => Set(value); }
    public static int CoinPriceBoosterRocket { get => Get<int>(); set => Set(value); }
    public static int AmountBoosterRocketsCoins { get => Get<int>(); set => Set(value); }
    public static int CoinPriceBoosterPaint { get => Get<int>(); set => Set(value); }
    public static int AmountBoosterPaintCoins { get => Get<int>(); set => Set(value); }

    // Lives, rewinds and coin prices
    public static int DefaultLives { get => Get<int>(); set => Set(value); }
    public static int AddRewindsSecondsOnTimeLoss { get => Get<int>(); set => Set(value); }
    public static int AddRewindSecondsOnLivesLoss { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// A constant is not a property, so TunableValue.GetProperties does not list it, and
    /// SetVariable throws if the server names it; that is logged and the next name follows. To make
    /// such a price tunable, turn it into a property and also add its key to the settings file, or
    /// a read before any assignment throws KeyNotFoundException.
    /// </summary>
    public const int CoinPriceExtraLife = 800;
    public const int CoinPriceExtraLifeTimedLevel = 300;
    public static int FirstRewindPrice { get => Get<int>(); set => Set(value); }
    public static int CoinPriceExtraBee { get => Get<int>(); set => Set(value); }
    public const int CoinPriceIncrementExtraLives = 300;
    public const int CoinPriceIncrementExtraLivesTimedLevel = 100;
    public static int CoinPriceFullEnergyRefill { get => Get<int>(); set => Set(value); }
    public static int PriceForBooster { get => Get<int>(); set => Set(value); }
    public static int PriceForEnergy { get => Get<int>(); set => Set(value); }

    // Level rewards
    public static int CoinsGainedPerSlimeSolved { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Assigned values are capped at 1000, as for slimes, worms, bees and saved lives, so 1500
    /// becomes 1000. CoinsGainedPerLevel and BonusCoinsPerRowOrColumn have no such cap, only the
    /// lower bound of 0.
    /// </summary>
    public static int CoinsGainedPerShellSolved { get => Get<int>(); set => Set(value); }
    public static int CoinsGainedPerWormSolved { get => Get<int>(); set => Set(value); }
    public static int CoinsGainedPerBeeSaved { get => Get<int>(); set => Set(value); }
    public static int ChargerBarUnlockLevel { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The getter hands out the cached list itself, so adding to the result or sorting it changes
    /// what later readers get. The server cannot replace this list by name, because SetVariable
    /// passes over types other than int and bool without an error.
    /// </summary>
    public static List<int> ChargerCoinRewards { get => Get<List<int>>(); set => Set(value); }
    public static int BonusCoinsPerRowOrColumn { get => Get<int>(); set => Set(value); }
    public static int CoinsGainedPerLevel { get => Get<int>(); set => Set(value); }
    public static int CoinsGainedPerLifeSaved { get => Get<int>(); set => Set(value); }
    public static int FreeExtraLivesAtStart { get => Get<int>(); set => Set(value); }
    public static int FreeRewindFirstLevels { get => Get<int>(); set => Set(value); }

    // Champions lottery
    public static List<RankRewards> ChampionsLotteryPrizes { get => Get<List<RankRewards>>(); set => Set(value); }

    // Contextual booster and rewind offers
    public static bool IsContextualBoosterOfferEnabled { get => Get<bool>(); set => Set(value); }
    public static int DaysUntilContextualRewindOffer { get => Get<int>(); set => Set(value); }
    public static bool IsContextualRewindOfferEnabled { get => Get<bool>(); set => Set(value); }
    public static int ContextualOfferShovelCoinPrice { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRocketCoinPrice { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRollerCoinPrice { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Names from the server are matched exactly, including upper and lower case. One that fits
    /// neither a property nor a constant gives SetVariable a null property, and it does nothing, so
    /// a misspelt name leaves no trace in the log.
    /// </summary>
    public static int ContextualOfferShovelAmountOnFirstSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRocketAmountOnFirstSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRollerAmountOnFirstSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferCoinAmountOnFirstSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferShovelAmountOnSecondSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRocketAmountOnSecondSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferRollerAmountOnSecondSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferCoinAmountOnSecondSegmentPurchase { get => Get<int>(); set => Set(value); }
    public static int ContextualOfferCoinAmountOnSecondSegmentPurchaseElevated { get => Get<int>(); set => Set(value); }

    // Rewarded ads
    public static int AdFreeEnergyCooldown { get => Get<int>(); set => Set(value); }
    public static int AdFreeEnergyAmount { get => Get<int>(); set => Set(value); }
    public static int AdForCoinAmount { get => Get<int>(); set => Set(value); }
    public static int AdFreeLifeCooldown { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Null from the server means false, not "keep the file's value". To leave the file's value in
    /// force, the server has to omit the name altogether.
    /// </summary>
    public static bool AdFreeLifePerSession { get => Get<bool>(); set => Set(value); }
    public static int AdSwitchLotteryLevel { get => Get<int>(); set => Set(value); }
    public static bool AdFreeTimePerSession { get => Get<bool>(); set => Set(value); }
    public static int AdFreeTimeCooldown { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// A float goes through Set&lt;T&gt;, which stores it as given, negative numbers included.
    /// TunableValue.Parse could read it, but SetVariable lets only int and bool through, so the
    /// server cannot change it by name.
    /// </summary>
    public static float RemoveAdsEcpmUnder { get => Get<float>(); set => Set(value); }
    /// <summary>
    /// Callers must expect null. A JSON null under this key is a token, not a missing entry, so
    /// Values.Get caches null instead of throwing, and later reads find that null through
    /// TryGetValue. Deleting the key from the file is different: the first read then throws
    /// KeyNotFoundException.
    /// </summary>
    public static List<RemoveAdsOffer>? RemoveAdsOffersUnder { get => Get<List<RemoveAdsOffer>?>(); set => Set(value); }
    public static float RemoveAdsEcpmOver { get => Get<float>(); set => Set(value); }
    public static List<RemoveAdsOffer>? RemoveAdsOffersOver { get => Get<List<RemoveAdsOffer>?>(); set => Set(value); }
    public static int RewindAdExistsChance { get => Get<int>(); set => Set(value); }
    public static int AdMultiplierDuration { get => Get<int>(); set => Set(value); }
    public static int AdMultiplierDailyMaxLimit { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Assigned values end up between 1 and 100: 0 becomes 1, and 250 becomes 100.
    /// </summary>
    public static int AdMultiplierValue { get => Get<int>(); set => Set(value); }
    public static int AdMultiplierKillSwitch { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The pair is stored whole through Set&lt;T&gt;, so neither limits nor the lower bound of 0
    /// touches its two numbers.
    /// </summary>
    public static Vector2Int AcceptableOfflineDaysRange { get => Get<Vector2Int>(); set => Set(value); }
    public static int MinimumStreakToActivateAd { get => Get<int>(); set => Set(value); }
    public static bool GeoAdPlacementGroupOneTestActive { get => Get<bool>(); set => Set(value); }
    public static bool GeoAdPlacementGroupTwoTestActive { get => Get<bool>(); set => Set(value); }

    // Weekly leaderboard
    public static List<RankRewards> WeeklyLeaderboardRewards { get => Get<List<RankRewards>>(); set => Set(value); }
    /// <summary>
    /// Assigned values run from 2 to LeaderboardBase.PlayerLimit. The entry in limits uses nameof
    /// and so follows a rename in the code, but the key in the settings file and the name the
    /// server sends are plain text and must be changed along with it.
    /// </summary>
    public static int WeeklyLeaderboardPlayers { get => Get<int>(); set => Set(value); }
    public static int WeeklyLeaderboardStreakBaseScore { get => Get<int>(); set => Set(value); }
    public static int WeeklyLeaderboardUnlockLevelDefault { get => Get<int>(); set => Set(value); }
    public static int WeeklyLeaderboardUnlockLevelNewLevels { get => Get<int>(); set => Set(value); }
    public static int HackerThreshold { get => Get<int>(); set => Set(value); }

    // Versions and kill switches
    public static int minimumVersion { get => Get<int>(); set => Set(value); }
    public static int forceUpdate { get => Get<int>(); set => Set(value); }
    public static int LotteryKillswitch { get => Get<int>(); set => Set(value); }

    // Timed levels and offline leaderboards
    public static int TimedLevelUnlock { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The spelling of this name, as it stands, is the key in the file and for the server, so
    /// changing it here alone breaks the lookup.
    /// </summary>
    public static int TimedLevelTreshold { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// This switch is a bool, while LotteryKillswitch is an int. The server has to send "true" or
    /// "false" here and a number there; "1" makes bool.Parse throw, and the value in force stays.
    /// </summary>
    public static bool TimedLevelKillswitch { get => Get<bool>(); set => Set(value); }
    public static bool LeaderboardEventsAvailableOffline { get => Get<bool>(); set => Set(value); }

    // Offers and shop
    public static int ChainOfferVariant { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The order of the packs matters: SetupVariables picks the one at the player's
    /// SegmentationLevel and passes its name and rewards to PurchaseController. With three packs,
    /// levels 0 to 2 find one, while level 3 finds none and leaves the product data alone. That
    /// step stands beside the assignment, not in this setter, so assigning the list elsewhere does
    /// not update the product.
    /// </summary>
    public static List<OfferItem> WelcomePackSegments { get => Get<List<OfferItem>>(); set => Set(value); }
    public static int FirstWelcomeSegmentReset { get => Get<int>(); set => Set(value); }
    public static int SecondWelcomeSegmentReset { get => Get<int>(); set => Set(value); }
    public static int DailyOfferSegmentationKillswitch { get => Get<int>(); set => Set(value); }
    public static int WelcomePackSegmentationKillswitch { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Strings are stored unchecked and cannot be set by name from the server, so the file's text
    /// applies until code assigns another.
    /// </summary>
    public static string WelcomePackCurrentConfig { get => Get<string>(); set => Set(value); }
    public static string WelcomePackElevatedCurrentConfig { get => Get<string>(); set => Set(value); }
    public static int ReconversionOfferKillswitch { get => Get<int>(); set => Set(value); }
    public static string ReconversionOfferCurrentConfig { get => Get<string>(); set => Set(value); }
    public static string ReconversionOfferElevatedCurrentConfig { get => Get<string>(); set => Set(value); }
    public static int WelcomePackUiUnlock { get => Get<int>(); set => Set(value); }
    public static int ShopPopupOfferAmountShown { get => Get<int>(); set => Set(value); }
    public static int ShopCoinBundlesFirstMaxDay { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// ClusterSave tells two values apart. With 1 it requests no more updates but still answers
    /// range checks from the groups it has; with 2 updates go on, but IsClusterInRange returns
    /// false. Other values, such as 0, leave both working.
    /// </summary>
    public static int ClusteringKillswitch { get => Get<int>(); set => Set(value); }

    // Hot streak
    public static int streakRequiredLevelEloSystem { get => Get<int>(); set => Set(value); }
    public static int streakRequiredLevelDefault { get => Get<int>(); set => Set(value); }
    public static int streakRequiredLevelNewLevels { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Assigned values lie between 1 and HotStreakConfigData.MaxWins, so a 0 from the server
    /// becomes a step of 1.
    /// </summary>
    public static int streakLevelStep { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// Unlike the other lists here, this one ignores an assigned null or empty list and keeps the
    /// value in force. The getter makes no such test, so the list in the file needs at least one
    /// entry.
    /// </summary>
    public static List<int> streakLevelRewards
    {
        get => Get<List<int>>();
        set { if (value is { Count: > 0 }) Set(value); }  // a streak without steps can't be calculated
    }
    /// <summary>
    /// The file holds an array of arrays, which is converted once; later reads share the same outer
    /// and inner lists.
    /// </summary>
    public static List<List<string>> wordsOfEncouragementKeys { get => Get<List<List<string>>>(); set => Set(value); }

    // Economy, missions and level-fail screens
    public static int economyChangeGroup { get => Get<int>(); set => Set(value); }
    public static bool ShowNewLevelFailed { get => Get<bool>(); set => Set(value); }
    public static bool CoinMultiplierEnabled { get => Get<bool>(); set => Set(value); }
    public static int CoinMultiplierUnlockLevel { get => Get<int>(); set => Set(value); }

    // The levels in which obstacles, bosses and layers first appear. Nothing in the game reads these numbers.
    public const int HedgeUnlockLevel = 73;
    public const int WormUnlockLevel = 22;
    public const int SlimeUnlockLevel = 58;
    public const int HedgeBossUnlockLevel = 322;
    public const int BeeUnlockLevel = 214;
    public const int FrostUnlockLevel = 148;
    public const int SoapUnlockLevel = 70;
    public const int BubbleUnlockLevel = 34;
    public const int ShellUnlockLevel = 114;
    public const int MultilayerUnlockLevel = 3405;
    public const int SpiderBossUnlockLevel = 3862;

    // Level-fail offer and rewind price test
    public static bool FailOfferContextABTestActive { get => Get<bool>(); set => Set(value); }
    /// <summary>Nothing reads it: players who test other prices pay the usual first price.</summary>
    public const int ABTestCoinPriceExtraLife = 800;
    /// <summary>How much the price for continuing a level rises each time, for players who test other prices.</summary>
    public const int ABTestCoinPriceIncrementExtraLives = 1000;
    /// <summary>The highest price for continuing a level, for players who test other prices.</summary>
    public const int MaxCeilingPriceExtraLife = 5800;
    public static bool AdForExtraLifeKilled { get => Get<bool>(); set => Set(value); }

    // Onboarding events and level sets
    public static bool LiveopsLockedUntilOnboardingEventsCompleted { get => Get<bool>(); set => Set(value); }
    public static bool OnboardingEventLavaEventActive { get => Get<bool>(); set => Set(value); }
    public static bool OnboardingEventRaceEventActive { get => Get<bool>(); set => Set(value); }
    /// <summary>
    /// The server's value arrives by reflection, but property.SetValue runs this ordinary setter
    /// with the property's name already compiled in. The lower bound therefore holds there too:
    /// "-3" is stored as 0.
    /// </summary>
    public static int OnboardingRaceEventRequiredLevel { get => Get<int>(); set => Set(value); }
    public static int OnboardingLavaEloRequiredLevel { get => Get<int>(); set => Set(value); }
    public static bool ForceOriginalOnboardingLevels { get => Get<bool>(); set => Set(value); }
    public static bool OnboardingNewLevels { get => Get<bool>(); set => Set(value); }
    public static bool OnboardingNewLevelsPersistent { get => Get<bool>(); set => Set(value); }
    public static bool OnboardingIaaLevels { get => Get<bool>(); set => Set(value); }
    public static int OnboardingMissionsUnlock { get => Get<int>(); set => Set(value); }
    public static bool OnboardingNewChapters { get => Get<bool>(); set => Set(value); }

    // Feature unlock levels
    public static int OnboardingLockUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingLockUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingAccountSyncUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingAccountSyncUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingRateUsUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingRateUsUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingInstagramUnlockLevelDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingInstagramUnlockLevelNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingFacebookUnlockLevelDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingFacebookUnlockLevelNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingDailyPrizeUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingDailyPrizeUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingAchievementsUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingAchievementsUnlockNewLevels { get => Get<int>(); set => Set(value); }
    /// <summary>
    /// The EloSystem, Default and NewLevels variants are separate values with separate keys. None
    /// falls back to another here, so a change meant for all players has to be made in each of
    /// them.
    /// </summary>
    public static int OnboardingShovelUnlockEloSystem { get => Get<int>(); set => Set(value); }
    public static int OnboardingShovelUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingShovelUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingRocketUnlockEloSystem { get => Get<int>(); set => Set(value); }
    public static int OnboardingRocketUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingRocketUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int OnboardingRollerUnlockEloSystem { get => Get<int>(); set => Set(value); }
    public static int OnboardingRollerUnlockDefault { get => Get<int>(); set => Set(value); }
    public static int OnboardingRollerUnlockNewLevels { get => Get<int>(); set => Set(value); }
    public static int LevelsBeforeAvatarsEloSystem { get => Get<int>(); set => Set(value); }
    public static int LevelsBeforeAvatarsDefault { get => Get<int>(); set => Set(value); }
    public static int LevelsBeforeAvatarsNewLevels { get => Get<int>(); set => Set(value); }

    // Avatars, club, tutorials and quests
    public static bool AnimatedAvatarsEnabled { get => Get<bool>(); set => Set(value); }
    public static int ZimoClubActivationLevel { get => Get<int>(); set => Set(value); }
    public static bool UseOldTutorials { get => Get<bool>(); set => Set(value); }
    public static int DynamicQuestKillswitch { get => Get<int>(); set => Set(value); }
    public static bool OnboardingQuests { get => Get<bool>(); set => Set(value); }

    // Segmentation, Elo tests and purchase validation
    public static bool BaseSegmentationElevatedTestActive { get => Get<bool>(); set => Set(value); }
    public static bool RfmSegmentationTestActive { get => Get<bool>(); set => Set(value); }
    public static bool EloSystemNewUsersEnabled { get => Get<bool>(); set => Set(value); }
    public static bool EloSystemExistingUsersEnabled { get => Get<bool>(); set => Set(value); }
    public static bool EloSpikeTestTracking { get => Get<bool>(); set => Set(value); }
    public static bool EloSpikeTestEnabled { get => Get<bool>(); set => Set(value); }
    /// <summary>
    /// Init raises Applied even if no server configuration is stored or applying it fails. Having
    /// received that signal, a reader may still get the file's value here.
    /// </summary>
    public static bool RejectLocallyInvalidPurchases { get => Get<bool>(); set => Set(value); }
    public static bool ServerPurchaseValidation { get => Get<bool>(); set => Set(value); }
}
