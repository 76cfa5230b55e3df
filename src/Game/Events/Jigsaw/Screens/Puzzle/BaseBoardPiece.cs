using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A place in the tray, and what lies there until it is put into the picture. For keys it is a button.
/// </summary>
public abstract class BaseBoardPiece : ZimoButton
{
    /// <summary>What one takes into the hand.</summary>
    public Dragged Thing { get; }
    /// <summary>The row of the tray in which it lies.</summary>
    internal int Line;

    protected BaseBoardPiece(Dragged thing, float size)
    {
        (Thing, Width, Height, Anchor) = (thing, size, size, Place.TopLeft);
        Add(thing);
    }

    /// <summary>Fingers take the thing itself. Keys find its place until it leaves that, also while it flies in.</summary>
    protected override bool Covers(Vector2 p) =>
        App.Current.Input.PlaysByKeys && Thing.Touchable && base.Covers(p);
    protected override bool IsOneOfMany => true;

    /// <summary>The row closes up.</summary>
    public void SlideTo(Vector2 place)
    {
        var from = Offset + Shift - place;
        Offset = place;
        if (Shown && from != default) Tween(.25f, t => Shift = from * (1 - t));
    }

    public void FlyIn(Vector2 from, float delay)
    {
        var way = ToLocal(from) - Extent / 2;
        Tween(.45f, t =>
        {
            Opacity = t > 0 ? 1 : 0;
            Thing.Shift = way * (1 - t) - V(0, 260 * t * (1 - t));
        }, Ease.InOut, delay);
    }

    /// <summary>By itself to a place on the screen.</summary>
    public Tween FlyTo(Vector2 place, float seconds)
    {
        var from = Thing.Center;
        float size = Thing.Scale;
        Thing.Order = 1;
        return Thing.Tween(seconds, t =>
        {
            Thing.Center = Vector2.Lerp(from, place, t) - V(0, 180 * t * (1 - t));
            Thing.Scale = size + (1 - size) * t;
        }, Ease.InOut);
    }

    /// <summary>What is held lies above its neighbours.</summary>
    protected override void Update(float delta) => Order = Thing.Order;
}

/// <summary>
/// A piece that has its place somewhere in the picture. Who holds it for a while sees the place glow.
/// </summary>
public sealed class PuzzleBoardPiece : BaseBoardPiece
{
    private const float HintTimerTreshold = 3;

    private readonly PuzzleBoard board;
    private float looked;
    private Node? hint;

    public int Index { get; }

    public PuzzleBoardPiece(PuzzleBoardPieceHolder tray, PuzzleBoard board, JigsawPiece piece, float size)
        : base(piece, size)
    {
        (this.board, Index, LeadsOn) = (board, piece.Index, true);
        OnTap = () => tray.Lay(this, board.GetCorrectPosition(Index));
        piece.Fits = at => board.Fits(Index, at);
        piece.Dropped = _ =>
        {
            var jigsaw = EventsManager.Get<JigsawEventController>();
            // Else all that was in the tray has been placed while it landed: it is shown with the others.
            if (jigsaw.PlayerData.piecesForPlacement.Contains(Index)) tray.Take(this, Index, jigsaw.PlacePieces(Index));
        };
    }

    protected override void Update(float delta)
    {
        base.Update(delta);
        looked = Thing.IsHeld ? looked + delta : 0;
        if (Thing.IsHeld == (hint != null) || Thing.IsHeld && looked < HintTimerTreshold) return;
        hint?.Remove();
        hint = Thing.IsHeld ? board.Hint(Index) : null;
    }

    protected override void OnLeave() => hint?.Remove();
}
