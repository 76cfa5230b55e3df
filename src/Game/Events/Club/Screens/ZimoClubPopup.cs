using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The club: Zimo in the box office, and the tickets that the player can buy or already has.</summary>
public sealed class ZimoClubPopup : PopupBase
{
    /// <summary>The popup's parameter that starts the tutorial.</summary>
    public const string TutorialParam = "explained";

    /// <summary>
    /// If the tickets lie beside the box office: the largest scale of the box office, and of both together.
    /// </summary>
    private const float MaxBoothScale = 1.75f, MaxScale = 1.1f;
    /// <summary>
    /// If the tickets lie beside the box office: the distance between the two, the free space above and below the
    /// tickets, the free space at each side for a round button, and the distance from ticket to ticket.
    /// </summary>
    private const float Gap = 100, VerticalMargin = 60, ButtonSpace = 160, TicketSpacing = 36;
    private static readonly Layout narrowLayout = Layout.Column(20);
    private static readonly Layout broadLayout = Layout.Row(Gap), ticketsLayout = Layout.Column(TicketSpacing);

    private readonly Node content = new() { Origin = Place.Top, PaintsAtScale = true }, tickets = new();
    private readonly BoxOffice office = new() { Anchor = Place.Top, Origin = Place.Top, PaintsAtScale = true };
    private readonly Node booth;
    private string purchasePlacement = "popup";
    private bool isTutorial;

    public ZimoClubPopup() => booth = new Node { Anchor = Place.Bottom, Children = [office] };

    private static ZimoClubController Club => EventsManager.ZimoClubController;
    private static ZimoClubSave ClubSave => SaveSystem.GetData<ZimoClubSave>();

    protected override void AfterOnSnow(object? param)
    {
        isTutorial = param is TutorialParam;
        if (param is "shop") purchasePlacement = "shop";
        Club.SendZimoClubShowPopupEvent();
    }

    protected override Node Build()
    {
        content.Add(booth);
        content.Add(tickets);
        RefreshAllZimoClubTickets();
        Listen(Club.Changed, RefreshAllZimoClubTickets);
        return FillScreen(
            new ClubFoyer(),
            new Scroll { Size = Length.Fill, Children = [content] },
            RoundButton.ScreenInfo(OpenZimoClubInfoPopup, top: 50), RoundButton.ScreenClose(Close, top: 50));
    }

    /// <summary>Puts the tickets below the box office. In a broad window they lie beside it.</summary>
    protected override void OnArranged()
    {
        if (ActualSize.IsWiderThanHigh()) LayOutSideBySide();
        else LayOutNarrow();
    }

    private void LayOutNarrow()
    {
        content.Layout = narrowLayout;
        tickets.Layout = narrowLayout;
        office.Scale = 1;
        booth.Width = BoxOffice.FullWidth;
        booth.Height = BoxOffice.VisibleHeight;
        content.Scale = 1;
        content.Height = Length.Fit;
        content.Padding = new(0, 50, 0, 60);
    }

    private void LayOutSideBySide()
    {
        float maxBoothWidth = ActualSize.X - Gap - PaperTicket.FullWidth - 2 * ButtonSpace;
        float boothScale = MathF.Min(MaxBoothScale, maxBoothWidth / BoxOffice.FullWidth);
        content.Layout = broadLayout;
        tickets.Layout = ticketsLayout;
        office.Scale = boothScale;
        booth.Width = BoxOffice.FullWidth * boothScale;
        booth.Height = BoxOffice.FullHeight * boothScale;
        // Don't use the extent of the tickets here: it is rounded to whole pixels, and so depends on the scale.
        float ticketsHeight = tickets.Children.Sum(ticket => ticket.Height.Value + TicketSpacing) - TicketSpacing;
        float neededWidth = booth.Width.Value + Gap + PaperTicket.FullWidth + 2 * ButtonSpace;
        float neededHeight = ticketsHeight + 2 * VerticalMargin;
        float fittingScale = MathF.Min(ActualSize.X / neededWidth, ActualSize.Y / neededHeight);
        content.Scale = MathF.Min(MaxScale, fittingScale);
        content.Height = ActualSize.Y / content.Scale;
        content.Padding = new(0, 0, 0, VerticalMargin);
    }

    protected override void OnArrived()
    {
        if (isTutorial && All<ZimoClubTicket>().ToArray() is [var first, var second, ..])
            Add(new TicketsTutorial(office, first, second, LeaveOffline));
        isTutorial = false;
    }

    private void LeaveOffline() => CloseAnd(InfoPopup.ShowOffline);

    private static void OpenZimoClubInfoPopup() => OpenOver(PopupType.ZimoClubInfo);

    /// <summary>
    /// Updates all tickets, and removes those that aren't offered any more. A ticket keeps its "new" badge until the
    /// player opens the club again.
    /// </summary>
    private void RefreshAllZimoClubTickets()
    {
        var offered = Club.GetEnabledZimoClubControllers();
        foreach (var ticket in tickets.Children.OfType<ZimoClubTicket>().ToArray())
            if (offered.Contains(ticket.Controller)) ticket.SetupTicket();
            else ticket.Remove();
        var shownTickets = tickets.Children.OfType<ZimoClubTicket>().Select(ticket => ticket.Controller);
        foreach (var added in offered.Except(shownTickets))
        {
            bool isNew = Club.IsNew(added);
            Club.SetSeen(added);
            tickets.Add(new ZimoClubTicket(added, Buy, isNew, isLarge: tickets.Children.Count == 0));
        }
    }

    private void Buy(ZimoClubTicket ticket)
    {
        ClubSave.SetTutorialSeen();
        if (Util.IsInternetEnabled) Start(TakeTicket(ticket, App.Current.Input.ContinueUserAction()));
        else LeaveOffline();
    }

    private Steps TakeTicket(ZimoClubTicket ticket, Action<Action> runAsUserAction)
    {
        using (BlockInput("a ticket comes forward")) yield return ticket.ComeForward();
        runAsUserAction(() => PurchaseOrActivate(ticket));
    }

    private void PurchaseOrActivate(ZimoClubTicket ticket)
    {
        var bundle = ticket.Controller.Bundle!;
        var contents = new ZimoClubPreviousPurchaseData(bundle);
        if (!bundle.IsFree)
        {
            PurchaseManager.PurchaseProduct(bundle.Name, purchasePlacement, "zimo_club_popup", "",
                bundle.IsIntro ? ZimoClubBundleController.Version : 0, this, segmentationIndex: 0,
                rewards: bundle.PermanentRewards, details: JsonConvert.SerializeObject(contents),
                customDate: $"{Util.DateUtcNow.AddDays(bundle.BundleDurationInDays):yyyy-MM-dd}");
            return;
        }
        Club.Activate(ticket.Controller, contents);
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward, new RewardParam(bundle.PermanentRewards)
        {
            purchased = true, titleText = Club.GetThanksTitle(bundle.Name),
            message = Club.DescribeProduct(bundle.Name),
        });
        Close();
    }
}
