using Xunit.Abstractions;

[assembly: TestCollectionOrderer(nameof(LongestFirst), "Game.Tests")]

/// <summary>Classes run side by side, in any order otherwise: a long one that begins last keeps all waiting.</summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    private static readonly string[] longest =
    [
        nameof(EveryScreenTests), nameof(MonthTests), nameof(WrongClockTests), nameof(WorldTests),
        nameof(CampaignTests), nameof(ResizedTests), nameof(CoveredTests), nameof(EveryEventTests),
    ];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderByDescending(one => longest.Any(name => one.DisplayName.EndsWith(" " + name)));
}
