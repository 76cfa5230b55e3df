namespace Zimoweave;

/// <summary>
/// The ranking as a scene at the sea. The best three stand on a podium in the sun; the rows of all others go down into
/// the deep. After a run the player's row rises to its new place, and a tap speeds that up.
/// </summary>
public sealed partial class EndlessEventPopup() : EventLeaderboardPopup(EventName.NonStop)
{
    private readonly EndlessSea sea = new();
    private readonly Counter tickets = new("ticket", EndlessEventController.Tickets);
    private readonly ButtonCornerWidget price = new(Consumable.Ticket);
    private readonly SwimmingZimo swimmingZimo = new() { Anchor = Place.TopLeft };
    private readonly EndlessHaze haze = new();
    private readonly Waves waves = new();
    private readonly EndlessAbyss abyss = new();
    private readonly Node heading = new() { Layout = Layout.Column(18) }, buttonArea = new();
    /// <summary>Shown in place of the video button when the event is over and tickets are left.</summary>
    private readonly Label leftoverText = new(Text.LiveOps("non_stop_tickets_end"))
    {
        FontSize = 42, MaxLines = 0, Width = 440, Colour = Palette.Paper,
        OutlineColour = Tone.Blue.Rim, OutlineWidth = 5,
    };
    private BigButton button = null!;
    private Node boardArea = null!, standings = null!, videoButton = null!;
    private Scroll? list;
    /// <summary>The tickets that the player has got but that no popup has shown yet.</summary>
    private int unshownTickets;

    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    /// <summary>
    /// True if the player can pay for a run. Starting tickets count already, because the player gets them in this
    /// popup.
    /// </summary>
    private static bool HasEnoughTickets => Endless.HasEnoughTickets || Endless.PlayerData.startingTickets > 0;

    protected override bool HasPodium => true;
    protected override bool WaitsForCard => true;
    protected override bool ShowsPrizeTitle => false;
    protected override bool IsOnline => EndlessEventController.IsOnline;

    /// <summary>
    /// Shows the card about the missing network. Zimo stands on that card, so the swimming Zimo is hidden.
    /// </summary>
    protected override Node MakeOfflineMessage()
    {
        price.Active = false;
        swimmingZimo.Active = false;
        boardArea.Order = 1;  // in front of the water
        return new NoConnectionCard(Retry);
    }

    protected override Node MakeFrame(string title, Node rankingArea, Node button)
    {
        standings = rankingArea;
        rankingArea.Anchor = Place.Top;
        this.button = (BigButton)button;
        this.button.Add(price);
        heading.ReplaceChildren(new Ribbon(title) { IgnoresLayout = false, Pivot = null },
            new Node { Layout = Layout.Row(20), Children = [tickets, new TimePill(Event)] });
        videoButton = MakeVideoButton();
        buttonArea.ReplaceChildren(videoButton, leftoverText, button);
        boardArea = new Node  // no height, so that touches reach what lies behind
        {
            Width = Length.FillCapped, Height = 0, Anchor = Place.Top, Origin = Place.Top,
            Children = [rankingArea, swimmingZimo],
        };
        return FillScreen(
            sea, boardArea, haze, waves, abyss, heading, buttonArea,
            HideWhenOver(RoundButton.ScreenInfo(Explain)), RoundButton.ScreenClose(Close));
    }

