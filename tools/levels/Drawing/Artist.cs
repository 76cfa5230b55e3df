namespace LevelMaker;

/// <summary>The ways to make a puzzle of an icon, under the letters that the lists of subjects use.</summary>
static class Artist
{
    public const string Ways = "abcde";

    /// <summary>
    /// a: outline of the flat icon, b: the high contrast drawing, c: whole colours; d and e: as a and c, from the Noto
    /// set. Null when no puzzle comes of it.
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
