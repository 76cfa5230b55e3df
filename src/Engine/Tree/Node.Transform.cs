namespace Engine;

/// <summary>
/// The transform of a node (shift, scale, turn), which changes only how it is drawn and never the layout; and
/// coordinates on the screen.
/// </summary>
public partial class Node
{
    /// <summary>Moves the drawn node by so many units.</summary>
    public Vector2 Translation { get; set => SetTransform(ref field, value); }
    public float Scale { get; set => SetTransform(ref field, value); } = 1;
    /// <summary>Rotates the drawn node, in radians.</summary>
    public float Rotation { get; set => SetTransform(ref field, value); }
    public float Opacity { get; set => SetTransform(ref field, value); } = 1;
    /// <summary>
    /// The point around which the node scales and turns, from (0, 0) at the top left to (1, 1) at the bottom right.
    /// </summary>
    public Vector2 Origin { get; set => SetTransform(ref field, value); } = Place.Center;

    private void SetTransform<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        RequestFrame();
    }

    /// <summary>The transform that moves all children: a camera's view, a list's position.</summary>
    protected virtual Matrix3x2 ChildTransform => Matrix3x2.Identity;

    /// <summary>Converts units of this node into units of its parent.</summary>
    private Matrix3x2 LocalTransform
    {
        get
        {
            float scale = Scale * growthScale;
            if (scale == 1 && Rotation == 0) return Matrix3x2.CreateTranslation(position + Translation);
            var origin = size * Origin;
            return Matrix3x2.CreateTranslation(-origin)
                * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(Rotation)
                * Matrix3x2.CreateTranslation(origin + position + Translation);
        }
    }

    /// <summary>Converts units of this node into units of the screen.</summary>
    internal Matrix3x2 WorldTransform
    {
        get
        {
            EnsureLayout();
            return Parent == null ? LocalTransform : LocalTransform * Parent.ChildWorldTransform;
        }
    }

    /// <summary>Converts units in which the children lie into units of the screen.</summary>
    internal Matrix3x2 ChildWorldTransform => ChildTransform * WorldTransform;

    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(local, WorldTransform);
    public Vector2 ToLocal(Vector2 screen) => TransformBack(screen, WorldTransform);
    public Rect LocalArea(Rect screen)
    {
        Vector2 a = ToLocal(new(screen.Left, screen.Top)), b = ToLocal(new(screen.Right, screen.Bottom));
        return new Rect(a.X, a.Y, b.X, b.Y);
    }

    private Vector2 ToChildSpace(Vector2 screen) => TransformBack(screen, ChildWorldTransform);

    private static Vector2 TransformBack(Vector2 screen, Matrix3x2 transform)
    {
        Matrix3x2.Invert(transform, out var inverse);
        return Vector2.Transform(screen, inverse);
    }

    /// <summary>
    /// The middle of the node on the screen, in units. Setting it changes Translation, so that the node is seen there,
    /// also inside a camera or a list.
    /// </summary>
    public Vector2 Center
    {
        get => ToScreen(ActualSize / 2);
        set
        {
            if (Parent == null) Translation += value - Center;
            else Translation += Parent.ToChildSpace(value) - Parent.ToChildSpace(Center);
        }
    }

    /// <summary>The node's area on the screen, in units. Only correct if the node isn't turned.</summary>
    public Rect Bounds
    {
        get
        {
            Vector2 a = ToScreen(default), b = ToScreen(ActualSize);
            return new Rect(a.X, a.Y, b.X, b.Y);
        }
    }
}
