namespace Zimoweave;

[Stored("BonusShopOffer")]
public sealed class BonusShopOfferPlayerData : PlayerEventData
{
    /// <summary>True if the player has opened the shop since the offer began.</summary>
    public bool shopOpened;
}

/// <summary>
/// An offer that puts more coins into some packs for a few days. It appears only in the shop, without a popup or a
/// button on the map.
/// </summary>
public sealed class BonusShopOfferController() : TimedOffer<BonusShopOffer, BonusShopOfferPlayerData>(
    EventName.BonusShopOffer, "bonusshopoffer", "shopping-bags", "bonusshopoffer")
{
    private List<BonusShopOfferItem> Offers =>
        ResolveContent(EventData, Player.EventConfigData.BonusShopOfferConfigs)?.Offers ?? [];

    protected override bool CanBegin => base.CanBegin && Offers.Count > 0;

    /// <summary>True if the player hasn't seen the larger packs yet.</summary>
    public bool IsNew => isEventActive && !PlayerData.shopOpened;

    protected override void OnEnabled(Owner subscriptions)
    {
        RefreshIndicator();
        subscriptions.Lease("the sign on the shop", () => ShowIndicator(false));
    }

    public void MarkSeen()
    {
        PlayerData.shopOpened = true;
        PlayerData.Save();
        ShowIndicator(false);
    }

    /// <summary>Updates the sign on the shop's button. Coins for a video ad are also a reason to show it.</summary>
    public void RefreshIndicator() =>
        ShowIndicator(IsNew || AdsController.Instance.GetAdPlacement<AdForCoin>() is { IsReady: true });

    /// <summary>Shows or hides the sign on the button that leads to the shop.</summary>
    private static void ShowIndicator(bool isVisible) =>
        Game.AttentionIndicatorSpawner.Set(AttentionIndicatorType.ShopIndicator, isVisible);

    /// <summary>Returns the bonus on a product, in percent.</summary>
    public int GetBonusShopOfferBonus(string product)
    {
        if (!IsInProgress) return 0;
        return Offers.Find(offer => offer.BonusShopOfferID == product)?.BonusPercentage ?? 0;
    }

    /// <summary>
    /// Returns what a product gives now, including the bonus and packs for the jigsaw. With a bonus, the number of
    /// coins is rounded to a multiple of 50.
    /// </summary>
    public List<Reward> IncludeBonusShopGold(string product)
    {
        var rewards = CurrentPrize.Of(product,
            PurchaseController.Instance.GetProductData(product)?.rewards ?? []);
        int percent = GetBonusShopOfferBonus(product);
        if (percent == 0 || rewards.Count == 0) return rewards;
        const int roundingStep = 50;
        int amount = rewards[0].amount;
        int increased = amount + amount * percent / 100;
        int rounded = roundingStep * (int)MathF.Round(increased / (float)roundingStep);
        return [new(rewards[0].type, rounded), .. rewards[1..]];
    }
}
