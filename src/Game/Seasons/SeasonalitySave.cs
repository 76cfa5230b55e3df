using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The season that the server announced last, and the time in which it is shown.</summary>
public sealed class SeasonalitySave : SaveData<SeasonalitySave>
{
    public ActiveSeasonality skin;
    /// <summary>The beginning and the end of the season, in UTC.</summary>
    [JsonConverter(typeof(UtcConverter))] public DateTime startDate = DateTime.MaxValue, endDate = DateTime.MaxValue;
    /// <summary>The lowest version of the app that has this season, as a number without dots.</summary>
    public int minVersion;

    /// <summary>Returns the season that is on now; Standard if there is none.</summary>
    public ActiveSeasonality ServerSeasonality()
    {
        var now = Util.DateUtcNow;
        bool isRunning = startDate < now && now < endDate;
        bool isSupported = Util.ParseVersionString(Util.GetAppVersion) >= minVersion;
        return isRunning && isSupported ? skin : ActiveSeasonality.Standard;
    }
}
