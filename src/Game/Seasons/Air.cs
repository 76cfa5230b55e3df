namespace Zimoweave;

/// <summary>The hue of the sky and of the water in a season: each from above to below.</summary>
public sealed record Air(string sky, string water, float glow = .45f);

public static class SeasonAir
{
    /// <summary>The hour of an island, in the air of the season. The land keeps its own light.</summary>
    public static Hour InSeason(this Hour hour) => SkinableResourceProvider.AssetFetch<Air>("air") is { } air
        ? hour with { Sky = Hours.Colours(air.sky), Water = Hours.Colours(air.water), Glow = air.glow } : hour;
}
