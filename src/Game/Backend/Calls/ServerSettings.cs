/*
 * Applies the server's settings, which arrive as texts by key. A table links each known key to an
 * action that parses its text and hands the result to the part of the game that uses it. Apply
 * walks through that table and runs each action under its own guard. The parsers throw on bad
 * text, which ends only the action for that key.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Settings from the server that apply to all players. Each key is read separately, so that an invalid one doesn't
/// block the others.
/// </summary>
public static class ServerSettings
{
    /// <summary>
    /// The format depends on the parser: bool.Parse takes "true" or "false" and throws on "1",
    /// while ParseInt needs a whole number.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> keys = new()
    {
        ["minimumVersionAndroid"] = text => ForcedUpdate.SetLimits(minimumVersion: ParseInt(text)),
        ["forceAndroidUpdate"] = text => ForcedUpdate.SetLimits(forceUpdate: ParseInt(text)),
        ["survey"] = text => SurveyController.Instance.Load(text),
        ["remoteConfig"] = text => RemoteConfigController.Instance.LoadFromDatabase(text),
        ["lotteryKillswitch"] = text => ConfigVariables.LotteryKillswitch = ParseInt(text),
        ["leaderboardEventsAvailableOffline"] = text =>
            ConfigVariables.LeaderboardEventsAvailableOffline = bool.Parse(text),
        ["timedLevel"] = text => ParseJson<TimedLevelData>(text).Apply(),
        ["newHotStreakData"] = text => HotStreakController.Instance.DbData = ParseJson<HotStreakConfigData>(text),
        ["currentSeasonality"] = text => ReadSeason(text).Save(),
        ["multilayeredKillSwitch"] = text => Player.MultilayeredKillSwitch = ParseInt(text),
        ["continueLevelKillSwitch"] = text => Player.ContinueLevelKillSwitch = ParseInt(text),
        ["eventConfigDataVersion"] = text =>
        {
            Player.EventConfigData.DatabaseVersion = ParseInt(text);
            Player.EventConfigData.Save();
        },
        ["ShowNewLevelFailed"] = text => ConfigVariables.ShowNewLevelFailed = bool.Parse(text),
        ["FreeRewindFirstLevels"] = text => ConfigVariables.FreeRewindFirstLevels = ParseInt(text),
    };

    /// <summary>
    /// Goes through the known keys, not the received ones. Unknown keys are therefore ignored, and
    /// a missing key leaves its setting as it was.
    /// </summary>
    public static void Apply(Dictionary<string, string> settings)
    {
        foreach (var (key, apply) in keys)
            if (settings.TryGetValue(key, out string? text)) Log.Guard(() => apply(text), $"{key} = {text}");
    }

    /// <summary>Reads the current season. A season that can't be read counts as over.</summary>
    private static SeasonalitySave ReadSeason(string text)
    {
        // Covers malformed JSON as well as the "empty" error from ParseJson. The caller saves the
        // result, so an unreadable season replaces the one stored before.
        try { return ParseJson<SeasonalitySave>(text); }
        catch (JsonException) { return new(); }
    }

    private static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    /// <summary>
    /// Json.NET returns null for an empty text or for "null". Throwing here keeps that null from
    /// reaching the settings.
    /// </summary>
    private static T ParseJson<T>(string text) =>
        JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty");
}
