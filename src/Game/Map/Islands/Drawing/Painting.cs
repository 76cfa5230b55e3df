namespace Zimoweave;

/// <summary>A large picture that never moves. It can be painted on another thread before it is first seen.</summary>
public abstract class Painting(Light light) : AmbientNode
{
    private Task<RenderedImage>? preparedImage;
    private float preparedScale;

    protected abstract void DrawPicture(ClayPen clay);

    protected override void Animate() { }

    /// <summary>Paints the picture on another thread, so that it is ready when it is first shown.</summary>
    /// <param name="scale">Pixels per unit at which the picture will be shown.</param>
    public Task PaintAhead(float scale)
    {
        if (preparedImage != null && preparedScale == scale) return preparedImage;
        DropPreparedImage();
        preparedScale = scale;
        preparedImage = App.Current.RunInBackground(() =>
        {
            using var drawing = new RecordedDrawing(light, DrawPicture);
            return new RenderedImage(drawing.Bounds, scale, drawing.Paint);
        });
        return preparedImage;
    }

    protected sealed override void Paint(Pen pen)
    {
        bool isReady = preparedImage is { IsCompletedSuccessfully: true } && preparedImage.Result.HasScale(pen.Scale);
        if (!isReady && pen.CanWait)
        {
            var painting = PaintAhead(pen.Scale);
            if (!painting.IsFaulted)
            {
                pen.PaintAgainLater();
                return;
            }
        }
        if (isReady) preparedImage!.Result.Show(pen);
        else DrawPicture(new ClayPen(pen, light));
        DropPreparedImage();  // not needed any more: the node has its own image now
    }

    /// <summary>Frees the image that was painted ahead. It is too large to wait for the garbage collector.</summary>
    private void DropPreparedImage()
    {
        preparedImage?.ContinueWith(
            static task => task.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        preparedImage = null;
    }

    protected override void OnLeave() => DropPreparedImage();

    /// <summary>Paints the picture again, because it looks different now.</summary>
    protected void PaintAgain()
    {
        DropPreparedImage();
        Repaint();
    }
}
