namespace Zimoweave;

[Stored("BonusShopOffer")]
public sealed class BonusShopOfferPlayerData : PlayerEventData
{
    /// <summary>The player has seen it.</summary>
    public bool shopOpened;
}

/// <summary>Packs of coins hold more for a while. It happens in the shop, without a popup or a button.</summary>
public sealed class BonusShopOfferController() : TimedOffer<BonusShopOffer, BonusShopOfferPlayerData>(
    EventName.BonusShopOffer, "bonusshopoffer", "shopping-bags", "bonusshopoffer")
{
    private List<BonusShopOfferItem> Offers =>
        Content(EventData, Player.EventConfigData.BonusShopOfferConfigs)?.Offers ?? [];

    protected override bool CanBegin => base.CanBegin && Offers.Count > 0;

    /// <summary>The player hasn't seen yet what the packs hold now.</summary>
    public bool IsNew => isEventActive && !PlayerData.shopOpened;

    protected override void OnEnabled(Owner run)
    {
        RefreshSign();
        run.Lease("the sign on the shop", () => ShowSign(false));
    }

    public void MarkSeen()
    {
        PlayerData.shopOpened = true;
        PlayerData.Save();
        ShowSign(false);
    }

    /// <summary>Coins for a film are worth a visit, too.</summary>
    public void RefreshSign() =>
        ShowSign(IsNew || AdsController.Instance.GetAdPlacement<AdForCoin>() is { IsReady: true });

    /// <summary>On the way to the shop.</summary>
    private static void ShowSign(bool waits) =>
        Game.AttentionIndicatorSpawner.Set(AttentionIndicatorType.ShopIndicator, waits);

    /// <summary>In percent.</summary>
    public int GetBonusShopOfferBonus(string product) => !IsInProgress ? 0
        : Offers.Find(offer => offer.BonusShopOfferID == product)?.BonusPercentage ?? 0;

    /// <summary>What a product gives now, packs of the jigsaw, too. Coins come to a round number.</summary>
    public List<Reward> IncludeBonusShopGold(string product)
    {
        var rewards = CurrentPrize.Of(product,
            PurchaseController.Instance.GetProductData(product)?.rewards ?? []);
        int percent = GetBonusShopOfferBonus(product);
        if (percent == 0 || rewards.Count == 0) return rewards;
        var (type, amount) = (rewards[0].type, rewards[0].amount);
        return [new(type, 50 * (int)MathF.Round((amount + amount * percent / 100) / 50f)), .. rewards[1..]];
    }
}
