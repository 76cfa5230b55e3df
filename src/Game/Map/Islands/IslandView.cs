using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The sea as large as the screen, and one island in the room that its padding leaves between counters and buttons.
/// </summary>
public sealed class IslandView : Node
{
    private Sea sea;
    private readonly Camera camera;

    public Island Island { get; private set; }

    public IslandView(Island island)
    {
        (Width, Height, Island) = (Length.Fill, Length.Fill, island);
        sea = Add(new Sea(island.Hour) { Loose = true });
        camera = Add(new Camera { Width = Length.Fill, Height = Length.Fill, Fit = Island.Frame, Children = [island] });
    }

    protected override void OnArranged() => sea.Horizon = sea.ToLocal(Island.ToScreen(V(0, 215))).Y;

    /// <summary>Shows another island at once.</summary>
    public void Show(Island next)
    {
        Island.Remove();
        sea.Remove();
        sea = Add(new Sea(next.Hour) { Loose = true }, 0);
        Island = camera.Add(next);
    }
}
