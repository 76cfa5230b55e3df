using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A place in the tray with the piece or joker that lies there until it is put into the picture. For the keyboard it is
/// a button.
/// </summary>
public abstract class BaseBoardPiece : ZimoButton
{
    /// <summary>The piece or joker that the player drags.</summary>
    public Draggable Draggable { get; }
    /// <summary>The line of the tray in which this place is, from 0.</summary>
    internal int Line;

    protected BaseBoardPiece(Draggable draggable, float size)
    {
        Draggable = draggable;
        Width = size;
        Height = size;
        Anchor = Place.TopLeft;
        Add(draggable);
    }

    /// <summary>
    /// Fingers and the mouse take the thing itself. The keyboard uses its place in the tray, even while the thing is
    /// still flying in.
    /// </summary>
    protected override bool Covers(Vector2 p) =>
        App.Current.Input.UsesKeyboard && Draggable.Touchable && base.Covers(p);
    protected override bool AcceptsQuickTaps => true;

    /// <summary>Moves to another place, to close a gap in the line.</summary>
    public void SlideTo(Vector2 newOffset)
    {
        var path = Offset + Translation - newOffset;
        Offset = newOffset;
        if (IsVisible && path != default) Tween(.25f, t => Translation = path * (1 - t));
    }

    public void FlyIn(Vector2 from, float delay)
    {
        var path = ToLocal(from) - ActualSize / 2;
        Tween(.45f, t =>
        {
            Opacity = t > 0 ? 1 : 0;
            Draggable.Translation = path * (1 - t) - V(0, 260 * t * (1 - t));
        }, Ease.InOut, delay);
    }

    /// <summary>Lets the thing fly to a place on the screen by itself.</summary>
    public Tween FlyTo(Vector2 to, float seconds)
    {
        var from = Draggable.Center;
        float startScale = Draggable.Scale;
        Draggable.Order = 1;
        return Draggable.Tween(seconds, t =>
        {
            Draggable.Center = Vector2.Lerp(from, to, t) - V(0, 180 * t * (1 - t));
            Draggable.Scale = startScale + (1 - startScale) * t;
        }, Ease.InOut);
    }

    /// <summary>Draws a thing that is held above its neighbours.</summary>
    protected override void Update(float delta) => Order = Draggable.Order;
}

/// <summary>A piece in the tray. When the player has held it for a while, its place in the picture glows.</summary>
public sealed class PuzzleBoardPiece : BaseBoardPiece
{
    private const float HintDelay = 3;

    private readonly PuzzleBoard board;
    private float heldSeconds;
    private Node? hint;

    public int Index { get; }

    public PuzzleBoardPiece(PuzzleBoardPieceHolder tray, PuzzleBoard board, JigsawPiece piece, float size)
        : base(piece, size)
    {
        this.board = board;
        Index = piece.Index;
        IsDefault = true;
        OnTap = () => tray.Lay(this, board.GetCorrectPosition(Index));
        piece.FindDropPlace = position => board.FindDropPlace(Index, position);
        piece.Dropped = _ =>
        {
            var jigsaw = EventsManager.Get<JigsawEventController>();
            // If the piece has left the tray, everything was placed at once while this piece landed, and another show
            // tells of it.
            if (jigsaw.PlayerData.piecesForPlacement.Contains(Index))
                tray.MoveToBoard(this, Index, jigsaw.PlacePieces(Index));
        };
    }

    protected override void Update(float delta)
    {
        base.Update(delta);
        heldSeconds = Draggable.IsHeld ? heldSeconds + delta : 0;
        bool needsHint = Draggable.IsHeld && heldSeconds >= HintDelay;
        if (needsHint == (hint != null)) return;
        hint?.Remove();
        hint = needsHint ? board.ShowHint(Index) : null;
    }

    protected override void OnLeave() => hint?.Remove();
}
