namespace Zimoweave;

/// <summary>
/// An offer for players who haven't bought anything for a long time. It runs for some days, and comes back after a
/// pause of weeks.
/// </summary>
public sealed class ReconversionOfferController() : PersonalOffer(EventName.ReconversionOffer, "reconversion_offer",
    "love-letter", "reconversionoffer", ShopPlace.ReconversionOffer)
{
    private static ReconversionOfferPlayerData PlayerData => SaveSystem.GetData<ReconversionOfferPlayerData>();

    public override CardColours CardColours => CardColours.Rose;
    internal override PlayerEventData Record => PlayerData;
    public override DateTime EndTime => PlayerData.ExpirationDate;
    protected override bool IsOffered => !PlayerData.ended && PlayerData.ExpirationDate > Now;

    /// <summary>
    /// The current configuration. An offer that has begun doesn't change with it, but ends if there is none.
    /// </summary>
    private static ReconversionOffer? Config => Player.EventConfigData.ReconversionOfferConfigs?.GetValueOrDefault(
        EventsManager.UseElevatedSegmentation ? ConfigVariables.ReconversionOfferElevatedCurrentConfig
            : ConfigVariables.ReconversionOfferCurrentConfig);

    public override void Open() => InfoPopup.OpenOnline(base.Open);

    protected override void Refresh()
    {
        if (Config is not { } config) EndReconversionOffer();
        else if (!IsOffered && !TryBegin(config)) EndReconversionOffer();
        else if (PlayerData.CurrentOffer is { } offer)
            PurchaseController.Instance.UpdateProductData(offer.name, offer.rewards, offer.CustomMessage ?? "");
    }

    private bool TryBegin(ReconversionOffer config)
    {
        bool isPauseOver = Now > PlayerData.LastActivationDate.AddDays(config.cooldownDays);
        if (!isPauseOver || ConfigVariables.ReconversionOfferKillswitch != 0) return false;
        int index = config.segmentedOffers.FindIndex(offer =>
            offer.SegmentationConditions?.PassedConditions() == true);
        if (index < 0) return false;
        var data = new ReconversionOfferPlayerData
        {
            version = Player.EventConfigData.Version, ended = false, segmentedIndex = index, LastActivationDate = Now,
            CurrentOffer = config.segmentedOffers[index],
        };
        data.Save();
        new EventStartedEvent(EventId, data.version, Player.GetCurrentLevel()).Send();
        return true;
    }

    private static void EndReconversionOffer()
    {
        if (PlayerData.ended) return;
        if (PlayerData.ExpirationDate <= Util.DateUtcNow) Lapsed.KeepCopy(PlayerData);
        PlayerData.ended = true;
        PlayerData.Save();
    }

    /// <summary>Moves the player to the segment of buyers, and ends the offer.</summary>
    protected override void AdvanceOffer()
    {
        Player.ForceSetSegmentationLevel(1);
        EndReconversionOffer();
    }

    protected override ShopOffer? SaleContent => PlayerData.CurrentOffer is { } offer
        ? new(offer.name, offer.rewards)
        {
            message = Text.Misc("only_for_you"), eventName = EventId, version = PlayerData.version,
            segmentedIndex = EventsManager.GetCurrentPlayerSegment(PlayerData.segmentedIndex),
        }
        : null;

    /// <summary>The same offer without its segment, which purchases in the shop don't report.</summary>
    protected override ShopOffer? SaleInShop => Sale is { } sale ? sale with { segmentedIndex = -1 } : null;
}
