namespace Engine;

/// <summary>
/// Tells the app which areas of the screen this node has changed, so that only those are painted again.
/// </summary>
public partial class Node
{
    /// <summary>The area on which the node has drawn in the last frame, in pixels.</summary>
    private Rect drawnArea;
    /// <summary>The pieces that the node has drawn in the last frame, or null if they aren't known.</summary>
    private List<DrawnPiece>? pieces;

    /// <summary>
    /// Adds the areas that this node has changed since the last frame. Its pieces are compared even if nobody asked for
    /// a redraw, because some nodes draw data from elsewhere and don't know when it changes.
    /// </summary>
    /// <param name="hasMoved">True if the node or a parent lies elsewhere: then all of it counts as changed.</param>
    private void AddDirtyAreas(Pen pen, bool hasChanged, bool hasMoved)
    {
        bool hasAllPieces = pen.HasAllPieces;
        if (!hasChanged && !hasAllPieces && !drawnArea.IsEmpty) return;
        var newArea = pen.DrawnAreaFor(size);
        if (pieces != null && hasAllPieces && !hasMoved)
        {
            app!.DirtyAreas.AddDifferences(pieces, pen.Pieces, hasChanged);
        }
        else
        {
            app!.DirtyAreas.Add(drawnArea);
            if (newArea != drawnArea) app.DirtyAreas.Add(newArea);
        }
        drawnArea = newArea;
        pieces?.Clear();
        if (hasAllPieces) (pieces ??= []).AddRange(pen.Pieces);
        else pieces = null;
    }

    /// <summary>Has the area where the node was last drawn painted again, now without the node.</summary>
    private void EraseDrawing()
    {
        pieces = null;
        if (drawnArea.IsEmpty) return;
        app!.DirtyAreas.Add(drawnArea);
        app.NeedsRedraw = true;
        drawnArea = Rect.Empty;
    }

    /// <summary>
    /// Like EraseDrawing, but with everything in the node. All of it is drawn anew when it is seen again.
    /// </summary>
    private void EraseTree()
    {
        EraseDrawing();
        needsDraw = true;
        isDrawn = false;
        foreach (var child in children) child.EraseTree();
    }

    /// <summary>
    /// Has the node's area painted again, because the node now lies above or below other nodes than before. If it has
    /// left the scene, it also disappears from the scene's cached image.
    /// </summary>
    private void RepaintPlace()
    {
        EraseTree();
        Redraw();
    }
}
