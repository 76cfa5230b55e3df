namespace Zimoweave;

/// <summary>
/// One of the club's four tickets: what the server offers, and the player's record of it. Each ticket has its own
/// instance; <see cref="ZimoClubController"/> holds all four.
/// </summary>
/// <param name="Product">The ticket's product in the store, if the server's configuration doesn't name another.</param>
public sealed record ZimoClubBundleController(TicketDesign Design, string Product, Func<ZimoClubBundle?> Config,
    Func<ZimoClubPlayerData> Record)
{
    /// <summary>
    /// The version of the tickets. It is saved when a ticket is first offered, and sent to analytics.
    /// </summary>
    public const int Version = 1;

    public ZimoClubBundle? Bundle => Config();
    public ZimoClubPlayerData PlayerData => Record();

    /// <summary>
    /// True if the player can buy the ticket, or has it. The player may get it after the last day of the offer, if the
    /// store has answered late.
    /// </summary>
    public bool IsOffered
    {
        get
        {
            if (Bundle is not { IsBundleEnabled: true } ticket || PlayerData.Version <= 0) return false;
            if (PlayerData.IsBundleActive) return true;
            return !PlayerData.IsLocked && Player.LastPassedLevel >= ticket.RequiredLevel && IsUseful;
        }
    }

    /// <summary>False if the ticket only skips video adverts, and this player is offered no videos.</summary>
    private bool IsUseful => Bundle!.PerkData.Exists(perk => perk.Consumable != Consumable.SkipAd)
        || AdsController.Instance.GetAdPlacement<AdFreeLife>() != null;

    /// <summary>Offers the ticket when the player has reached its level, refills it and ends it.</summary>
    /// <returns>True if something has changed.</returns>
    public bool EvaluateBundle()
    {
        var data = PlayerData;
        if (Bundle is not { } ticket) return false;
        // While a ticket is active, PreviousPurchaseData holds its contents.
        if (data is { IsBundleActive: true, PreviousPurchaseData.PrevBundleDurationInDays: 0 })
        {
            data.PreviousPurchaseData = new(ticket);  // the ticket was given, not bought
            data.Save();
        }
        if (data.Version >= Version) return data.EvaluatePerkUpdate(ticket);
        if (Player.LastPassedLevel < ticket.RequiredLevel) return false;
        data.Version = Version;
        data.Save();
        return true;
    }

    /// <summary>
    /// Called when the player sees the ticket for the first time: if it can be bought only once, the days of the offer
    /// count from now on.
    /// </summary>
    /// <returns>True if the days of the offer have just begun.</returns>
    public bool StartOfferPeriod()
    {
        if (Bundle is not { IsSingleUse: true } ticket || PlayerData.BundleAvailabilityResetDate != default)
            return false;
        PlayerData.BundleAvailabilityResetDate = Util.DateUtcNow.AddDays(ticket.BundleAvailabilityInDays);
        PlayerData.Save();
        new EventStartedEvent(ticket.CalledInAnalytics, Version, Player.GetCurrentLevel()).Send();
        return true;
    }
}
