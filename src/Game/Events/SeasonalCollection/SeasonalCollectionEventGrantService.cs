namespace Zimoweave;

/// <summary>Gives the tokens of the seasonal collection that other features pay.</summary>
public static class SeasonalCollectionEventGrantService
{
    /// <summary>Another feature paid something: some of them pay tokens on top.</summary>
    [NotBuiltYet("the seasonal collection")]
    public static bool ObservePayout(string sourceEventName, int sourceVersion, string reason) => false;

    /// <summary>Gives tokens that stand in another feature's own list of rewards.</summary>
    [NotBuiltYet("the seasonal collection")]
    public static bool TryGrant(string sourceEventName, int sourceVersion, string reason, int amount) => false;
}
