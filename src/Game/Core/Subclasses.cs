namespace Zimoweave;

/// <summary>
/// Finds all classes of the game that derive from a certain one, so that a new class needn't be registered anywhere.
/// </summary>
public static class Subclasses
{
    private static readonly Type[] allTypes = typeof(Subclasses).Assembly.GetTypes();  // slow, so it is done only once

    public static IEnumerable<Type> Of<T>() where T : class =>
        allTypes.Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract);
}
