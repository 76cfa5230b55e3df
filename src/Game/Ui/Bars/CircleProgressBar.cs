/*
 * Draws a progress ring whose value jumps through SetProgres or glides through ShiftProgress. Both
 * clamp the goal into target; a glide ends in Finish, which jumps exactly there and then calls the
 * stored callback.
 */
namespace Zimoweave;

/// <summary>A ring that fills clockwise from the top.</summary>
public class CircleProgressBar : Node
{
    private Tween? shiftTween;
    private Action? onDone;
    private float target;

    public float Thickness = 26, shiftDuration = .6f;
    public Color Colour = Palette.Leaf;
    public Curve shiftEase = Ease.Out;

    public float Progress { get; private set { field = value; Redraw(); } }
    public bool IsAnimating => shiftTween.IsRunning;

    public CircleProgressBar(float size = 200) => Size = size;

    public void SetProgres(float value)
    {
        // A jump drops the callback of a shift under way.
        onDone = null;
        target = Math.Clamp(value, 0, 1);
        shiftTween?.End();
        Progress = target;
    }

    /// <summary>
    /// Animates the ring to a new value. If it isn't on the screen, it jumps there and calls onTransitionDone at once.
    /// </summary>
    public void ShiftProgress(float value, Action? onTransition = null, Action? onTransitionDone = null,
        float? duration = null)
    {
        shiftTween?.End();
        target = Math.Clamp(value, 0, 1);
        onDone = onTransitionDone;
        if (!IsVisible)
        {
            Finish();
            return;
        }
        float from = Progress, distance = target - from;
        // Time stays linear so that t >= 1 marks the end whatever shiftEase returns. From .2 to
        // .7, an eased .5 gives .45.
        shiftTween = Tween(duration ?? shiftDuration, t =>
        {
            Progress = from + distance * shiftEase(t);
            onTransition?.Invoke();
            if (t >= 1) Finish();
        }, Ease.Linear);
    }

    private void Finish()
    {
        // Copied first because SetProgres clears onDone; called last so that the callback can
        // start another shift.
        var callback = onDone;
        SetProgres(target);
        callback?.Invoke();
    }

    protected override void Draw(Pen pen)
    {
        // A stroke is centred on its path: at size 200 and thickness 26, the oval is 174 wide.
        var ring = Rect.Inflate(new Rect(0, 0, ActualSize.X, ActualSize.Y), -Thickness / 2, -Thickness / 2);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round,
        };
        pen.ReportArea(ring, Thickness);
        paint.Color = new Color(0xFFD3DFF3);
        pen.Canvas.DrawOval(ring, paint);
        paint.Color = Colour;
        // Skia counts angles clockwise from the right, so -90 is the top; .25 sweeps 90 degrees.
        if (Progress > 0) pen.Canvas.DrawArc(ring, -90, 360 * Progress, false, paint);
    }
}
