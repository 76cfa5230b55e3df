namespace Zimoweave;

/// <summary>The two sides of a duel. The player's own side is always blue, the opponent's orange.</summary>
public enum DuelSide { Mine, Rival }

public static class DuelSides
{
    private static readonly Color mine = new(0xFF4D8DF6), rival = new(0xFFFF9340);
    /// <summary>The opponent's cells also have a dot, for players who can't tell the colours apart.</summary>
    private static readonly TileSet rivalTiles = new("rival", ["#FFBE6B", "#F9822F"], "Dot");

    public static Color Colour(this DuelSide side) => side == DuelSide.Mine ? mine : rival;
    /// <summary>The colour of letters, and of the outlines of white letters.</summary>
    public static Color Ink(this DuelSide side) => side == DuelSide.Mine ? new(0xFF1F52B8) : new(0xFFB9521B);
    public static Tone Tone(this DuelSide side) => side == DuelSide.Mine ? Zimoweave.Tone.Blue : Zimoweave.Tone.Warm;

    /// <summary>
    /// Returns the text that says who begins ("first") or whose turn it is ("turn"). A player who has no name is
    /// addressed as "you".
    /// </summary>
    public static string GetTurnText(this DuelSide side, string key, string name) =>
        side == DuelSide.Mine && name == Text.Misc("me") ? Text.LiveOps($"clash_you_{key}")
            : Text.LiveOps($"clash_user_{key}", ("USERNAME", name));

    /// <summary>
    /// The look of the cells that a side has solved. The player's own cells look as chosen in the collection, unless
    /// that is as bright an orange as the opponent's.
    /// </summary>
    public static TileSet Tiles(this DuelSide side)
    {
        if (side == DuelSide.Rival) return rivalTiles;
        var chosen = CosmeticLoader.SelectedTiles;
        chosen.Fill.FirstColour.ToHsl(out float hue, out float saturation, out _);
        return hue is > 28 and < 40 && saturation > 90 ? CosmeticLoader.GetThemeTiles(CosmeticsSave.Default) : chosen;
    }
}
