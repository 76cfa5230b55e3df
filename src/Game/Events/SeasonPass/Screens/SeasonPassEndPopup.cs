namespace Zimoweave;

/// <summary>
/// The last offer of the pass when the season is over, for players who would get many prizes by it at once.
/// </summary>
public sealed class SeasonPassEndPopup : SeasonPassOffer
{
    protected override (string From, string Screen) PurchaseOrigin =>
        (SeasonPassController.EndPurchaseSource, "SeasonPassEndPopup");
    protected override ZimoRewardsHolder OfferedPrizes => Pass.GetUnlockedPremiumRewards();
    protected override string DescriptionText => Text.LiveOps("season_pass_last_offer");

    /// <summary>
    /// Returns the button that sells the pass, or one that only closes the popup if the player has the pass already.
    /// </summary>
    protected override BigButton MakePayButton() => !Pass.PlayerData.SeasonPassPurchased ? base.MakePayButton()
        : new BigButton(Text.Misc("finish"), Close) { Name = "finish" };

    /// <summary>
    /// Pays what is left and ends the season, with or without the pass. The season stays open if the popup only makes
    /// way for newer data from another device. If it hasn't ended there, the offer comes again.
    /// </summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Pass.State == EventState.Ending && Server.MayPay() != PayAnswer.NewerDataLoaded)
        {
            GivePrizes();
            Pass.EndEvent();
            whenClosed = Pass.UpdateRun;
        }
        base.Close(shouldDestroy);
    }
}
