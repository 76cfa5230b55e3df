using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Addresses and amounts from assets/settings/GameConstants.json.</summary>
public static partial class GameConstants
{
    internal sealed class Settings
    {
        public string urlPrivacyPolicy = "", urlTermsAndConditions = "", urlStorePage = "", crossPromoUrl = "";
        public string facebookPageURL = "", instagramProfileURL = "", tikTokProfileURL = "";
        public int facebookLikeCoinRewardAmount { get; set; }
        public int instagramFollowCoinRewardAmount { get; set; }
        public List<string> lotteryDifficulties = [];
        public List<int> adsWatchedAnalyticsTriggers = [], adsClickedAnalyticsTriggers = [];
        public int unlockLevelDailyQuest { get; set; }
        public int unlockLevelChaptersMap { get; set; }
    }

    private sealed class Asset
    {
        public readonly Settings Settings =
            JsonConvert.DeserializeObject<Settings>(TextAsset.Load("settings/GameConstants")?.Text ?? "{}")!;
    }

    private static Settings CurrentSettings => App.Get<Asset>().Settings;

    public static string urlPrivacyPolicy => CurrentSettings.urlPrivacyPolicy;
    public static string urlTermsAndConditions => CurrentSettings.urlTermsAndConditions;
    public static string urlStorePage => CurrentSettings.urlStorePage;
    /// <summary>The page to which the game's own short films lead. Empty if there is none.</summary>
    public static string crossPromoUrl => CurrentSettings.crossPromoUrl;
    public static string facebookPageURL => CurrentSettings.facebookPageURL;
    public static string instagramProfileURL => CurrentSettings.instagramProfileURL;
    public static string tikTokProfileURL => CurrentSettings.tikTokProfileURL;
    public static int facebookLikeCoinRewardAmount => CurrentSettings.facebookLikeCoinRewardAmount;
    public static int instagramFollowCoinRewardAmount => CurrentSettings.instagramFollowCoinRewardAmount;
    /// <summary>The difficulties of the raffle's levels, in this order and then from the beginning again.</summary>
    public static IReadOnlyList<string> lotteryDifficulties => CurrentSettings.lotteryDifficulties;
    /// <summary>The numbers of watched adverts in a session that are reported to advertising partners.</summary>
    public static IReadOnlyList<int> adsWatchedAnalyticsTriggers => CurrentSettings.adsWatchedAnalyticsTriggers;
    public static IReadOnlyList<int> adsClickedAnalyticsTriggers => CurrentSettings.adsClickedAnalyticsTriggers;
    public static int unlockLevelDailyQuest => CurrentSettings.unlockLevelDailyQuest;
    public static int unlockLevelChaptersMap => CurrentSettings.unlockLevelChaptersMap;
}
