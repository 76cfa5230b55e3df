namespace Zimoweave;

/// <summary>The type of a level is a bit mask with one bit for each ingredient that the level has.</summary>
public static class EloLevelIngredients
{
    /// <summary>An ingredient's index is its bit.</summary>
    public static IReadOnlyList<Ingredient> All => Ingredient.All;

    /// <summary>The type of a level without ingredients, and the value that accepts any type.</summary>
    public const int RegularLevel = 0, NoRequirement = -1;
    /// <summary>Set if a level contains something that is not in the list.</summary>
    public const int UnknownType = 1 << 30;

    public static readonly int AllIngredientsMask = (1 << All.Count) - 1;
    /// <summary>
    /// The ingredients that change how a level is played, such as layers, and not what is on its board.
    /// </summary>
    public static readonly int FormatMask = MaskOf(ingredient => ingredient.IsFormat);

    public static int MaskOf(Func<Ingredient, bool> isIncluded)
    {
        int mask = 0;
        for (int i = 0; i < All.Count; i++)
            if (isIncluded(All[i])) mask |= 1 << i;
        return mask;
    }

    /// <summary>Returns the bit of an ingredient, or 0 for an unknown name.</summary>
    public static int BitForName(string? name) =>
        MaskOf(ingredient => ingredient.Name.Equals(name?.Trim(), StringComparison.OrdinalIgnoreCase));

    /// <param name="context">Where the names come from, for the error message about unknown names.</param>
    public static int MaskForNames(IEnumerable<string>? names, string context)
    {
        int mask = 0;
        foreach (string name in names ?? [])
        {
            int bit = BitForName(name);
            if (bit == 0) Log.Error($"[Elo] '{name}' in {context} is not a known ingredient and was ignored.");
            mask |= bit;
        }
        return mask;
    }

    public static string Describe(int mask)
    {
        if (mask == NoRequirement) return "Any";
        var names = All.Where((_, i) => (mask & 1 << i) != 0).Select(ingredient => ingredient.Name);
        if ((mask & UnknownType) != 0) names = names.Append("Unknown");
        return string.Join('+', names) is { Length: > 0 } text ? text : "Regular";
    }
}
