using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Reads a stored time that must lie in the past, or at most so many hours ahead. One that lies further ahead was
/// stored while the clock was ahead. It becomes the current time, because otherwise a pause of minutes could last for a
/// year. <c>[JsonConverter(typeof(PastTimeConverter))] public DateTime lastTime;</c>
/// </summary>
public sealed class PastTimeConverter(double maxHoursAhead) : JsonConverter<DateTime>
{
    /// <summary>
    /// For things that last for days. With a smaller limit, a single start with a clock that is behind would shorten
    /// them.
    /// </summary>
    public const double Month = 30 * 24;

    public PastTimeConverter() : this(0) { }

    public override DateTime ReadJson(
        JsonReader reader, Type type, DateTime existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        var time = serializer.Deserialize<DateTime>(reader);
        var now = time.Kind == DateTimeKind.Utc ? Util.DateUtcNow : Util.DateNow;
        return (time - now).TotalHours > maxHoursAhead ? now : time;
    }

    public override void WriteJson(JsonWriter writer, DateTime time, JsonSerializer serializer) =>
        writer.WriteValue(time);
}
