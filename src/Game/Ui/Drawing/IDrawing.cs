namespace Zimoweave;

/// <summary>A node that can be drawn into a larger picture as it is at the moment.</summary>
public interface IDrawing
{
    void DrawInto(Clay clay);

    /// <summary>Draws all children of a node. They must be placed by their upper left corners.</summary>
    static void DrawAll(Node node, Clay clay)
    {
        foreach (var child in node.Children)
        {
            if (child.Opacity < .01f) continue;
            clay.Canvas.Save();
            clay.Canvas.Translate(child.Offset.X + child.Shift.X, child.Offset.Y + child.Shift.Y);
            if (child.Clips) clay.Canvas.ClipRect(new Rect(0, 0, child.Width.Value, child.Height.Value));
            if (child is IDrawing drawing) drawing.DrawInto(clay);
            else DrawAll(child, clay);
            clay.Canvas.Restore();
        }
    }
}
