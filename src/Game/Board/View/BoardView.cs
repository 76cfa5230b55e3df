namespace Zimoweave;

/// <summary>
/// Draws the board and takes the finger. Cells are counted from the bottom left everywhere else; here alone they become
/// places on the screen.
/// </summary>
public sealed partial class BoardView : Node
{
    public const float Cell = 80;
    private const float Margin = 12, Frame = 10;
    /// <summary>The notes that rise while the picture unfolds.</summary>
    private const int Notes = 8;

    private readonly TileManager board;
    private readonly List<CellView> cells = [];
    private readonly List<ClueView> clues = [];
    private readonly TileFxPoolHelper fx = new() { Order = 2 };
    private readonly ToolTipTile tooltip = new() { Order = 3 };
    private readonly BoardKeys keys;
    private Routine? flashing;
    private bool selects;           // this touch marks a line instead of playing it
    private Vector2 corner;         // of the grid: left of it and above it lie the strips

    /// <summary>What the player chose for the filled cells.</summary>
    internal readonly TileSet Tiles = CosmeticLoader.SelectedTiles;

    /// <summary>The cell that was played last: what follows from it spreads from there.</summary>
    internal Vector2Int Source;

    public BoardView(TileManager board)
    {
        this.board = board;
        keys = new BoardKeys(this, board) { Order = 2 };
        Anchor = Place.TopLeft;
    }

    protected override void OnEnter()
    {
        Listen(board.Made, Build);
        Listen(board.PictogramRevealed, cell => Start(Bloom(cell)));
        Listen(TileManager.FlashTile, (place, strength) => At(TileManager.WorldToGridPosition(place))?.Flash(strength));
        Listen(board.playerInput.DragCounted, (count, end) =>
        {
            if (count == 0 || GameManager.Instance.playerInfo.BoardTooltipsActive) tooltip.Count(count, PlaceOf(end) + new Vector2(Cell / 2, 0));
        });
        Add(fx);
        Listen(board.tileSelection.Changed, ShowSelection);
        Listen(TileManager.BoosterActivated, booster => { flashing?.End(); flashing = Start(FlashTargets(booster)); });
        Listen(TileManager.BoosterStarted, (_, _) => flashing?.End());
        Listen(GameManager.OnPause, paused => Opacity = paused && board.shouldHideBoardOnPause ? 0 : 1);
        if (board.nonStop is { } nonStop) Follow(nonStop);
        Add(tooltip);
        Add(keys);
        Add(new JellyDrops(this) { Order = 2, Anchor = Place.TopLeft });
        Add(new SoapBubbleSpawner(this) { Order = 2, Anchor = Place.TopLeft });
    }

    private void Build()
    {
        foreach (var old in Children.Where(child => child is CellView or ClueView or SlimeView or BeeView or ShellView or WormView).ToArray()) old.Remove();
        cells.Clear();
        clues.Clear();
        corner = new(ClueView.LengthOf(board, isRow: true), ClueView.LengthOf(board, isRow: false));
        (Width, Height) = (SizeOf(corner.X, board.GridSize.y), SizeOf(corner.Y, board.GridSize.x));
        foreach (var strip in board.PairHolders) clues.Add(Add(new ClueView(board, strip) { Offset = PlaceOf(strip) }));
        foreach (var cell in board.Cells) cells.Add(Add(new CellView(this, cell)));
        foreach (var shell in board.Shells) Add(new ShellView(this, shell) { Order = 1 });
        foreach (var (worm, i) in (board.wormsBoard?.wormBodyList ?? []).Select((worm, i) => (worm, i))) Add(new WormView(this, worm, i) { Order = 1 });
        if (board.Slime is { } slime) Add(new SlimeView(this, slime) { Order = 1 });
        foreach (var bee in board.Bees) Add(new BeeView(this, bee) { Order = 1 });
        (fx.Corner, fx.Rows) = (corner, board.GridSize.x);
        (Parent as Camera)?.Fit = new Rect(0, 0, Width.Value, Height.Value);
        if (board.helper is { Ended: false } helper) Listen(helper.Pointed, cell => At(cell)?.Point());
        Repaint();
    }

