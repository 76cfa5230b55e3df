using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How often a rewarded ad may be offered. A limit below 1 means no limit.</summary>
public class AdPlacementConfig
{
    public int DailyCap { get; set; }
    public int SessionCap { get; set; }
    /// <summary>The pause between two ads, in minutes.</summary>
    public int Cooldown { get; set; }
    /// <summary>The level that the player has to reach first.</summary>
    public int MinLevel { get; set; }
}

public sealed class CoinMultiplierTestConfig : AdPlacementConfig
{
    /// <summary>How long the multiplier lasts, in minutes.</summary>
    public int Duration { get; set; }
}

/// <summary>The limits of all ad offers in a group of countries.</summary>
public sealed class CountryAdGroupConfig
{
    /// <summary>The codes of the countries. "DEFAULT" stands for all that no group contains.</summary>
    public List<string>? Countries;
    /// <summary>The limits of each ad offer, by its <see cref="AdPlacementBase.Key"/>.</summary>
    public Dictionary<string, AdPlacementConfig>? Config;
}

/// <summary>The limits of all ad offers, for each group of countries.</summary>
public sealed class GeosAdPlacementConfig
{
    public List<CountryAdGroupConfig>? CountryAdGroupConfig;
    [JsonIgnore] private bool isUpdateRequired;

    /// <summary>Returns the limits of an ad offer in the player's country.</summary>
    public AdPlacementConfig? GetAdSpecificPlacementConfig(AdPlacementBase offer)
    {
        var group = FindGroup(Player.Settings.CountryCode) ?? FindGroup("DEFAULT");
        return offer.Key is { } key ? group?.Config?.GetValueOrDefault(key) : null;

        CountryAdGroupConfig? FindGroup(string? country)
        {
            if (country == null) return null;
            return CountryAdGroupConfig?.Find(candidate =>
                candidate?.Countries?.Contains(country, StringComparer.OrdinalIgnoreCase) == true);
        }
    }

    /// <summary>
    /// Marks the limits as changed. The offers then start counting again from 0. The next limits from the server come
    /// as a new object, without the mark.
    /// </summary>
    public void SetUpdateRequired() => isUpdateRequired = true;
    public bool GetUpdateRequired() => isUpdateRequired;
}
