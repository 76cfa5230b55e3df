using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A white bubble whose tail points at a place on the screen. It keeps within the screen.</summary>
public abstract class Bubble : Box
{
    private const float Tail = 34, Edge = 28, Round = 44, Side = 44, Least = 2 * (Round + Tail) + 4;
    private readonly float widest;
    private readonly Label label;
    private readonly float? lean;
    private bool below;
    private (Node Thing, Vector2 Part)? held;

    /// <summary>So much stays free at both sides of the screen: buttons may stand there.</summary>
    public float Beside { private get; init; } = Edge;

    /// <summary>Places that it mustn't cover. Where it would, it lies under the speaker, who is so tall.</summary>
    public (IEnumerable<Rect> Taken, float Tall) KeepsOff { private get; init; } = ([], 0);

    /// <summary>The place on the screen at which it points.</summary>
    protected Vector2 Target
    {
        get;
        private set
        {
            field = value;
            PutInPlace();
        }
    }

    private void PutInPlace()
    {
        Pivot = new(lean ?? (Target.X < App.Current.Extent.X / 2 - 5 ? .2f : .8f), below ? 0 : 1);
        Offset = Target + V(0, below ? KeepsOff.Tall + Tail : -Tail);
    }

    /// <param name="target">The place at which it points.</param>
    /// <param name="lean">Where on the bubble the tail sits, from 0 (left) to 1; else it lies towards the middle.</param>
    /// <param name="below">It lies under the place, not over it.</param>
    protected Bubble(string text, Vector2 target, float? lean, bool below, float widest)
    {
        (this.lean, this.below, this.widest, Target) = (lean, below, widest, target);
        (Padding, Lift, Touchable) = (new(Side, 26, Side, 26), Layers.Tip, false);
        Anchor = Place.TopLeft;
        label = Add(new Label(text) { Lines = 0 });
        FitWindow();
    }

    /// <summary>On a desk one looks at a large scene from farther away.</summary>
    internal static float Larger => App.Current.IsWide() ? 1.35f : 1;
    private void FitWindow() => label.FontSize = 46 * Larger;

    /// <summary>It belongs to what was on the screen: when a popup comes, it goes, beneath that.</summary>
    protected override void OnEnter()
    {
        Listen(PopupManager.OnPopupFocusChanged, (type, comes, _) =>
        {
            if (!comes || type == PopupType.None) return;
            Lift = 0;
            Leave();
        });
        Listen(App.Current.Resizing, () => Start(Follow()));
    }

    protected abstract void Leave();

    /// <summary>In another window it points at the same thing, which may need some frames to find its place.</summary>
    private Steps Follow()
    {
        var (thing, part) = held ??= FindThing();
        for (int i = 0; i < 20 && !thing.Ended; i++)
        {
            yield return Wait.Layout;
            FitWindow();
            Target = thing.ToScreen(part * thing.Extent);
        }
        if (thing.Ended) Leave();
    }

    /// <summary>The uppermost one that isn't a whole screen. Zimo may be almost as high.</summary>
    private (Node, Vector2 Part) FindThing()
    {
        Node on = PopupManager.Instance.popupStack.Front ?? App.Current.Root;
        var thing = on.All<Node>().LastOrDefault(node => node.Shown && !node.IsIn(this) && IsAt(node)) ?? on;
        return (thing, thing.ToLocal(Target) / thing.Extent);
    }

    private bool IsAt(Node node) => !node.Bounds.IsEmpty
        && (node is Zimo || node.Bounds.Height < App.Current.Extent.Y / 2)
        && Rect.Inflate(node.Bounds, 2, 2).Contains(Target.X, Target.Y);

    /// <summary>Wide enough for its corners and its tail, if it says no more than an icon.</summary>
    protected override Vector2 Content(Vector2 into) =>
        Vector2.Max(base.Content(new(MathF.Min(into.X - 2 * Beside, widest * Larger), into.Y)), V(Least - 2 * Side, 0));

    protected override void OnArranged()
    {
        Vector2 at = Offset - Pivot!.Value * Extent, room = Parent!.Extent - Extent;
        var free = V(Beside, Edge);
        Shift = Vector2.Clamp(at, free, Vector2.Max(free, room - free)) - at;
        Origin = V((Target - at - Shift).X / Extent.X, below ? 0 : 1);
        Vector2 from = at + Shift, to = from + Extent;
        if (below || !KeepsOff.Taken.Any(new Rect(from.X, from.Y, to.X, to.Y).IntersectsWith)) return;
        below = true;
        PutInPlace();
        Repaint();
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
