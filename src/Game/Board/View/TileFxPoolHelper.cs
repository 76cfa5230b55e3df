namespace Zimoweave;

/// <summary>Little bits that spring from cells when they are solved.</summary>
public sealed class TileFxPoolHelper : Particles
{
    /// <summary>Where the grid begins in the view, and how many rows it has.</summary>
    internal Vector2 Corner;
    internal int Rows;

    public TileFxPoolHelper() => (Anchor, Width, Height, Touchable, Gravity) = (Place.TopLeft, 1, 1, false, 900);

    protected override void OnEnter()
    {
        Listen(TileManager.PopDefaultTile, PopCorrectTile);
        Listen(TileManager.PopWrongTile, PopWrongTile);
        Listen(TileManager.PopWormTile, place => Pop(place, 10, Palette.Leaf, Palette.Sun));
    }

    private void PopCorrectTile(Vector2 place, bool filled)
    {
        if (!TileManager.boardReadyToPlay) return;
        if (filled) Pop(place, 7, Palette.Sea, Palette.SkyBit, Palette.Paper);
        else Pop(place, 2, Palette.Faint, Palette.Paper);               // a finished line crosses many at once
    }

    private void PopWrongTile(Vector2 place, bool filled) => Pop(place, 9, Palette.Coral, Palette.Blush);

    private void Pop(Vector2 place, int count, params Color[] colours) =>
        Burst(Corner + new Vector2(place.X, Rows - place.Y) * BoardView.Cell, count, 330, 17, .55f, colours);
}
