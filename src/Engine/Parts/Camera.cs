namespace Engine;

/// <summary>
/// Shows its children through a camera: Target is the point that is seen in the middle, Zoom the magnification.
/// </summary>
public class Camera : Node
{
    public Vector2 Target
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

    /// <summary>
    /// The area that must always be visible as a whole. If it is set, each layout chooses Target and Zoom for it.
    /// </summary>
    public Rect FitArea
    {
        get;
        set
        {
            field = value;
            InvalidateLayout();
        }
    }

    /// <summary>
    /// If not 0, the zoom is chosen so that this many units are a whole number of pixels: the lines of a grid then lie
    /// at even distances.
    /// </summary>
    public float GridSpacing;

    protected override void OnArranged()
    {
        if (FitArea.Width <= 0) return;
        Zoom = ZoomFor(new(FitArea.Width, FitArea.Height), ActualSize);
        Target = new Vector2(FitArea.MidX, FitArea.MidY);
    }

    /// <summary>Returns the zoom at which an area of this size is completely visible.</summary>
    /// <param name="viewSize">The size of the camera on the screen.</param>
    public float ZoomFor(Vector2 size, Vector2 viewSize)
    {
        float zoom = MathF.Min(viewSize.X / size.X, viewSize.Y / size.Y);
        if (GridSpacing == 0) return zoom;
        float pixels = GridSpacing * App.Current.PixelScale;
        return MathF.Max(1, MathF.Floor(zoom * pixels)) / pixels;
    }

    protected override Matrix3x2 ChildTransform =>
        Matrix3x2.CreateTranslation(-Target) * Matrix3x2.CreateScale(Zoom)
        * Matrix3x2.CreateTranslation(ActualSize / 2);
}
