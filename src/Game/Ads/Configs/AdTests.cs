namespace Zimoweave;

// What a test may put in the place of the usual limits of videos, by the name of the property.

public static class InterstitialIaaPacingTest
{
    private sealed class Held { public InterstitialTestConfig? Config; }

    public static InterstitialTestConfig? IaaInterstitials
    {
        get => App.One<Held>().Config;
        set => App.One<Held>().Config = value;
    }

    public static InterstitialTestConfig? GetConfig() => IaaInterstitials;
}

public static class InterstitialHybridEcpmTest
{
    private sealed class Held { public InterstitialTestConfig? Config; }

    public static InterstitialTestConfig? HybridInterstitials
    {
        get => App.One<Held>().Config;
        set => App.One<Held>().Config = value;
    }

    public static InterstitialTestConfig? GetConfig() => HybridInterstitials;
}

public static class CoinMultiplierEcpmTest
{
    private sealed class Held { public CoinMultiplierTestConfig? Config; }

    public static CoinMultiplierTestConfig? CoinMultiplierEcpm
    {
        get => App.One<Held>().Config;
        set => App.One<Held>().Config = value;
    }

    public static CoinMultiplierTestConfig? GetConfig() => CoinMultiplierEcpm;
}

public static class FreeRewindTest
{
    private sealed class Held { public AdPlacementConfig? Config; }

    public static AdPlacementConfig? FreeLifeAdOverride
    {
        get => App.One<Held>().Config;
        set => App.One<Held>().Config = value;
    }

    public static AdPlacementConfig? GetConfig() => FreeLifeAdOverride;
}

public sealed class InterstitialTestConfig
{
    /// <summary>The first that is for the player holds.</summary>
    public List<InterstitialEcpmRange>? Configs { get; set; }
}

/// <summary>The pacing for players whose first video was worth so much.</summary>
public sealed class InterstitialEcpmRange : InterstitialPacingConfig
{
    public bool BlockInterstitials { get; set; }
    /// <summary>From the first on, up to the second.</summary>
    public float? MinEcpm { get; set; }
    public float? MaxEcpm { get; set; }
    /// <summary>Also for players of whom it isn't known.</summary>
    public bool IncludesNoEcpm { get; set; }
    /// <summary>So many hours after the installation; 0 is for good.</summary>
    public int ActiveHours { get; set; }
}
