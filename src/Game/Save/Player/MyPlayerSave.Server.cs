using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The settings' copy on the server: a text for each.</summary>
public sealed partial class MyPlayerSave
{
    private static MyPlayer Player => GameManager.Instance.playerInfo;

    public string ToDatabaseFormat() => JsonConvert.SerializeObject(GetDatabaseValues());

    /// <summary>Every setting that the server keeps, by its name there.</summary>
    public Dictionary<string, string?> GetDatabaseValues()
    {
        var values = new Dictionary<string, string?>
        {
            ["boardTooltips"] = $"{boardTooltips}",
            ["tileSelection"] = $"{tileSelection}",
            ["lastPlayedAppVersion"] = lastPlayedAppVersion,
            ["installTimestamp"] = $"{installTimestamp}",
            ["hasRated"] = $"{hasRated}",
            ["fcmID"] = fcmID,
            ["disableHelper"] = $"{disableHelper}",
            ["disableNotifications"] = $"{disableNotifications}",
            ["lastSurveyCompleted"] = $"{lastSurveyCompleted}",
            ["claimedFacebookLikeReward"] = $"{claimedFacebookLikeReward}",
            ["claimedInstagramFollowReward"] = $"{claimedInstagramFollowReward}",
            ["segmentationLevel"] = $"{segmentationLevel}",
            ["onboardingCompleted"] = $"{onboardingCompleted}",
            ["infoPopupsData"] = JsonConvert.SerializeObject(InfoPopupsData.encounteredInfoPopups),
            ["collectedDeepLinks"] = JsonConvert.SerializeObject(collectedDeepLinks),
        };
        if (userAbTestGroup != null) values["userAbTestGroup"] = JsonConvert.SerializeObject(userAbTestGroup);
        values["seenTimeLimitedBoosterInfo"] = $"{seenTimeLimitedBoosterInfo}";
        if (firstRewardedEcpm != null) values["firstRewardedEcpm"] = JsonConvert.SerializeObject(firstRewardedEcpm);
        Log.Guard(() => values["purchaseHistory"] = Player.PurchaseHistorySave.ToDatabaseFormat(), "purchaseHistory");
        return values;
    }

    /// <summary>
    /// Takes over a copy. First all values are read; one that can't be is logged, and the player's own stays.
    /// </summary>
    public void LoadFromDatabase(Dictionary<string, string> copy)
    {
        var changes = new List<Action>();
        Read("installTimestamp", Number, ticks =>
        {
            bool sameNewPlayer = NewUserCohortPlayerData.UniqueId is { Length: > 0 } id && id == uniqueID;
            if (ticks > 0 && ticks <= DateTime.MaxValue.Ticks && !sameNewPlayer) installTimestamp = ticks;
        });
        Read("boardTooltips", bool.Parse, on => boardTooltips = on);
        Read("tileSelection", bool.Parse, on => tileSelection = on);
        Read("fcmID", Text, id => fcmID = id);
        Read("lastPlayedAppVersion", Text, version => lastPlayedAppVersion = version);
        Read("hasRated", bool.Parse, has => hasRated = has);
        Read("disableHelper", bool.Parse, off => disableHelper = off);
        Read("disableNotifications", bool.Parse, off => disableNotifications = off);
        Read("playerName", Text, name => playerName = name);
        Read("lastSurveyCompleted", Number, survey => lastSurveyCompleted = (int)survey);
        Read("infoPopupsData", Json<List<InfoPopupType>>, seen => InfoPopupsData.encounteredInfoPopups = seen);
        Read("userAbTestGroup", Json<Dictionary<string, int>>, groups => userAbTestGroup = groups, SendAbTestGroups);
        Read("claimedFacebookLikeReward", bool.Parse, has => claimedFacebookLikeReward = has);
        Read("claimedInstagramFollowReward", bool.Parse, has => claimedInstagramFollowReward = has);
        Read("segmentationLevel", Number, level => segmentationLevel = (int)level);
        Read("onboardingCompleted", bool.Parse, has => onboardingCompleted = has);
        Read("purchaseHistory", JsonConvert.DeserializeObject<List<PurchaseLogModel>>, purchases =>
        {
            Player.PurchaseHistorySave.PurchaseLogModels = purchases ?? [];
            Player.PurchaseHistorySave.Save();
        });
        Read("seenTimeLimitedBoosterInfo", bool.Parse, has => seenTimeLimitedBoosterInfo = has);
        Read("collectedDeepLinks", JsonConvert.DeserializeObject<List<string>>, links => collectedDeepLinks = links);
        Read("firstRewardedEcpm", Json<ECPMRecord>, ecpm =>
            (firstRewardedEcpm, firstRewardedEcpmSynced) = (ecpm, true));
        foreach (var change in changes) change();

        void Read<T>(string key, Func<string, T> read, Action<T> set, Action? onBadValue = null)
        {
            if (!copy.TryGetValue(key, out var text)) return;
            try
            {
                var value = read(text);
                changes.Add(() => set(value));
            }
            catch (Exception e)
            {
                Log.Error(e, $"the server's {key}: {text}");
                onBadValue?.Invoke();
            }
        }
    }

    private static string Text(string text) => text;
    private static long Number(string text) => long.Parse(text, CultureInfo.InvariantCulture);
    private static T Json<T>(string text) => JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty");

    /// <summary>The server lost them: it gets the player's own back.</summary>
    private void SendAbTestGroups()
    {
        userAbTestGroup ??= [];
        Server.Request(Server.SavePlayerSettings(userAbTestGroup: true));
    }
}
