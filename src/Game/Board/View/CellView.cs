namespace Zimoweave;

/// <summary>
/// Draws one cell: open, filled, crossed, or wrong. When the level is won, the cell becomes a part of the picture.
/// </summary>
public sealed partial class CellView : Node
{
    /// <summary>The looks of a cell. They differ in shape, not only in colour.</summary>
    private enum Face { Open, FaintCross, Filled, Crossed, WrongFilled, WrongCrossed }

    /// <summary>Pieces of the picture overlap a little, otherwise thin lines would show between them.</summary>
    private const float PictureOverlap = 3;
    /// <summary>The seconds from one cell to the next when a finished line is crossed out.</summary>
    private const float CrossOutInterval = .028f;

    private readonly BoardView view;
    private readonly TileStack cell;
    private readonly Insets gaps;
    private Face face;
    private TileView? layerView;
    private Routine? targetAnimation;
    private Tween? slideTween;
    private Color? markColour;
    private float flashStrength, hintProgress, targetGlow, targetOpacity;
    private bool isShownEmpty, isVanishing;

    public Vector2Int Index => cell.TileIndex;

    public CellView(BoardView view, TileStack cell)
    {
        this.view = view;
        this.cell = cell;
        Anchor = Place.TopLeft;
        Touchable = false;
        gaps = GapsOf(cell.GetMatrixIndex().x, cell.GetMatrixIndex().y);
        Offset = view.TopLeftOf(cell.TileIndex) + new Vector2(gaps.Left, gaps.Top);
        Width = BoardView.CellSize - gaps.Left - gaps.Right;
        Height = BoardView.CellSize - gaps.Top - gaps.Bottom;
        face = CurrentFace;
    }

    private static Insets GapsOf(int row, int column)
    {
        return new(Gap(column % 5 == 0), Gap(row % 5 == 0), Gap(column % 5 == 4), Gap(row % 5 == 4));
        static float Gap(bool isBlockEdge) => isBlockEdge ? 5 : 2;  // wider between blocks of five cells
    }

    /// <summary>The area of a cell in the grid, measured from the grid's top left corner.</summary>
    internal static Rect CellArea(int row, int column)
    {
        var gaps = GapsOf(row, column);
        return new(column * BoardView.CellSize + gaps.Left, row * BoardView.CellSize + gaps.Top,
            (column + 1) * BoardView.CellSize - gaps.Right, (row + 1) * BoardView.CellSize - gaps.Bottom);
    }

    private Face CurrentFace
    {
        get
        {
            if (isShownEmpty) return Face.Open;
            return cell.State switch
            {
                TileState.Correct => cell.ShouldBeFilled ? Face.Filled : Face.Crossed,
                TileState.Incorrect => cell.ShouldBeFilled ? Face.WrongFilled : Face.WrongCrossed,
                _ => cell.crossModeHelper ? Face.FaintCross : Face.Open,
            };
        }
    }

    protected override void OnEnter()
    {
        Listen(cell.Changed, OnCellChanged);
        Listen(cell.TileLoaded, ShowLayer);
        ShowLayer(cell.CurrentTile!);
        Opacity = targetOpacity = cell.IsShown ? 1 : 0;
    }

    private void ShowLayer(Tile tile)
    {
        layerView?.Leave();
        layerView = NodeFactory.Instance.Create<TileView>(tile.GetType().Name + "View");
        if (layerView != null) Add(layerView.Init(cell, tile));
    }

    // ---- changes of the cell
    private void OnCellChanged()
    {
        UpdateOpacity();
        var newFace = CurrentFace;
        if (newFace == face) return;
        bool isJustSolved = face is Face.Open or Face.FaintCross && newFace is not (Face.Open or Face.FaintCross);
        face = newFace;
        if (!isJustSolved || !TileManager.boardReadyToPlay) Repaint();
        else if (cell.IsAutoSolved) Start(ShowSolvedLater(DistanceTo(view.LastPlayedCell) * CrossOutInterval));
        else
        {
            view.LastPlayedCell = cell.TileIndex;
            ShowSolved();
        }
    }

    private void UpdateOpacity()
    {
        float opacity = cell.lockFaded ? .38f : 1;
        if (!cell.IsShown) opacity = 0;
        if (opacity == targetOpacity) return;
        targetOpacity = opacity;
        FadeTo(opacity);
    }

