namespace LevelMaker;

/// <summary>Turns icons into puzzles in several ways, each with a letter that the lists in "subjects" use.</summary>
static class Artist
{
    public const string Methods = "abcde";

    /// <summary>
    /// Draws an icon as a puzzle; null if that gives no solvable puzzle. The ways are a: outline of the flat icon, b:
    /// the high contrast icon, c: whole colours, d and e: like a and c, but with the Noto icon.
    /// </summary>
    public static Puzzle? Draw(string icon, int n, char way)
    {
        if (Icon.Load(way is 'd' or 'e' ? "noto" : "fluent-emoji-flat", icon) is not { } colours) return null;
        return Draw(icon, colours, n, way, fill: false) ?? Draw(icon, colours, n, way, fill: true);
    }

    private static Puzzle? Draw(string icon, Icon colours, int n, char way, bool fill)
    {
        if (way == 'b') return DrawBold(icon, colours, n, fill);
        var drawing = way is 'c' or 'e' ? Shades.Draw(colours, n) : Outline.Draw(colours, n);
        return drawing == null ? null : Inker.Ink(drawing, colours, n, fill: fill);
    }

    private static Puzzle? DrawBold(string icon, Icon colours, int n, bool fill)
    {
        var model = Stencil.Load(icon);
        return (n >= 15 ? [0, 2] : new[] { 0, 2, 4 }).Select(thicker => Stencil.Load(icon, thicker))
            .Select(drawing => drawing == null ? null : Inker.Ink(drawing, colours, n, model, fill))
            .Where(puzzle => puzzle != null).MaxBy(puzzle => puzzle!.Likeness);
    }
}
