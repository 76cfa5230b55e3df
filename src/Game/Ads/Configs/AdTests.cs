namespace Zimoweave;

// A/B tests set these properties by name, to replace the usual limits for ads.

internal sealed class AdTestValues
{
    public InterstitialTestConfig? Pacing, Hybrid;
    public CoinMultiplierTestConfig? Multiplier;
    public AdPlacementConfig? FreeLife;

    public static AdTestValues Current => App.Get<AdTestValues>();
}

/// <summary>Changes how often interstitials appear. "Iaa" stands for in-app advertising.</summary>
public static class InterstitialIaaPacingTest
{
    public static InterstitialTestConfig? IaaInterstitials
        { get => AdTestValues.Current.Pacing; set => AdTestValues.Current.Pacing = value; }
    public static InterstitialTestConfig? GetConfig() => IaaInterstitials;
}

/// <summary>
/// Changes how often interstitials appear, like <see cref="InterstitialIaaPacingTest"/>. If both are set, this one is
/// ignored.
/// </summary>
public static class InterstitialHybridEcpmTest
{
    public static InterstitialTestConfig? HybridInterstitials
        { get => AdTestValues.Current.Hybrid; set => AdTestValues.Current.Hybrid = value; }
    public static InterstitialTestConfig? GetConfig() => HybridInterstitials;
}

/// <summary>Changes the limits of the ad that multiplies coins, and how long the multiplier lasts.</summary>
public static class CoinMultiplierEcpmTest
{
    public static CoinMultiplierTestConfig? CoinMultiplierEcpm
        { get => AdTestValues.Current.Multiplier; set => AdTestValues.Current.Multiplier = value; }
    public static CoinMultiplierTestConfig? GetConfig() => CoinMultiplierEcpm;
}

/// <summary>Changes the limits of the ad that gives another life in a lost level.</summary>
public static class FreeRewindTest
{
    public static AdPlacementConfig? FreeLifeAdOverride
        { get => AdTestValues.Current.FreeLife; set => AdTestValues.Current.FreeLife = value; }
    public static AdPlacementConfig? GetConfig() => FreeLifeAdOverride;
}

public sealed class InterstitialTestConfig
{
    /// <summary>The first range that fits the player applies.</summary>
    public List<InterstitialEcpmRange>? Configs { get; set; }

    public InterstitialEcpmRange? FindRange(ECPMRecord? firstEcpm, DateTime installDate, DateTime now) =>
        Configs?.Find(range => range?.Matches(firstEcpm, installDate, now) == true);
}

/// <summary>The pacing of interstitials for players whose first rewarded ad earned an eCPM in this range.</summary>
public sealed class InterstitialEcpmRange : InterstitialPacingConfig
{
    public bool BlockInterstitials { get; set; }
    /// <summary>The range of the eCPM in US dollars. The minimum is included, the maximum is not.</summary>
    public float? MinEcpm { get; set; }
    public float? MaxEcpm { get; set; }
    /// <summary>True if the range also applies to players whose eCPM is unknown.</summary>
    public bool IncludesNoEcpm { get; set; }
    /// <summary>How many hours after the installation the range applies. 0 means forever.</summary>
    public int ActiveHours { get; set; }

    public bool Matches(ECPMRecord? firstEcpm, DateTime installDate, DateTime now)
    {
        if (ActiveHours > 0 && now >= installDate.AddHours(ActiveHours)) return false;
        if (MinEcpm == null && MaxEcpm == null) return true;
        if (firstEcpm == null) return IncludesNoEcpm;
        return firstEcpm.ECPM >= (MinEcpm ?? 0) && (MaxEcpm == null || firstEcpm.ECPM < MaxEcpm);
    }
}
