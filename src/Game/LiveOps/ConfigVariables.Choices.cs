namespace Zimoweave;

/// <summary>
/// Values that depend on the player: some are better with the season pass, and some features unlock earlier with
/// another set of levels.
/// </summary>
public static partial class ConfigVariables
{
    private static bool HasSeasonPass =>
        SaveSystem.GetData<SeasonPassPlayerData>() is { SeasonPassPurchased: true, ended: false }
        && !EventsManager.Get<SeasonPassController>().IsOver;
    private static bool EloServesLevels => EloSystemController.Instance.IsServingLevels;

    /// <summary>The time between two refills of energy, in seconds.</summary>
    public static int EnergyPeriod => HasSeasonPass ? 80 : 120;

    /// <summary>How much the season pass raises the maximum energy.</summary>
    public const int EnergyWithSeasonPass = 50;

    /// <summary>Returns up to which amount a currency refills by itself. Rewards may exceed it.</summary>
    public static int GetMaximumCurrency(Consumable currency)
    {
        if (currency != Consumable.Energy) return int.MaxValue;
        return HasSeasonPass ? MaximumEnergy + EnergyWithSeasonPass : MaximumEnergy;
    }

    /// <summary>Returns the price of a booster pack in coins, and how many boosters it holds.</summary>
    public static (int Price, int Amount) GetBoosterPriceAndAmmount(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => (CoinPriceBoosterShovel, AmountBoosterShovelsCoins),
        Consumable.BoosterRocket => (CoinPriceBoosterRocket, AmountBoosterRocketsCoins),
        Consumable.BoosterPaint => (CoinPriceBoosterPaint, AmountBoosterPaintCoins),
        _ => (0, 0),
    };

    /// <summary>Returns the price in coins of the prizes of one day.</summary>
    public static int GetDailyPrizePrice(List<Reward> rewards) => 100 + rewards.Sum(reward => reward.type switch
    {
        Consumable.Energy => reward.amount * PriceForEnergy,
        Consumable.BoosterShovel or Consumable.BoosterRocket => reward.amount * PriceForBooster,
        _ => 100,
    });

    /// <summary>The coin offer for continuing a lost level that fits this player, or null if none does.</summary>
    public static SegmentedContextualRewindOffer? GetSegmentedContextualRewindOffer
    {
        get
        {
            var offers = EventsManager.UseElevatedSegmentation
                ? Player.EventConfigData.SegmentedContextualRewindOffersElevated
                : Player.EventConfigData.SegmentedContextualRewindOffers;
            return offers?.Find(offer => offer?.SegmentationConditions?.PassedConditions() == true);
        }
    }

    public static bool PlaysOnboardingNewLevels => Player.OnboardingNewLevels;
    public static bool UsesLegacyChapter1 => Player.UsesLegacyChapter1;

    public static int WeeklyLeaderboardUnlockLevel =>
        Choose(WeeklyLeaderboardUnlockLevelNewLevels, WeeklyLeaderboardUnlockLevelDefault);
    public static int OnboardingLockUnlock => Choose(OnboardingLockUnlockNewLevels, OnboardingLockUnlockDefault);
    public static int OnboardingAccountSyncUnlock =>
        Choose(OnboardingAccountSyncUnlockNewLevels, OnboardingAccountSyncUnlockDefault);
    public static int OnboardingRateUsUnlock => Choose(OnboardingRateUsUnlockNewLevels, OnboardingRateUsUnlockDefault);
    public static int OnboardingInstagramUnlockLevel =>
        Choose(OnboardingInstagramUnlockLevelNewLevels, OnboardingInstagramUnlockLevelDefault);
    public static int OnboardingFacebookUnlockLevel =>
        Choose(OnboardingFacebookUnlockLevelNewLevels, OnboardingFacebookUnlockLevelDefault);
    public static int OnboardingDailyPrizeUnlock =>
        Choose(OnboardingDailyPrizeUnlockNewLevels, OnboardingDailyPrizeUnlockDefault);
    public static int OnboardingAchievementsUnlock =>
        Choose(OnboardingAchievementsUnlockNewLevels, OnboardingAchievementsUnlockDefault);

    public static int streakRequiredLevel => EloServesLevels ? streakRequiredLevelEloSystem
        : Choose(streakRequiredLevelNewLevels, streakRequiredLevelDefault);
    public static int LevelsBeforeAvatars => EloServesLevels ? LevelsBeforeAvatarsEloSystem
        : Choose(LevelsBeforeAvatarsNewLevels, LevelsBeforeAvatarsDefault);

    public static int OnboardingShovelUnlock =>
        ChooseBooster(OnboardingShovelUnlockEloSystem, OnboardingShovelUnlockNewLevels, OnboardingShovelUnlockDefault);
    public static int OnboardingRocketUnlock =>
        ChooseBooster(OnboardingRocketUnlockEloSystem, OnboardingRocketUnlockNewLevels, OnboardingRocketUnlockDefault);
    public static int OnboardingRollerUnlock =>
        ChooseBooster(OnboardingRollerUnlockEloSystem, OnboardingRollerUnlockNewLevels, OnboardingRollerUnlockDefault);

    private static int Choose(int withNewLevels, int usual) => PlaysOnboardingNewLevels ? withNewLevels : usual;
    private static int ChooseBooster(int withElo, int withNewLevels, int usual)
    {
        if (EloServesLevels) return withElo;
        return PlaysOnboardingNewLevels || UsesLegacyChapter1 ? withNewLevels : usual;
    }

    /// <summary>Logs the settings of a new player's first events, for the debug menu.</summary>
    public static void LogOnboardingEventsConfigs()
    {
        Write(nameof(LiveopsLockedUntilOnboardingEventsCompleted), LiveopsLockedUntilOnboardingEventsCompleted);
        Write(nameof(OnboardingEventLavaEventActive), OnboardingEventLavaEventActive);
        Write(nameof(OnboardingEventRaceEventActive), OnboardingEventRaceEventActive);
        Write(nameof(LevelsBeforeAvatars), LevelsBeforeAvatars);

        static void Write(string name, object value) => Log.Error($"{name}: {value}");
    }
}
