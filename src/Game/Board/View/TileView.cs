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
        Cell = cell;
        Tile = tile;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        return this;
    }

    protected override void OnEnter() => Listen(Tile.Changed, Repaint);

    /// <summary>Another layer is on top now. Override it to go with a show.</summary>
    public virtual void Leave() => Remove();

    /// <summary>A way to go: it fades, and a few small things fly off.</summary>
    protected void Fly(string icon, int count)
    {
        if (!Shown || Parent == null)
        {
            Remove();
            return;
        }
        Splinter(icon, count);
        Start(Fade());
    }

    protected void Splinter(string icon, int count)
    {
        for (int i = 0; i < count; i++) Parent?.Add(new FlyingBit(icon, MathF.Tau * (i + .3f) / count));
    }

    private Steps Fade()
    {
        float from = Scale;
        yield return Tween(.22f, t => (Opacity, Scale) = (1 - t, from + .3f * t));
        Remove();
    }
}
