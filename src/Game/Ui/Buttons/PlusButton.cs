namespace Zimoweave;

/// <summary>The green plus on a counter, with which the player can get more.</summary>
public sealed class PlusButton : ZimoButton
{
    public PlusButton(Action? tap, float size = 70)
    {
        (Width, Height, Radius, Fill) = (size, size, size / 2, Tone.Green.Face);
        SetOnClickEvent(tap);
    }

    /// <summary>Ignores taps during a tutorial, which would be interrupted.</summary>
    protected override bool AnswersClicks => base.AnswersClicks && !ScreenLesson.IsOn;

    protected override object? PaintKey => typeof(PlusButton);

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        float middle = Extent.X / 2, arm = Extent.X * .25f, thick = Extent.X * .075f;
        foreach (var (x, y) in new[] { (arm, thick), (thick, arm) })
            pen.Box(new Rect(middle - x, middle - y, middle + x, middle + y), thick, Palette.Paper);
    }
}