    /// <summary>Shows the cell empty, because a worm that was found lies on it.</summary>
    internal void ShowEmpty()
    {
        isShownEmpty = true;
        OnCellChanged();
    }

    /// <summary>Shakes the cell, because no line can begin here or the selected booster does nothing here.</summary>
    internal void Shake()
    {
        Order = 1;
        Tween(.4f, t => Translation = new Vector2(t * 9, 0), Ease.Punch(4));
    }

    private Steps ShowSolvedLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        ShowSolved();
    }

    private void ShowSolved()
    {
        Repaint();
        if (isVanishing) return;  // the line has left before this cell could be crossed out
        Tween(.26f, t => Scale = .5f + .5f * t, Ease.Back(2.6f));
        // Only a few bits, because a finished line crosses out many cells.
        if (face == Face.Crossed) view.Burst(Index, 2, Palette.Faint, Palette.Paper);
        if (face is not (Face.WrongFilled or Face.WrongCrossed)) return;
        Order = 1;
        Tween(.5f, t => Translation = new Vector2(t * 11, 0), Ease.Punch(6));
    }

    // ---- the non-stop board
    /// <summary>Shrinks the cell until it is gone, together with its finished line.</summary>
    internal void Vanish()
    {
        isVanishing = true;
        Tween(.3f, t => Scale = 1 - t, Ease.In);
    }

    /// <summary>Slides the cell to the place of another one, with a small random delay.</summary>
    internal void SlideBy(Vector2 offset, float seconds)
    {
        float delay = App.Current.Random.NextSingle() * seconds * .3f;
        slideTween = Tween(seconds - delay - .03f, t => Translation = offset * t, Ease.InOut, delay);
    }

    /// <summary>
    /// Puts the cell back to its own place after the slide, where it shows its new state. New cells grow in.
    /// </summary>
    internal void ReturnToPlace(bool isNew)
    {
        isVanishing = false;
        slideTween?.End();  // after a long frame it may still be running, and would move the cell again
        Translation = Vector2.Zero;
        Scale = isNew ? 0 : 1;
        if (isNew) GrowIn(overshoot: 2, after: App.Current.Random.NextSingle() * .15f);
    }

    public void Flash(float strength) => Tween(.45f, t => { flashStrength = strength * (1 - t); Redraw(); }, Ease.In);

    /// <summary>
    /// Lets the cell light up repeatedly if the selected booster could hit it: row after row for the shovel, in random
    /// order for rockets.
    /// </summary>
    public void ShowAsTarget(Consumable booster)
    {
        targetAnimation?.End();
        if (cell is not { State: TileState.Default, CurrentTile: PlayedTile }) return;
        if (booster == Consumable.BoosterShovel)
            targetAnimation = Start(FlashRepeatedly(Index.x / (float)cell.Board.GridSize.x));
        if (booster == Consumable.BoosterRocket)
            targetAnimation = Start(FlashRepeatedly(App.Current.Random.NextSingle() * .9f));
    }

    private Steps FlashRepeatedly(float delay)
    {
        while (true)
        {
            yield return Wait.Seconds(delay);
            BoosterReadyFlash();
            yield return Wait.LoopPause(1.7f);
        }
    }

    public void BoosterReadyFlash() => Tween(.7f, t => { targetGlow = t; Redraw(); }, Ease.Punch(1));

    /// <summary>Tints a cell that is marked but not yet played; null removes the tint.</summary>
    public void Mark(Color? colour)
    {
        if (markColour == colour) return;
        markColour = colour;
        Redraw();
    }

    /// <summary>Shows a hint: a ring closes around the cell.</summary>
    public void ShowHint()
    {
        Order = 1;  // at first the ring lies over the neighbours
        Tween(.7f, t => { hintProgress = t < 1 ? t : 0; Redraw(); }, Ease.Linear);
    }

    // ---- the picture
    /// <summary>
    /// How far the cell has become a part of the picture. 0: a normal cell, 1: a piece of the picture without gaps.
    /// </summary>
    public float PictureProgress
    {
        get;
        set { if (Change(ref field, value)) Scale = 1 + .18f * MathF.Sin(value * MathF.PI); }
    }

    public float DistanceTo(Vector2Int other) => new Vector2(Index.x - other.x, Index.y - other.y).Length();
}
