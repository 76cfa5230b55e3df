using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The season that the server last announced, and when it shows.</summary>
public sealed class SeasonalitySave : SaveData<SeasonalitySave>
{
    public ActiveSeasonality skin;
    /// <summary>UTC.</summary>
    [JsonConverter(typeof(InUtc))] public DateTime startDate = DateTime.MaxValue, endDate = DateTime.MaxValue;
    /// <summary>The lowest version of the app that has this season, without its dots.</summary>
    public int minVersion;

    /// <summary>The season of this moment.</summary>
    public ActiveSeasonality ServerSeasonality()
    {
        var now = Util.DateUtcNow;
        return startDate < now && now < endDate && Util.ParseVersionString(Util.GetAppVersion) >= minVersion ? skin
            : ActiveSeasonality.Standard;
    }
}
