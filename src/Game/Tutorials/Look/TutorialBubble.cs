using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A speech bubble. Its tail points at the speaker, on its left or below it.</summary>
public sealed class TutorialBubble : Box
{
    private const float Tail = 34, Round = 44;
    private readonly Label label;
    private readonly TapToContinue tap = new() { Loose = true, Active = false, Offset = new(-46, 16) };

    public bool AsksForTap { set => tap.Active = value; }
    /// <summary>
    /// True if the bubble lies at the bottom of the screen, where there is no room for the hand below it.
    /// </summary>
    public bool IsAtFoot { init { if (value) (tap.Anchor, tap.Offset) = (Place.TopRight, new(-46, -12)); } }

    /// <summary>True if the bubble lies above the speaker. Then its tail points down.</summary>
    public bool IsAbove
    {
        get;
        set
        {
            if (field == value && Padding != default) return;
            field = value;
            (Padding, Origin) = value ? (new Insets(32, 32, 32, 32 + Tail), Place.Bottom)
                : (new Insets(Tail + 34, 24, 40, 24), new(0, .5f));
            Repaint();
        }
    }

    /// <param name="lines">The number of lines; 0 for as many as the text needs.</param>
    /// <param name="isAbove">True if the bubble lies above the speaker, false if it lies on the right.</param>
    public TutorialBubble(float width, int lines = 2, bool isAbove = false)
    {
        label = new Label { FontSize = isAbove ? MathF.Min(width / 9.3f, 68) : lines == 2 ? 50 : 44, MaxLines = lines };
        Width = width;
        IsAbove = isAbove;
        Children = [label, tap];
    }

    /// <summary>Sets a text that was said before, without an animation.</summary>
    public string Said { set => label.Text = value; }

    /// <summary>Shows a text. Returns false if the bubble shows it already.</summary>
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
        float w = ActualSize.X, h = ActualSize.Y;
        var body = IsAbove ? new Rect(0, 0, w, h - Tail) : new Rect(Tail, 0, w, h);
        var (tip, root, half) = IsAbove ? (V(w / 2, h), V(w / 2, h - Tail - 6), V(Tail * .8f, 0))
            : (V(0, h * .55f), V(Tail + 6, h * .55f), V(0, Tail * .8f));
        var tail = Polygon(9, root - half, root + half, tip);
        pen.Shadow(new Rect(body.Left, 10, body.Right, body.Bottom + 12), Round, 26, Palette.Shade);
        pen.Path(Union([RoundRect(body.Left, 0, body.Width, body.Height, Round), tail]), Palette.Paper);
    }
}
