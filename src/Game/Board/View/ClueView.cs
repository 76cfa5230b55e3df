namespace Zimoweave;

/// <summary>Draws a clue strip. Numbers turn grey when their runs are found.</summary>
public sealed class ClueView : Node
{
    private const float NumberFontSize = 50, DigitWidth = 27, NumberHeight = 46, EndMargin = 12;
    /// <summary>
    /// The scale of the numbers on large boards. Cells are small there, so the numbers fill more of them and stand
    /// closer.
    /// </summary>
    private const float LargeBoardScale = 1.2f;
    private const float MaxSpace = 22;

    private readonly PairHolder strip;
    private readonly Dictionary<PairsCover, PairsCoverView> covers = [];
    private readonly int longerSide;
    private readonly bool hasOwnColour = Game.Mode.HasOwnStrips;
    private bool isHiddenForPicture;
    private float glow;

    /// <summary>True while the player plays a cell of this line or points at one.</summary>
    internal bool IsLit { get; set; }

    public ClueView(TileManager board, PairHolder strip)
    {
        this.strip = strip;
        longerSide = LongerSideOf(board);
        Anchor = Place.TopLeft;
        Touchable = false;
        float length = LengthOf(board, strip.IsRow) - 14;
        Width = strip.IsRow ? length : BoardView.CellSize;
        Height = strip.IsRow ? BoardView.CellSize : length;
    }

    protected override void OnEnter()
    {
        Opacity = strip.IsShowing ? 1 : 0;
        Listen(strip.Changed, OnStripChanged);
        Listen(strip.CoverChanged, ShowCover);
        foreach (var cover in strip.Covers) ShowCover(cover, true);
        Listen(strip.Pulsed, () => Pulse(.35f, growth: .1f));
    }

    private void OnStripChanged()
    {
        Repaint();
        if (isHiddenForPicture) return;
        float from = Opacity, to = strip.IsShowing ? 1 : 0;
        if (from != to) Tween(.3f, t => Opacity = from + (to - from) * t);
    }

    /// <summary>
    /// Hides the strip for good, because the picture needs its place. Later changes of its line don't bring it back.
    /// </summary>
    internal void HideForPicture()
    {
        isHiddenForPicture = true;
        FadeOut(.3f);
    }

    protected override void Update(float delta)
    {
        float change = IsLit ? delta / .06f : -delta / .25f;
        float next = Math.Clamp(glow + change, 0, 1);
        if (next == glow) return;
        glow = next;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (glow <= 0 || strip.isHighlighted) return;
        var area = AreaOf(ActualSize, strip.IsRow);
        pen.Box(area, 20, Palette.Sea.Fade(.16f * glow));
        pen.BoxOutline(area, 20, 5, Palette.Sea.Fade(.8f * glow));
    }

    private void ShowCover(PairsCover cover, bool isAdded)
    {
        if (isAdded) covers[cover] = Add(new PairsCoverView(cover, strip.IsRow));
        else if (covers.Remove(cover, out var view)) view.Unravel();
    }

    protected override void Paint(Pen pen)
    {
        PaintStrip(pen, ActualSize, strip.IsRow, strip.MyIndex, strip.isHighlighted, hasOwnColour);
        var numbers = strip.TextPairs.Select(number => (number.GetNumber(), number.isSolved)).ToArray();
        PaintNumbers(pen, ActualSize, strip.IsRow, numbers, longerSide);
    }

    internal static void PaintStrip(
        Pen pen, Vector2 size, bool isRow, int index, bool isHighlighted, bool hasOwnColour = false)
    {
        var area = AreaOf(size, isRow);
        bool isEven = index % 2 == 0;
        var colour = isEven ? Palette.Strip : Palette.StripLight;
        if (hasOwnColour) colour = isEven ? Palette.OwnStrip : Palette.OwnStripLight;
        if (isHighlighted) colour = Palette.Cream;
        pen.Box(area, 20, colour);
        if (isHighlighted) pen.BoxOutline(area, 20, 5, Palette.Sun);
    }

    private static Rect AreaOf(Vector2 size, bool isRow) =>
        isRow ? new Rect(0, 4, size.X, size.Y - 4) : new Rect(4, 0, size.X - 4, size.Y);

