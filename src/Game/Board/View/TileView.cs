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

    /// <summary>Removes the view, after it has grown a little and faded if the player can see it.</summary>
    protected void GrowAndFade()
    {
        if (IsVisible) FadeAway(.22f, growth: .3f);
        else Remove();
    }

    /// <summary>Removes the view like <see cref="GrowAndFade" />, while a few small icons fly off.</summary>
    protected void Fly(string icon, int count)
    {
        if (IsVisible) SpawnBits(icon, count);
        GrowAndFade();
    }

    protected void SpawnBits(string icon, int count)
    {
        for (int i = 0; i < count; i++) Parent?.Add(new FlyingDebris(icon, MathF.Tau * (i + .3f) / count));
    }
}
