using System.Collections;
using System.Reflection;

namespace Zimoweave;

/// <summary>What the game itself knows, from assets/offers: it fills whatever the server has not told.</summary>
public sealed partial class EventConfigData
{
    private static readonly FieldInfo[] fields = typeof(EventConfigData).GetFields();

    /// <summary>One for each run.</summary>
    private sealed class BuiltIn
    {
        public readonly Task<EventConfigData> Reading = OfferText.Read<EventConfigData>(
            "ChainOffers", "SaleOffers", "SegmentedOffers", "Segments", "FirstEvents", "Features");

        public EventConfigData Data => field ??= CompleteChains(Reading.GetAwaiter().GetResult());
    }

    /// <summary>Has it read while the title is shown; then <see cref="Init"/> takes no time.</summary>
    public static bool IsBuiltInRead => App.One<BuiltIn>().Reading.IsCompleted & PurchaseController.Instance.IsRead;

    private static EventConfigData CompleteChains(EventConfigData data)
    {
        var common = data.ChainOfferConfigs!["chainoffer_n_nonspender"];
        foreach (var chain in data.ChainOfferConfigs.Values) NumberSteps(chain);
        NumberSteps(data.ChainOfferBaseSegmentation!);
        NumberSteps(data.ChainOfferBaseSegmentationElevated!);
        // Whoever spends more comes to the large steps sooner.
        foreach (var (name, step) in new[] { ("099", 6), ("399", 15), ("499", 18), ("999", 24), ("1999", 30),
            ("above3999", 33) })
            data.ChainOfferConfigs["chainoffer_n_" + name] =
                new() { items = [.. common.items.Take(2), .. common.items.Skip(step - 1)] };
        return data;
    }

    private static void NumberSteps(ChainOffer chain)
    {
        for (int i = 0; i < chain.items.Count; i++) chain.items[i].description = $"chainoffer_step_{i + 1:00}";
    }

    /// <summary>Before that little is known of offers: none ends for what it seems to lack.</summary>
    public bool IsFilled => LegacyShopConfig != null;

    /// <summary>At every start, before the server is asked for news.</summary>
    public void Init()
    {
        var own = App.One<BuiltIn>().Data;
        own.OnboardingRaceEvent!.CustomConditions!.RequiredLevel = ConfigVariables.OnboardingRaceEventRequiredLevel;
        own.OnboardingLavaEventEloTest!.CustomConditions!.RequiredLevel =
            ConfigVariables.OnboardingLavaEloRequiredLevel;
        foreach (var field in fields)
            if (IsMissing(field.GetValue(this))) field.SetValue(this, field.GetValue(own));

        // Of these, what the server said stands beside what it left out.
        if (BaseSegmentation!.Segments is not { Count: > 0 })
            BaseSegmentation.Segments = own.BaseSegmentation!.Segments;
        if (BaseSegmentationElevated!.Segments is not { Count: > 0 })
            BaseSegmentationElevated.Segments = own.BaseSegmentationElevated!.Segments;
        if (RfmSegmentation!.SegmentLabels is not { Count: > 0 })
            RfmSegmentation.SegmentLabels = own.RfmSegmentation!.SegmentLabels;
        const string loyalty = "loyaltypack_elevated";
        ReconversionOfferConfigs!.TryAdd(loyalty, own.ReconversionOfferConfigs![loyalty]);
        ResolveProductData();
    }

    // An empty list with an entry for each segment is meant so.
    private static bool IsMissing(object? value) =>
        value is null or IDictionary { Count: 0 } or (IList { Count: 0 } and not List<DailyOffer>);

    /// <summary>What comes with the game is not stored: a new version brings its own.</summary>
    internal override SaveData ForStore()
    {
        var copy = (EventConfigData)MemberwiseClone();
        if (!App.Has<BuiltIn>()) return copy;
        var own = App.One<BuiltIn>().Data;
        foreach (var field in fields)
            if (field.GetValue(own) is { } builtIn and not int && ReferenceEquals(field.GetValue(this), builtIn))
                field.SetValue(copy, null);
        return copy;
    }
}
