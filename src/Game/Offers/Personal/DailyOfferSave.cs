using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Today's daily offer, which lasts until the player's midnight. It is stored whole, so that it stays the same when the
/// server's lists change.
/// </summary>
public sealed class DailyOfferSave : SaveData<DailyOfferSave>
{
    public enum State { Purchased, Available }

    public State state;
    /// <summary>In local time.</summary>
    [JsonConverter(typeof(PastTimeConverter), 24.0)] public DateTime endTime;
    public DailyOffer? currentDailyOffer;
    /// <summary>The offer's index in the list that it was taken from.</summary>
    public int segmentedIndex;
    /// <summary>
    /// How the offer was chosen: by a segmentation ("rfm", "elevated" or "base"), or by the offer's own conditions
    /// ("own").
    /// </summary>
    public string? segmentSource;

    private static EventConfigData Store => Player.EventConfigData;
    /// <summary>
    /// Set by the server. 0: each player gets the offer for their segment. Above 0: new offers are the same for all. 2:
    /// that one replaces today's offer, too.
    /// </summary>
    private static int SegmentationKillswitch => ConfigVariables.DailyOfferSegmentationKillswitch;
    private static string? ActiveSource => EventsManager.GetBaseSegmentSource(BaseSegmentationOffer.DailyOffer);

    /// <summary>True after the last welcome pack: the daily offer begins only then.</summary>
    public static bool IsDailyOfferActive => Player.WelcomePackSave.WelcomePackFinished;
    public bool OfferAvailable => state == State.Available && IsDailyOfferActive;

    private bool IsElevatedOffer => Store.DailyOfferBaseSegmentationElevated?.Exists(offer =>
        offer.ProductId == currentDailyOffer?.ProductId) == true;

    /// <summary>Replaces the offer if its day is over, or if the server wants another one.</summary>
    public void CheckForDailyOffer()
    {
        if (currentDailyOffer == null || endTime < Util.DateNow) SetupNewOffer();
        else if (SegmentationKillswitch == 2) SetBackupAsCurrentOffer();
        ReplaceEndedElevatedOffer();
    }

    internal void SetupNewOffer()
    {
        state = State.Available;
        endTime = Util.Today.AddDays(1);
        ChooseOffer();
    }

    private void ChooseOffer()
    {
        if (SegmentationKillswitch == 0) SetSegmentedDailyOffer();
        else SetBackupAsCurrentOffer();
        Save();
    }

    private void SetSegmentedDailyOffer()
    {
        if (EventsManager.DailyOfferBaseSegmentation is { Count: > 0 } list)
        {
            int segment = EventsManager.BaseSegmentation!.GetCurrentSegment(BaseSegmentationOffer.DailyOffer);
            int index = Math.Clamp(segment, 0, list.Count - 1);
            SetOffer(list[index], index, ActiveSource!);
            return;
        }
        int ownIndex = Store.SegmentedDailyOffers?.FindIndex(offer =>
            offer.SegmentationConditions?.PassedConditions() == true) ?? -1;
        if (ownIndex < 0) SetBackupAsCurrentOffer();
        else SetOffer(Store.SegmentedDailyOffers![ownIndex], ownIndex, "own");
    }

    private void SetBackupAsCurrentOffer() => SetOffer(GetBackupOffer(), 0, "own");

    /// <summary>Stores a copy of an offer, without the conditions that say which players it is for.</summary>
    private void SetOffer(DailyOffer offer, int index, string source)
    {
        segmentedIndex = index;
        segmentSource = source;
        currentDailyOffer = new()
        {
            ProductId = offer.ProductId, ProductName = offer.ProductName, Rewards = offer.Rewards, Price = offer.Price,
            MessagePercentageMore = offer.MessagePercentageMore,
        };
    }

    private static DailyOffer GetBackupOffer() => new()
    {
        ProductId = "ndailyoffer_0", MessagePercentageMore = 150,
        Rewards = [new(Consumable.Coin, 2500), new(Consumable.Energy, 100)],
    };

    /// <summary>
    /// Replaces an offer that is meant only for a player's first weeks, if those have ended during the day.
    /// </summary>
    private void ReplaceEndedElevatedOffer()
    {
        if (state != State.Available || !IsElevatedOffer) return;
        if (EventsManager.UseElevatedSegmentation || ActiveSource == "rfm") return;
        ChooseOffer();
    }

    public void OfferPurchased()
    {
        state = State.Purchased;
        Save();
    }

    /// <summary>
    /// Returns the segment that analytics records with a purchase. The way in which offers are chosen may have changed
    /// since this one was set.
    /// </summary>
    public int GetAnalyticsSegment()
    {
        const BaseSegmentationOffer kind = BaseSegmentationOffer.DailyOffer;
        bool isFromRfm = segmentSource == "rfm", isRfmActive = ActiveSource == "rfm";
        if (isFromRfm == isRfmActive) return EventsManager.GetCurrentOfferSegment(kind, segmentedIndex);
        if (isRfmActive) return EventsManager.GetCurrentOfferSegmentWithoutRfm(kind, segmentedIndex);
        int tier = Player.SegmentationMonetizationSave.GetTier();
        return tier >= 0 ? tier : segmentedIndex;
    }

    /// <summary>Returns the text that says how much more the offer holds than usual.</summary>
    public string GetBannerMessage()
    {
        int percentage = currentDailyOffer?.MessagePercentageMore ?? 0;
        return percentage > 0 ? Text.Shop("percentage_more_custom", ("NUMBER", percentage)) : "";
    }

    public string GetPopupSpec()
    {
        string id = currentDailyOffer?.ProductId ?? "";
        bool isNewPlayersOffer = id.StartsWith("ndailyoffer_new") || id.StartsWith("dailyoffer_newshop");
        return isNewPlayersOffer ? id : $"dailyoffer_{segmentedIndex}";
    }
}
