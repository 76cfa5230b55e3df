namespace Zimoweave;

/// <summary>
/// The board: a frame with a hollow for each piece, and the pieces that are in place. At the end a light runs over the
/// seams, they close, and the picture begins to move.
/// </summary>
public sealed class JigsawBoard : Node
{
    private const float RimWidth = 18;
    /// <summary>
    /// How many seconds the end waits for the finished picture to be painted. After that, the show begins anyway.
    /// </summary>
    private const float PaintTimeout = 3;

    private readonly JigsawCardboard cardboard;
    private readonly float cellSize;
    private readonly Node missingPicture, pieceLayer;
    private LivingPicture? finishedPicture;
    /// <summary>The finished picture before it is shown, with the task that paints it.</summary>
    private (LivingPicture Picture, Task Painting)? preparedPicture;

    /// <summary>True for places in a second colour, which shows what belongs together.</summary>
    public Func<int, bool> IsDarker { get; init; } = _ => false;
    public IEnumerable<int> PlacedPieces => pieceLayer.All<JigsawPiece>().Select(piece => piece.Index);
    public bool IsFinished { get; private set; }

    public JigsawBoard(JigsawCardboard cardboard, float width)
    {
        this.cardboard = cardboard;
        cellSize = width / cardboard.Columns;
        Size = width;
        missingPicture = Add(new MissingPicture(cardboard, cellSize));
        pieceLayer = Add(new Node { Size = Length.Fill });
    }

    /// <summary>Returns the upper left corner of a piece's place.</summary>
    public Vector2 GetTopLeft(int piece)
    {
        var (column, row) = cardboard.GetCell(piece);
        return V(column, row) * cellSize;
    }

    /// <summary>Puts a piece into its place.</summary>
    public JigsawPiece PlacePiece(int piece) => pieceLayer.Add(new JigsawPiece(cardboard, piece, cellSize)
        { Anchor = Place.TopLeft, Offset = GetTopLeft(piece), IsPlaced = true });

    /// <summary>
    /// Lets a place glow until the returned node is removed, to help a player who has searched for a while.
    /// </summary>
    public Node ShowHint(int piece) => Add(new JigsawHint(cardboard.GetOutline(piece, cellSize), cellSize)
        { Anchor = Place.TopLeft, Offset = GetTopLeft(piece) });

    /// <summary>Darkens places that can't be used now, until the returned node is removed.</summary>
    public Node DarkenPlaces(IEnumerable<int> places) => Add(new JigsawShade([.. places.Select(GetOutline)]));

    private SKPath GetOutline(int piece)
    {
        var place = GetTopLeft(piece);
        return cardboard.GetOutline(piece, cellSize).Moved(place.X, place.Y);
    }

    /// <summary>Lets pieces that belong together shine for a moment as one, because they are complete.</summary>
    public Steps Glow(IEnumerable<int> pieces)
    {
        var glow = Add(new JigsawGlow(Union(pieces.Select(GetOutline)), cellSize));
        yield return Tween(1, glow.Show, Ease.Linear);
        glow.Remove();
    }

    /// <summary>
    /// Paints the finished picture in advance while the last pieces are being placed, so that nobody has to wait for
    /// it.
    /// </summary>
    public void PrepareFinish()
    {
        if (finishedPicture != null || preparedPicture != null) return;
        var picture = new LivingPicture(cardboard.Picture);
        preparedPicture = (picture, picture.PaintAhead(ActualSize.X));
    }

    /// <summary>Shows the end: the light runs over the board, and the picture begins to move.</summary>
    public Routine Finish() => Start(PlayFinish());

