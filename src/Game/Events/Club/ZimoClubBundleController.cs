namespace Zimoweave;

/// <summary>One of the four tickets: what the server sells, and how the player has it.</summary>
/// <param name="Product">In the store, where the ticket itself doesn't name one.</param>
public sealed record ZimoClubBundleController(TicketDesign Design, string Product, Func<ZimoClubBundle?> Config,
    Func<ZimoClubPlayerData> Record)
{
    public const int Version = 1;

    public ZimoClubBundle? Bundle => Config();
    public ZimoClubPlayerData PlayerData => Record();

    /// <summary>It can be had, or is open. It may be so after its last day, when the store has answered late.</summary>
    public bool IsOffered => Bundle is { IsBundleEnabled: true }
        && PlayerData is { Version: > 0 } data && (data.IsBundleActive
            || !data.IsLocked && Player.LastPassedLevel >= Bundle.RequiredLevel && IsOfUse);

    /// <summary>One that only spares films is nothing to a player who is offered none.</summary>
    private bool IsOfUse => Bundle!.PerkData.Exists(perk => perk.Consumable != Consumable.SkipAd)
        || AdsController.Instance.GetAdPlacement<AdFreeLife>() != null;

    /// <summary>Begins with the player's level, is filled again, and ends.</summary>
    /// <returns>Something has changed.</returns>
    public bool EvaluateBundle()
    {
        var data = PlayerData;
        if (Bundle is not { } ticket) return false;
        if (data is { IsBundleActive: true, PreviousPurchaseData.PrevBundleDurationInDays: 0 })
        {
            data.PreviousPurchaseData = new(ticket);                            // it was given, not bought
            data.Save();
        }
        if (data.Version >= Version) return data.EvaluatePerkUpdate(ticket);
        if (Player.LastPassedLevel < ticket.RequiredLevel) return false;
        data.Version = Version;
        data.Save();
        return true;
    }

    /// <summary>The player sees it for the first time: from now on the days count in which it can be had.</summary>
    /// <returns>They have begun.</returns>
    public bool OpenWindow()
    {
        if (Bundle is not { IsSingleUse: true } ticket || PlayerData.BundleAvailabilityResetDate != default)
            return false;
        PlayerData.BundleAvailabilityResetDate = Util.DateUtcNow.AddDays(ticket.BundleAvailabilityInDays);
        PlayerData.Save();
        new EventStartedEvent(ticket.CalledInAnalytics, Version, Player.GetCurrentLevel()).Send();
        return true;
    }
}
