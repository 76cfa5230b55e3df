namespace Zimoweave;

/// <summary>The green plus on a counter, with which the player can get more.</summary>
public sealed class PlusButton : ZimoButton
{
    public PlusButton(Action? tap, float size = 70)
    {
        Width = size;
        Height = size;
        Radius = size / 2;
        Fill = Tone.Green.Face;
        SetOnClickEvent(tap);
    }

    /// <summary>Ignores taps during a tutorial, which would be interrupted.</summary>
    protected override bool IsClickable => base.IsClickable && !ScreenTutorial.IsShowing;

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        float middle = ActualSize.X / 2, arm = ActualSize.X * .25f, thick = ActualSize.X * .075f;
        foreach (var (x, y) in new[] { (arm, thick), (thick, arm) })
            pen.Box(new Rect(middle - x, middle - y, middle + x, middle + y), thick, Palette.Paper);
    }
}
