namespace Zimoweave;

/// <summary>
/// The best stand in the sun; everybody else on a line of the board that goes down into the sea without an end. After
/// a run the player's line comes up from where it lay, and a tap hurries it.
/// </summary>
public sealed partial class EndlessEventPopup() : BoardPopup(EventName.NonStop, "nonstop_zimo_title")
{
    private readonly EndlessSea sea = new();
    private readonly Counter tickets = new("ticket", EndlessEventController.Tickets);
    private readonly ButtonCornerWidget price = new(Consumable.Ticket);
    private readonly Bather bather = new() { Anchor = Place.TopLeft };
    private readonly EndlessHaze haze = new();
    private readonly Waves waves = new();
    private readonly EndlessAbyss abyss = new();
    private readonly Node heading = new() { Layout = Layout.Column(18) }, ways = new();
    /// <summary>When it is over, in place of the video.</summary>
    private readonly Label leftover = new(Text.LiveOps("non_stop_tickets_end"))
    {
        FontSize = 42, Lines = 0, Width = 440, Color = Palette.Paper,
    };
    private BigButton button = null!;
    private Node beach = null!, standings = null!, video = null!;
    private Scroll? list;
    private int given;

    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    /// <summary>The first ones are as good as there.</summary>
    private static bool HaveTickets => Endless.HaveTickets || Endless.PlayerData.startingTickets > 0;

    protected override bool HasPodium => true;
    protected override bool ComesLater => true;
    protected override bool IsPrizeTitled => false;
    protected override bool IsOnline => EndlessEventController.IsOnline;

    /// <summary>Zimo has come out of the water to say it.</summary>
    protected override Node Offline()
    {
        bather.Active = price.Active = false;
        beach.Order = 1;                                                // before the water
        return new NoConnectionCard(Retry);
    }

    protected override Node Frame(string title, Node standings, Node button)
    {
        popuper.fillsScreen = true;
        (this.standings, standings.Anchor) = (standings, Place.Top);
        this.button = (BigButton)button;
        this.button.Add(price);
        heading.Refill(new Ribbon(title) { Loose = false, Pivot = null },
            new Node { Layout = Layout.Row(20), Children = [tickets, new TimePill(Event)] });
        ways.Refill(video = Video(), leftover, button);
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Solid = true,
            Children =
            [
                sea,
                beach = new Node                                        // without a height: touches fall past it
                {
                    Width = Length.Stage, Height = 0, Anchor = Place.Top, Origin = Place.Top,
                    Children = [standings, bather],
                },
                haze, waves, abyss, heading, ways,
                WhileItLasts(new InfoButton(Explain) { Name = "info", Anchor = Place.TopLeft, Offset = new(30, 64) }),
                new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = new(-30, 64) },
            ],
        };
    }

    /// <summary>What it is about can be read again: from there it leads back.</summary>
    private void Explain() =>
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.EndlessEventStart));

    private AdButton Video()
    {
        var button = new AdButton(AdsController.Instance.GetAdPlacement<AdFreeTicket>(), "endless_event_popup", () =>
        {
            given += Endless.TakeAdTickets();
            ShowGiven();
        }) { Width = 400, CountsPause = true };
        button.Active &= !IsOver;
        button.Add(new ButtonCornerWidget(Consumable.Ticket))
            .SetWidgetManually(Consumable.Ticket, Endless.EventData?.AdTicket ?? 1);
        return button;
    }

    public override void Open()
    {
        canBeClosed &= list != null;                                    // who comes back has seen the others
        Refresh();
        base.Open();
    }

    /// <summary>
    /// The back key waits until the player has seen what has come, and so does everything else when that is tickets: a
    /// tap only hurries them.
    /// </summary>
    protected override Steps Show(Node into)
    {
        canBeClosed = false;
        if (!IsOver) given += Endless.TakeDueTickets();
        (bather.Active, beach.Order) = (true, 0);
        bather.Zimo.Take(Pose.Wave);
        Refresh();
        var showing = Start(base.Show(into));
        var all = Ranked.Board.Standings;
        if (into.All<LeaderboardItem>().FirstOrDefault(row => row.IsMe) is { } mine)
        {
            (mine.Fill, mine.Padding) = (null, new(10, 0, 30, 22));
            mine.Add(new EndlessLine(all.First(one => one.IsMe).Score / MathF.Max(1, all[0].Score)));
        }
        into.Find<Podium>()!.Shift = new(110, 0);
        var board = into.Find<LeaderboardUi>()!;
        (board.Fill, board.Padding, list) = (null, new(2, UnderWater, 2, 0), board.Find<Scroll>());
        using (given > 0 ? BlockInput("tickets come", this) : null) yield return showing;
        ShowGiven();
        canBeClosed = true;
    }

    protected override void Update(float delta)
    {
        if (list is { InTree: true }) sea.Dive = list.Position;
    }

    /// <summary>The prize waits for the player's tap.</summary>
    protected override string WayOn => IsOver ? Text.Misc(HasWon ? "claim" : "ok")
        : HaveTickets ? Text.Misc("play") : Text.LiveOps("non_stop_get_tickets");

    // ---- tickets
    private void Refresh()
    {
        tickets.CountTo(EndlessEventController.Tickets - given);             // the player is still to see those
        price.Active = !IsOver;
        video.Active &= !IsOver;
        leftover.Active = IsOver && EndlessEventController.Tickets > 0;
        button.buttonText.Text = WayOn;
        if (IsOver || Endless.EventData is not { } rules) return;
        price.SetWidgetManually(Consumable.Ticket,
            HaveTickets ? -rules.TicketToPlayLevel : rules.TicketBuyAmount);
    }

    private void ShowGiven()
    {
        if (given == 0) return;
        PopupManager.Instance.ShowPopupNow(PopupType.Reward,
            new RewardParam([new(Consumable.Ticket, given)]) { heading = "" }, onHideCallback: Refresh,
            showOverCurrentPopup: true);
        given = 0;
    }

    // ---- the way on
    protected override void Play()
    {
        if (Game.HasMapInteraction()) CloseAnd(ShowWhatWaits);
        else if (!Endless.CanPlay) BeginLoading();
        else if ((given += Endless.TakeDueTickets()) > 0) ShowGiven();          // pressed before the others have come
        else if (!Endless.HaveTickets)
            BuyTicketsEndless.Show(this, () => TicketFlight.Start(this, button, tickets, Refresh));
        else TicketFlight.Start(this, tickets, button, Dive);
    }

    /// <summary>It comes now, unless it is on its way.</summary>
    private static void ShowWhatWaits()
    {
        if (Game.mapState == SelectLevelState.Player && !PopupManager.Instance.IsAnyPopupOpened()) Game.TryRunNext();
    }

    private void Dive()
    {
        if (!Endless.CanPlay)                                           // it has ended while the ticket flew
        {
            BeginLoading();
            return;
        }
        PopupManager.Instance.CancelAllQueues();
        CloseAnd(Endless.StartRun);
    }
}
