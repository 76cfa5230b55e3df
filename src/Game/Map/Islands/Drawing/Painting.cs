namespace Zimoweave;

/// <summary>A large picture that never moves. It can be painted on another thread before it is first seen.</summary>
public abstract class Painting(Light light) : Lively
{
    private Task<Print>? ahead;

    protected abstract void Picture(Clay clay);

    /// <param name="scale">Pixels for one unit, as it will be seen.</param>
    public Task PaintAhead(float scale)
    {
        var sketch = new Sketch(light, Picture);
        return ahead = Task.Run(() =>
        {
            using (sketch) return new Print(sketch.Reach, scale, sketch.Paint);
        });
    }

    protected sealed override void Paint(Pen pen)
    {
        var print = ahead is { IsCompletedSuccessfully: true } ? ahead.Result : null;
        if (print != null && MathF.Abs(print.Scale - pen.Scale) < 1e-4f) print.Show(pen);
        else Picture(new Clay(pen, light));
        ahead = null;                                    // the node keeps its own image
    }

    /// <summary>It looks different now.</summary>
    protected void PaintAnew()
    {
        ahead = null;
        Repaint();
    }
}
