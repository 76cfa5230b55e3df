using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Reads a time that was written elsewhere, in any time zone, and converts it to UTC. A time without a zone is taken
/// for UTC. <c>[JsonConverter(typeof(UtcConverter))] public DateTime DateStart;</c>
/// </summary>
public sealed class UtcConverter : JsonConverter
{
    public override bool CanConvert(Type type) => type == typeof(DateTime) || type == typeof(DateTime?);
    public override bool CanWrite => false;

    public override object? ReadJson(JsonReader reader, Type type, object? existingValue, JsonSerializer serializer) =>
        serializer.Deserialize(reader, type) switch
        {
            DateTime { Kind: DateTimeKind.Local } localTime => localTime.ToUniversalTime(),
            DateTime utcTime => DateTime.SpecifyKind(utcTime, DateTimeKind.Utc),
            var other => other,
        };

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
