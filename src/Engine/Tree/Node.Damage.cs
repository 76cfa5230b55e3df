namespace Engine;

/// <summary>
/// Tells the app which areas of the screen this node has changed, so that only those are painted again.
/// </summary>
public partial class Node
{
    private Rect drawnArea;
    private List<Piece>? pieces;

    /// <summary>
    /// Adds the areas that this node has changed since the last frame. Its pieces are compared even if nobody asked for
    /// a redraw, because some nodes draw data from elsewhere and don't know when it changes.
    /// </summary>
    private void AddDirtyAreas(Pen pen, bool moved, bool isElsewhere)
    {
        bool isKnown = pen.KnowsPieces;
        if (!moved && !isKnown && !drawnArea.IsEmpty) return;
        var now = pen.DrawnAreaFor(size);
        if (pieces != null && isKnown && !isElsewhere) app!.DirtyAreas.Add(pieces, pen.Pieces, moved);
        else
        {
            app!.DirtyAreas.Add(drawnArea);
            if (now != drawnArea) app.DirtyAreas.Add(now);
        }
        drawnArea = now;
        pieces?.Clear();
        if (isKnown) (pieces ??= []).AddRange(pen.Pieces);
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

    private void EraseTree()
    {
        EraseDrawing();
        needsDraw = true;
        isSeen = false;
        foreach (var child in children) child.EraseTree();
    }
}
