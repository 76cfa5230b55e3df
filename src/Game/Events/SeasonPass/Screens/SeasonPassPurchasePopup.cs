namespace Zimoweave;

/// <summary>What the pass adds in the whole season. It is opened with the name of the place that led here.</summary>
public sealed class SeasonPassPurchasePopup : SeasonPassOffer
{
    private string enteredFrom = "";

    protected override (string From, string Screen) Bill => (enteredFrom, "SeasonPassPurchasePopup");
    protected override ZimoRewardsHolder Offered => Pass.GetAllPremiumRewards();
    protected override string Says => Pass.IsOver ? Text.LiveOps("season_pass_for_next")
        : Text.LiveOps("season_pass_offer", Pass.NamedCurrency);

    protected override void AfterOnSnow(object? param)
    {
        enteredFrom = $"{param}";
        Pass.PlayerData.ShownAnimatedPurchasePopupForAnalytics = true;
        Pass.PlayerData.Save();
    }

    /// <summary>The ladder shows what it has paid.</summary>
    protected override void Bought() => Pass.Open();
}
