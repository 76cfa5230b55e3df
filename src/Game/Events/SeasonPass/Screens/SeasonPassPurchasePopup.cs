namespace Zimoweave;

/// <summary>
/// The offer of the pass, with everything that it adds in the whole season. The popup's parameter is the name of the
/// place that the player came from.
/// </summary>
public sealed class SeasonPassPurchasePopup : SeasonPassOffer
{
    private const string ShopName = "shop";

    private readonly Label energyLabel = new() { FontSize = 60, Weight = 800 };
    private string enteredFrom = "";

    protected override (string From, string Screen) PurchaseOrigin => (enteredFrom, "SeasonPassPurchasePopup");
    protected override ZimoRewardsHolder OfferedPrizes => Pass.GetAllPremiumRewards();
    protected override string DescriptionText => Pass.IsOver ? Text.LiveOps("season_pass_for_next")
        : Text.LiveOps("season_pass_offer", Pass.CurrencyVariable);

    protected override void AfterOnSnow(object? param)
    {
        enteredFrom = $"{param}";
        Pass.PlayerData.ShownAnimatedPurchasePopupForAnalytics = true;
        Pass.PlayerData.rewindPurchaseScreen |= enteredFrom == ShopName;  // from the shop, the energy isn't counted up
        Pass.PlayerData.Save();
    }

    // ---- the pass also allows for more energy: the number is counted up once
    protected override Node[] ExtraNodes => [energyLabel];

    public override void Open()
    {
        base.Open();
        ShowEnergy(Pass.PlayerData.rewindPurchaseScreen ? 1 : 0);
    }

    protected override void OnArrived()
    {
        if (!Pass.PlayerData.rewindPurchaseScreen) Tween(1.2f, ShowEnergy, Ease.InOut, delay: .4f);
        Pass.PlayerData.rewindPurchaseScreen = true;
    }

    private void ShowEnergy(float progress)
    {
        int maxEnergy = ConfigVariables.MaximumEnergy + (int)(progress * ConfigVariables.EnergyWithSeasonPass);
        energyLabel.Text = $"<icon={GameConstants.GetIconFor(Consumable.Energy)}> {maxEnergy}/{maxEnergy}";
    }
}
