namespace Zimoweave;

/// <summary>Knows which videos can be offered, and when one is due between levels.</summary>
public sealed class AdsController : PersistentSingleton<AdsController>
{
    /// <summary>The offer of this kind, or none.</summary>
    [NotBuiltYet("the ad services")]
    public T? GetAdPlacement<T>() where T : AdPlacementBase => null;

    /// <summary>Tests have changed how often videos may be offered.</summary>
    [NotBuiltYet("the ad services")]
    public void ReapplyPlacementConfigs() { }

    /// <summary>A level was passed: is a video due?</summary>
    [NotBuiltYet("the ad services")]
    public bool RegisterPassedLevel() => false;
    [NotBuiltYet("the ad services")]
    public bool RegisterFailedLevel() => false;

    /// <summary>Shows a video between levels, and calls back when it is over, or at once.</summary>
    [NotBuiltYet("the ad services")]
    public void TryShowInterstitialWithAdBreak(Action finished) => finished();
}
