namespace Zimoweave;

/// <summary>A node that can be drawn into a larger picture as it is at the moment.</summary>
public interface IDrawable
{
    void DrawInto(ClayPen c);

    /// <summary>Draws all children of a node. They must be placed by their upper left corners.</summary>
    static void DrawChildren(Node node, ClayPen c)
    {
        foreach (var child in node.Children)
        {
            if (child.Opacity < .01f) continue;
            c.Canvas.Save();
            c.Canvas.Translate(child.Offset.X + child.Translation.X, child.Offset.Y + child.Translation.Y);
            if (child.Clips) c.Canvas.ClipRect(new Rect(0, 0, child.Width.Value, child.Height.Value));
            if (child is IDrawable drawing) drawing.DrawInto(c);
            else DrawChildren(child, c);
            c.Canvas.Restore();
        }
    }
}
