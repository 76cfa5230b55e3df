using Event = Zimoweave.EventName;

namespace Zimoweave;

/// <summary>A popup was shown, or another screen of that size.</summary>
public sealed class ShowPopupEvent(PopupType popup, PopupInfo? info, string popupSpec, int rewindMoneyPrice)
    : BaseAnalitycsEvent("show_popup", "1-0-7", 0,
    ("popup", $"{popup}"), ("screen", ZimoSceneManager.Instance.GetActiveSceneName()),
    ("popup_placement", $"{info?.popupPlacement ?? PopupPlacement.None}"),
    ("popup_placement_type", $"{info?.popupPlacementType ?? PopupPlacementType.None}"),
    ("popup_group", $"{info?.popupGroup ?? PopupGroup.None}"), ("popup_name", 0), ("reason", info?.popupName ?? ""),
    ("popup_spec", popupSpec), ("rewind_money_price", rewindMoneyPrice), ("custom_event_version", VersionOf(popup)),
    ("seasonality", GetSeasonality(popup)), PlayerElo)
{
    /// <summary>
    /// The popups for which analytics gets the version of their live event. For all others it gets 0, also for those of
    /// newer events, so a new event needs no line here. First and Last are numbers in <see cref="PopupType"/>.
    /// </summary>
    private static readonly (int First, int Last, Event Owner)[] popupOwners =
    [
        (27, 27, Event.AfterTheStorm), (31, 34, Event.NonStop), (36, 36, Event.ChainOffer),
        (41, 41, Event.BuyOneGetOneFree), (42, 42, Event.SuperSale), (46, 49, Event.RaceEvent),
        (52, 54, Event.Zimodoku), (56, 56, Event.HolidayOffer), (57, 58, Event.Zimodoku), (61, 67, Event.ZimoClash),
        (69, 73, Event.Ravudade), (77, 78, Event.TreasureChest), (82, 82, Event.Ravudade),
        (86, 88, Event.RadizIvadure), (89, 89, Event.BiggerBetter), (91, 95, Event.LavaEvent),
        (96, 99, Event.DavurezizEzir), (102, 105, Event.Vedarudo), (108, 110, Event.SeasonPass),
        (112, 112, Event.SeasonPass), (117, 117, Event.Jigsaw), (122, 123, Event.ZodedeDariduri),
        (125, 127, Event.SeasonalCollectionEvent), (131, 133, Event.RushHour), (134, 134, Event.LegacyShop),
        (136, 138, Event.ZoruzaDodu), (143, 147, Event.AdventCalendar),
    ];

    /// <summary>The popups that change their look with the season.</summary>
    private static readonly (int First, int Last)[] seasonalPopups =
    [
        (31, 34), (41, 43), (46, 49), (52, 54), (56, 58), (69, 73), (82, 82), (86, 88), (102, 105), (108, 110),
        (112, 112), (117, 121), (125, 127), (142, 147), (151, 151),
    ];

    public static bool IsSeasonalPopup(PopupType popup) =>
        Array.Exists(seasonalPopups, range => (int)popup >= range.First && (int)popup <= range.Last);

    private static int VersionOf(PopupType popup)
    {
        int index = Array.FindIndex(popupOwners, range => (int)popup >= range.First && (int)popup <= range.Last);
        if (index < 0) return 0;
        return EventsManager.Instance.Find(popupOwners[index].Owner)?.ConfigVersion ?? 0;
    }

    /// <summary>Returns the season whose look the popup has. Two offers have special days of their own.</summary>
    private static string GetSeasonality(PopupType popup)
    {
        if (popup == PopupType.BiggerBetter)
            return EventsManager.Get<BiggerBetterController>().EventData is { variant: 2 } ? "CyberMonday" : "";
        if (popup == PopupType.BuyOneGetOneFree
            && EventsManager.Get<BuyOneGetOneFreeController>().EventData is { variant: 3 }) return "BlackFriday";
        var season = SkinableResourceProvider.ActiveSeasonality;
        return season != ActiveSeasonality.Standard && IsSeasonalPopup(popup) ? $"{season}" : "";
    }
}
