using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Reads and changes JSON values by path. Null and empty values aren't stored; a list is stored as a node with the
/// children 0, 1, 2. Names contain no slash.
/// </summary>
public static class RealtimeValue
{
    /// <summary>Values that are nested more deeply couldn't be read by the games that receive them.</summary>
    private const int MaxDepth = 50;

    public static bool IsValid(string? path, JToken? value) =>
        path != null && path.AsSpan().Count('/') + GetDepth(value) < MaxDepth;

    private static int GetDepth(JToken? value)
    {
        if (value is not JContainer node) return 0;
        int deepestChild = node.Select(GetDepth).DefaultIfEmpty().Max();
        return node is JProperty ? deepestChild : deepestChild + 1;
    }

    /// <summary>A placeholder for the server's time, which the server fills in when it writes the value.</summary>
    public static JToken ServerTime => new JObject { ["time"] = "now" };

    public static JToken? GetAt(JToken? root, string path)
    {
        foreach (string name in SplitPath(path)) root = (root as JObject)?[name];
        return root;
    }

    /// <summary>Returns the tree with another value at the path. The old tree isn't changed.</summary>
    public static JToken? SetAt(JToken? root, string path, JToken? value) =>
        SetAt(root, SplitPath(path), Normalize(value));

    private static JToken? SetAt(JToken? root, ReadOnlySpan<string> path, JToken? value)
    {
        if (path.IsEmpty) return value;
        var node = root is JObject oldNode ? new JObject(oldNode) : [];
        if (SetAt(node[path[0]], path[1..], value) is { } child) node[path[0]] = child;
        else node.Remove(path[0]);
        return node.Count > 0 ? node : null;
    }

    /// <summary>
    /// Converts a value to the form that the game's records expect: a node with the children 0, 1, 2 becomes a list
    /// again.
    /// </summary>
    public static JToken? RestoreLists(JToken? value)
    {
        if (value is not JObject node) return value;
        bool isList = Enumerable.Range(0, node.Count).All(i => node.ContainsKey($"{i}"));
        if (isList) return new JArray(Enumerable.Range(0, node.Count).Select(i => RestoreLists(node[$"{i}"])));
        return new JObject(node.Properties().Select(child => new JProperty(child.Name, RestoreLists(child.Value))));
    }

    /// <summary>True if one of the paths leads to the other's node, or to a node above it.</summary>
    public static bool Overlaps(string path, string otherPath) =>
        $"{path}/".StartsWith($"{otherPath}/", StringComparison.Ordinal)
        || $"{otherPath}/".StartsWith($"{path}/", StringComparison.Ordinal);

    /// <summary>Converts a value to the stored form, which has no null, no empty values and no lists.</summary>
    private static JToken? Normalize(JToken? value)
    {
        if (value is not JContainer) return value is { Type: JTokenType.Null } ? null : value;
        var children = value is JArray list ? list.Select((item, i) => new JProperty($"{i}", item))
            : ((JObject)value).Properties();
        var node = new JObject();
        foreach (var child in children)
            if (!child.Name.Contains('/') && Normalize(child.Value) is { } cleaned) node.Add(child.Name, cleaned);
        return node.Count > 0 ? node : null;
    }

    private static string[] SplitPath(string path) => path.Split('/', StringSplitOptions.RemoveEmptyEntries);
}
