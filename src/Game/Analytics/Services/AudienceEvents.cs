namespace Zimoweave;

/// <summary>
/// Reports a few milestones (most of them once on each device) and every ad to the service that measures the audience.
/// Starts when the terms are accepted.
/// </summary>
public sealed class AudienceEvents : PersistentSingleton<AudienceEvents>
{
    private const string SentPrefix = "sonaria_sent_", GoldSpentKey = "sonaria_gold_spent",
        TermsPendingKey = "sonaria_terms_pending", TermsAccepted = "terms_accepted", GoldSpent = "gold_spent_1000",
        FirstPurchase = "first_purchase";
    private const int GoldSpentThreshold = 1000;

    private bool started;

    private static Preferences Store => Preferences.Current;

    public void StartAfterConsent()
    {
        if (started || !Player.TCAccepted) return;
        started = true;
        Listen(GameManager.OnAfterEndGame, OnRegularLevelWon);
        Listen(GameManager.OnCoinSpent, OnGoldSpent);
        Listen(AdsController.Instance.OnAdStep, OnAdStep);
        Listen(AdsController.Instance.OnAdImpression, OnAdRevenue);
        SendPendingTermsAccepted();
    }

    private void SendEveryTime(string name, params IEnumerable<NamedValue> properties)
    {
        if (started)
            AnalyticsGateway.Send(AnalyticsService.audience, name, [("user_id", Player.AnonymousID), .. properties]);
    }

    /// <summary>
    /// Sends an event only once on this device. The event is marked as sent first, so that it is never sent twice, even
    /// after an error.
    /// </summary>
    private void SendOnce(string name, params IEnumerable<NamedValue> properties)
    {
        if (!started || IsSent(name)) return;
        Store.Set(SentPrefix + name, 1);
        SendEveryTime(name, properties);
    }

    private static bool IsSent(string name) => Store.GetInt(SentPrefix + name) == 1;

    // ---- once on each device
    /// <summary>Reports that the terms were accepted, as soon as the service has started.</summary>
    public void OnTermsAccepted()
    {
        if (IsSent(TermsAccepted)) return;
        Store.Set(TermsPendingKey, 1);
        SendPendingTermsAccepted();
    }

    private void SendPendingTermsAccepted()
    {
        if (!started || Store.GetInt(TermsPendingKey) != 1) return;
        Store.Delete(TermsPendingKey);
        SendOnce(TermsAccepted);
    }

    private void OnRegularLevelWon(LevelStats level)
    {
        if (level is { passed: true, gameMode: GameMode.Regular, levelNumber: 10 or 20 or 30 })
            SendOnce($"passed_level_{level.levelNumber}", ("level", level.levelNumber));
    }

    /// <summary>Reports that the player has continued a lost level for coins.</summary>
    public void OnRevive(string currencyUsed, int goldSpent)
    {
        if (currencyUsed == "coins") SendOnce("first_gold_revive", ("gold_spent", goldSpent));
    }

    private void OnGoldSpent(int amount)
    {
        if (amount == 0 || IsSent(GoldSpent)) return;
        long total = Store.GetInt(GoldSpentKey) + Math.Abs((long)amount);
        Store.Set(GoldSpentKey, total);
        if (total >= GoldSpentThreshold) SendOnce(GoldSpent, ("total_gold_spent", total));
    }

    /// <summary>Reports the first purchase. Call it before the player is marked as a payer.</summary>
    public void OnPurchase(OwedPurchase bought, string title)
    {
        if (!Player.Settings.payer)
            SendOnce(FirstPurchase, ("id", bought.product), ("name", title), ("value", bought.paid),
                ("currency", bought.currency), ("status", "Completed"), ("transaction_id", bought.transaction));
    }

    // ---- every time
    private void OnAdStep(AdStep step, AdShowing? show)
    {
        if (show == null) return;
        NamedValues adValues = [("placement", show.Placement), ("ad_type", show.Type)];
        if (step == AdStep.Started) SendEveryTime("ad_started", [.. adValues, ("ad_provider", show.Provider)]);
        if (step == AdStep.Watched)
            SendEveryTime("ad_watched", [.. adValues, ("seconds_watched", show.SecondsWatched)]);
    }

    private void OnAdRevenue(AdImpression impression) => SendEveryTime("ad_impression", ("ad_id", impression.Ad.Unit),
        ("source", impression.Ad.Network), ("watch_time", 0), ("reward", impression.Kind == AdKind.rewarded),
        ("media_source", AdsController.Instance.AdServingName), ("channel", impression.Ad.Format),
        ("value", Math.Max(0, impression.Ad.Revenue ?? 0)), ("currency", "USD"));
}
