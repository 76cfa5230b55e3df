namespace Zimoweave;

/// <summary>
/// Explains the fest: with each win in a row the multiplier rises and more of the garden blooms. If it also has to show
/// a loss, it begins with the player's own multiplier and repeats.
/// </summary>
public sealed class GardenDemo : Node
{
    public const float FullHeight = 700;

    private readonly RadiviRozoGarden garden;
    private readonly MultiplierTiers tiers;
    private readonly int lastTier;
    private readonly bool showsLoss;
    private int tier;

    public GardenDemo(RadiviRozoEventController fest, bool showsLoss = false)
    {
        this.showsLoss = showsLoss;
        lastTier = fest.Multipliers.Count - 1;
        Size = Length.Fill;
        Touchable = false;
        tier = showsLoss ? fest.Tier : 0;
        // negative, so that the beds stand a little lower than above the card of the popup
        garden = new(RadiviRozoGarden.PhaseOf(tier)) { CoveredHeight = -14 };
        tiers = fest.MakeTiers(tier);
        tiers.Anchor = Place.Top;
        tiers.Offset = new(0, 34);
        Children = [garden, tiers];
    }

    protected override void OnShow() => Start(Play());

    private Steps Play()
    {
        while (true)
        {
            yield return Wait.Seconds(.8f);
            while (tier < lastTier) yield return GrowTo(tier + 1);
            if (!showsLoss) yield break;
            yield return Wait.LoopPause(1.6f);
            yield return GrowTo(0);
        }
    }

    private Tween GrowTo(int newTier)
    {
        tier = newTier;
        float from = garden.Phase, to = RadiviRozoGarden.PhaseOf(newTier);
        tiers.Light(newTier);
        if (newTier == 0) garden.ScatterPetals(isHappy: false);
        return garden.Tween(.7f, t => garden.Phase = from + (to - from) * t, Ease.InOut);
    }
}
