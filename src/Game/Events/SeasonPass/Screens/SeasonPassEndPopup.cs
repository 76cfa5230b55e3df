namespace Zimoweave;

/// <summary>The season is over, and much lies ready for who still buys the pass.</summary>
public sealed class SeasonPassEndPopup : SeasonPassOffer
{
    protected override (string From, string Screen) Bill => (SeasonPassController.LastOffer, "SeasonPassEndPopup");
    protected override ZimoRewardsHolder Offered => Pass.GetUnlockedPremiumRewards();
    protected override string Says => Text.LiveOps("season_pass_last_offer");

    protected override void Bought() { }

    /// <summary>With or without it, the season ends here, and pays what is left. Then comes the wardrobe.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Pass.State == EventState.Ending)
        {
            if (Pass.PlayerData.SeasonPassPurchased) SeasonPassController.OfferLooks(Offered);
            Pass.EndEvent();
        }
        base.Close(shouldDestroy);
    }
}