    private Steps PlayFinish()
    {
        if (IsFinished) yield break;
        var lightLayer = Add(new Node { Size = Length.Fill, Clips = true });
        PrepareFinish();
        yield return Wait.Until(() => preparedPicture!.Value.Painting.IsCompleted, PaintTimeout);
        finishedPicture = Add(preparedPicture!.Value.Picture, 0);
        missingPicture.Active = false;
        yield return null;
        yield return Wait.Until(() => !finishedPicture.IsPreparing);
        AudioManager.Instance.PlaySound(AudioType.Jigsaw_PictureWakes);
        var beam = lightLayer.Add(new JigsawBeam(ActualSize.X));
        yield return Tween(1.9f, t =>
        {
            beam.Show(t);
            foreach (var piece in pieceLayer.All<JigsawPiece>()) piece.Opacity = GetOpacity(piece, t);
        }, Ease.Linear);
        lightLayer.Remove();
        ShowFinishedPicture();
    }

    /// <summary>Returns the opacity of a piece, which disappears when the light reaches it.</summary>
    private float GetOpacity(JigsawPiece piece, float progress)
    {
        var (column, row) = cardboard.GetCell(piece.Index);
        // This is 0 for the piece at the upper right, which the light reaches first, and 1 for the one at the lower
        // left.
        float place = (cardboard.Columns - column + row) / (2f * cardboard.Columns);
        float light = progress * 1.4f - .2f;
        return Math.Clamp(1 - (light - place) * 7, 0, 1);
    }

    /// <summary>Shows the finished, moving picture at once. It stays like that, also at later visits.</summary>
    public void ShowFinishedPicture()
    {
        finishedPicture ??= Add(new LivingPicture(cardboard.Picture), 0);
        missingPicture.Active = false;
        pieceLayer.ReplaceChildren();
        finishedPicture.StartAnimation();
        IsFinished = true;
    }

    protected override bool CanAppearLate => true;
    protected override bool IsPaintThreadSafe => true;

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        float width = cellSize * cardboard.Columns, rimmedWidth = width + 2 * RimWidth;
        c.Blur(RoundRect(-RimWidth, -RimWidth + 16, rimmedWidth, rimmedWidth, 34), 12, new(0x55281E58));
        c.Shape(RoundRect(-RimWidth, -RimWidth, rimmedWidth, rimmedWidth, 34), new(0xFFD9A06C), 14);
        c.Flat(RoundRect(-5, -5, width + 10, width + 10, 12), new(0xFF8A5540));
        for (int piece = 0; piece < cardboard.Count; piece++)
            JigsawPiecePainter.DrawEmptyPlace(c, GetOutline(piece), IsDarker(piece) ? new(0xFFE4DFF6) : new(0xFFF0ECFC),
                cellSize, cardboard.GoldenPieces.Contains(piece));
    }

    /// <summary>
    /// Draws the missing pieces as a pale picture in a single colour. That is enough to find a piece's place, and the
    /// pieces that are there already stand out.
    /// </summary>
    private sealed class MissingPicture : Node
    {
        private static readonly SKColor tint = new(0xFF6A5AA8);
        private const float MaxOpacity = .22f;
        private readonly JigsawCardboard cardboard;
        private readonly float cellSize;

        public MissingPicture(JigsawCardboard cardboard, float cellSize)
        {
            this.cardboard = cardboard;
            this.cellSize = cellSize;
            Size = Length.Fill;
            Touchable = false;
        }

        protected override bool CanAppearLate => true;

        protected override void Paint(Pen pen)
        {
            if (cardboard.GetPrint(pen, cellSize) is not { } print) return;
            // Gives all pixels the same colour. The darker a pixel was, the more opaque it becomes.
            using var colourFilter = SKColorFilter.CreateColorMatrix(
            [
                0, 0, 0, 0, tint.Red / 255f,
                0, 0, 0, 0, tint.Green / 255f,
                0, 0, 0, 0, tint.Blue / 255f,
                -.21f * MaxOpacity, -.72f * MaxOpacity, -.07f * MaxOpacity, 0, MaxOpacity,
            ]);
            using var paint = new SKPaint { ColorFilter = colourFilter };
            var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
            pen.ReportArea(area);
            pen.Canvas.DrawImage(print, area, RenderedImage.SmoothSampling, paint);
        }
    }
}
