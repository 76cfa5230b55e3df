namespace Zimoweave;

/// <summary>Gives the tokens of the seasonal collection that other features pay.</summary>
public static class SeasonalCollectionEventGrantService
{
    /// <summary>Another feature paid something: some of them pay tokens on top.</summary>
    [NotBuiltYet("the seasonal collection")]
    public static bool ObservePayout(string sourceEventName, int sourceVersion, string reason) => false;

    /// <summary>How many tokens a payout would bring now.</summary>
    [NotBuiltYet("the seasonal collection")]
    public static int PreviewPayout(string sourceEventName, int sourceVersion, string reason) => 0;

    /// <summary>Gives tokens that stand in another feature's own list of rewards.</summary>
    [NotBuiltYet("the seasonal collection")]
    public static bool TryGrant(string sourceEventName, int sourceVersion, string reason, int amount) => false;
}
