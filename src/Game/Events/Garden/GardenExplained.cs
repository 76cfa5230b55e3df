/*
 * Plays a looping or single demonstration of the multipliers. Each step lights a tier at once,
 * while the garden's phase glides to match it. Without a loss it stops at the last tier; otherwise
 * it pauses, drops to the first and climbs again.
 */
namespace Zimoweave;

/// <summary>Win by win the multiplier rises, and the garden with it.</summary>
public sealed class GardenExplained : Node
{
    public const float Tall = 700;

    private readonly RadiviRozoGarden garden = new(0) { Foot = -14 };
    private readonly MultiplierTiers tiers;
    private readonly int last;
    private readonly bool withLoss;

    public GardenExplained(RadiviRozoEventController fest, bool withLoss = false)
    {
        (this.withLoss, last, Width, Height, Touchable) =
            (withLoss, fest.Multipliers.Count - 1, Length.Fill, Length.Fill, false);
        tiers = fest.Tiers(0);
        (tiers.Anchor, tiers.Offset) = (Place.Top, new(0, 34));
        Children = [garden, tiers];
    }

    protected override void OnShow() => Start(Play());

    private Steps Play()
    {
        while (true)
        {
            yield return Wait.Seconds(.8f);
            // Tier 0 is already on show, so the climb starts at 1; with a single multiplier
            // nothing climbs.
            for (int tier = 1; tier <= last; tier++) yield return Step(tier);
            if (!withLoss) yield break;
            yield return Wait.Idle(1.6f);
            yield return Step(0);
        }
    }

    private Tween Step(int tier)
    {
        // Reading the current phase lets growth and loss share one tween.
        float from = garden.Phase, to = RadiviRozoGarden.PhaseOf(tier);
        tiers.Light(tier);
        if (tier == 0) garden.Scatter(glad: false);
        return garden.Tween(.7f, t => garden.Phase = from + (to - from) * t, Ease.InOut);
    }
}
