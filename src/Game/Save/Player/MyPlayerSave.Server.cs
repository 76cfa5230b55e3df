using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Converts the settings to and from the server's copy, in which each is a text with its own name.</summary>
public sealed partial class MyPlayerSave
{
    /// <summary>A setting in the server's copy. Read checks the text, and returns the action that applies it.</summary>
    private sealed record Item(string Name, Func<string?> Write, Func<string, Action> Read);

    private Item[] Items => field ??=
    [
        CreateItem(nameof(disableHelper), () => disableHelper, value => disableHelper = value),
        CreateItem(nameof(disableNotifications), () => disableNotifications, value => disableNotifications = value),
        CreateItem(nameof(playerName), () => playerName ?? "", name => playerName = name),
        CreateItem(nameof(boardTooltips), () => boardTooltips, value => boardTooltips = value),
        CreateItem(nameof(tileSelection), () => tileSelection, value => tileSelection = value),
        CreateItem(nameof(lastPlayedAppVersion), () => lastPlayedAppVersion, version => lastPlayedAppVersion = version),
        CreateItem(nameof(installTimestamp), () => installTimestamp, SetInstallTime),
        CreateItem(nameof(hasRated), () => hasRated, value => hasRated = value),
        CreateItem(nameof(fcmID), () => fcmID, id => fcmID = id),
        CreateItem(nameof(claimedFacebookLikeReward), () => claimedFacebookLikeReward, value =>
            claimedFacebookLikeReward = value),
        CreateItem(nameof(claimedInstagramFollowReward), () => claimedInstagramFollowReward,
            value => claimedInstagramFollowReward = value),
        CreateItem(nameof(lastSurveyCompleted), () => lastSurveyCompleted, survey => lastSurveyCompleted = survey),
        CreateItem(nameof(segmentationLevel), () => segmentationLevel, level => segmentationLevel = level),
        CreateItem(nameof(onboardingCompleted), () => onboardingCompleted, value => onboardingCompleted = value),
        // The server's copy has the groups' numbers as texts.
        new(nameof(userAbTestGroup),
            () => Write(userAbTestGroup?.ToDictionary(test => test.Key, test => $"{test.Value}")), text =>
        {
            var groups = Read<Dictionary<string, string>>(text)
                .ToDictionary(test => test.Key, test => int.Parse(test.Value));
            return () => userAbTestGroup = groups;
        }),
        CreateItem("infoPopupsData", () => InfoPopupsData.encounteredInfoPopups,
            seen => InfoPopupsData.encounteredInfoPopups = seen),
        CreateItem("purchaseHistory", () => Player.PurchaseHistorySave.Purchases, purchases =>
        {
            Player.PurchaseHistorySave.PurchaseLogModels = purchases;
            Player.PurchaseHistorySave.Save();
        }),
        CreateItem(nameof(collectedDeepLinks), () => collectedDeepLinks, links => collectedDeepLinks = links),
        CreateItem(nameof(seenTimeLimitedBoosterInfo), () => seenTimeLimitedBoosterInfo,
            value => seenTimeLimitedBoosterInfo = value),
        new("welcomePackSave", () => RecordText.WriteWithoutDefaults(Player.WelcomePackSave), text =>
        {
            var pack = Read<WelcomePackSave>(text);
            return () => pack.Save(saveOnline: false);
        }),
        CreateItem("messageDataSave", () => Player.MessagePlayerSave, inbox =>
            Player.MessagePlayerSave.LoadMessages(inbox)),
        CreateItem(nameof(firstRewardedEcpm), () => firstRewardedEcpm, ecpm =>
        {
            firstRewardedEcpm = ecpm;
            firstRewardedEcpmSynced = true;
        }),
    ];

    private static Item CreateItem<T>(string name, Func<T> get, Action<T> set) => new(name, () => Write(get()), text =>
    {
        var value = Read<T>(text);
        return () => set(value);
    });

    /// <summary>Returns texts, numbers and booleans as they are, everything else as JSON, and null for null.</summary>
    private static string? Write(object? value) => value switch
    {
        null or string => (string?)value,
        bool or int or long => Convert.ToString(value, CultureInfo.InvariantCulture),
        _ => JsonConvert.SerializeObject(value),
    };

    private static T Read<T>(string text)
    {
        bool isPlain = typeof(T) == typeof(string) || typeof(T).IsPrimitive;
        if (isPlain) return (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
        return JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty");
    }

    public string ToDatabaseFormat() => JsonConvert.SerializeObject(
        Items.Select(item => (item.Name, Text: item.Write())).Where(item => item.Text != null).ToDictionary());

    public IEnumerable<string> DatabaseItems => Items.Select(item => item.Name);
    public string? GetDatabaseValue(string name) => Items.Single(item => item.Name == name).Write();

    /// <summary>
    /// Takes over the server's copy, after all values are read. If one can't be read, the error is logged and the
    /// player's own value stays.
    /// </summary>
    public void LoadFromDatabase(Dictionary<string, string> copy)
    {
        var changes = new List<(string Name, Action Apply)>();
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
        foreach (var (name, apply) in changes) Log.Guard(apply, $"the server's {name}");
    }

    /// <summary>
    /// Takes over the server's time of the installation, except for a new player, whose own time is more exact.
    /// </summary>
    private void SetInstallTime(long ticks)
    {
        bool sameNewPlayer = NewUserCohortPlayerData.UniqueId is { Length: > 0 } id && id == uniqueID;
        if (ticks > 0 && ticks <= Util.DateNow.Ticks && !sameNewPlayer) installTimestamp = ticks;
    }

    /// <summary>Sends the player's own A/B test groups, because the server's copy is damaged.</summary>
    private void SendAbTestGroups()
    {
        userAbTestGroup ??= [];
        Server.Request(Server.SavePlayerSettings(nameof(userAbTestGroup)));
    }
}
