/*
 * Turns a sequence of named values into one JSON object and returns it as text. The public method
 * opens the JSON writer and passes the whole sequence to a private overload, which chooses the
 * JSON form by the value's runtime type. Tables and lists lead back into that overload for each
 * item, so nesting can have any depth.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A value that must never be sent or written down, such as a receipt.</summary>
public sealed record Confidential(string Text)
{
    /// <summary>
    /// Replaces the text that a record would generate, which would include Text. In JSON the value
    /// becomes "".
    /// </summary>
    public override string ToString() => "";
}

/// <summary>Writes named values as one line of JSON, in their order.</summary>
public static class JsonLine
{
    public static string Write(params IEnumerable<NamedValue> values)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        using (var writer = new JsonTextWriter(text)) Write(writer, values);
        return text.ToString();
    }

    private static void Write(JsonWriter writer, object? value)
    {
        switch (value)
        {
            // Has to stand before the list case: a table is enumerable too and would otherwise
            // become an array.
            case IEnumerable<NamedValue> values:
                writer.WriteStartObject();
                foreach (var (name, item) in values) Write(writer, name, item);
                writer.WriteEndObject();
                break;
            // A string is a sequence of characters, so without the exclusion it would be written
            // as an array.
            case IEnumerable list and not string:
                writer.WriteStartArray();
                foreach (object? item in list) Write(writer, item);
                writer.WriteEndArray();
                break;
            case Enum or Confidential or Guid:
                writer.WriteValue($"{value}");
                break;
            default:
                writer.WriteValue(value);
                break;
        }
    }

    private static void Write(JsonWriter writer, string name, object? value)
    {
        writer.WritePropertyName(name);
        Write(writer, value);
    }
}
