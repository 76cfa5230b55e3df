namespace Zimoweave;

/// <summary>
/// How the island's name, the way on and the doors to other screens lie on the map, and the room that they leave the
/// island. Each makes it larger than the one before, and needs a broader window.
/// </summary>
public sealed record MapPlan(Insets Around)
{
    /// <summary>One below the other, as on a phone.</summary>
    public static readonly MapPlan Column = new(new Insets(0, 200, 0, 540));
    /// <summary>The way on beside the doors, and the name between the counters.</summary>
    public static readonly MapPlan Row = new(new Insets(0, 180, 0, 230));
    /// <summary>Name and way on beside the island, which rises between the counters.</summary>
    public static readonly MapPlan Wide = new(new Insets(0, 30, 0, 200));

    public static MapPlan Of(Vector2 window) => window.IsBroad() ? Wide : window.IsHalf() ? Row : Column;
}
