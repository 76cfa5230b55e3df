namespace Zimoweave;

/// <summary>
/// What an obstacle looks like on its cell. The view of TileFrost is the class TileFrostView; plain cells need none.
/// </summary>
public abstract class TileView : Node
{
    protected TileStack Cell { get; private set; } = null!;
    protected Tile Tile { get; private set; } = null!;

    internal TileView Over(TileStack cell, Tile tile)
    {
        (Cell, Tile, Width, Height, Touchable) = (cell, tile, Length.Fill, Length.Fill, false);
        return this;
    }

    protected override void OnEnter() => Listen(Tile.Changed, Repaint);

    /// <summary>Another layer is on top now. Override it to go with a show.</summary>
    public virtual void Leave() => Remove();
}
