namespace Zimoweave;

/// <summary>Small particles that burst from cells when they are solved.</summary>
public sealed class TileFxPoolHelper : Particles
{
    /// <summary>The top left corner of the grid in the view, and the number of its rows.</summary>
    internal Vector2 GridCorner;
    internal int Rows;

    public TileFxPoolHelper()
    {
        Anchor = Place.TopLeft;
        Size = 1;
        Touchable = false;
        Gravity = 900;
    }

    protected override void OnEnter()
    {
        Listen(TileManager.PopDefaultTile, PopCorrectTile);
        Listen(TileManager.PopWrongTile, PopWrongTile);
        Listen(TileManager.PopWormTile, position => Pop(position, 10, Palette.Leaf, Palette.Sun));
    }

    private void PopCorrectTile(Vector2 position, bool isFilled)
    {
        // Crosses burst in CellView, because those of a finished line appear one after the other.
        if (TileManager.boardReadyToPlay && isFilled) Pop(position, 7, Palette.Sea, Palette.PaleBlue, Palette.Paper);
    }

    private void PopWrongTile(Vector2 position, bool isFilled) => Pop(position, 9, Palette.Coral, Palette.Blush);

    private void Pop(Vector2 position, int count, params Color[] colours)
    {
        var middle = GridCorner + new Vector2(position.X, Rows - position.Y) * BoardView.CellSize;
        Burst(middle, count, 330, 17, .55f, colours);
    }
}
