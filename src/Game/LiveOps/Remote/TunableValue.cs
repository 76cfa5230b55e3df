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
    public static object? Parse(string? text, Type type)
    {
        if (type == typeof(int))
            return text == null ? 0 : int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);
        if (type == typeof(bool)) return text != null && bool.Parse(text);
        if (type == typeof(string)) return text;
        if (type == typeof(float)) return float.Parse(text!, NumberStyles.Float, CultureInfo.InvariantCulture);
        return text == null ? null : JsonConvert.DeserializeObject(text, type);
    }

    /// <summary>The public static properties that can be set.</summary>
    public static IEnumerable<PropertyInfo> GetProperties(Type holder) =>
        holder.GetProperties(BindingFlags.Public | BindingFlags.Static).Where(property => property.CanWrite);
}
