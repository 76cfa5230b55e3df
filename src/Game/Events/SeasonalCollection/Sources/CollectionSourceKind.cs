namespace Zimoweave;

/// <summary>What the game knows about a source without the season's configuration.</summary>
/// <param name="Title">The text key of the source's name. If it is null, the event's own title is used, which changes
/// with the season.</param>
/// <param name="Counter">What the prizes are counted by in analytics. If it is set, the event's own payment reason
/// already contains the number.</param>
/// <param name="NameInReports">The source's name in analytics; null if analytics isn't told when the player opens the
/// event from the list.</param>
public sealed record CollectionSourceKind(EventName Event, string? Title, string Counter = "",
    string? NameInReports = null)
{
    public const string Place = "place";

    private static readonly Dictionary<CollectionSourceId, CollectionSourceKind> all = new()
    {
        [CollectionSourceId.seasonal_calendar] = new(EventName.AdventCalendar, null, "door", "advent"),
        [CollectionSourceId.after_the_storm] = new(EventName.AfterTheStorm, "after_the_storm_title"),
        [CollectionSourceId.chain_offer] = new(EventName.ChainOffer, "collection_source_chain_offer"),
        [CollectionSourceId.coffee_coupons] = new(EventName.CoffeeCoupons, "collection_source_coffee_coupons"),
        [CollectionSourceId.coupon_mania] = new(EventName.CoffeeCoupons, "collection_source_coffee_coupons"),
        [CollectionSourceId.freegift] = new(EventName.FreeGift, "collection_source_freegift"),
        [CollectionSourceId.holiday_offer] = new(EventName.HolidayOffer, "collection_source_holiday_offer"),
        [CollectionSourceId.radiz_ivadure] = new(EventName.RadizIvadure, null, Place, "radiz_ivadure"),
        [CollectionSourceId.jigsaw] = new(EventName.Jigsaw, "jigsaw_title", "milestone", "jigsaw"),
        [CollectionSourceId.lava_event] = new(EventName.LavaEvent, null, "run"),
        [CollectionSourceId.zodede_dariduri] = new(EventName.ZodedeDariduri, "zodede_dariduri_title"),
        [CollectionSourceId.zodede_dariduri_v2] = new(EventName.ZodedeDariduriRework, "zodede_dariduri_rework_title"),
        [CollectionSourceId.ravudade] = new(EventName.Ravudade, "ravudade_title", "tier", "ravudade"),
        [CollectionSourceId.zimodoku] = new(EventName.Zimodoku, "zimodoku_title", "threshold", "zimodoku"),
        [CollectionSourceId.vedarudo] = new(EventName.Vedarudo, "vedarudo_title", Place, "vedarudo"),
        [CollectionSourceId.nonstop_zimo] = new(EventName.NonStop, "nonstop_zimo_title"),
        [CollectionSourceId.race_event] = new(EventName.RaceEvent, "tiny_sprint_title", Place, "tiny_sprint"),
        [CollectionSourceId.rocket_rise] = new(EventName.ZoruzaDodu, "rocket_rise_title"),
        [CollectionSourceId.rush_hour] = new(EventName.RushHour, "rush_hour_title"),
        [CollectionSourceId.season_pass] = new(EventName.SeasonPass, "season_pass_zimo_pass", "tier", "season_pass"),
        [CollectionSourceId.submarine_rise] = new(EventName.DavurezizEzir, "submarine_rise_title"),
        [CollectionSourceId.treasure_chest] = new(EventName.TreasureChest, "treasure_chest_title"),
    };

    public static CollectionSourceKind Of(CollectionSourceId id) => all[id];
    public LiveEvent? Live => EventsManager.Instance.Find(Event);
    public string Name => Title == null ? Live!.Title : Text.LiveOps(Title);

    /// <summary>
    /// Returns the source of a prize in which the season's configuration may replace rewards; null for all other
    /// prizes.
    /// </summary>
    public static CollectionSourceId? SourceOfPrize(string rewardId)
    {
        if (rewardId.StartsWith("advent_door_", StringComparison.Ordinal)) return CollectionSourceId.seasonal_calendar;
        return rewardId.StartsWith("seasonpass_", StringComparison.Ordinal) ? CollectionSourceId.season_pass : null;
    }

    /// <summary>
    /// Returns the source for a name, as events use it for their payments or as a configuration contains it.
    /// </summary>
    public static CollectionSourceId Parse(string? name) => name?.ToLowerInvariant() switch
    {
        "tiny_sprint" => CollectionSourceId.race_event,
        "lavaevent" => CollectionSourceId.lava_event,
        { } calendar when calendar == "advent" || calendar.EndsWith("advent_calendar", StringComparison.Ordinal) =>
            CollectionSourceId.seasonal_calendar,
        // TryParse also takes plain numbers, but they aren't names.
        { } other when Enum.TryParse(other, out CollectionSourceId id) && $"{id}" == other => id,
        _ => CollectionSourceId.unknown,
    };
}