    private CellView? At(Vector2Int cell) => board.IsTileValid(cell) ? cells[cell.x * board.GridSize.y + cell.y] : null;

    // ---- places
    /// <summary>The top left corner of a cell.</summary>
    public Vector2 PlaceOf(Vector2Int cell) => corner + new Vector2(cell.y, board.GridSize.x - 1 - cell.x) * Cell;
    public Vector2 MiddleOf(Vector2Int cell) => PlaceOf(cell) + new Vector2(Cell / 2);
    internal bool IsSolved(Vector2Int cell) => board[cell].IsSolved();
    internal void Burst(Vector2Int cell, int count, params Color[] colours) => fx.Burst(MiddleOf(cell), count, 330, 17, .55f, colours);

    internal Steps FadeAway(Node node)
    {
        yield return node.Tween(.5f, t => (node.Scale, node.Opacity) = (1 + .3f * t, 1 - t));
        node.Remove();
    }

    private Vector2 PlaceOf(PairHolder strip) => strip.IsRow
        ? new(0, PlaceOf(new Vector2Int(strip.MyIndex, 0)).Y)
        : new(PlaceOf(new Vector2Int(0, strip.MyIndex)).X, 0);
    private Vector2Int CellAt(Vector2 place)
    {
        var at = (place - corner) / Cell;
        if (GridArea.Contains(place.X, place.Y))                // a finger on the frame means the cell beside it
            at = Vector2.Clamp(at, default, new(board.GridSize.y - .01f, board.GridSize.x - .01f));
        return new(board.GridSize.x - 1 - (int)MathF.Floor(at.Y), (int)MathF.Floor(at.X));
    }

    /// <summary>The middle of a cell on the screen: from there hearts fly, and there hands point.</summary>
    public Vector2 OnScreen(Vector2Int cell) => ToScreen(PlaceOf(cell) + new Vector2(Cell / 2));
    /// <summary>How large a cell is seen.</summary>
    public float CellOnScreen => OnScreen(new(0, 1)).X - OnScreen(default).X;
    public ClueView ViewOf(PairHolder strip) => clues.Find(clue => clue.Shows(strip))!;
    public Rect GridArea => new(corner.X - Frame - 6, corner.Y - Frame - 6, Width.Value - Margin + Frame + 6, Height.Value - Margin + Frame + 6);

    protected override void Paint(Pen pen)
    {
        if (cells.Count == 0) return;
        pen.Box(FrameOf(corner, Extent), 22, Palette.Grid);
        foreach (var cell in cells)                     // pale, until the cell itself is shown
            pen.Box(Rect.Create(cell.Offset.X, cell.Offset.Y, cell.Width.Value, cell.Height.Value), 12, Palette.OpenCell.Fade(.6f));
    }

    internal static float SizeOf(float strips, int cells) => strips + cells * Cell + Margin;
    internal static Rect FrameOf(Vector2 corner, Vector2 whole) =>
        new(corner.X - Frame, corner.Y - Frame, whole.X - Margin + Frame, whole.Y - Margin + Frame);

    // ---- the finger
    /// <summary>A finger plays: the keys wait.</summary>
    internal bool IsTouched { get; private set; }

    protected override bool OnTouch(Touch touch)
    {
        var cell = CellAt(touch.At);
        switch (touch.Phase)
        {
            case Phase.Press when StripAt(touch.At) is { } strip: board.OnPairHolderTapped(strip); return false;
            case Phase.Press when board.lockController.Active && !board.IsTileValid(cell): board.lockController.Reset(); return false;
            case Phase.Press: selects = board.tileSelection.active && !touch.Secondary; break;
        }
        IsTouched = touch.Phase is Phase.Press or Phase.Drag;
        if (selects) Select(touch);
        else Play(touch, cell);
        return true;
    }

    private void Play(Touch touch, Vector2Int cell)
    {
        if (touch.Phase == Phase.Press) board.playerInput.PressOn(cell, touch.Secondary);
        else if (touch.Phase == Phase.Drag) board.playerInput.DragTo(cell);
        else board.playerInput.Release();
    }

