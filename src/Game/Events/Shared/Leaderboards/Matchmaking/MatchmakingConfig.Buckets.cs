namespace Zimoweave;

// Puts each player into a bucket, by their scores in the last runs. The bucket is the category of the leaderboard.
public sealed partial class MatchmakingConfig
{
    public static MatchmakingConfig? Active => SaveSystem.GetData<EventConfigData>().MatchmakingConfig;

    public MatchmakingEventConfig? GetEventConfig(EventName eventName) =>
        Events?.Find(config => config.Event == eventName);

    public bool MeetsMinGameVersion =>
        MinGameVersion < 1 || Util.ParseVersionString(Util.GetAppVersion) >= MinGameVersion;

    public bool IsActiveFor(EventName eventName) => Killswitch == 0 && MeetsMinGameVersion
        && GetEventConfig(eventName) is { Killswitch: 0, Buckets: not null };

    /// <summary>Returns the player's bucket. Null if the event uses its own categories.</summary>
    public int? ResolveBucket(EventName eventName, int bucketingScore) => IsActiveFor(eventName)
        ? MatchmakingBuckets.GetBucketForMetric(GetEventConfig(eventName)!.Buckets, bucketingScore) : null;

    /// <summary>
    /// Returns the categories whose leaderboards are suitable, the best first and with commas between them. Null if the
    /// event uses its own categories.
    /// </summary>
    public string? GetCategoryOrder(EventName eventName, int category) => IsActiveFor(eventName)
        ? MatchmakingBuckets.BuildCategoryOrder(category, GetEventConfig(eventName)!.Buckets.Keys) : null;

    /// <summary>Logs a warning for each likely mistake in the configuration.</summary>
    public void ValidateConfig()
    {
        foreach (var config in Events ?? [])
        {
            if (config.Buckets is not { Count: > 0 } buckets)
            {
                Log.Warn($"[Matchmaking] {config.Event}: no buckets configured.");
                continue;
            }
            int lowest = buckets.Values.Min();
            if (lowest >= 0)
                Log.Warn($"[Matchmaking] {config.Event}: lowest bucket threshold is {lowest} (>= 0) — a score-0 " +
                    "player matches no bucket. Set the lowest threshold below 0 (e.g. -1) as a catch-all.");
        }
    }
}

public static class MatchmakingBuckets
{
    /// <summary>Returns the bucket with the highest threshold below the score; null if there is none.</summary>
    public static int? GetBucketForMetric(Dictionary<int, int> buckets, int metric) => buckets
        .Where(bucket => bucket.Value < metric).OrderByDescending(bucket => bucket.Value)
        .Select(bucket => (int?)bucket.Key).FirstOrDefault();

    /// <summary>
    /// Lists the player's own bucket first, then the others by their distance from it. Of two equally near ones the
    /// higher comes first: "2,3,1,4,5".
    /// </summary>
    public static string BuildCategoryOrder(int ownBucket, IEnumerable<int> buckets)
    {
        List<int> sorted = [.. buckets.Order()];
        int ownIndex = sorted.IndexOf(ownBucket);
        if (ownIndex < 0) return $"{ownBucket}";
        var nearestFirst =
            sorted.OrderBy(bucket => Math.Abs(sorted.IndexOf(bucket) - ownIndex)).ThenByDescending(bucket => bucket);
        return string.Join(',', nearestFirst);
    }
}
