namespace Zimoweave;

/// <summary>
/// How a popup sells something: the store is asked, the popup closes, and what came of it is shown when it has gone.
/// When money is missing, and the store says so itself, nothing has begun: the popup stays.
/// </summary>
public static class PurchaseManager
{
    private static readonly PopupInfo failed =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Info, "purchase_failed");

    /// <param name="analyticsContext">Where the price was tapped.</param>
    /// <param name="CurrencyChangeScreen">Where the rewards came from.</param>
    /// <param name="onPurchaseFinished">Hears of a success only, when the rewards are the player's.</param>
    /// <param name="skipDefaultHandle">The caller gives and shows the rewards.</param>
    /// <param name="segmentationIndex">Below 0: the player's own.</param>
    /// <param name="rewards">What the player was shown, if that isn't what the catalogue always holds.</param>
    /// <param name="details">What else the seller has to know when it delivers.</param>
    /// <param name="seller">The event whose offer it is.</param>
    /// <param name="showInPlace">Shows what was bought over the popup, which stays.</param>
    /// <param name="staysOnFailure">The popup does, for another try.</param>
    /// <param name="lastDay">Of what is bought, for analytics.</param>
    public static void PurchaseProduct(string productId, string analyticsContext, string CurrencyChangeScreen,
        string eventName, int eventVersion, PopupBase parent, PurchaseFinished? onPurchaseFinished = null,
        bool skipDefaultHandle = false, string productDescription = "", int segmentationIndex = -1,
        string reason = "purchase_offer_", List<Reward>? rewards = null, string details = "", EventName? seller = null,
        Action? showInPlace = null, bool staysOnFailure = false, string lastDay = "")
    {
        if (!Util.IsInternetEnabled)
        {
            ShowOffline(over: staysOnFailure);
            if (!staysOnFailure) Close(parent);
            return;
        }
        Store.BuyProduct(productId, productDescription, segmentationIndex, analyticsContext,
            (success, why, id) =>
            {
                bool stays = !parent.Ended
                    && (success ? showInPlace != null : staysOnFailure || Store.HasStoreSaid(why));
                if (!success) ShowFailure(why, over: stays);
                else if (!skipDefaultHandle)
                    GiveAndShow(rewards ?? Held(id), reason + id, CurrencyChangeScreen, eventName,
                        eventName == "" ? 0 : eventVersion, stays ? showInPlace : null, id);
                if (!stays) Close(parent);
                if (success) onPurchaseFinished?.Invoke(true, why, id);
            }, eventVersion, lastDay, shown: new(productId, rewards ?? Held(productId), eventVersion, details, seller));
    }

    /// <summary>The same with what an offer has shown, however long the store takes, whatever ends meanwhile.</summary>
    public static void Sell(ShopOffer offer, string openedFrom, string place, PopupBase parent,
        string reason = "purchase_offer_", Action? showInPlace = null) =>
        parent.Claim(() => PurchaseProduct(offer.productId, openedFrom, place, offer.eventName, offer.version, parent,
            productDescription: offer.productDescription, segmentationIndex: offer.segmentedIndex, reason: reason,
            rewards: offer.All, details: offer.details, seller: offer.runs?.Name, showInPlace: showInPlace));

    /// <summary>The same in the midst of something else. The popup stays, whatever comes of it.</summary>
    /// <param name="rewards">A life among them goes to the board, or, after a kill, to another level.</param>
    /// <param name="closes">One that doesn't.</param>
    /// <param name="isQuiet">Analytics doesn't hear that the store has refused.</param>
    /// <param name="seen">Follows when the player has seen what was bought, over the popup.</param>
    public static void PurchaseInPlace(string productId, List<Reward> rewards, string place, Action? bought = null,
        PopupBase? closes = null, bool isQuiet = false, Action? seen = null)
    {
        List<Reward> given = [.. rewards.Where(one => one.type != Consumable.Life)];
        if (!Util.IsInternetEnabled)
        {
            ShowOffline(over: closes == null);
            if (closes != null) Close(closes);
            return;
        }
        Store.BuyProduct(productId, "", EventsManager.GetCurrentPlayerSegment(0), "popup",
            (success, why, id) =>
            {
                if (success)
                    GiveAndShow(given, "purchase_offer_" + id, place, show: seen == null ? null : ShowOver);
                else ShowFailure(why, over: closes == null, isQuiet);
                if (closes != null && (success || !Store.HasStoreSaid(why))) Close(closes);
                if (success) bought?.Invoke();
            }, eventId: 1, customDate: $"{Util.DateUtcNow:yyyy-MM-dd}", shown: new(productId, rewards));

        void ShowOver()
        {
            if (given.Count == 0) seen!();
            else
                PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(given) { purchased = true },
                    onHideCallback: seen, showOverCurrentPopup: true);
        }
    }

    private static PurchaseController Store => PurchaseController.Instance;
    private static List<Reward> Held(string id) => Store.GetProductData(id)?.rewards ?? [];

    public static void GiveAndShow(List<Reward> rewards, string reason, string place, string eventName = "",
        int eventVersion = 0, Action? show = null, string product = "")
    {
        Store.Give(rewards, reason, place, eventName, eventVersion);
        if (show != null) show();
        else if (rewards.Count > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
                new RewardParam(rewards)
                {
                    purchased = true, heading = PurchaseController.Thanks(product),
                    says = PurchaseController.Tell(product),
                });
    }

    /// <param name="over">The popup that sells comes back afterwards. Otherwise it is about to close.</param>
    public static void ShowFailure(StoreFailureReason reason, bool over = false, bool isQuiet = false)
    {
        if (Store.HasStoreSaid(reason)) return;
        Tell(reason == StoreFailureReason.UserCancelled
            ? new InfoParam("purchase_cancelled_desc", "purchase_cancelled", reason)
            : new InfoParam($"{reason}", "purchase_failed", reason), over, InfoOf(isOffline: false), isQuiet);
    }

    public static void ShowOffline(bool over = false) =>
        Tell(new InfoParam("no_internet", "purchase_failed"), over, InfoOf(isOffline: true));

    private static void Tell(InfoParam words, bool over, PopupInfo? info, bool isQuiet = false)
    {
        if (over)
            PopupManager.Instance.ShowPopupNow(PopupType.Info, words, popupInfo: info, skipShowPopupEvent: isQuiet);
        else PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Info, words, popupInfo: info);
    }

    /// <summary>
    /// Some popups name it for analytics when the network is missing, others when the store refuses.
    /// </summary>
    private static PopupInfo? InfoOf(bool isOffline) => PopupManager.Instance.popupStack.Shown?.type switch
    {
        null or PopupType.SeasonalCollectionEventDoubleOffer => null,
        PopupType.Shop or PopupType.ContextualOffer or PopupType.ChainOffer or PopupType.DailyOffer
            or PopupType.ZimoClub or PopupType.RemoveAds or PopupType.JigsawBarterCorner or PopupType.LevelFailed
            or PopupType.LevelFailedNew or PopupType.LevelFailedConfirm => isOffline ? failed : null,
        _ => isOffline ? null : failed,
    };

    /// <summary>It may have gone while the store thought.</summary>
    private static void Close(PopupBase popup)
    {
        if (!popup.Ended) popup.Close();
    }
}
