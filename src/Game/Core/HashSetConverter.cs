using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Stores a set as a list. What was stored as nothing is read as an empty set.</summary>
public class HashSetConverter<T> : JsonConverter<HashSet<T>>
{
    public override void WriteJson(JsonWriter writer, HashSet<T>? value, JsonSerializer serializer) =>
        serializer.Serialize(writer, value?.ToList());

    public override HashSet<T> ReadJson(
        JsonReader reader, Type objectType, HashSet<T>? existingValue, bool hasExistingValue,
        JsonSerializer serializer) =>
        [.. serializer.Deserialize<List<T>>(reader) ?? []];
}

/// <summary>The same for texts: machine code makes no class that has to be put together first.</summary>
public sealed class TextSetConverter : HashSetConverter<string>;
