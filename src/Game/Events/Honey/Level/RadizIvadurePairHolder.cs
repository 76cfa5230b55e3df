/*
 * Lays a frame over a strip and its clues, and puts a tile on each cell that was unsolved at
 * construction. HoneyInit then lets the tiles pop up one after another and dance in waves, while
 * Update copies the cells' opacity from the board. SolveTile takes tiles out during this, so the
 * dictionary holds only those still open.
 */
namespace Zimoweave;

/// <summary>
/// The golden frame round a lit line and its clues, with a flower on every cell of the line that is still open.
/// </summary>
public sealed class RadizIvadurePairHolder : Node
{
    private const float pulseDelay = .07f, pulseInterval = 10, BorderWidth = 7, CornerRadius = 22;

    private readonly BoardView view;
    private readonly Dictionary<Vector2Int, RadizIvadureTile> myTileObjects = [];

    public RadizIvadurePairHolder(PairHolder strip, BoardView view)
    {
        this.view = view;
        var clues = view.ViewOf(strip);
        var line = strip.GetMyTileVectors().Select(view.TopLeftOf).ToArray();
        // The maximum of the two end cells gives the lower right one for a row as well as a
        // column, whatever their order; one cell's size leads to its far corner.
        var bottomRight = Vector2.Max(line[0], line[^1]) + new Vector2(BoardView.CellSize);
        Anchor = Place.TopLeft;
        Offset = clues.Offset;
        Touchable = false;
        // Offset is the corner of the clues, so the size spans clues and line together.
        Width = bottomRight.X - Offset.X;
        Height = bottomRight.Y - Offset.Y;
        foreach (var cell in strip.AllTiles.Where(cell => !view.IsSolved(cell)))
            myTileObjects[cell] = Add(new RadizIvadureTile
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = view.MiddleOf(cell) - Offset,
            });
    }

    protected override object? PaintKey => typeof(RadizIvadurePairHolder);
    protected override void Paint(Pen pen)
    {
        var frame = new Rect(-1, -1, ActualSize.X + 1, ActualSize.Y + 1);
        pen.BoxOutline(frame, CornerRadius, BorderWidth, HarvestTheme.Current.Filling);
    }

    protected override bool HasAmbientAnimation => true;
    protected override void OnShow() => Start(HoneyInit());

    private Steps HoneyInit()
    {
        FadeIn(.3f);
        // Hides the tiles at once, since the last of ten waits .63 seconds for its turn.
        foreach (var tile in myTileObjects.Values) tile.Scale = 0;
        foreach (var tile in myTileObjects.Values.ToArray())
        {
            if (!tile.Ended) tile.Init();  // the cell may have been solved meanwhile
            yield return Wait.Seconds(pulseDelay);
        }
        while (true)
        {
            yield return Wait.LoopPause(pulseInterval);
            // The copy fixes the tiles of this wave, though SolveTile may remove some during the
            // waits; Ended skips those.
            foreach (var tile in myTileObjects.Values.ToArray())
            {
                if (!tile.Ended) tile.Dance();
                yield return Wait.Seconds(pulseDelay);
            }
        }
    }

    protected override void Update(float delta)
    {
        // Sets the opacity anew at each update, so another fade on a tile wouldn't last. The
        // holder's own FadeIn is separate.
        foreach (var (cell, tile) in myTileObjects) tile.Opacity = view.OpacityOf(cell);
    }

    public void SolveTile(Vector2Int cell)
    {
        // A cell without a tile, or one reported twice, is ignored.
        if (myTileObjects.Remove(cell, out var tile)) tile.Remove();
    }
}

/// <summary>A flower on a golden tile, over one cell of the board.</summary>
public sealed class RadizIvadureTile : Node
{
    /// <summary>
    /// Leaves a margin of 5 on each side, as the tile is centred on its cell.
    /// </summary>
    private const float TileSize = BoardView.CellSize - 10;

    public RadizIvadureTile()
    {
        Size = TileSize;
        Touchable = false;
        Add(new Icon(HarvestTheme.Current.Flower, 54) { Touchable = false });
    }

    protected override object? PaintKey => HarvestTheme.Current;
    protected override void Paint(Pen pen)
    {
        var gold = HarvestTheme.Current.Filling;
        pen.Box(new Rect(0, 0, TileSize, TileSize), 12,
            new Fill(gold.Mix(Palette.Paper, .72f), gold.Mix(Palette.Paper, .45f)));
    }

    public void Init() => GrowIn(overshoot: 2);
    public void Dance() => Pulse(.5f, growth: .14f, swings: 2);
}
