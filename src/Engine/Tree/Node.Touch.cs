using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>How a node answers touches, and which node lies under a finger.</summary>
public partial class Node
{
    /// <summary>
    /// Handles a touch. Returning true for a press takes the touch: the node then also gets its further phases.
    /// </summary>
    protected virtual bool OnTouch(Touch touch) => false;
    internal bool HandleTouch(Touch touch) => OnTouch(touch);

    /// <summary>
    /// True if the point, in units of the node, lies on it. Override this for any shape but a rectangle.
    /// </summary>
    protected internal virtual bool Covers(Vector2 p) => p.X >= 0 && p.Y >= 0 && p.X < size.X && p.Y < size.Y;

    /// <summary>True if the node accepts touches. Otherwise they pass through it and everything in it.</summary>
    public bool Touchable = true;
    /// <summary>True if this node and all its parents accept touches.</summary>
    public bool CanBeTouched => Up().All(static node => node.Touchable);
    /// <summary>
    /// True if the node stops touches: what lies beneath doesn't get them, and neither do its parents.
    /// </summary>
    public bool BlocksTouches;

    /// <summary>
    /// True if the node keeps a finger that drags on it; if not, a list around it may take over.
    /// </summary>
    protected internal virtual bool CapturesDrag => false;
    /// <summary>
    /// True if a slip would be costly here, e.g. on a button that buys something: the node ignores a quick series of
    /// clicks that began on something else.
    /// </summary>
    protected internal virtual bool NeedsSeparateClick => false;
    /// <summary>True if the node ignores the click that brings the window to the front.</summary>
    protected internal virtual bool IgnoresFocusClick => NeedsSeparateClick;
    /// <summary>
    /// True if the node appears again by itself when something above it closes. For about half a second it then ignores
    /// clicks at the place of the last one, because the player can't have seen it yet.
    /// </summary>
    protected internal virtual bool ReappearsByItself => false;
    /// <summary>True if quick taps on several such nodes all count, as on jigsaw pieces.</summary>
    protected internal virtual bool AcceptsQuickTaps => false;
    /// <summary>
    /// True if the mouse pointer is a hand over this node, because a click does something or explains why it can't
    /// ("Opens at level 12"). False for what only shakes, is selected already or fills the screen: there it stays an
    /// arrow.
    /// </summary>
    protected internal virtual bool IsClickable => false;

    /// <summary>Returns the topmost node at a point of the screen: this one, or one in it.</summary>
    internal Node? HitTest(Vector2 screenPosition, in Matrix3x2 parentTransform, bool asOverlay = false)
    {
        if (!IsVisible || !Touchable || (OverlayOrder != 0 && !asOverlay)) return null;
        var transform = LocalTransform * parentTransform;
        if (!Matrix3x2.Invert(transform, out var inverse)) return null;
        bool isOnNode = Covers(Vector2.Transform(screenPosition, inverse));
        if (Clips && !isOnNode) return null;
        var childTransform = ChildTransform * transform;
        for (int i = childrenByOrder.Length - 1; i >= 0; i--)
            if (childrenByOrder[i].HitTest(screenPosition, childTransform) is { } hit) return hit;
        return isOnNode && CanBeHit ? this : null;
    }

    /// <summary>True if the node draws something or handles touches. Plain containers let touches through.</summary>
    private bool CanBeHit => BlocksTouches || HandlesTouches || HasDrawing;

    internal bool HandlesTouches =>
        handlesTouchesByType.GetOrAdd(GetType(), static type => Overrides(type, nameof(OnTouch), typeof(Touch)));

    private bool HasDrawing => drawsByType.GetOrAdd(GetType(), static type =>
        Overrides(type, nameof(Draw), typeof(Pen)) || Overrides(type, nameof(Paint), typeof(Pen)));

    private static readonly ConcurrentDictionary<Type, bool> drawsByType = [], handlesTouchesByType = [];

    /// <summary>
    /// True if the class overrides this method of Node. Asking a delegate for its method would be simpler, but in the
    /// game compiled to machine code the first such question lists all methods of the program, and the game would
    /// freeze at the first touch.
    /// </summary>
    private static bool Overrides(Type type, string method, Type parameter)
    {
        const BindingFlags anyMethod = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return type.GetMethod(method, anyMethod, [parameter])!.DeclaringType != typeof(Node);
    }
}
