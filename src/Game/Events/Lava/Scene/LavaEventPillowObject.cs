namespace Zimoweave;

/// <summary>
/// A pillow with its number that floats on the lava. Number 0 is the jetty, and the number after the last pillow is the
/// island with the treasure.
/// </summary>
public sealed class LavaEventPillowObject : Node
{
    public const float FullWidth = 880, FullHeight = 400;
    private static readonly Color lilac = new(0xFFB9A2FF), mint = new(0xFF8FE3C8);
    private readonly Node body;

    public int PillowIndex { get; }
    /// <summary>How far the pillow has sunk: 0 is afloat, 1 is gone.</summary>
    public float Transition
    {
        set
        {
            Opacity = Math.Clamp(2 - 2 * value, 0, 1);
            body.Translation = V(0, 120 * value);
        }
    }

    public LavaEventPillowObject(int number, int lastPillow = int.MaxValue)
    {
        PillowIndex = number;
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Touchable = false;
        if (number == 0) body = new LavaJetty();
        else if (number > lastPillow) body = new LavaIsland();
        else body = new LavaPillow(number % 2 == 0 ? mint : lilac) { Children = [MakeNumberSign(number)] };
        Children = [body];
    }

    private static Box MakeNumberSign(int number) => new()
    {
        Anchor = Place.Bottom, Pivot = Place.Center, Offset = new(0, -12), Width = 118, Height = 96, Radius = 40,
        Fill = Palette.Paper, Children = [new Label($"{number}") { FontSize = 74, Weight = 800 }],
    };

    protected override bool IsAmbient => true;

    /// <summary>Moves the pillow to this place on the lake.</summary>
    public void PlaceAt(LakePlace place)
    {
        Translation = place.Position - V(FullWidth, FullHeight) / 2;
        Scale = place.Scale;
        Order = -PillowIndex;
    }
}
