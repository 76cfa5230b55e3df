namespace Zimoweave;

/// <summary>The colours of the sky and of the water in a season, each from top to bottom.</summary>
/// <param name="glow">How bright the sun makes its corner of the sky, from 0 to 1.</param>
public sealed record SeasonSkyColours(string sky, string water, float glow = .45f);

public static class SeasonSky
{
    /// <summary>
    /// Returns an island's time of day with the sky and the water of the season. The land keeps its own light.
    /// </summary>
    public static TimeOfDay InSeason(this TimeOfDay timeOfDay)
    {
        if (SkinableResourceProvider.AssetFetch<SeasonSkyColours>("air") is not { } air) return timeOfDay;
        return timeOfDay with
        {
            Sky = TimesOfDay.ParseColours(air.sky), Water = TimesOfDay.ParseColours(air.water), Glow = air.glow,
        };
    }
}
