namespace Zimoweave;

/// <summary>
/// The offer of the pass, with everything that it adds in the whole season. The popup's parameter is the name of the
/// place that the player came from.
/// </summary>
public sealed class SeasonPassPurchasePopup : SeasonPassOffer
{
    private const string Shop = "shop";

    private readonly Label energy = new() { FontSize = 60, Weight = 800 };
    private string enteredFrom = "";

    protected override (string From, string Screen) Bill => (enteredFrom, "SeasonPassPurchasePopup");
    protected override ZimoRewardsHolder OfferedPrizes => Pass.GetAllPremiumRewards();
    protected override string DescriptionText => Pass.IsOver ? Text.LiveOps("season_pass_for_next")
        : Text.LiveOps("season_pass_offer", Pass.CurrencyVariable);

    protected override void AfterOnSnow(object? param)
    {
        enteredFrom = $"{param}";
        Pass.PlayerData.ShownAnimatedPurchasePopupForAnalytics = true;
        Pass.PlayerData.rewindPurchaseScreen |= enteredFrom == Shop;
        Pass.PlayerData.Save();
    }

    // ---- the pass also allows for more energy: the number is counted up once
    protected override Node[] ExtraNodes => [energy];

    public override void Open()
    {
        base.Open();
        bool isCounted = Pass.PlayerData.rewindPurchaseScreen;
        ShowEnergy(isCounted ? 1 : 0);
        whenOpened = () =>
        {
            if (!isCounted) Tween(1.2f, ShowEnergy, Ease.InOut, delay: .4f);
            Pass.PlayerData.rewindPurchaseScreen = true;
        };
    }

    private void ShowEnergy(float part)
    {
        int most = ConfigVariables.MaximumEnergy + (int)(part * ConfigVariables.EnergyWithSeasonPass);
        energy.Text = $"<icon={GameConstants.GetIconFor(Consumable.Energy)}> {most}/{most}";
    }
}
