using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The settings' copy on the server: a text for each, under the name that it has there.</summary>
public sealed partial class MyPlayerSave
{
    /// <summary>Reading checks the text, and gives what takes it over.</summary>
    private sealed record Item(string Name, Func<string?> Write, Func<string, Action> Read);

    private Item[] Items => field ??=
    [
        Of(nameof(disableHelper), () => disableHelper, off => disableHelper = off),
        Of(nameof(disableNotifications), () => disableNotifications, off => disableNotifications = off),
        Of(nameof(playerName), () => playerName ?? "", name => playerName = name),
        Of(nameof(boardTooltips), () => boardTooltips, on => boardTooltips = on),
        Of(nameof(tileSelection), () => tileSelection, on => tileSelection = on),
        Of(nameof(lastPlayedAppVersion), () => lastPlayedAppVersion, version => lastPlayedAppVersion = version),
        Of(nameof(installTimestamp), () => installTimestamp, TakeInstallTime),
        Of(nameof(hasRated), () => hasRated, has => hasRated = has),
        Of(nameof(fcmID), () => fcmID, id => fcmID = id),
        Of(nameof(claimedFacebookLikeReward), () => claimedFacebookLikeReward, has => claimedFacebookLikeReward = has),
        Of(nameof(claimedInstagramFollowReward), () => claimedInstagramFollowReward,
            has => claimedInstagramFollowReward = has),
        Of(nameof(lastSurveyCompleted), () => lastSurveyCompleted, survey => lastSurveyCompleted = survey),
        Of(nameof(segmentationLevel), () => segmentationLevel, level => segmentationLevel = level),
        Of(nameof(onboardingCompleted), () => onboardingCompleted, has => onboardingCompleted = has),
        // Their numbers travel as texts.
        new(nameof(userAbTestGroup),
            () => Write(userAbTestGroup?.ToDictionary(test => test.Key, test => $"{test.Value}")), text =>
        {
            var groups = Read<Dictionary<string, string>>(text).ToDictionary(test => test.Key, t => int.Parse(t.Value));
            return () => userAbTestGroup = groups;
        }),
        Of("infoPopupsData", () => InfoPopupsData.encounteredInfoPopups,
            seen => InfoPopupsData.encounteredInfoPopups = seen),
        Of("purchaseHistory", () => Player.PurchaseHistorySave.Purchases, purchases =>
        {
            Player.PurchaseHistorySave.PurchaseLogModels = purchases;
            Player.PurchaseHistorySave.Save();
        }),
        Of(nameof(collectedDeepLinks), () => collectedDeepLinks, links => collectedDeepLinks = links),
        Of(nameof(seenTimeLimitedBoosterInfo), () => seenTimeLimitedBoosterInfo,
            has => seenTimeLimitedBoosterInfo = has),
        new("welcomePackSave", () => RecordText.WriteOnlyWhatIsSet(Player.WelcomePackSave), text =>
        {
            var pack = Read<WelcomePackSave>(text);
            return () => pack.Save(saveOnline: false);
        }),
        Of("messageDataSave", () => Player.MessagePlayerSave, inbox => Player.MessagePlayerSave.LoadMessages(inbox)),
        Of(nameof(firstRewardedEcpm), () => firstRewardedEcpm, ecpm =>
            (firstRewardedEcpm, firstRewardedEcpmSynced) = (ecpm, true)),
    ];

    private static Item Of<T>(string name, Func<T> get, Action<T> set) => new(name, () => Write(get()), text =>
    {
        var value = Read<T>(text);
        return () => set(value);
    });

    /// <summary>Words and numbers as they are, everything else as JSON; what isn't there has no text.</summary>
    private static string? Write(object? value) => value switch
    {
        null or string => (string?)value,
        bool or int or long => Convert.ToString(value, CultureInfo.InvariantCulture),
        _ => JsonConvert.SerializeObject(value),
    };

    private static T Read<T>(string text) => typeof(T) == typeof(string) || typeof(T).IsPrimitive
        ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
        : JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty");

    public string ToDatabaseFormat() => JsonConvert.SerializeObject(
        Items.Select(item => (item.Name, Text: item.Write())).Where(i => i.Text != null).ToDictionary());

    public IEnumerable<string> DatabaseItems => Items.Select(item => item.Name);
    public string? GetDatabaseValue(string name) => Items.Single(item => item.Name == name).Write();

    /// <summary>
    /// Takes over a copy. First all values are read; one that can't be is logged, and the player's own stays.
    /// </summary>
    public void LoadFromDatabase(Dictionary<string, string> copy)
    {
        var changes = new List<(string Name, Action Make)>();
        foreach (var item in Items)
        {
            if (!copy.TryGetValue(item.Name, out string? text) || text == null) continue;
            try
            {
                changes.Add((item.Name, item.Read(text)));
            }
            catch (Exception e)
            {
                Log.Error(e, $"the server's {item.Name}: {text}");
                if (item.Name == nameof(userAbTestGroup)) SendAbTestGroups();
            }
        }
        foreach (var (name, make) in changes) Log.Guard(make, $"the server's {name}");
    }

    /// <summary>A new player's own time is the better one.</summary>
    private void TakeInstallTime(long ticks)
    {
        bool sameNewPlayer = NewUserCohortPlayerData.UniqueId is { Length: > 0 } id && id == uniqueID;
        if (ticks > 0 && ticks <= Util.DateNow.Ticks && !sameNewPlayer) installTimestamp = ticks;
    }

    /// <summary>The server lost them: it gets the player's own back.</summary>
    private void SendAbTestGroups()
    {
        userAbTestGroup ??= [];
        Server.Request(Server.SavePlayerSettings(nameof(userAbTestGroup)));
    }
}
