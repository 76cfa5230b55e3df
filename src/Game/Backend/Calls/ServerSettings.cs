using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Settings from the server that apply to all players. Each key is read separately, so that an invalid one doesn't
/// block the others.
/// </summary>
public static class ServerSettings
{
    private static readonly Dictionary<string, Action<string>> keys = new()
    {
        ["minimumVersionAndroid"] = text => ForcedUpdate.SetLimits(minimumVersion: Number(text)),
        ["forceAndroidUpdate"] = text => ForcedUpdate.SetLimits(forceUpdate: Number(text)),
        ["survey"] = text => SurveyController.Instance.Load(text),
        ["remoteConfig"] = text => RemoteConfigController.Instance.LoadFromDatabase(text),
        ["lotteryKillswitch"] = text => ConfigVariables.LotteryKillswitch = Number(text),
        ["leaderboardEventsAvailableOffline"] = text =>
            ConfigVariables.LeaderboardEventsAvailableOffline = bool.Parse(text),
        ["timedLevel"] = text => Json<TimedLevelData>(text).Apply(),
        ["newHotStreakData"] = text => HotStreakController.Instance.DbData = Json<HotStreakConfigData>(text),
        ["currentSeasonality"] = text => ReadSeason(text).Save(),
        ["multilayeredKillSwitch"] = text => Player.MultilayeredKillSwitch = Number(text),
        ["continueLevelKillSwitch"] = text => Player.ContinueLevelKillSwitch = Number(text),
        ["eventConfigDataVersion"] = text =>
        {
            Player.EventConfigData.DatabaseVersion = Number(text);
            Player.EventConfigData.Save();
        },
        ["ShowNewLevelFailed"] = text => ConfigVariables.ShowNewLevelFailed = bool.Parse(text),
        ["FreeRewindFirstLevels"] = text => ConfigVariables.FreeRewindFirstLevels = Number(text),
    };

    public static void Apply(Dictionary<string, string> settings)
    {
        foreach (var (key, apply) in keys)
            if (settings.TryGetValue(key, out string? text)) Log.Guard(() => apply(text), $"{key} = {text}");
    }

    /// <summary>Reads the current season. A season that can't be read counts as over.</summary>
    private static SeasonalitySave ReadSeason(string text)
    {
        try { return Json<SeasonalitySave>(text); }
        catch (JsonException) { return new(); }
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    private static T Json<T>(string text) => JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty");
}
