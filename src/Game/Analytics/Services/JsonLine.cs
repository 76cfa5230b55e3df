using System.Collections;
using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A value that must never be sent or written down, such as a receipt.</summary>
public sealed record Confidential(string Text)
{
    public override string ToString() => "";
}

/// <summary>Writes named values as one line of JSON, in their order.</summary>
public static class JsonLine
{
    public static string Write(params IEnumerable<(string Name, object? Value)> values)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        using (var to = new JsonTextWriter(text)) Write(to, values);
        return text.ToString();
    }

    private static void Write(JsonWriter to, object? value)
    {
        switch (value)
        {
            case IEnumerable<(string Name, object? Value)> values:
                to.WriteStartObject();
                foreach (var (name, one) in values) Write(to, name, one);
                to.WriteEndObject();
                break;
            case IEnumerable list and not string:
                to.WriteStartArray();
                foreach (object? one in list) Write(to, one);
                to.WriteEndArray();
                break;
            case Enum or Confidential or Guid:
                to.WriteValue($"{value}");
                break;
            default:
                to.WriteValue(value);
                break;
        }
    }

    private static void Write(JsonWriter to, string name, object? value)
    {
        to.WritePropertyName(name);
        Write(to, value);
    }
}
