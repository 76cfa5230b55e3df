using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The club: tickets that give some free uses every few days. It has no end; what happens next in any of its tickets,
/// happens by itself.
/// </summary>
public sealed class ZimoClubController()
    : LiveEvent(EventName.ZimoClubEarlyBirdBundle, "zimo_club", "admission-tickets"), ISparesFilms
{
    private static readonly Consumable[] boosters =
        [Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint];

    private readonly ZimoClubBundleController[] zimoClubControllers =
    [
        new(TicketDesign.Intro, "club_offer_899", () => Store.ZimoClubEarlyBirdBundle,
            SaveSystem.GetData<ZimoClubEarlyBirdBundlePlayerData>),
        new(TicketDesign.Cinema, "club_offer_199", () => Store.ZimoClubFestivalBundle,
            SaveSystem.GetData<ZimoClubFestivalBundlePlayerData>),
        new(TicketDesign.Toolbox, "club_offer_1499", () => Store.ZimoClubVipBundle,
            SaveSystem.GetData<ZimoClubVIPBundlePlayerData>),
        new(TicketDesign.Paint, "club_offer_499", () => Store.ZimoClubBackstageBundle,
            SaveSystem.GetData<ZimoCluBackstageBundlePlayerData>),
    ];
    private Countdown? next;
    private bool isOnline;

    private static EventConfigData Store => Player.EventConfigData;
    private static ZimoClubSave Seen => SaveSystem.GetData<ZimoClubSave>();

    /// <summary>A ticket was filled, has run out, or was opened.</summary>
    public readonly Signal Changed = new();

    public override Livery Livery => Livery.Bay;
    public override DateTime Ends => DateTime.MaxValue;
    public override bool HasQuests => false;
    internal override bool ComesFirst => !Seen.TutorialSeen;
    public override bool IsOffer => true;
    protected override PopupType Screen => PopupType.ZimoClub;
    public override bool IsOnMap => isEventActive && isOnline;
    public override string BadgeText => GetEnabledZimoClubControllers().Any(IsNew) ? "!" : "";

    public bool IsNew(ZimoClubBundleController ticket) => !Seen.SeenZimoClubBundleNames.Contains(ticket.Bundle!.Name);

    public void SetSeen(ZimoClubBundleController ticket)
    {
        if (ticket.OpenWindow()) Until(Now, Check, clock: () => Now);           // it may last no day at all
        if (!IsNew(ticket)) return;
        Seen.SeenZimoClubBundleNames.Add(ticket.Bundle!.Name);
        Seen.Save();
    }

    /// <summary>
    /// Only the server has tickets to sell. Whoever has one stays in, also when the club has come to open later.
    /// </summary>
    private bool IsZimoClubActive => Store.ZimoClub is { KillSwitch: 0 }
        && Array.Exists(zimoClubControllers, ticket => ticket.Bundle is { IsBundleEnabled: true })
        && (Player.LastPassedLevel >= ConfigVariables.ZimoClubActivationLevel
            || Array.Exists(zimoClubControllers, ticket => ticket.PlayerData.IsBundleActive))
        && !NewUserCohortController.Instance.IsNewUserCohort;

    public override void Check()
    {
        bool hasChanged = false;
        foreach (var ticket in zimoClubControllers)
            Log.Guard(() => hasChanged |= ticket.EvaluateBundle(), ticket.Design);
        State = IsZimoClubActive ? EventState.InProgress : EventState.Unavailable;
        if (IsZimoClubActive) EnableEvent();
        else DisableEvent();
        next?.End();
        var changes = zimoClubControllers.Select(ticket => ticket.PlayerData.NextChange).Where(change => change > Now);
        if (changes.Min() is { } first) next = Until(first, Check, clock: () => Now);
        if (hasChanged) TellAll();
    }

    /// <summary>A level was won: Zimo shows the way in, unless there is something else to see.</summary>
    public void Introduce()
    {
        if (IsZimoClubActive && !Seen.TutorialSeen && !Game.HasMapInteraction())
            Game.AddMapInteraction(new InteractionZimoClubTutorial());
    }

    private void TellAll()
    {
        Changed.Raise();
        foreach (var booster in boosters) BoosterMenuUi.RefreshBoosterUi.Raise(booster);
    }

    protected override void OnEnabled(Owner run)
    {
        run.Start(WatchNetwork());
        ShopOffers.Instance.Add(ShopPlace.ZimoClub, Banner);
    }

    /// <summary>It shows what a ticket gives that can still be had, and leads to all of them.</summary>
    private ShopOffer? Banner()
    {
        if (!isEventActive) return null;
        var ticket = GetEnabledZimoClubControllers().Find(one => !one.PlayerData.IsBundleActive);
        var gives = ticket?.Bundle!.PerkData.Where(perk => perk.Consumable != Consumable.None) ?? [];
        return new("club_offer_899", [.. gives.Select(perk => new Reward(perk.Consumable, perk.amount))])
        {
            opens = PopupType.ZimoClub, runs = this, message = Text.LiveOps("zimo_club_join_club").ToUpperInvariant(),
            button = Text.LiveOps("zimo_club_buy"),
        };
    }

    /// <summary>Without a network nothing can be had in the club, and its button goes.</summary>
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
    /// <summary>In their order: those that are open, then what can be had only once, then the others.</summary>
    public List<ZimoClubBundleController> GetEnabledZimoClubControllers() =>
    [
        .. zimoClubControllers.Where(ticket => ticket.IsOffered)
            .OrderByDescending(ticket => ticket.PlayerData.IsBundleActive)
            .ThenByDescending(ticket => !ticket.PlayerData.IsBundleActive && ticket.Bundle!.IsSingleUse)
            .ThenBy(ticket => ticket.Bundle!.Priority),
    ];

    public override void Open() => InfoPopup.OpenOnline(() => Open(null, null));

    /// <summary>The same, and Zimo says what the tickets are.</summary>
    public void Explain(Action seen) => Open(ZimoClubPopup.Explained, seen);

    private static void Open(string? how, Action? seen) =>
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClub, how, onHideCallback: seen);

    /// <summary>For analytics: the player comes in from the map, and so many tickets can be had.</summary>
    internal void TellOpening() => new ShowPopupEvent(PopupType.ZimoClub,
        new(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, ""),
        string.Join(",", GetEnabledZimoClubControllers().Select(ticket => ticket.Bundle!.Name)), 0).Send();

    // ---- free uses
    /// <summary>Of a booster, or of films that needn't be watched.</summary>
    public int UsesLeft(Consumable what) => zimoClubControllers.Select(ticket => ticket.PlayerData)
        .Where(data => data.IsBundleActive).Sum(data => data.PerkSet[what]);

    public int SkipsLeft => UsesLeft(Consumable.SkipAd);
    public void UseSkip() => UsePerk(Consumable.SkipAd);

    /// <summary>One less, of the first ticket that has any. A use that none of them holds changes nothing.</summary>
    public void UsePerk(Consumable what)
    {
        var open = zimoClubControllers.Select(ticket => ticket.PlayerData)
            .FirstOrDefault(data => data.IsBundleActive && data.PerkSet[what] > 0);
        if (open == null) return;
        open.PerkSet[what]--;
        open.Save();
    }

    // ---- a ticket is opened
    /// <summary>By its very name first: a ticket may be sold as any of the club's products.</summary>
    private ZimoClubBundleController? Find(string product) =>
        zimoClubControllers.FirstOrDefault(ticket => ticket.Bundle?.Name == product)
        ?? zimoClubControllers.FirstOrDefault(ticket => ticket.Product == product);

    public override bool Delivers(string product) => zimoClubControllers.Any(ticket => ticket.Product == product);
    public override bool CanDeliver(string product) => Find(product)?.Bundle != null;

    /// <summary>What its ticket will give, day after day.</summary>
    public override string Tell(string product)
    {
        if (Find(product)?.Bundle is not { } ticket) return "";
        var gives = ticket.PerkData.Where(perk => perk.Consumable != Consumable.None)
            .Select(perk => $"{perk.amount}\u00A0<icon={GameConstants.GetIconFor(perk.Consumable)}>");
        return $"{string.Join('\u2003', gives)}\n{ticket.WhenFilled}";
    }

    public override string Thanks(string product) =>
        Text.LiveOps("zimo_club_popup_ticket_desc_activated_top", ("TICKET", Text.LiveOps(product)));

    /// <summary>As it was when the player bought it.</summary>
    public override void Deliver(OwedPurchase bought)
    {
        var ticket = Find(bought.product)!;
        var shown = JsonConvert.DeserializeObject<ZimoClubPreviousPurchaseData>(bought.details);
        Activate(ticket, shown ?? new(ticket.Bundle!));
    }

    /// <summary>What it gives at once and what it will give, are the player's in the same moment.</summary>
    public void Activate(ZimoClubBundleController ticket, ZimoClubPreviousPurchaseData shown)
    {
        Pay(shown.PrevPermanentRewards, "purchase_offer_" + ticket.Bundle!.Name, "zimo_club_popup",
            version: 0, () => ticket.PlayerData.ActivateBundle(shown), AnalyticGroupUsageType.UseCurrentGroup,
            payer: "");
        if (Seen.TornStubs.Remove(ticket.Bundle.Name)) Seen.Save();
        Check();
        TellAll();
    }
}

public sealed partial class EventsManager
{
    public static ZimoClubController ZimoClubController => Get<ZimoClubController>();
}
