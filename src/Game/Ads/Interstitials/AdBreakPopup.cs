namespace Zimoweave;

/// <summary>Announces an ad between two levels, and shows the coins that it pays.</summary>
public sealed class AdBreakPopup : PopupBase
{
    public AdBreakPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.Misc("ad_break"), closes: false)
    {
        Children =
        [
            new SceneryWindow(380, new StandingIcon("clapper-board", 250)) { StaysSmall = true },
            new PopupText(Text.Misc("reward")),
            new RewardTile("coin", $"+{Numbers.Format(AdsController.GetInterstitialCoinReward)}"),
        ],
    };
}
