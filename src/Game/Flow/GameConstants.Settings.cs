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

    private static Settings Now => App.Get<Asset>().Settings;

    public static string urlPrivacyPolicy => Now.urlPrivacyPolicy;
    public static string urlTermsAndConditions => Now.urlTermsAndConditions;
    public static string urlStorePage => Now.urlStorePage;
    /// <summary>The page to which the game's own short films lead. Empty if there is none.</summary>
    public static string crossPromoUrl => Now.crossPromoUrl;
    public static string facebookPageURL => Now.facebookPageURL;
    public static string instagramProfileURL => Now.instagramProfileURL;
    public static string tikTokProfileURL => Now.tikTokProfileURL;
    public static int facebookLikeCoinRewardAmount => Now.facebookLikeCoinRewardAmount;
    public static int instagramFollowCoinRewardAmount => Now.instagramFollowCoinRewardAmount;
    /// <summary>The difficulties of the raffle's levels, in this order and then from the beginning again.</summary>
    public static IReadOnlyList<string> lotteryDifficulties => Now.lotteryDifficulties;
    /// <summary>The numbers of watched adverts in a session that are reported to advertising partners.</summary>
    public static IReadOnlyList<int> adsWatchedAnalyticsTriggers => Now.adsWatchedAnalyticsTriggers;
    public static IReadOnlyList<int> adsClickedAnalyticsTriggers => Now.adsClickedAnalyticsTriggers;
    public static int unlockLevelDailyQuest => Now.unlockLevelDailyQuest;
    public static int unlockLevelChaptersMap => Now.unlockLevelChaptersMap;
}
