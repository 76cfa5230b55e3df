namespace Zimoweave;

/// <summary>
/// The base class of views that draw an obstacle on its cell. The view of TileFrost is the class TileFrostView; plain
/// cells need none.
/// </summary>
public abstract class TileView : Node
{
    protected TileStack Cell { get; private set; } = null!;
    protected Tile Tile { get; private set; } = null!;

    internal TileView Init(TileStack cell, Tile tile)
    {
        Cell = cell;
        Tile = tile;
        Size = Length.Fill;
        Touchable = false;
        return this;
    }

    protected override void OnEnter() => Listen(Tile.Changed, Repaint);

    /// <summary>
    /// Called when another layer has come to the top. Override it to play an animation before the view is removed.
    /// </summary>
    public virtual void Leave() => Remove();

    /// <summary>Removes the view with an animation: it fades.</summary>
    protected void FadeAway()
    {
        if (IsVisible) Start(Fade());
        else Remove();
    }

    /// <summary>Removes the view with an animation: it fades, and a few small icons fly off.</summary>
    protected void Fly(string icon, int count)
    {
        if (IsVisible) SpawnBits(icon, count);
        FadeAway();
    }

    protected void SpawnBits(string icon, int count)
    {
        for (int i = 0; i < count; i++) Parent?.Add(new FlyingDebris(icon, MathF.Tau * (i + .3f) / count));
    }

    private Steps Fade()
    {
        float from = Scale;
        yield return Tween(.22f, t =>
        {
            Opacity = 1 - t;
            Scale = from + .3f * t;
        });
        Remove();
    }
}