    internal static void PaintNumbers(
        Pen pen, Vector2 size, bool isRow, (int Number, bool IsFound)[] numbers, int longerSide)
    {
        float scale = ScaleFor(longerSide);
        using var font = new SKFont(App.Current.Assets.Font("Baloo2-800"), NumberFontSize * scale)
        {
            Hinting = SKFontHinting.None, Subpixel = true, Edging = SKFontEdging.Antialias,
        };
        using var ink = new SKPaint { IsAntialias = true };
        var positions = NumberPositions(size, isRow, [.. numbers.Select(number => number.Number)], longerSide);
        foreach (var ((number, isFound), middle) in numbers.Zip(positions))
        {
            ink.Color = isFound ? Palette.Faint : Palette.Ink;
            float baseline = middle.Y + NumberFontSize * scale * .31f;
            pen.Canvas.DrawText(number.ToString(), middle.X, baseline, SKTextAlign.Center, font, ink);
        }
    }

    /// <summary>Returns the middles of the numbers. They lie along the edge that touches the cells.</summary>
    private static Vector2[] NumberPositions(Vector2 size, bool isRow, int[] numbers, int longerSide)
    {
        float scale = ScaleFor(longerSide), space = isRow ? SpaceFor(size.X, numbers, longerSide) : 0;
        var positions = new Vector2[numbers.Length];
        float end = isRow ? size.X - EndMargin : size.Y - EndMargin * .6f;
        for (int i = numbers.Length - 1; i >= 0; i--)
        {
            float length = (isRow ? WidthOf(numbers[i]) : NumberHeight) * scale;
            float middle = end - length / 2;
            positions[i] = isRow ? new(middle, size.Y / 2) : new(size.X / 2, middle);
            end -= length + space * scale;
        }
        return positions;
    }

    /// <summary>
    /// Returns the space between the numbers. It is as wide as the strip allows, so that nobody reads "1 1" as "11".
    /// </summary>
    private static float SpaceFor(float length, int[] numbers, int longerSide)
    {
        float freeSpace = (length - 2 * EndMargin) / ScaleFor(longerSide) - numbers.Sum(WidthOf);
        return Math.Clamp(freeSpace / Math.Max(1, numbers.Length - 1), MinSpaceFor(longerSide), MaxSpace);
    }

    /// <summary>Returns the middle of a number on the screen.</summary>
    public Vector2 NumberToScreen(PairText number)
    {
        var positions = NumberPositions(ActualSize, strip.IsRow, NumbersOf(strip), longerSide);
        return ToScreen(positions[strip.TextPairs.ToList().IndexOf(number)]);
    }

    public bool IsViewOf(PairHolder other) => other == strip;
    public bool BelongsTo(Vector2Int cell) => strip.MyIndex == (strip.IsRow ? cell.x : cell.y);

    // ---- the space for the numbers
    /// <summary>Returns the length that a board's clue strips need for the line with the most numbers.</summary>
    public static float LengthOf(TileManager board, bool isRow) =>
        LengthOf(NumbersOf(board, isRow), isRow, LongerSideOf(board));

    /// <summary>
    /// Returns the numbers of all lines. On a non-stop board they change, so it returns the most numbers that a line
    /// can have.
    /// </summary>
    private static IEnumerable<int[]> NumbersOf(TileManager board, bool isRow) => board.nonStop != null
        ? [[1, 1, 1, 1, 1]]
        : board.PairHolders.Where(strip => strip.IsRow == isRow).Select(NumbersOf);

    /// <param name="lines">The numbers of each line.</param>
    /// <param name="longerSide">The rows or columns of the board, whichever are more.</param>
    public static float LengthOf(IEnumerable<int[]> lines, bool isRow, int longerSide)
    {
        float longest = lines.Max(numbers => LengthOf(numbers, isRow, MinSpaceFor(longerSide)));
        float minLength = isRow ? 110 : 120;
        return Math.Max(minLength, longest * ScaleFor(longerSide)) + 10;
    }

    private static int LongerSideOf(TileManager board) => Math.Max(board.GridSize.x, board.GridSize.y);
    private static float ScaleFor(int longerSide) => longerSide > 10 ? LargeBoardScale : 1;
    private static float MinSpaceFor(int longerSide) => longerSide > 10 ? 10 : 17;

    private static float LengthOf(int[] numbers, bool isRow, float space) => isRow
        ? numbers.Sum(number => WidthOf(number) + space) - space + 2 * EndMargin
        : numbers.Length * NumberHeight + EndMargin * 1.4f;

    private static float WidthOf(int number) => number < 10 ? DigitWidth : DigitWidth * 1.75f;
    private static int[] NumbersOf(PairHolder strip) => [.. strip.TextPairs.Select(number => number.GetNumber())];
}
