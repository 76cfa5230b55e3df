using Xunit.Abstractions;

[assembly: TestCollectionOrderer(nameof(LongestFirst), "Game.Tests")]

/// <summary>
/// Starts the longest test classes first. Classes run at the same time, and a long one that began last would keep
/// everybody waiting.
/// </summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    private static readonly string[] longestClasses =
    [
        nameof(EveryScreenTests), nameof(SleepingScreenTests), nameof(MonthTests), nameof(WrongClockTests),
        nameof(WorldTests), nameof(CampaignTests), nameof(ResizedStateTests), nameof(CoveredStateTests),
        nameof(EveryEventTests),
    ];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderByDescending(collection =>
            longestClasses.Any(name => collection.DisplayName.EndsWith(" " + name)));
}