    private void Select(Touch touch)
    {
        var place = (touch.At - corner) / Cell;
        place.Y = board.GridSize.x - place.Y;
        if (touch.Phase == Phase.Press) board.tileSelection.Press(place);
        else if (touch.Phase == Phase.Drag) board.tileSelection.Drag(place);
        else if (touch.Phase == Phase.Release) board.tileSelection.Release();
        else board.tileSelection.Forget();
    }

    private void ShowSelection()
    {
        var selected = board.tileSelection.selectedTiles;
        var colour = board.tileSelection.IsDiscarding ? Palette.Coral : Palette.Sea;
        foreach (var cell in cells) cell.Mark(selected.Contains(cell.Index) ? colour : null);
        if (GameManager.Instance.playerInfo.BoardTooltipsActive)
            tooltip.Count(selected.Count, selected.Count == 0 ? default : PlaceOf(selected[0]) + new Vector2(Cell / 2, 0));
    }

    private PairHolder? StripAt(Vector2 place)
    {
        var cell = CellAt(place);
        if (place.X < corner.X - Frame && cell.x >= 0 && cell.x < board.GridSize.x) return board.GetPairHolder(cell.x, true);
        if (place.Y < corner.Y - Frame && cell.y >= 0 && cell.y < board.GridSize.y) return board.GetPairHolder(cell.y, false);
        return null;
    }

    /// <summary>
    /// While the shovel or the rocket is in the hand, the cells that it could hit light up: in rows, or anywhere.
    /// </summary>
    private Steps FlashTargets(Consumable booster)
    {
        while (booster is Consumable.BoosterShovel or Consumable.BoosterRocket)
        {
            foreach (var cell in cells)
                cell.BoosterReadyFlash(booster == Consumable.BoosterShovel
                    ? cell.Index.x / (float)board.GridSize.x : App.Current.Random.NextSingle() * .9f);
            yield return Wait.Seconds(1.7f);
        }
    }

    // ---- the picture
    /// <summary>
    /// The cells take their colours, from the last one played outward, and close up into one picture.
    /// </summary>
    private Steps Bloom(Vector2Int from)
    {
        if (PictureAt(default) == null) yield break;
        foreach (var clue in clues) clue.Tween(.3f, t => clue.Opacity = 1 - t);
        yield return Wait.Seconds(.15f);
        if (Parent is Camera camera) ComeCloser(camera, GridArea);
        if (board.StockPicture is { } stock) Start(Show(stock));
        float far = cells.Max(cell => cell.DistanceTo(from));
        int played = GameManager.Instance.IsTutorial ? Notes : 0;        // a lesson has its own music for this
        yield return Tween(.95f, t =>
        {
            if (played < t * Notes) AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, played++);
            foreach (var cell in cells) cell.Bloom = Math.Clamp(t * 2.2f - cell.DistanceTo(from) / far * 1.2f, 0, 1);
        }, Ease.Linear);
    }

    /// <summary>
    /// What a cell becomes, by its place in the level file. A stock picture stands before a clear sky.
    /// </summary>
    internal Color? PictureAt(Vector2Int place) => board.StockPicture != null
        ? Palette.SkyBit.Mix(Palette.Mist, (place.x + 1f) / board.GridSize.x)
        : board.LoadedLevel.levelImage?[place.x, place.y].WithAlpha(255);

    private Steps Show(string picture)
    {
        var area = GridArea;
        var icon = Add(new Icon(picture, area.Width * .72f)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = new(area.MidX, area.MidY), Scale = 0, Order = 2, Touchable = false,
        });
        yield return Wait.Seconds(.5f);
        yield return icon.Tween(.45f, t => icon.Scale = t, Ease.Back(1.8f));
    }

    private static void ComeCloser(Camera camera, Rect to)
    {
        var from = camera.Fit;
        camera.Step = 0;                // while it moves, cells may be any number of pixels wide
        camera.Tween(.8f, t => camera.Fit = new Rect(
            from.Left + (to.Left - from.Left) * t, from.Top + (to.Top - from.Top) * t,
            from.Right + (to.Right - from.Right) * t, from.Bottom + (to.Bottom - from.Bottom) * t), Ease.InOut);
    }
}
