namespace Engine;

/// <summary>
/// Shows its children through a camera: Look is the point that is seen in the middle, Zoom the magnification.
/// </summary>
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

    /// <summary>
    /// The area that must always be visible as a whole. If it is set, each layout chooses Look and Zoom for it.
    /// </summary>
    public Rect Fit
    {
        get;
        set
        {
            field = value;
            Stale();
        }
    }

    /// <summary>
    /// If not 0, the zoom is chosen so that this many units are a whole number of pixels: the lines of a grid then lie
    /// at even distances.
    /// </summary>
    public float Step;

    protected override void OnArranged()
    {
        if (Fit.Width <= 0) return;
        (Zoom, Look) = (ZoomFor(new(Fit.Width, Fit.Height), Extent), new Vector2(Fit.MidX, Fit.MidY));
    }

    /// <summary>Returns the zoom at which an area of this size is completely visible.</summary>
    /// <param name="room">The size of the camera on the screen.</param>
    public float ZoomFor(Vector2 size, Vector2 room)
    {
        float zoom = MathF.Min(room.X / size.X, room.Y / size.Y);
        if (Step == 0) return zoom;
        float pixels = Step * App.Current.PixelScale;
        return MathF.Max(1, MathF.Floor(zoom * pixels)) / pixels;
    }

    protected override Matrix3x2 Inside =>
        Matrix3x2.CreateTranslation(-Look) * Matrix3x2.CreateScale(Zoom) * Matrix3x2.CreateTranslation(Extent / 2);
}
