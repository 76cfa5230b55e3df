namespace Zimoweave;

/// <summary>The green plus on a counter, with which the player can get more.</summary>
public sealed class PlusButton : ZimoButton
{
    public PlusButton(Action? onTap)
    {
        Size = 70;
        Radius = 35;
        Fill = Tone.Green.Face;
        SetOnClickEvent(onTap);
    }

    /// <summary>Ignores taps during a tutorial, which would be interrupted.</summary>
    protected override bool IsClickable => base.IsClickable && !ScreenTutorial.IsShowing;

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        float middle = ActualSize.X / 2, armLength = ActualSize.X * .25f, armWidth = ActualSize.X * .075f;
        DrawBar(armLength, armWidth);
        DrawBar(armWidth, armLength);

        void DrawBar(float halfWidth, float halfHeight) =>
            pen.Box(new Rect(middle - halfWidth, middle - halfHeight, middle + halfWidth, middle + halfHeight),
                armWidth, Palette.Paper);
    }
}
