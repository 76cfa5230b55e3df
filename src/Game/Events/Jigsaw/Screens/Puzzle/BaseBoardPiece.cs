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
        Size = size;
        Anchor = Place.TopLeft;
        Add(draggable);
    }

    /// <summary>
    /// Fingers and the mouse take the piece itself. The keyboard uses its place in the tray, even while the piece is
    /// still flying in.
    /// </summary>
    protected override bool Covers(Vector2 p) =>
        App.Current.Input.UsesKeyboard && Draggable.Touchable && base.Covers(p);
    protected override bool AcceptsQuickTaps => true;

    /// <summary>Moves to another place, to close a gap in the line.</summary>
    public void SlideTo(Vector2 newOffset)
    {
        var start = Offset + Translation - newOffset;
        Offset = newOffset;
        if (IsVisible && start != default) Tween(.25f, t => Translation = start * (1 - t));
    }

    /// <summary>Lets the piece fly into the tray, from a point on the screen.</summary>
    public void FlyIn(Vector2 from, float delay)
    {
        var start = ToLocal(from) - ActualSize / 2;
        Tween(.45f, t =>
        {
            Opacity = t > 0 ? 1 : 0;
            Draggable.Translation = start * (1 - t) - V(0, 260 * t * (1 - t));
        }, Ease.InOut, delay);
    }

    /// <summary>Lets the piece fly to a point on the screen by itself.</summary>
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

    /// <summary>Draws a piece that is held above its neighbours.</summary>
    protected override void Update(float delta) => Order = Draggable.Order;
}
