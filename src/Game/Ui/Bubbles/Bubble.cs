using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A white bubble whose tail points at a place on the screen. It keeps within the screen.</summary>
public abstract class Bubble : Box
{
    private const float Tail = 34, Edge = 28, Round = 44, Side = 44, Least = 2 * (Round + Tail) + 4;
    private readonly Vector2 target;
    private readonly bool below;
    private readonly float widest;

    /// <param name="target">The place at which it points.</param>
    /// <param name="lean">Where on the bubble the tail sits, from 0 (left) to 1.</param>
    /// <param name="below">It lies under the place, not over it.</param>
    protected Bubble(string text, Vector2 target, float lean, bool below, float widest)
    {
        (this.target, this.below, this.widest) = (target, below, widest);
        (Padding, Lift, Touchable) = (new(Side, 26, Side, 26), Layers.Tip, false);
        (Anchor, Pivot, Offset) = (Place.TopLeft, new(lean, below ? 0 : 1), target + V(0, below ? Tail : -Tail));
        Add(new Label(text) { FontSize = 46, Lines = 0 });
    }

    /// <summary>It belongs to what was on the screen: when a popup comes, it goes.</summary>
    protected override void OnEnter() =>
        Listen(PopupManager.OnPopupFocusChanged, (type, comes, _) => { if (comes && type != PopupType.None) Leave(); });

    protected abstract void Leave();

    /// <summary>Wide enough for its corners and its tail, if it says no more than an icon.</summary>
    protected override Vector2 Content(Vector2 into) =>
        Vector2.Max(base.Content(new(MathF.Min(into.X, widest), into.Y)), V(Least - 2 * Side, 0));

    protected override void OnArranged()
    {
        Vector2 at = Offset - Pivot!.Value * Extent, room = Parent!.Extent - Extent;
        Shift = Vector2.Clamp(at, V(Edge, Edge), Vector2.Max(V(Edge, Edge), room - V(Edge, Edge))) - at;
        Origin = V((target - at - Shift).X / Extent.X, below ? 0 : 1);
    }

    protected override object? PaintKey => null;
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y, x = Math.Clamp(Origin.X * w, Round + Tail, w - Round - Tail);
        float from = below ? 6 : h - 6, tip = below ? -Tail : h + Tail;
        pen.Shadow(new Rect(0, 10, w, h + 12), Round, 26, Palette.Shade);
        var tail = Cut(9, V(x - Tail, from), V(x + Tail, from), V(x, tip));
        pen.Path(Union([Slab(0, 0, w, h, Round), tail]), Palette.Paper);
    }

    protected Tween Appear() => Tween(.26f, t => (Scale, Opacity) = (.5f + .5f * t, MathF.Min(1, t * 2)), Ease.Settle);
    protected Tween Vanish() => Tween(.15f, t => (Scale, Opacity) = (1 - .4f * t, 1 - t), Ease.In);
}
