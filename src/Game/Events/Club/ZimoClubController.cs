using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The club. Its tickets give free uses of boosters and skip video adverts, and are refilled every few days. The club
/// itself has no end. A countdown runs until the next change of any ticket.
/// </summary>
public sealed class ZimoClubController()
    : LiveEvent(EventName.ZimoClubEarlyBirdBundle, "zimo_club", "admission-tickets"), IAdSkipPerk, IProductSeller
{
    private static readonly Consumable[] boosters =
        [Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint];

    private readonly ZimoClubBundleController[] zimoClubControllers =
    [
        new(TicketDesign.Intro, "club_offer_899", () => Configs.ZimoClubEarlyBirdBundle,
            SaveSystem.GetData<ZimoClubEarlyBirdBundlePlayerData>),
        new(TicketDesign.Cinema, "club_offer_199", () => Configs.ZimoClubFestivalBundle,
            SaveSystem.GetData<ZimoClubFestivalBundlePlayerData>),
        new(TicketDesign.Toolbox, "club_offer_1499", () => Configs.ZimoClubVipBundle,
            SaveSystem.GetData<ZimoClubVIPBundlePlayerData>),
        new(TicketDesign.Paint, "club_offer_499", () => Configs.ZimoClubBackstageBundle,
            SaveSystem.GetData<ZimoCluBackstageBundlePlayerData>),
    ];
    private Countdown? nextChange;
    private bool isOnline;

    private static EventConfigData Configs => Player.EventConfigData;
    private static ZimoClubSave ClubSave => SaveSystem.GetData<ZimoClubSave>();

    /// <summary>Raised when a ticket was refilled, has ended or was activated.</summary>
    public readonly Signal Changed = new();

    public override CardColours CardColours => CardColours.Bay;
    public override DateTime EndTime => DateTime.MaxValue;
    internal override bool IsButtonFirst => !ClubSave.TutorialSeen;
    public override bool IsOffer => true;
    protected override PopupType MainPopup => PopupType.ZimoClub;
    public override bool IsOnMap => isEventActive && isOnline;
    public override string BadgeText => GetEnabledZimoClubControllers().Any(IsNew) ? "!" : "";

    public bool IsNew(ZimoClubBundleController ticket) =>
        !ClubSave.SeenZimoClubBundleNames.Contains(ticket.Bundle!.Name);

    public void SetSeen(ZimoClubBundleController ticket)
    {
        if (ticket.StartOfferPeriod()) CountDownTo(Now, UpdateRun, clock: () => Now);  // the offer may last 0 days
        if (!IsNew(ticket)) return;
        ClubSave.SeenZimoClubBundleNames.Add(ticket.Bundle!.Name);
        ClubSave.Save();
    }

    /// <summary>
    /// True if the server offers tickets, and the player has reached the club's level. Players who have a ticket stay
    /// in the club, even if that level was raised since.
    /// </summary>
    private bool IsZimoClubActive
    {
        get
        {
            if (Configs.ZimoClub is not { KillSwitch: 0 }) return false;
            if (!zimoClubControllers.Any(ticket => ticket.Bundle is { IsBundleEnabled: true })) return false;
            bool hasReachedLevel = Player.LastPassedLevel >= ConfigVariables.ZimoClubActivationLevel;
            if (!hasReachedLevel && !zimoClubControllers.Any(ticket => ticket.PlayerData.IsBundleActive)) return false;
            return !NewUserCohortController.Instance.IsNewUserCohort;
        }
    }

    public override void UpdateRun()
    {
        bool hasChanged = false;
        foreach (var ticket in zimoClubControllers)
            Log.Guard(() => hasChanged |= ticket.EvaluateBundle(), ticket.Design);
        State = IsZimoClubActive ? EventState.InProgress : EventState.Unavailable;
        if (IsZimoClubActive) EnableEvent();
        else DisableEvent();
        nextChange?.End();
        var changes = zimoClubControllers.Select(ticket => ticket.PlayerData.NextChange).Where(change => change > Now);
        if (changes.Min() is { } next) nextChange = CountDownTo(next, UpdateRun, clock: () => Now);
        if (hasChanged) NotifyChanged();
    }

    /// <summary>
    /// Called after a won level: lets Zimo show the way into the club, unless something else is due on the map.
    /// </summary>
    public void Introduce()
    {
        if (IsZimoClubActive && !ClubSave.TutorialSeen && !Game.HasMapInteraction())
            Game.AddMapInteraction(new InteractionZimoClubTutorial());
    }

    private void NotifyChanged()
    {
        Changed.Raise();
        foreach (var booster in boosters) BoosterMenuUi.RefreshBoosterUi.Raise(booster);
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Start(WatchNetwork());
        ShopOffers.Instance.Add(ShopPlace.ZimoClub, MakeShopOffer);
    }

    /// <summary>
    /// The club's offer in the shop. It shows what one of the tickets gives that the player doesn't have yet, and opens
    /// the club. Players who have a ticket aren't asked to join.
    /// </summary>
    private ShopOffer? MakeShopOffer()
    {
        if (!isEventActive) return null;
        var offeredTickets = GetEnabledZimoClubControllers();
        var ticket = offeredTickets.Find(offered => !offered.PlayerData.IsBundleActive);
        bool isMember = offeredTickets.Exists(offered => offered.PlayerData.IsBundleActive);
        var freeUses = ticket?.Bundle!.PerkData.Where(perk => perk.Consumable != Consumable.None) ?? [];
        return new("club_offer_899", [.. freeUses.Select(perk => new Reward(perk.Consumable, perk.amount))])
        {
            popup = PopupType.ZimoClub, liveEvent = this,
            message = isMember ? "" : Text.LiveOps("zimo_club_join_club").ToUpperInvariant(),
            button = Text.LiveOps("zimo_club_buy"),
        };
    }

    /// <summary>Hides the club's button while there is no network, because nothing can be bought then.</summary>
    private Steps WatchNetwork()
    {
        while (true)
        {
            if (isOnline != Util.IsInternetEnabled)
            {
                isOnline = !isOnline;
                stateChanged.Raise();
            }
            yield return Wait.RealSeconds(.1f);
        }
    }

    // ---- the tickets
    /// <summary>
    /// Returns the offered tickets in their order: first those that the player has, then those that can be bought only
    /// once, then the others.
    /// </summary>
    public List<ZimoClubBundleController> GetEnabledZimoClubControllers() =>
    [
        .. zimoClubControllers.Where(ticket => ticket.IsOffered)
            .OrderByDescending(ticket => ticket.PlayerData.IsBundleActive)
            .ThenByDescending(ticket => !ticket.PlayerData.IsBundleActive && ticket.Bundle!.IsSingleUse)
            .ThenBy(ticket => ticket.Bundle!.Priority),
    ];

    public override void Open() => InfoPopup.OpenOnline(() => Open(null, null));

    /// <summary>Opens the club with its tutorial.</summary>
    /// <param name="onClosed">Called when the club has closed.</param>
    public void ShowTutorial(Action onClosed) => Open(ZimoClubPopup.TutorialParam, onClosed);

    private static void Open(string? parameter, Action? onClosed) =>
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClub, parameter, onHideCallback: onClosed);

    /// <summary>
    /// Tells analytics that the player has opened the club, and which tickets are offered. The report always names the
    /// map as the place, even if the player came from the shop.
    /// </summary>
    internal void SendZimoClubShowPopupEvent() => new ShowPopupEvent(PopupType.ZimoClub,
        new(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, ""),
        string.Join(",", GetEnabledZimoClubControllers().Select(ticket => ticket.Bundle!.Name)), 0).Send();

    // ---- free uses
    /// <summary>How many free uses are left: of a booster, or for skipping video adverts.</summary>
    public int UsesLeft(Consumable perk) => zimoClubControllers.Select(ticket => ticket.PlayerData)
        .Where(data => data.IsBundleActive).Sum(data => data.PerkSet[perk]);

    public int SkipsLeft => UsesLeft(Consumable.SkipAd);
    public void UseSkip() => UsePerk(Consumable.SkipAd);

    /// <summary>Uses up one free use, from the first ticket that has any. Does nothing if no ticket has one.</summary>
    public void UsePerk(Consumable perk)
    {
        var ticket = zimoClubControllers.Select(ticket => ticket.PlayerData)
            .FirstOrDefault(data => data.IsBundleActive && data.PerkSet[perk] > 0);
        if (ticket == null) return;
        ticket.PerkSet[perk]--;
        ticket.Save();
    }

    // ---- activating a ticket
    /// <summary>
    /// Finds the ticket for a product, first by the ticket's own name: the server may sell a ticket as any of the
    /// club's products.
    /// </summary>
    private ZimoClubBundleController? Find(string product) =>
        zimoClubControllers.FirstOrDefault(ticket => ticket.Bundle?.Name == product)
        ?? zimoClubControllers.FirstOrDefault(ticket => ticket.Product == product);

    public bool HandlesProduct(string product) => zimoClubControllers.Any(ticket => ticket.Product == product);
    public bool CanDeliver(string product) => Find(product)?.Bundle != null;

    /// <summary>Describes what the ticket gives, and how often.</summary>
    public string DescribeProduct(string product)
    {
        if (Find(product)?.Bundle is not { } ticket) return "";
        var freeUses = ticket.PerkData.Where(perk => perk.Consumable != Consumable.None)
            .Select(perk => $"{perk.amount}\u00A0<icon={GameConstants.GetIconFor(perk.Consumable)}>");
        return $"{string.Join('\u2003', freeUses)}\n{ticket.WhenFilled}";
    }

    public string GetThanksTitle(string product) =>
        Text.LiveOps("zimo_club_popup_ticket_desc_activated_top", ("TICKET", Text.LiveOps(product)));

    /// <summary>Activates the ticket, with the contents that it had when the player bought it.</summary>
    public void Deliver(OwedPurchase bought)
    {
        var ticket = Find(bought.product)!;
        var contents = JsonConvert.DeserializeObject<ZimoClubPreviousPurchaseData>(bought.details);
        Activate(ticket, contents ?? new(ticket.Bundle!));
    }

    /// <summary>Pays the rewards that the ticket gives at once, and activates it. Both are saved together.</summary>
    public void Activate(ZimoClubBundleController ticket, ZimoClubPreviousPurchaseData contents)
    {
        Pay(contents.PrevPermanentRewards, "purchase_offer_" + ticket.Bundle!.Name, "zimo_club_popup",
            () => ticket.PlayerData.ActivateBundle(contents), AnalyticGroupUsageType.UseCurrentGroup,
            payer: "", version: 0);
        if (ClubSave.TornStubs.Remove(ticket.Bundle.Name)) ClubSave.Save();
        UpdateRun();
        NotifyChanged();
    }
}

public sealed partial class EventsManager
{
    public static ZimoClubController ZimoClubController => Get<ZimoClubController>();
}
