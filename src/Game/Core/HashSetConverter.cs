using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Stores a set as a list. A stored null is read as an empty set.</summary>
public class HashSetConverter<T> : JsonConverter<HashSet<T>>
{
    public override void WriteJson(JsonWriter writer, HashSet<T>? value, JsonSerializer serializer) =>
        serializer.Serialize(writer, value?.ToList());

    public override HashSet<T> ReadJson(
        JsonReader reader, Type objectType, HashSet<T>? existingValue, bool hasExistingValue,
        JsonSerializer serializer) =>
        [.. serializer.Deserialize<List<T>>(reader) ?? []];
}

/// <summary>
/// Stores a set of texts as a list. It is a class of its own, because the game compiled to machine code can't create
/// generic classes while it runs.
/// </summary>
public sealed class TextSetConverter : HashSetConverter<string>;
