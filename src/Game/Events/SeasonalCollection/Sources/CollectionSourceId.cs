using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The features that can give sweets. Keep these names, because configurations and save files contain them.
/// </summary>
public enum CollectionSourceId
{
    unknown, seasonal_calendar, after_the_storm, chain_offer, coffee_coupons, coupon_mania, freegift, holiday_offer,
    radiz_ivadure, jigsaw, lava_event, zodede_dariduri, zodede_dariduri_v2, ravudade, zimodoku, vedarudo, nonstop_zimo,
    race_event, rocket_rise, rush_hour, season_pass, submarine_rise,
    treasure_chest = 23,  // the number 22 isn't in use
}

/// <summary>
/// Reads the names of sources from the configuration. An unknown name is logged, and its source gives nothing.
/// </summary>
public sealed class CollectionSourceIdConverter : JsonConverter<CollectionSourceId>
{
    public override CollectionSourceId ReadJson(JsonReader reader, Type type, CollectionSourceId old, bool has,
        JsonSerializer serializer)
    {
        var id = CollectionSourceKind.Parse($"{reader.Value}");
        if (id == CollectionSourceId.unknown)
            DebugLogger.Log(LoggingTopic.Backend,
                $"SeasonalCollectionEvent config names an unknown source event: {reader.Value}");
        return id;
    }

    public override void WriteJson(JsonWriter writer, CollectionSourceId value, JsonSerializer serializer) =>
        writer.WriteValue($"{value}");
}
