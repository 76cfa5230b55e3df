using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Reads objects whose class is named in the JSON text, as "$type". Only the given classes are allowed, because a text
/// from outside must not be able to create just any object; all others give null.
/// </summary>
public abstract class KnownTypeConverter<T>(params Type[] allowedTypes) : JsonConverter where T : class
{
    public override bool CanConvert(Type type) => type == typeof(T);

    public override object? ReadJson(JsonReader reader, Type type, object? existingValue, JsonSerializer serializer)
    {
        if (JToken.Load(reader) is not JObject jsonObject) return null;
        string typeName = $"{jsonObject["$type"]}".Split(',')[0].Split('.')[^1];
        var knownType = Array.Find(allowedTypes, allowedType => allowedType.Name == typeName);
        return knownType == null ? null : jsonObject.ToObject(knownType);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value == null)
        {
            writer.WriteNull();
            return;
        }
        var jsonObject = JObject.FromObject(value);
        jsonObject.AddFirst(new JProperty("$type", value.GetType().Name));
        jsonObject.WriteTo(writer);
    }
}
