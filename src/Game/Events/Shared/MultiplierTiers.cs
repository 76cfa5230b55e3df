namespace Zimoweave;

/// <summary>Shows the multipliers for wins in a row, with the present one lit.</summary>
public sealed class MultiplierTiers : Node
{
    /// <summary>In the warning: the seconds until the multiplier is lit, and those until it falls.</summary>
    private const float LightDelay = .2f, FallDelay = 1;
    /// <summary>The width of eight multipliers. If there are more, they are narrower.</summary>
    private const float MaxWidth = 936;
    private readonly Tier[] tiers;
    /// <summary>The index of the lit multiplier, and of the one from which it fell; -1 if it hasn't fallen.</summary>
    private int tier, originalTier = -1;
    private bool warnsOfLoss;

    /// <param name="format">The format in which each multiplier is written.</param>
    public MultiplierTiers(IEnumerable<int> multipliers, int tier, string format = "{0}x")
    {
        tiers = [.. multipliers.Select(multiplier => new Tier(string.Format(format, multiplier)))];
        bool isLong = tiers.Length > 5;  // a long row must also fit into a card, beside an icon
        if (isLong) foreach (var box in tiers) box.Width = MathF.Min(112, MaxWidth / tiers.Length - 5);
        Layout = Layout.Row(isLong ? 5 : 16);
        Children = tiers;
        this.tier = Math.Clamp(tier, 0, tiers.Length - 1);
        tiers[this.tier].IsLit = true;
    }

    /// <summary>Lights another multiplier, after the row of wins has grown or ended.</summary>
    public void Light(int next)
    {
        if (next == tier) return;
        tiers[tier].IsLit = false;
        tier = next;
        tiers[tier].IsLit = true;
        Hop(tiers[tier]);
    }

    private static void Hop(Tier tier, float delay = 0) => tier.Pulse(.35f, growth: .25f, after: delay);

    /// <summary>Shows how the multiplier would fall if the player gave up.</summary>
    public void PlayDecrementToBaseRank()
    {
        if (tier < 1) return;
        originalTier = tier;
        Light(0);
        tiers[originalTier].ShowLost();
    }

    /// <summary>
    /// Lights the old multiplier again, because the player goes on. Returns false if it hadn't fallen.
    /// </summary>
    public bool PlayRestoreToOriginalRank()
    {
        warnsOfLoss = false;  // after a quick click, the multiplier must not fall any more
        if (originalTier < 1) return false;
        Light(originalTier);
        originalTier = -1;
        return true;
    }

    /// <summary>
    /// Makes the multiplier fall by itself, a moment after it is seen, to warn a player who is about to give up.
    /// </summary>
    public MultiplierTiers WithLossWarning()
    {
        warnsOfLoss = true;
        return this;
    }

    protected override void OnShow()
    {
        if (warnsOfLoss) Start(WarnOfLoss());
        else Start(HopOnArrival());
    }

    private Steps HopOnArrival()
    {
        yield return PopupBase.ArrivalAround(this);
        Hop(tiers[tier], delay: .15f);
    }

    private Steps WarnOfLoss()
    {
        tiers[tier].IsLit = false;
        yield return PopupBase.ArrivalAround(this);
        yield return Wait.RealSeconds(LightDelay);
        tiers[tier].IsLit = true;
        Hop(tiers[tier]);
        yield return Wait.RealSeconds(FallDelay);
        if (warnsOfLoss) PlayDecrementToBaseRank();
    }

    private sealed class Tier : Box
    {
        private readonly Label text;

        public Tier(string caption)
        {
            Width = 124;
            Height = 84;
            Radius = 42;
            text = Add(new Label(caption) { FontSize = 46, Weight = 800 });
            IsLit = false;
        }

        public bool IsLit
        {
            set
            {
                Fill = value ? Tone.Warm.Face : Palette.Mist;
                Shadow = value ? 14 : 0;
                text.Colour = value ? Palette.Paper : Palette.Soft;
                text.OutlineColour = value ? Tone.Warm.Rim : default;
                text.OutlineWidth = value ? 7 : 0;
            }
        }

        /// <summary>Marks the multiplier that would be lost.</summary>
        public void ShowLost()
        {
            Fill = Tone.Red.Tail.Mix(Palette.Paper, .72f);
            text.Colour = Tone.Red.Fold;
        }
    }
}
