using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// For a moment that others write, in whatever zone: here it is compared with UTC. Without a zone it is UTC already.
/// <c>[JsonConverter(typeof(InUtc))] public DateTime DateStart;</c>
/// </summary>
public sealed class InUtc : JsonConverter
{
    public override bool CanConvert(Type type) => type == typeof(DateTime) || type == typeof(DateTime?);
    public override bool CanWrite => false;

    public override object? ReadJson(JsonReader reader, Type type, object? old, JsonSerializer by) =>
        by.Deserialize(reader, type) switch
        {
            DateTime { Kind: DateTimeKind.Local } here => here.ToUniversalTime(),
            DateTime utc => DateTime.SpecifyKind(utc, DateTimeKind.Utc),
            var none => none,
        };

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer by) =>
        throw new NotSupportedException();
}
