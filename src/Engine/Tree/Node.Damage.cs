namespace Engine;

/// <summary>Which places of the picture a node leaves to be painted again.</summary>
public partial class Node
{
    private Rect drawn;
    private List<Piece>? pieces;

    /// <summary>Some draw what they read elsewhere, and don't say when that has changed: their pieces tell it.</summary>
    private void NoteDamage(Pen pen, bool moved, bool isElsewhere)
    {
        bool isKnown = pen.KnowsPieces;
        if (!moved && !isKnown && !drawn.IsEmpty) return;
        var now = pen.Reached(size);
        if (pieces != null && isKnown && !isElsewhere) app!.Damage.Add(pieces, pen.Pieces, moved);
        else
        {
            app!.Damage.Add(drawn);
            if (now != drawn) app.Damage.Add(now);
        }
        drawn = now;
        pieces?.Clear();
        if (isKnown) (pieces ??= []).AddRange(pen.Pieces);
        else pieces = null;
    }

    /// <summary>The place where it was seen has to be painted without it.</summary>
    private void Vanish()
    {
        pieces = null;
        if (drawn.IsEmpty) return;
        app!.Damage.Add(drawn);
        app.Changed = true;
        drawn = Rect.Empty;
    }

    private void VanishAll()
    {
        Vanish();
        (stirred, isSeen) = (true, false);
        foreach (var child in children) child.VanishAll();
    }
}