    /// <summary>Opens the introduction again; from there the player comes back here.</summary>
    private void Explain() =>
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.EndlessEventStart));

    private AdButton MakeVideoButton()
    {
        var button = new AdButton(AdsController.Instance.GetAdPlacement<AdFreeTicket>(), "endless_event_popup", () =>
        {
            unshownTickets += Endless.GiveAdTickets();
            ShowNewTickets();
        }) { Width = 400, ShowsCountdown = true };
        button.Active &= !IsOver && Endless.EventData is not { AdTicket: < 1 };
        button.Add(new ButtonCornerWidget(Consumable.Ticket))
            .SetWidgetManually(Consumable.Ticket, Endless.EventData?.AdTicket ?? 1);
        return button;
    }

    public override void Open()
    {
        canBeClosed &= list != null;  // the back key doesn't work while the first ranking loads
        Refresh();
        base.Open();
    }

    /// <summary>
    /// Shows the ranking and what has changed in it. The back key doesn't work until that is over. If new tickets come,
    /// nothing else can be touched either, and a tap only speeds the show up.
    /// </summary>
    protected override Steps ShowRanking(Node into)
    {
        canBeClosed = false;
        // Until the server has answered, another device may have given the tickets. "Play" gives them later.
        if (!IsOver && Server.MayPay(needsPlayer: true) == PayAnswer.Yes) unshownTickets += Endless.GiveDueTickets();
        swimmingZimo.Active = true;
        boardArea.Order = 0;
        swimmingZimo.Zimo.TakePose(ZimoPose.Wave);
        Refresh();
        var animation = Start(base.ShowRanking(into));
        PutIntoSea(into);
        using (unshownTickets > 0 ? BlockInput("tickets come", this) : null) yield return animation;
        ShowNewTickets();
        canBeClosed = true;
    }

    /// <summary>
    /// Lets the water be seen behind the ranking, and shows in the player's row how far they are from the best score.
    /// </summary>
    private void PutIntoSea(Node ranking)
    {
        var players = RankedEvent.Leaderboard.Standings;
        if (ranking.All<LeaderboardItem>().FirstOrDefault(row => row.IsMe) is { } ownRow)
        {
            float shareOfBest = players.First(player => player.IsMe).Score / MathF.Max(1, players[0].Score);
            ownRow.Fill = null;
            ownRow.Padding = new(10, 0, 30, 22);
            ownRow.Add(new EndlessRowBackground(shareOfBest));
        }
        ranking.Find<Podium>()!.Translation = new(110, 0);
        var leaderboard = ranking.Find<LeaderboardUi>()!;
        leaderboard.Fill = null;
        leaderboard.Padding = new(2, ListTopPadding, 2, 0);
        list = leaderboard.Find<Scroll>();
    }

    protected override void Update(float delta)
    {
        if (list is { IsInTree: true }) sea.ViewDepth = list.NormalizedPosition;
    }

    /// <summary>
    /// The text on the button. After the event it is "claim" for a winner, because the prize opens only with this
    /// button.
    /// </summary>
    protected override string ButtonText
    {
        get
        {
            if (IsOver) return Text.Misc(HasWon ? "claim" : "ok");
            return HasEnoughTickets ? Text.Misc("play") : Text.LiveOps("non_stop_get_tickets");
        }
    }

    // ---- tickets
    private void Refresh()
    {
        // Tickets that a popup is about to show don't count yet.
        tickets.CountTo(EndlessEventController.Tickets - unshownTickets);
        RefreshButtons();
    }

    private void RefreshButtons()
    {
        price.Active = !IsOver;
        videoButton.Active &= !IsOver;
        leftoverText.Active = IsOver && EndlessEventController.Tickets > 0;
        button.buttonText.Text = ButtonText;
        if (IsOver || Endless.EventData is not { } config) return;
        price.SetWidgetManually(Consumable.Ticket,
            HasEnoughTickets ? -config.TicketToPlayLevel : config.TicketBuyAmount);
    }

    private void ShowNewTickets()
    {
        if (unshownTickets == 0) return;
        var tickets = new RewardParam([new(Consumable.Ticket, unshownTickets)]) { titleText = "" };
        OpenOver(PopupType.Reward, tickets, Refresh);
        unshownTickets = 0;
    }

    // ---- playing
    protected override void Play() => RunWhenSynced(GoOn);

    private void GoOn()
    {
        if (Game.HasMapInteraction())  // what waits on the map comes before the next run
        {
            CloseAnd(Game.ShowDueInteractions);
            return;
        }
        if (!Endless.CanPlay)  // loading again shows if the event has ended or the network is missing
        {
            BeginLoading();
            return;
        }
        unshownTickets += Endless.GiveDueTickets();  // if they weren't given when the ranking was shown
        if (unshownTickets > 0) ShowNewTickets();
        else if (!Endless.HasEnoughTickets) BuyTicketsEndless.Show(this, ShowBoughtTickets);
        else TicketFlight.Start(this, tickets, button, StartRun);
    }

    private void ShowBoughtTickets()
    {
        RefreshButtons();
        TicketFlight.Start(this, button, tickets, Refresh);
    }

    private void StartRun()
    {
        if (!Endless.CanPlay)  // the event has ended while the ticket flew
        {
            BeginLoading();
            return;
        }
        PopupManager.Instance.CancelAllQueues();
        CloseAnd(Endless.StartRun);
    }
}
