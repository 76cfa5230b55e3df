namespace Zimoweave;

/// <summary>
/// Creates scenes, popups and other nodes by name: "GamePausePopup" is the class of that name. Names come from enums
/// and fixed tables, never from outside the game.
/// </summary>
public sealed class NodeFactory
{
    private readonly Dictionary<string, Func<Node>> registered = [];

    public static NodeFactory Instance => App.Get<NodeFactory>();

    /// <summary>Creates a node of the class with this name. Returns null if there is no such class.</summary>
    public T? Create<T>(string name) where T : Node
    {
        if (registered.TryGetValue(name, out var create)) return (T)create();
        return FindType(name) is { } type ? (T?)Activator.CreateInstance(type) : null;
    }

    /// <summary>Sets another way to create the node with this name.</summary>
    public void Add(string name, Func<Node> create) => registered[name] = create;

    public bool CanCreate(string name) => registered.ContainsKey(name) || FindType(name) != null;

    private static Type? FindType(string name) =>
        typeof(NodeFactory).Assembly.GetType("Zimoweave." + name) is { IsAbstract: false } type ? type : null;
}
