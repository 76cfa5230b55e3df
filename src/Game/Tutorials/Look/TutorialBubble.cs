namespace Zimoweave;

/// <summary>A speech bubble. Its tail points at the speaker, on its left or below it.</summary>
public sealed class TutorialBubble : Box
{
    private const float TailLength = 34, CornerRadius = 44;
    private readonly Label label;
    private readonly TapToContinue tapHint = new() { IgnoresLayout = true, Active = false, Offset = new(-46, 16) };

    public bool AsksForTap { set => tapHint.Active = value; }
    /// <summary>
    /// True if the bubble lies at the bottom of the screen, where there is no room for the hand below it.
    /// </summary>
    public bool IsAtBottom
    {
        init
        {
            if (!value) return;
            tapHint.Anchor = Place.TopRight;
            tapHint.Offset = new(-46, -12);
        }
    }

    /// <summary>True if the bubble lies above the speaker. Then its tail points down.</summary>
    public bool IsAboveSpeaker
    {
        get;
        set
        {
            if (field == value && Padding != default) return;  // the first call must always set the padding
            field = value;
            Padding = value ? new Insets(32, 32, 32, 32 + TailLength) : new Insets(TailLength + 34, 24, 40, 24);
            Origin = value ? Place.Bottom : Place.Left;
            Repaint();
        }
    }

    /// <param name="lines">The number of lines; 0 for as many as the text needs.</param>
    /// <param name="isAbove">True if the bubble lies above the speaker, false if it lies on the right.</param>
    public TutorialBubble(float width, int lines = 2, bool isAbove = false)
    {
        float fontSize = lines == 2 ? 50 : 44;
        if (isAbove) fontSize = MathF.Min(width / 9.3f, 68);
        label = new Label { FontSize = fontSize, MaxLines = lines };
        Width = width;
        IsAboveSpeaker = isAbove;
        Children = [label, tapHint];
    }

    /// <summary>Sets a text that was said before, without an animation.</summary>
    public string ShownText { set => label.Text = value; }

    /// <summary>Shows a text. Returns false if the bubble shows it already.</summary>
    public bool Say(string text)
    {
        if (label.Text == text) return false;
        label.Text = text;
        Pulse(.28f, growth: .05f);
        return true;
    }

    protected override object? PaintKey => null;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        Rect body;
        Vector2 tailTip, tailRoot, halfRootWidth;
        if (IsAboveSpeaker)
        {
            body = new(0, 0, w, h - TailLength);
            tailTip = V(w / 2, h);
            tailRoot = V(w / 2, h - TailLength - 6);
            halfRootWidth = V(TailLength * .8f, 0);
        }
        else
        {
            body = new(TailLength, 0, w, h);
            tailTip = V(0, h * .55f);
            tailRoot = V(TailLength + 6, h * .55f);
            halfRootWidth = V(0, TailLength * .8f);
        }
        var tail = Polygon(9, tailRoot - halfRootWidth, tailRoot + halfRootWidth, tailTip);
        pen.Shadow(new Rect(body.Left, 10, body.Right, body.Bottom + 12), CornerRadius, 26, Palette.Shade);
        pen.Path(Union([RoundRect(body.Left, 0, body.Width, body.Height, CornerRadius), tail]), Palette.Paper);
    }
}
