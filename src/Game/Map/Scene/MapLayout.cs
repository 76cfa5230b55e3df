namespace Zimoweave;

/// <summary>
/// The layouts of the map: where the island's name, the play button and the bottom bar lie, and the space that they
/// leave for the island. Each layout shows a larger island than the one before, and needs a wider window.
/// </summary>
/// <param name="Margins">The space around the island.</param>
public sealed record MapLayout(Insets Margins)
{
    /// <summary>All below each other, as on a phone.</summary>
    public static readonly MapLayout Column = new(new Insets(0, 200, 0, 540));
    /// <summary>The play button beside the bottom bar, and the name between the counters at the top.</summary>
    public static readonly MapLayout Row = new(new Insets(0, 180, 0, 230));
    /// <summary>The name and the play button beside the island, which reaches up between the counters.</summary>
    public static readonly MapLayout Wide = new(new Insets(0, 30, 0, 200));

    public static MapLayout For(Vector2 window)
    {
        if (window.IsWiderThanHigh()) return Wide;
        return window.IsHalfScreen() ? Row : Column;
    }
}
