using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Sends the collector's events and all income to the backend's analytics. There, every value is a text, except for
/// amounts of money. Nested tables become JSON texts.
/// </summary>
public sealed class BackendSdkController : PersistentSingleton<BackendSdkController>
{
    /// <summary>The event that reports all income: from ads and from purchases.</summary>
    private const string HybridEvent = "custom_hybrid_event";

    public void Init() => Listen(AdsController.Instance.OnAdImpression, SendAdImpression);

    public static void SendEvent(string name, params IEnumerable<NamedValue> parameters) =>
        AnalyticsGateway.Send(AnalyticsService.backend, name,
            ("parameters", parameters.Select(parameter => (parameter.Name, AsText(parameter.Value))).ToArray()));

    private static object? AsText(object? value) => value switch
    {
        null => "",
        Money money => money.Amount,
        NamedValues table => JsonLine.Write(table),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture),
    };

    private sealed record Money(double Amount);

    private static NamedValues RevenueValues(double amount, string currency) =>
        [("currency", currency), ("value", new Money(Math.Round(amount, 6)))];

    /// <summary>Reports the income from an ad.</summary>
    private static void SendAdImpression(AdImpression impression)
    {
        if (impression.Ad is not { Revenue: { } revenue } ad) return;
        NamedValues elo = EloAnalyticsFields.PlayerEloOrNull is { } playerElo ? [("custom_player_elo", playerElo)] : [];
        NamedValues parameters =
        [
            .. impression.Parameters, .. elo, .. RevenueValues(revenue, "USD"),
            ("ad_platform", AdsController.Instance.AdServingName),
            ("ad_source", ad.Network), ("ad_unit_name", ad.Unit), ("ad_format", ad.Format),
        ];
        SendEvent("ad_impression", parameters);
        SendEvent("custom_ad_impression", parameters);
        SendEvent(HybridEvent, [.. parameters, ("hybrid_type", "ad_impression")]);
    }

    /// <summary>Reports the income from a purchase.</summary>
    public static void SendHybridPurchase(IEnumerable<NamedValue> parameters, double paid, string currency) =>
        SendEvent(HybridEvent, [.. parameters, .. RevenueValues(paid, currency), ("hybrid_type", "purchase")]);
}
