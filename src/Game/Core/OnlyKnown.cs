using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// A text never chooses the class that is made: its "$type" may only name one of these, and anything else is none.
/// </summary>
public abstract class OnlyKnown<T>(params Type[] kinds) : JsonConverter where T : class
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
        var text = value == null ? null : JObject.FromObject(value);
        text?.AddFirst(new JProperty("$type", value!.GetType().Name));
        (text ?? (JToken)JValue.CreateNull()).WriteTo(writer);
    }
}
