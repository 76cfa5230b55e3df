using System.Reflection;

namespace Zimoweave;

/// <summary>The record is stored under another name than its class has.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// The names under which records are stored: those of their classes, unless <see cref="StoredAttribute"/> gives
/// another. They stand in the players' saves: whoever renames a class gives it the old name there. A stored text can
/// make nothing but these.
/// </summary>
public static class RecordNames
{
    private static readonly Dictionary<string, Type> types = Kinds.Of<SaveData>()
        .ToDictionary(type => type.GetCustomAttribute<StoredAttribute>()?.Name ?? type.Name);

    private static readonly Dictionary<Type, string> names = types.ToDictionary(t => t.Value, t => t.Key);

    public static IEnumerable<string> All => types.Keys;
    public static Type? TypeOf(string name) => types.GetValueOrDefault(name);
    public static string NameOf(Type type) => names[type];
}
