namespace Zimoweave;

/// <summary>
/// Lets a popup sell something: the store is asked, the popup closes, and then the result is shown. If the player has
/// too little money and the store says so itself, the popup stays open.
/// </summary>
public static class PurchaseManager
{
    private static readonly PopupInfo failureInfo =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Info, "purchase_failed");

    private static PurchaseController Store => PurchaseController.Instance;
    private static List<Reward> CatalogueRewards(string id) => Store.GetProductData(id)?.rewards ?? [];

    /// <summary>Sells a product, and gives and shows its rewards.</summary>
    /// <param name="analyticsContext">The name in analytics of the place where the price was tapped.</param>
    /// <param name="CurrencyChangeScreen">The name in analytics of the place where the rewards came from.</param>
    /// <param name="onPurchaseFinished">Called only after a success, when the player has the rewards.</param>
    /// <param name="skipDefaultHandle">True if the caller gives and shows the rewards.</param>
    /// <param name="segmentationIndex">The offer's segment for analytics. Below 0, the player's own segment is
    /// used.</param>
    /// <param name="reason">Why the player gets the rewards, for analytics. The product's id is added to it.</param>
    /// <param name="rewards">What the player was shown; null for what the catalogue says.</param>
    /// <param name="details">What else the seller needs to know when it delivers the purchase.</param>
    /// <param name="seller">The event that the offer belongs to.</param>
    /// <param name="showInPlace">Shows the rewards over the popup, which then stays open.</param>
    /// <param name="staysOnFailure">True if the popup stays open after a failure, for another try.</param>
    /// <param name="customDate">The last day of what is bought, for analytics.</param>
    public static void PurchaseProduct(string productId, string analyticsContext, string CurrencyChangeScreen,
        string eventName, int eventVersion, PopupBase parent, PurchaseFinished? onPurchaseFinished = null,
        bool skipDefaultHandle = false, string productDescription = "", int segmentationIndex = -1,
        string reason = "purchase_offer_", List<Reward>? rewards = null, string details = "", EventName? seller = null,
        Action? showInPlace = null, bool staysOnFailure = false, string customDate = "")
    {
        if (!Util.IsInternetEnabled)
        {
            ShowOffline(keepsPopup: staysOnFailure);
            if (!staysOnFailure) Close(parent);
            return;
        }
        var shown = new ShownPurchase(productId, rewards ?? CatalogueRewards(productId), eventVersion, details, seller);
        Store.BuyProduct(productId, productDescription, segmentationIndex, analyticsContext, OnFinished, eventVersion,
            customDate, shown);

        void OnFinished(bool success, StoreFailureReason failure, string id)
        {
            bool staysOpen = success ? showInPlace != null : staysOnFailure || Store.HasStoreShownFailure(failure);
            if (parent.Ended) staysOpen = false;
            if (!success) ShowFailure(failure, keepsPopup: staysOpen);
            else if (!skipDefaultHandle)
            {
                int version = eventName == "" ? 0 : eventVersion;
                GiveAndShow(rewards ?? CatalogueRewards(id), reason + id, CurrencyChangeScreen, eventName, version,
                    staysOpen ? showInPlace : null, id);
            }
            if (!staysOpen) Close(parent);
            if (success) onPurchaseFinished?.Invoke(true, failure, id);
        }
    }

    /// <summary>Sells an offer exactly as it was shown, even if it ends before the store answers.</summary>
    public static void Sell(ShopOffer offer, string openedFrom, string place, PopupBase parent,
        string reason = "purchase_offer_", Action? showInPlace = null) =>
        PurchaseProduct(offer.productId, openedFrom, place, offer.eventName, offer.version, parent,
            productDescription: offer.productDescription, segmentationIndex: offer.segmentedIndex, reason: reason,
            rewards: offer.AllRewards, details: offer.details, seller: offer.liveEvent?.Name,
            showInPlace: showInPlace);

    /// <summary>
    /// Sells a product in the middle of something else, such as a level. The popup stays open, whatever the result.
    /// </summary>
    /// <param name="rewards">What is sold. A life isn't given here, but used in the current level. If the game was
    /// killed meanwhile, the player gets a life for another level.</param>
    /// <param name="popupToClose">A popup that closes after the purchase.</param>
    /// <param name="isQuiet">True if analytics shouldn't record the message about a refusal.</param>
    /// <param name="onRewardsSeen">Called when the player has seen the rewards. They are then shown over the
    /// popup.</param>
    public static void PurchaseInPlace(string productId, List<Reward> rewards, string place, Action? onBought = null,
        PopupBase? popupToClose = null, bool isQuiet = false, Action? onRewardsSeen = null)
    {
        List<Reward> rewardsToGive = [.. rewards.Where(reward => reward.type != Consumable.Life)];
        if (!Util.IsInternetEnabled)
        {
            ShowOffline(keepsPopup: popupToClose == null);
            if (popupToClose != null) Close(popupToClose);
            return;
        }
        Store.BuyProduct(productId, "", EventsManager.GetCurrentPlayerSegment(0), "popup", OnFinished, eventId: 1,
            customDate: $"{Util.DateUtcNow:yyyy-MM-dd}", shownPurchase: new(productId, rewards));

        void OnFinished(bool success, StoreFailureReason failure, string id)
        {
            if (success)
                GiveAndShow(rewardsToGive, "purchase_offer_" + id, place,
                    showRewards: onRewardsSeen == null ? null : ShowRewardsOverPopup);
            else ShowFailure(failure, keepsPopup: popupToClose == null, isQuiet);
            if (popupToClose != null && (success || !Store.HasStoreShownFailure(failure))) Close(popupToClose);
            if (success) onBought?.Invoke();
        }

        void ShowRewardsOverPopup()
        {
            if (rewardsToGive.Count == 0) onRewardsSeen!();
            else
                PopupManager.Instance.ShowPopupNow(PopupType.Reward,
                    new RewardParam(rewardsToGive) { purchased = true }, onHideCallback: onRewardsSeen,
                    showOverCurrentPopup: true);
        }
    }

    private static void GiveAndShow(List<Reward> rewards, string reason, string place, string eventName = "",
        int eventVersion = 0, Action? showRewards = null, string product = "")
    {
        Store.GiveRewards(rewards, reason, place, eventName, eventVersion);
        if (showRewards != null) showRewards();
        else if (rewards.Count > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
                new RewardParam(rewards)
                {
                    purchased = true, titleText = PurchaseController.GetThanksTitle(product),
                    message = PurchaseController.DescribeProduct(product),
                });
    }

    /// <param name="keepsPopup">True if the popup that sells comes back after the message; false if it is about to
    /// close.</param>
    public static void ShowFailure(StoreFailureReason reason, bool keepsPopup = false, bool isQuiet = false)
    {
        if (Store.HasStoreShownFailure(reason)) return;
        var message = reason == StoreFailureReason.UserCancelled
            ? new InfoParam("purchase_cancelled_desc", "purchase_cancelled", reason)
            : new InfoParam($"{reason}", "purchase_failed", reason);
        ShowMessage(message, keepsPopup, GetPopupInfo(isOffline: false), isQuiet);
    }

    public static void ShowOffline(bool keepsPopup = false) =>
        ShowMessage(new InfoParam("no_internet", "purchase_failed"), keepsPopup, GetPopupInfo(isOffline: true));

    private static void ShowMessage(InfoParam message, bool keepsPopup, PopupInfo? info, bool isQuiet = false)
    {
        if (keepsPopup)
            PopupManager.Instance.ShowPopupNow(PopupType.Info, message, popupInfo: info, skipShowPopupEvent: isQuiet);
        else PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Info, message, popupInfo: info);
    }

    /// <summary>
    /// Returns how analytics records a message about a failure. Some popups report only a missing network, others only
    /// a refusal by the store.
    /// </summary>
    private static PopupInfo? GetPopupInfo(bool isOffline) => PopupManager.Instance.popupStack.FrontElement?.type switch
    {
        null or PopupType.SeasonalCollectionEventDoubleOffer => null,
        PopupType.Shop or PopupType.ContextualOffer or PopupType.ChainOffer or PopupType.DailyOffer
            or PopupType.ZimoClub or PopupType.RemoveAds or PopupType.JigsawBarterCorner or PopupType.LevelFailed
            or PopupType.LevelFailedNew or PopupType.LevelFailedConfirm => isOffline ? failureInfo : null,
        _ => isOffline ? null : failureInfo,
    };

    /// <summary>Closes a popup, unless it has disappeared while the store was working.</summary>
    private static void Close(PopupBase popup)
    {
        if (!popup.Ended) popup.Close();
    }
}
