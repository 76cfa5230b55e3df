using System.Collections;

namespace Zimoweave;

/// <summary>Adds the game's own content from assets/offers wherever the server has sent nothing.</summary>
public sealed partial class EventConfigData
{
    /// <summary>Reads the game's own content, once in each run.</summary>
    private sealed class BuiltIn
    {
        public readonly Task<EventConfigData> ReadTask = OfferFiles.Read<EventConfigData>(
            "ChainOffers", "SaleOffers", "SegmentedOffers", "Segments", "FirstEvents", "Features");

        public EventConfigData Data => field ??= CompleteChains(ReadTask.GetAwaiter().GetResult());
    }

    /// <summary>
    /// True when the game's own content has been read. The first call starts reading in the background, while the title
    /// is shown, so that <see cref="Init"/> need not wait.
    /// </summary>
    public static bool IsBuiltInRead
    {
        get
        {
            bool areOffersRead = App.Get<BuiltIn>().ReadTask.IsCompleted;
            bool areProductsRead = PurchaseController.Instance.IsRead;
            return areOffersRead && areProductsRead;
        }
    }

    /// <summary>
    /// Numbers the steps of all chain offers, and adds the chains that are shortened copies of another.
    /// </summary>
    private static EventConfigData CompleteChains(EventConfigData data)
    {
        var commonChain = data.ChainOfferConfigs!["chainoffer_n_nonspender"];
        foreach (var chain in data.ChainOfferConfigs.Values) NumberSteps(chain);
        NumberSteps(data.ChainOfferBaseSegmentation!);
        NumberSteps(data.ChainOfferBaseSegmentationElevated!);
        // For players who spend more, the chain skips some small steps: after step 2, it goes on with the one given
        // here.
        (string Name, int FirstStep)[] shortChains =
            [("099", 6), ("399", 15), ("499", 18), ("999", 24), ("1999", 30), ("above3999", 33)];
        foreach (var (name, firstStep) in shortChains)
        {
            data.ChainOfferConfigs["chainoffer_n_" + name] =
                new() { items = [.. commonChain.items.Take(2), .. commonChain.items.Skip(firstStep - 1)] };
        }
        return data;
    }

    private static void NumberSteps(ChainOffer chain)
    {
        for (int i = 0; i < chain.items.Count; i++) chain.items[i].description = $"chainoffer_step_{i + 1:00}";
    }

    /// <summary>
    /// True after <see cref="Init"/>. Before that, no offer may end just because its content seems to be missing.
    /// </summary>
    public bool IsFilled => LegacyShopConfig != null;

    /// <summary>
    /// Fills in everything that the server has not sent. Called at every start, before the server is asked for updates.
    /// </summary>
    public void Init()
    {
        var defaults = App.Get<BuiltIn>().Data;
        defaults.OnboardingRaceEvent!.CustomConditions!.RequiredLevel =
            ConfigVariables.OnboardingRaceEventRequiredLevel;
        defaults.OnboardingLavaEventEloTest!.CustomConditions!.RequiredLevel =
            ConfigVariables.OnboardingLavaEloRequiredLevel;
        foreach (var field in fields)
            if (IsMissing(field.GetValue(this))) field.SetValue(this, field.GetValue(defaults));

        // The server may send these only in part. The missing parts are filled in, too.
        if (BaseSegmentation!.Segments is not { Count: > 0 })
            BaseSegmentation.Segments = defaults.BaseSegmentation!.Segments;
        if (BaseSegmentationElevated!.Segments is not { Count: > 0 })
            BaseSegmentationElevated.Segments = defaults.BaseSegmentationElevated!.Segments;
        if (RfmSegmentation!.SegmentLabels is not { Count: > 0 })
            RfmSegmentation.SegmentLabels = defaults.RfmSegmentation!.SegmentLabels;
        const string loyalty = "loyaltypack_elevated";
        ReconversionOfferConfigs!.TryAdd(loyalty, defaults.ReconversionOfferConfigs![loyalty]);
        ResolveProductData();
    }

    // An empty list of daily offers is not missing: the server may send one on purpose.
    private static bool IsMissing(object? value) =>
        value is null or IDictionary { Count: 0 } or (IList { Count: 0 } and not List<DailyOffer>);

    /// <summary>Leaves out the game's own content, so that it is not saved: a new version brings its own.</summary>
    internal override SaveData PrepareForSaving()
    {
        var copy = (EventConfigData)MemberwiseClone();
        if (!App.Has<BuiltIn>()) return copy;
        var defaults = App.Get<BuiltIn>().Data;
        foreach (var field in fields)
        {
            // Numbers are versions, which must be saved.
            if (field.GetValue(defaults) is not { } defaultValue || defaultValue is int) continue;
            if (ReferenceEquals(field.GetValue(this), defaultValue)) field.SetValue(copy, null);
        }
        return copy;
    }
}
