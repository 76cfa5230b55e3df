namespace Zimoweave;

/// <summary>A large picture that never moves. It can be painted on another thread before it is first seen.</summary>
public abstract class Painting(Light light) : Lively
{
    private Task<Print>? ahead;
    private float aheadFor;

    protected abstract void Picture(Clay clay);

    /// <param name="scale">Pixels for one unit, as it will be seen.</param>
    public Task PaintAhead(float scale)
    {
        if (ahead != null && aheadFor == scale) return ahead;
        DropAhead();
        aheadFor = scale;
        return ahead = App.Current.Beside(() =>
        {
            using var sketch = new Sketch(light, Picture);
            return new Print(sketch.Reach, scale, sketch.Paint);
        });
    }

    protected sealed override void Paint(Pen pen)
    {
        var print = ahead is { IsCompletedSuccessfully: true } ? ahead.Result : null;
        if (print?.Fits(pen.Scale) == true) print.Show(pen);
        else if (pen.CanWait && !PaintAhead(pen.Scale).IsFaulted)
        {
            pen.ComeLater();
            return;
        }
        else Picture(new Clay(pen, light));
        DropAhead();                                     // the node keeps its own image
    }

    /// <summary>Such pictures are too large to wait until the runtime finds them.</summary>
    private void DropAhead()
    {
        ahead?.ContinueWith(static done => done.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        ahead = null;
    }

    protected override void OnLeave() => DropAhead();

    /// <summary>It looks different now.</summary>
    protected void PaintAnew()
    {
        DropAhead();
        Repaint();
    }
}
