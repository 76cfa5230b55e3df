using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Reads a value that the server sends as text, for a property that it may set by name.</summary>
public static class TunableValue
{
    /// <summary>
    /// Converts the text to the type, and throws if that is impossible. For int and bool, null means 0 and false.
    /// </summary>
    public static object? Parse(string? text, Type type) =>
        type == typeof(int) ? text == null ? 0 : int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture)
        : type == typeof(bool) ? text != null && bool.Parse(text)
        : type == typeof(string) ? text
        : type == typeof(float) ? float.Parse(text!, NumberStyles.Float, CultureInfo.InvariantCulture)
        : text == null ? null : JsonConvert.DeserializeObject(text, type);

    /// <summary>The public static properties that can be set.</summary>
    public static IEnumerable<PropertyInfo> GetProperties(Type holder) =>
        holder.GetProperties(BindingFlags.Public | BindingFlags.Static).Where(property => property.CanWrite);
}
