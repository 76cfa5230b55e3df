namespace Zimoweave;

public sealed class ZimoClub
{
    /// <summary>Not 0: there is no club.</summary>
    public int KillSwitch;
}

/// <summary>A ticket of the club: rewards at once, and some free things every few days.</summary>
public abstract class ZimoClubBundle
{
    /// <summary>Its product in the store, if it is sold, and the key of its title.</summary>
    public string Name { get; set; } = "";
    public string Title { get; set; } = "";
    /// <summary>The lowest comes first.</summary>
    public int Priority { get; set; }
    public bool IsFree { get; set; }
    public bool IsSingleUse { get; set; }
    public bool IsLocked { get; set; }
    public bool IsBundleEnabled { get; set; }
    public int RequiredLevel { get; set; }
    public List<Reward> PermanentRewards { get; set; } = [];
    public List<PerkData> PerkData { get; set; } = [];
    public int PerkSetDurationInDays { get; set; }
    public int BundleDurationInDays { get; set; }
    public int BundleAvailabilityInDays { get; set; }

    /// <summary>For analytics.</summary>
    public bool IsIntro => Name.Contains("zimo_club_earlybird_ticket", StringComparison.OrdinalIgnoreCase);
    public string CalledInAnalytics => "zimo_club_" + Title.Replace(' ', '_').ToLowerInvariant();
    /// <summary>How often it is filled, and how long, in words.</summary>
    public string WhenFilled => Text.LiveOps(
        PerkSetDurationInDays == 1 ? "zimo_club_popup_perk_desc_bottom" : "zimo_club_perk_desc_every",
        ("DAYS", Refills > 0 ? PerkSetDurationInDays : BundleDurationInDays), ("NUMBER", BundleDurationInDays));
    /// <summary>So many times it is filled: the first time when it is opened.</summary>
    public int Refills => PerkSetDurationInDays > 0 ? BundleDurationInDays / PerkSetDurationInDays : 0;
}

public sealed class ZimoClubEarlyBirdBundle : ZimoClubBundle;
public sealed class ZimoClubFestivalBundle : ZimoClubBundle;
public sealed class ZimoClubVIPBundle : ZimoClubBundle;
public sealed class ZimoClubBackstageBundle : ZimoClubBundle;
