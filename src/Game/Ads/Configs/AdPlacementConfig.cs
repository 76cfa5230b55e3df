using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How often a video may be offered; a limit below 1 is none.</summary>
public class AdPlacementConfig
{
    public int DailyCap { get; set; }
    public int SessionCap { get; set; }
    /// <summary>Minutes.</summary>
    public int Cooldown { get; set; }
    public int MinLevel { get; set; }
}

public sealed class CoinMultiplierTestConfig : AdPlacementConfig
{
    /// <summary>Minutes.</summary>
    public int Duration { get; set; }
}

/// <summary>The same limits for a group of countries; "DEFAULT" stands for all others.</summary>
public sealed class CountryAdGroupConfig
{
    public List<string>? Countries;
    public Dictionary<string, AdPlacementConfig>? Config;
}

public sealed partial class GeosAdPlacementConfig
{
    public List<CountryAdGroupConfig>? CountryAdGroupConfig;
    [JsonIgnore] private bool isUpdateRequired;

    /// <summary>The limits of one offer in the player's country.</summary>
    public AdPlacementConfig? GetAdSpecificPlacementConfig(AdPlacementBase offer)
    {
        var group = CountryAdGroupConfig?.Find(one => Holds(one, Player.Settings.CountryCode))
            ?? CountryAdGroupConfig?.Find(one => Holds(one, "DEFAULT"));
        return offer.Key is { } key ? group?.Config?.GetValueOrDefault(key) : null;

        static bool Holds(CountryAdGroupConfig? group, string? country) =>
            group?.Countries?.Contains(country, StringComparer.OrdinalIgnoreCase) == true && country != null;
    }

    /// <summary>The limits have changed: the videos are to take them over.</summary>
    public void SetUpdateRequired() => isUpdateRequired = true;
    public bool GetUpdateRequired() => isUpdateRequired;
}
