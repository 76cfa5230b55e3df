namespace LevelMaker;

/// <summary>Turns icons into puzzles in several ways, each with a letter that the lists in "subjects" use.</summary>
static class PuzzleDrawer
{
    public const string Methods = "abcde";

    /// <summary>
    /// Draws an icon as a puzzle; null if that gives no solvable puzzle. The ways are a: outline of the flat icon, b:
    /// the high contrast icon, c: whole colours, d and e: like a and c, but with the Noto icon.
    /// </summary>
    public static Puzzle? Draw(string iconName, int n, char method)
    {
        if (Icon.Load(method is 'd' or 'e' ? "noto" : "fluent-emoji-flat", iconName) is not { } icon) return null;
        return Draw(iconName, icon, n, method, fillsBoard: false) ?? Draw(iconName, icon, n, method, fillsBoard: true);
    }

    private static Puzzle? Draw(string iconName, Icon icon, int n, char method, bool fillsBoard)
    {
        if (method == 'b') return DrawBold(iconName, icon, n, fillsBoard);
        var drawing = method is 'c' or 'e' ? ColourStencil.Draw(icon, n) : OutlineStencil.Draw(icon, n);
        return drawing == null ? null : PuzzleFitter.Fit(drawing, icon, n, fillsBoard: fillsBoard);
    }

    private static Puzzle? DrawBold(string iconName, Icon icon, int n, bool fillsBoard)
    {
        var originalDrawing = Stencil.Load(iconName);
        return (n >= 15 ? [0, 2] : new[] { 0, 2, 4 }).Select(extraWidth => Stencil.Load(iconName, extraWidth))
            .Select(drawing => drawing == null ? null : PuzzleFitter.Fit(drawing, icon, n, originalDrawing, fillsBoard))
            .Where(puzzle => puzzle != null).MaxBy(puzzle => puzzle!.Likeness);
    }
}
