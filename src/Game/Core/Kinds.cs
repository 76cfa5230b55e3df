namespace Zimoweave;

/// <summary>The game's classes of one kind: whoever writes a new one has nothing to register.</summary>
public static class Kinds
{
    private static readonly Type[] all = typeof(Kinds).Assembly.GetTypes();         // takes a while: once for everybody

    public static IEnumerable<Type> Of<T>() where T : class =>
        all.Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract);
}
