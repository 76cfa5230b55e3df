using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Reads objects whose class is named in the JSON text, as "$type". Only the given classes are allowed, because a text
/// from outside must not be able to create just any object; all others give null.
/// </summary>
public abstract class KnownTypeConverter<T>(params Type[] kinds) : JsonConverter where T : class
{
    public override bool CanConvert(Type type) => type == typeof(T);

    public override object? ReadJson(JsonReader reader, Type type, object? old, JsonSerializer json)
    {
        if (JToken.Load(reader) is not JObject text) return null;
        string named = $"{text["$type"]}".Split(',')[0].Split('.')[^1];
        return Array.Find(kinds, kind => kind.Name == named) is { } known ? text.ToObject(known) : null;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer json)
    {
        if (value == null)
        {
            writer.WriteNull();
            return;
        }
        var text = JObject.FromObject(value);
        text.AddFirst(new JProperty("$type", value.GetType().Name));
        text.WriteTo(writer);
    }
}
