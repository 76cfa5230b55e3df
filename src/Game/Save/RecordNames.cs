using System.Reflection;

namespace Zimoweave;

/// <summary>Gives the name under which a record is saved, if it isn't the name of the class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// The names under which records are saved: the names of their classes, unless <see cref="StoredAttribute"/> gives
/// another. Players' saves contain these names, so a renamed class needs the attribute with its old name. Saved text
/// can create only the classes listed here.
/// </summary>
public static class RecordNames
{
    private static readonly Dictionary<string, Type> typesByName = Subclasses.Of<SaveData>()
        .ToDictionary(type => type.GetCustomAttribute<StoredAttribute>()?.Name ?? type.Name);

    private static readonly Dictionary<Type, string> namesByType = typesByName.ToDictionary(t => t.Value, t => t.Key);

    public static IEnumerable<string> All => typesByName.Keys;
    public static Type? TypeOf(string name) => typesByName.GetValueOrDefault(name);
    public static string NameOf(Type type) => namesByType[type];
}
