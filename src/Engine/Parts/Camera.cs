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
        (Zoom, Look) = (ZoomFor(new(Fit.Width, Fit.Height), Extent), new Vector2(Fit.MidX, Fit.MidY));
    }

    /// <summary>With which something so large is seen whole in such a room.</summary>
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
