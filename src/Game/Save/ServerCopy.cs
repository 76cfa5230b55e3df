using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A record in the form in which the server keeps it: named values, each as a JSON text of its own.</summary>
public sealed class ServerCopy(string json)
{
    private readonly Dictionary<string, string> texts =
        JsonConvert.DeserializeObject<Dictionary<string, string>>(json) ?? [];

    public static string Write(params NamedValues values) => JsonConvert.SerializeObject(
        values.ToDictionary(value => value.Name, value => JsonConvert.SerializeObject(value.Value)));

    public bool Contains(string name) => texts.ContainsKey(name);
    public string? GetText(string name) => texts.GetValueOrDefault(name);

    /// <summary>Returns a value of the copy, or the device's own value if the copy doesn't contain it.</summary>
    public T Read<T>(string name, T ownValue) =>
        texts.TryGetValue(name, out string? text) ? JsonConvert.DeserializeObject<T>(text)! : ownValue;
    public DateTime ReadDay(string name, DateTime ownValue) => GetText(name) is { } day ? Util.ReadDay(day) : ownValue;
}
