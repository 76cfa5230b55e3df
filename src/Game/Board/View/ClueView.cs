namespace Zimoweave;

/// <summary>A clue strip: its numbers, grey when their runs are found.</summary>
public sealed class ClueView : Node
{
    private const float Letters = 50, Digit = 27, Space = 17, Down = 46, Edge = 14;
    /// <summary>On a large board the cells are small: there the numbers take more of them.</summary>
    private const float LargeBoard = 1.2f;

    private readonly PairHolder strip;
    private readonly Dictionary<PairsCover, PairsCoverView> covers = [];
    private readonly float length, grown;

    /// <summary>How long the strips of a board have to be for the fullest line.</summary>
    public static float LengthOf(TileManager board, bool isRow) =>
        Math.Max(isRow ? 110 : 120, board.PairHolders.Where(strip => strip.IsRow == isRow).Max(LengthOf) * Grown(board)) + 10;

    private static float Grown(TileManager board) => board.GridSize.x > 10 ? LargeBoard : 1;

    private static float LengthOf(PairHolder strip) => strip.IsRow
        ? strip.TextPairs.Sum(number => WidthOf(number) + Space) - Space + 2 * Edge
        : strip.TextPairs.Count * Down + Edge * 1.4f;

    private static float WidthOf(PairText number) => number.GetNumber() < 10 ? Digit : Digit * 1.75f;

    public ClueView(TileManager board, PairHolder strip)
    {
        (this.strip, length, grown, Anchor, Touchable) = (strip, LengthOf(board, strip.IsRow) - 14, Grown(board), Place.TopLeft, false);
        (Width, Height) = strip.IsRow ? (length, BoardView.Cell) : (BoardView.Cell, length);
    }

    protected override void OnEnter()
    {
        Opacity = strip.IsShowing ? 1 : 0;
        Listen(strip.Changed, Follow);
        Listen(strip.CoverChanged, ShowCover);
        foreach (var cover in strip.Covers) ShowCover(cover, true);
        Listen(strip.Pulsed, () => Tween(.35f, t => Scale = 1 + .1f * t, Ease.Punch(1)));
    }

    private void Follow()
    {
        Repaint();
        float from = Opacity, to = strip.IsShowing ? 1 : 0;
        if (from != to) Tween(.3f, t => Opacity = from + (to - from) * t);
    }

    private void ShowCover(PairsCover cover, bool comes)
    {
        if (comes) covers[cover] = Add(new PairsCoverView(cover, strip.IsRow));
        else if (covers.Remove(cover, out var view)) view.Unravel();
    }

    protected override void Paint(Pen pen)
    {
        var all = strip.IsRow ? new Rect(0, 4, Extent.X, Extent.Y - 4) : new Rect(4, 0, Extent.X - 4, Extent.Y);
        pen.Box(all, 20, strip.isHighlighted ? Palette.Cream : strip.MyIndex % 2 == 0 ? Palette.Strip : Palette.StripLight);
        if (strip.isHighlighted) pen.Edge(all, 20, 5, Palette.Sun);
        using var font = new SKFont(App.Current.Assets.Font("Baloo2-800"), Letters * grown)
        {
            Hinting = SKFontHinting.None, Subpixel = true, Edging = SKFontEdging.Antialias,
        };
        using var ink = new SKPaint { IsAntialias = true };
        foreach (var (number, middle) in Places())
        {
            ink.Color = number.isSolved ? Palette.Faint : Palette.Ink;
            pen.Canvas.DrawText(number.GetNumber().ToString(), middle.X, middle.Y + Letters * grown * .31f, SKTextAlign.Center, font, ink);
        }
    }

    /// <summary>The numbers lie along the edge that touches the cells.</summary>
    private IEnumerable<(PairText Number, Vector2 Middle)> Places()
    {
        float at = strip.IsRow ? Extent.X - Edge : Extent.Y - Edge * .6f;
        foreach (var number in strip.TextPairs.Reverse())
        {
            float room = (strip.IsRow ? WidthOf(number) : Down) * grown;
            yield return (number, strip.IsRow ? new(at - room / 2, Extent.Y / 2) : new(Extent.X / 2, at - room / 2));
            at -= strip.IsRow ? room + Space * grown : room;
        }
    }

    /// <summary>The middle of a number on the screen.</summary>
    public Vector2 OnScreen(PairText number) => ToScreen(Places().First(place => place.Number == number).Middle);
    public bool Shows(PairHolder line) => line == strip;
}
