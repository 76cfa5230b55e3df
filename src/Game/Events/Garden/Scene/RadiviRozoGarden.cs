namespace Zimoweave;

/// <summary>The garden of the fest. The longer the row of wins, the more of it is in bloom.</summary>
public sealed class RadiviRozoGarden : AmbientNode
{
    /// <summary>The garden has a phase for each of the first multipliers.</summary>
    public const int FlowerPhaseCount = 5, LastPhase = FlowerPhaseCount - 1;
    private const int BedCount = 3;

    private readonly Node beds = new() { Size = Length.Fill };
    private readonly Butterflies butterflies = new() { Anchor = Place.Top };
    private readonly Particles petals = new() { Size = Length.Fill, Gravity = 260, Drag = 1.6f };
    private readonly GardenBackdrop backdrop;
    /// <summary>The place from which flowers fly to the milestone bar.</summary>
    public readonly Node FlowerSource = new() { Anchor = Place.Bottom, Size = 10 };

    /// <summary>The size for which the beds were made.</summary>
    private (float Width, float CoveredHeight) plantedSize;

    public RadiviRozoGarden(float phase, bool isOver = false)
    {
        Size = Length.Fill;
        Touchable = false;
        Clips = true;
        Phase = phase;
        backdrop = new GardenBackdrop(isOver);
        Children = [backdrop, beds, FlowerSource, butterflies, petals];
    }

    /// <summary>Returns the phase of the garden for a multiplier, which is given by its index.</summary>
    public static int PhaseOf(int tier) => Math.Clamp(tier, 0, LastPhase);

    /// <summary>The height of the card that covers the lower part of the garden.</summary>
    public float CoveredHeight { get; set; }

    /// <summary>The phase of the garden, from 0, where everything is in bud, to LastPhase.</summary>
    public float Phase { get; set { field = value; Grow(); } }

    private void Grow()
    {
        foreach (var bed in beds.Children.OfType<FlowerBed>()) bed.Grow(Phase);
        butterflies.VisibleFraction = Phase / LastPhase;
    }

    /// <summary>Makes the beds, which are as wide as the screen and stand above the card at the lower edge.</summary>
    private void Plant(float width)
    {
        backdrop.CoveredHeight = CoveredHeight;
        FlowerSource.Offset = V(0, -CoveredHeight - 300);
        beds.ReplaceChildren();
        for (int row = BedCount - 1; row >= 0; row--)
            beds.Add(new FlowerBed(row, width)
            {
                Anchor = Place.Bottom, Offset = V(0, -CoveredHeight - 30 - 128 * row),
            });
        Grow();
    }

    protected override void Animate()
    {
        var size = (Width: ActualSize.X, CoveredHeight);
        if (plantedSize != size)
        {
            plantedSize = size;
            Plant(size.Width);
        }
        butterflies.Height = ActualSize.Y - CoveredHeight;
        foreach (var bed in beds.Children.OfType<FlowerBed>()) bed.Sway(Time);
    }

    /// <summary>Lets petals fly up from the beds, or fall down from them after a loss.</summary>
    public void ScatterPetals(bool isHappy)
    {
        float speed = isHappy ? 620 : 160, seconds = isHappy ? 2.2f : 1.6f;
        Color[] colours = [.. FlowerKind.All.Select(bloom => bloom.Colour)];
        for (float x = .15f; x < 1; x += .14f)
            petals.Burst(V(ActualSize.X * x, ActualSize.Y - CoveredHeight - 300), 9, speed, 26, seconds, colours);
    }
}
