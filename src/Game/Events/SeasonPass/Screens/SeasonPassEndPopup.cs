namespace Zimoweave;

/// <summary>The season is over, and much lies ready for who still buys the pass.</summary>
public sealed class SeasonPassEndPopup : SeasonPassOffer
{
    protected override (string From, string Screen) Bill => (SeasonPassController.LastOffer, "SeasonPassEndPopup");
    protected override ZimoRewardsHolder Offered => Pass.GetUnlockedPremiumRewards();
    protected override string Says => Text.LiveOps("season_pass_last_offer");

    /// <summary>Who has it only takes leave.</summary>
    protected override BigButton Pay() => !Pass.PlayerData.SeasonPassPurchased ? base.Pay()
        : new BigButton(Text.Misc("finish"), Close) { Name = "finish" };

    /// <summary>
    /// With or without it, the season ends here, and pays what is left. The next one may be on already. Where it makes
    /// way for news the season may have ended elsewhere: if not, the offer comes again.
    /// </summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Pass.State == EventState.Ending && !WebServiceController.Instance.NewsWaits)
        {
            GivePrizes();
            Pass.EndEvent();
            whenGone = Pass.Check;
        }
        base.Close(shouldDestroy);
    }
}
