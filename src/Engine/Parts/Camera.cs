namespace Engine;

/// <summary>Shows its children through a camera: Look is the point in the middle, Zoom the size of one unit.</summary>
public class Camera : Node
{
    public Vector2 Look
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    public float Zoom
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = 1;

    /// <summary>What must always be seen, whole.</summary>
    public Rect Fit
    {
        get;
        set
        {
            field = value;
            Stale();
        }
    }

    /// <summary>So many units are to be a whole number of pixels: a grid's lines stay even.</summary>
    public float Step;

    protected override void OnArranged()
    {
        if (Fit.Width <= 0) return;
        float zoom = MathF.Min(Extent.X / Fit.Width, Extent.Y / Fit.Height);
        if (Step > 0)
        {
            float pixels = Step * App.Current.PixelScale;
            zoom = MathF.Max(1, MathF.Floor(zoom * pixels)) / pixels;
        }
        (Zoom, Look) = (zoom, new Vector2(Fit.MidX, Fit.MidY));
    }

    protected override Matrix3x2 Inside =>
        Matrix3x2.CreateTranslation(-Look) * Matrix3x2.CreateScale(Zoom) * Matrix3x2.CreateTranslation(Extent / 2);
}
