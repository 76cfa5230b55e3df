namespace Engine;

/// <summary>
/// Tells the app which areas of the screen this node has changed, so that only those are painted again.
/// </summary>
public partial class Node
{
    private Rect drawn;
    private List<Piece>? pieces;

    /// <summary>
    /// Adds the areas that this node has changed since the last frame. Its pieces are compared even if nobody asked for
    /// a redraw, because some nodes draw data from elsewhere and don't know when it changes.
    /// </summary>
    private void AddDirtyAreas(Pen pen, bool moved, bool isElsewhere)
    {
        bool isKnown = pen.KnowsPieces;
        if (!moved && !isKnown && !drawn.IsEmpty) return;
        var now = pen.Reached(size);
        if (pieces != null && isKnown && !isElsewhere) app!.DirtyAreas.Add(pieces, pen.Pieces, moved);
        else
        {
            app!.DirtyAreas.Add(drawn);
            if (now != drawn) app.DirtyAreas.Add(now);
        }
        drawn = now;
        pieces?.Clear();
        if (isKnown) (pieces ??= []).AddRange(pen.Pieces);
        else pieces = null;
    }

    /// <summary>Has the area where the node was last drawn painted again, now without the node.</summary>
    private void Vanish()
    {
        pieces = null;
        if (drawn.IsEmpty) return;
        app!.DirtyAreas.Add(drawn);
        app.NeedsRedraw = true;
        drawn = Rect.Empty;
    }

    private void VanishAll()
    {
        Vanish();
        needsDraw = true;
        isSeen = false;
        foreach (var child in children) child.VanishAll();
    }
}
