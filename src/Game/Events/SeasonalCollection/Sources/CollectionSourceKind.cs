namespace Zimoweave;

/// <summary>What the game knows about a source without the season's configuration.</summary>
/// <param name="Counter">What the prizes are counted by in analytics. If it is set, the event's own payment reason
/// already contains the number.</param>
/// <param name="NameInReports">The source's name in analytics; null if analytics isn't told when the player opens the
/// event from the list.</param>
/// <param name="Title">The text key of the source's name, if it differs from the event's own title.</param>
public sealed record CollectionSourceKind(EventName Event, string Counter = "", string? NameInReports = null,
    string? Title = null)
{
    public const string Place = "place";

    private static readonly Dictionary<CollectionSourceId, CollectionSourceKind> all = new()
    {
        [CollectionSourceId.seasonal_calendar] = new(EventName.AdventCalendar, "door", "advent"),
        [CollectionSourceId.after_the_storm] = new(EventName.AfterTheStorm),
        [CollectionSourceId.chain_offer] = new(EventName.ChainOffer, Title: "collection_source_chain_offer"),
        [CollectionSourceId.coffee_coupons] = new(EventName.CoffeeCoupons, Title: "collection_source_coffee_coupons"),
        [CollectionSourceId.coupon_mania] = new(EventName.CoffeeCoupons, Title: "collection_source_coffee_coupons"),
        [CollectionSourceId.freegift] = new(EventName.FreeGift, Title: "collection_source_freegift"),
        [CollectionSourceId.holiday_offer] = new(EventName.HolidayOffer, Title: "collection_source_holiday_offer"),
        [CollectionSourceId.radiz_ivadure] = new(EventName.RadizIvadure, Place, "radiz_ivadure"),
        [CollectionSourceId.jigsaw] = new(EventName.Jigsaw, "milestone", "jigsaw"),
        [CollectionSourceId.lava_event] = new(EventName.LavaEvent, "run"),
        [CollectionSourceId.zodede_dariduri] = new(EventName.ZodedeDariduri),
        [CollectionSourceId.zodede_dariduri_v2] = new(EventName.ZodedeDariduriRework),
        [CollectionSourceId.ravudade] = new(EventName.Ravudade, "tier", "ravudade"),
        [CollectionSourceId.zimodoku] = new(EventName.Zimodoku, "threshold", "zimodoku"),
        [CollectionSourceId.vedarudo] = new(EventName.Vedarudo, Place, "vedarudo"),
        [CollectionSourceId.nonstop_zimo] = new(EventName.NonStop),
        [CollectionSourceId.race_event] = new(EventName.RaceEvent, Place, "tiny_sprint"),
        [CollectionSourceId.rocket_rise] = new(EventName.ZoruzaDodu),
        [CollectionSourceId.rush_hour] = new(EventName.RushHour),
        [CollectionSourceId.season_pass] = new(EventName.SeasonPass, "tier", "season_pass"),
        [CollectionSourceId.submarine_rise] = new(EventName.DavurezizEzir),
        [CollectionSourceId.treasure_chest] = new(EventName.TreasureChest),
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
