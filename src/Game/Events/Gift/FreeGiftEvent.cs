namespace Zimoweave;

/// <summary>The configuration of the event that gives everybody a present.</summary>
public sealed class FreeGiftEvent : ZimoEventConfig
{
    public List<Reward>? giftRewards;
    protected override bool AvailableDuringOnboardingDefault => true;
}
