using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What is offered today, until the player's midnight. It stays the same, whatever the lists say meanwhile.</summary>
public sealed class DailyOfferSave : SaveData<DailyOfferSave>
{
    public enum State { Purchased, Available }

    public State state;
    /// <summary>Local time.</summary>
    [JsonConverter(typeof(NotAhead), 24.0)] public DateTime endTime;
    public DailyOffer? currentDailyOffer;
    /// <summary>Its place in the list from which it came.</summary>
    public int segmentedIndex;
    /// <summary>Who chose it: "rfm", "elevated", "base", or "own", which is by its own conditions.</summary>
    public string? segmentSource;

    private static EventConfigData Store => Player.EventConfigData;
    private static string? ActiveSource => EventsManager.GetBaseSegmentSource(BaseSegmentationOffer.DailyOffer);

    /// <summary>It waits until the player has had all welcome packs.</summary>
    public static bool IsDailyOfferActive => Player.WelcomePackSave.WelcomePackFinished;
    public bool OfferAvailable => state == State.Available && IsDailyOfferActive;

    private bool IsElevatedOffer => Store.DailyOfferBaseSegmentationElevated?.Exists(offer =>
        offer.ProductId == currentDailyOffer?.ProductId) == true;

    public void CheckForDailyOffer()
    {
        if (currentDailyOffer == null || endTime < Util.DateNow) SetupNewOffer();
        else if (ConfigVariables.DailyOfferSegmentationKillswitch == 2) SetBackupAsCurrentOffer();
        ReplaceEndedElevatedOffer();
    }

    internal void SetupNewOffer()
    {
        (state, endTime) = (State.Available, Util.Today.AddDays(1));
        Choose();
    }

    private void Choose()
    {
        if (ConfigVariables.DailyOfferSegmentationKillswitch == 0) SetSegmentedDailyOffer();
        else SetBackupAsCurrentOffer();
        Save();
    }

    private void SetSegmentedDailyOffer()
    {
        if (EventsManager.DailyOfferBaseSegmentation is { Count: > 0 } list)
        {
            int segment = EventsManager.BaseSegmentation!.GetCurrentSegment(BaseSegmentationOffer.DailyOffer);
            int index = Math.Clamp(segment, 0, list.Count - 1);
            Set(list[index], index, ActiveSource!);
            return;
        }
        int own = Store.SegmentedDailyOffers?.FindIndex(offer =>
            offer.SegmentationConditions?.PassedConditions() == true) ?? -1;
        if (own < 0) SetBackupAsCurrentOffer();
        else Set(Store.SegmentedDailyOffers![own], own, "own");
    }

    private void SetBackupAsCurrentOffer() => Set(GetBackupOffer(), 0, "own");

    /// <summary>Of one that is only for some players, what isn't about them.</summary>
    private void Set(DailyOffer offer, int index, string source)
    {
        (segmentedIndex, segmentSource) = (index, source);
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

    /// <summary>Some offers are only for a player's first weeks: the day goes on with another.</summary>
    private void ReplaceEndedElevatedOffer()
    {
        if (state == State.Available && IsElevatedOffer && !EventsManager.UseElevatedSegmentation
            && ActiveSource != "rfm") Choose();
    }

    public void OfferPurchased()
    {
        state = State.Purchased;
        Save();
    }

    /// <summary>The segment that analytics hears of with a purchase. Who chooses may have changed since the morning.</summary>
    public int GetAnalyticsSegment()
    {
        const BaseSegmentationOffer kind = BaseSegmentationOffer.DailyOffer;
        return (segmentSource == "rfm", ActiveSource == "rfm") switch
        {
            (false, true) => EventsManager.GetCurrentOfferSegmentWithoutRfm(kind, segmentedIndex),
            (true, false) => Player.SegmentationMonetizationSave.GetTier() is >= 0 and var tier ? tier : segmentedIndex,
            _ => EventsManager.GetCurrentOfferSegment(kind, segmentedIndex),
        };
    }

    /// <summary>How much more it is than usual.</summary>
    public string GetBannerMessage() => currentDailyOffer?.MessagePercentageMore is > 0 and var more
        ? Text.Shop("percentage_more_custom", ("NUMBER", more)) : "";

    public string GetPopupSpec() =>
        currentDailyOffer?.ProductId is { } id && (id.StartsWith("ndailyoffer_new") || id.StartsWith("dailyoffer_newshop"))
            ? id : $"dailyoffer_{segmentedIndex}";
}
