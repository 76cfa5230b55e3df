using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A bubble whose tail points at the speaker on its left.</summary>
public sealed class Speech : Box
{
    private const float Tail = 34, Round = 44;
    private readonly Label label;
    private readonly TapToContinue tap = new() { Loose = true, Active = false, Offset = new(-46, 16) };

    public bool AsksForTap { set => tap.Active = value; }
    /// <summary>It lies at the foot of the screen: there is no room for the hand below it.</summary>
    public bool IsAtFoot { init { if (value) (tap.Anchor, tap.Offset) = (Place.TopRight, new(-46, -12)); } }

    /// <param name="lines">0: as many as it takes.</param>
    public Speech(float width, int lines = 2)
    {
        label = new Label { FontSize = lines == 2 ? 50 : 44, Lines = lines };
        (Width, Padding, Origin) = (width, new(Tail + 34, 24, 40, 24), new(0, .5f));
        Children = [label, tap];
    }

    /// <summary>False when it says so already.</summary>
    public bool Say(string text)
    {
        if (label.Text == text) return false;
        label.Text = text;
        Tween(.28f, t => Scale = 1 + .05f * t, Ease.Punch(1));
        return true;
    }

    protected override object? PaintKey => null;
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y, y = h * .55f;
        pen.Shadow(new Rect(Tail, 10, w, h + 12), Round, 26, Palette.Shade);
        var tail = Cut(9, V(Tail + 6, y - Tail * .8f), V(Tail + 6, y + Tail * .8f), V(0, y));
        pen.Path(Union([Slab(Tail, 0, w - Tail, h, Round), tail]), Palette.Paper);
    }
}
