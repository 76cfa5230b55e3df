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
        Content(EventData, Game.playerInfo.EventConfigData.BonusShopOfferConfigs)?.Offers ?? [];

    protected override bool CanBegin => base.CanBegin && Offers.Count > 0;

    /// <summary>In percent.</summary>
    public int GetBonusShopOfferBonus(string product) => !IsInProgress ? 0
        : Offers.Find(offer => offer.BonusShopOfferID == product)?.BonusPercentage ?? 0;
}
