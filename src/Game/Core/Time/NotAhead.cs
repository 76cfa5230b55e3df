using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// For a stored moment that has been, or that lies so many hours ahead at most. One that lies further ahead was stored
/// while the clock was ahead: it is now, or a pause of minutes would last for a year.
/// <c>[JsonConverter(typeof(NotAhead))] public DateTime lastTime;</c>
/// </summary>
public sealed class NotAhead(double hours) : JsonConverter<DateTime>
{
    /// <summary>
    /// For what lasts for days, and was begun in time: a start with a clock that is behind mustn't take any of it.
    /// </summary>
    public const double Month = 30 * 24;

    public NotAhead() : this(0) { }

    public override DateTime ReadJson(JsonReader reader, Type type, DateTime old, bool hasOld, JsonSerializer by)
    {
        var moment = by.Deserialize<DateTime>(reader);
        var now = moment.Kind == DateTimeKind.Utc ? Util.DateUtcNow : Util.DateNow;
        return (moment - now).TotalHours > hours ? now : moment;
    }

    public override void WriteJson(JsonWriter writer, DateTime moment, JsonSerializer by) => writer.WriteValue(moment);
}
