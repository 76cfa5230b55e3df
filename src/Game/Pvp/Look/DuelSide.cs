namespace Zimoweave;

/// <summary>The two chairs of a duel. Blue is always one's own, orange the other's.</summary>
public enum DuelSide { Mine, Rival }

public static class DuelSides
{
    private static readonly Color mine = new(0xFF4D8DF6), rival = new(0xFFFF9340);
    /// <summary>Its cells have a dot: one tells them apart without colours too.</summary>
    private static readonly TileSet rivalTiles = new("rival", ["#FFBE6B", "#F9822F"], "Dot");

    public static Color Colour(this DuelSide side) => side == DuelSide.Mine ? mine : rival;
    /// <summary>For letters, and the rims of letters.</summary>
    public static Color Ink(this DuelSide side) => side == DuelSide.Mine ? new(0xFF1F52B8) : new(0xFFB9521B);
    public static Tone Tone(this DuelSide side) => side == DuelSide.Mine ? Zimoweave.Tone.Blue : Zimoweave.Tone.Warm;

    /// <summary>Who begins ("first"), or plays now ("turn"). A player without a name is spoken to.</summary>
    public static string Tell(this DuelSide side, string what, string name) =>
        side == DuelSide.Mine && name == Text.Misc("me") ? Text.LiveOps($"clash_you_{what}")
            : Text.LiveOps($"clash_user_{what}", ("USERNAME", name));

    /// <summary>One's own are those that one chose, unless they are as bright an orange as the other's.</summary>
    public static TileSet Tiles(this DuelSide side)
    {
        if (side == DuelSide.Rival) return rivalTiles;
        var chosen = CosmeticLoader.SelectedTiles;
        chosen.Fill.First.ToHsl(out float hue, out float full, out _);
        return hue is > 28 and < 40 && full > 90 ? CosmeticLoader.GetThemeTiles(CosmeticsSave.Default) : chosen;
    }
}
