namespace Zimoweave;

/// <summary>The switch with which the server can close the whole club.</summary>
public sealed class ZimoClub
{
    /// <summary>If this isn't 0, there is no club.</summary>
    public int KillSwitch;
}

/// <summary>
/// A ticket of the club, as the server offers it. It gives some rewards at once, and free uses of things that are
/// refilled every few days.
/// </summary>
public abstract class ZimoClubBundle
{
    /// <summary>The ticket's product in the store, if it is sold. Also the key of the text with its title.</summary>
    public string Name { get; set; } = "";
    /// <summary>The ticket's name in analytics. Players see the text with the key <see cref="Name"/>.</summary>
    public string Title { get; set; } = "";
    /// <summary>Tickets with a lower number come first.</summary>
    public int Priority { get; set; }
    public bool IsFree { get; set; }
    /// <summary>True if a player can have the ticket only once.</summary>
    public bool IsSingleUse { get; set; }
    /// <summary>Not used by the game.</summary>
    public bool IsLocked { get; set; }
    public bool IsBundleEnabled { get; set; }
    public int RequiredLevel { get; set; }
    /// <summary>The rewards that the ticket gives once, when it is activated.</summary>
    public List<Reward> PermanentRewards { get; set; } = [];
    /// <summary>The free uses that the ticket gives with each refill.</summary>
    public List<PerkData> PerkData { get; set; } = [];
    /// <summary>The days from refill to refill. 0 if the ticket is filled only once.</summary>
    public int PerkSetDurationInDays { get; set; }
    /// <summary>How long the ticket lasts after it was activated.</summary>
    public int BundleDurationInDays { get; set; }
    /// <summary>For a ticket that is sold only once: how long the player can buy it after seeing it first.</summary>
    public int BundleAvailabilityInDays { get; set; }

    /// <summary>True for the introductory ticket. Only analytics needs this.</summary>
    public bool IsIntro => Name.Contains("zimo_club_earlybird_ticket", StringComparison.OrdinalIgnoreCase);
    public string CalledInAnalytics => "zimo_club_" + Title.Replace(' ', '_').ToLowerInvariant();
    /// <summary>Says how often the ticket is filled, and how long it lasts.</summary>
    public string WhenFilled => Text.LiveOps(
        PerkSetDurationInDays == 1 ? "zimo_club_popup_perk_desc_bottom" : "zimo_club_perk_desc_every",
        ("DAYS", Refills > 0 ? PerkSetDurationInDays : BundleDurationInDays), ("NUMBER", BundleDurationInDays));
    /// <summary>
    /// How many times the ticket is filled, including the first time when it is activated. 0 if it is filled only then.
    /// </summary>
    public int Refills => PerkSetDurationInDays > 0 ? BundleDurationInDays / PerkSetDurationInDays : 0;
}

public sealed class ZimoClubEarlyBirdBundle : ZimoClubBundle;
public sealed class ZimoClubFestivalBundle : ZimoClubBundle;
public sealed class ZimoClubVIPBundle : ZimoClubBundle;
public sealed class ZimoClubBackstageBundle : ZimoClubBundle;
