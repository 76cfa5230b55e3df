/*
 * Shows the club at two levels: bare tickets placed on an empty root, and the real popups opened
 * from the map. ShowBoxOffice serves the first kind and returns the tickets so that a scene can
 * tear them. OpenClub serves the second: it opens the map, requests the event settings, updates
 * the controller and only then opens the club. The tutorial and payment scenes build on OpenClub.
 */
namespace Zimoweave.Gallery;

/// <summary>The box office of the club and its tickets: first by themselves, then as players see them.</summary>
public sealed class ClubPage : Page
{
    /// <summary>
    /// Indexed by the numeric value of TicketDesign, so each design needs an entry here.
    /// </summary>
    private static readonly string[] names = ["Hello!", "Cinema", "Toolbox", "Paint box"];

    public ClubPage()
    {
        Play("club box office", host => { ShowBoxOffice(host); host.Run(1.2f); });
        foreach (float seconds in new[] { .25f, .8f })
            Play($"club stub is torn {seconds:0.0}", host =>
            {
                var tickets = ShowBoxOffice(host);
                host.Run(1);
                // All tears are started before the host runs again, so they advance together.
                foreach (var ticket in tickets) ticket.Start(ticket.TearStub());
                host.Run(seconds);
            });
        Play("club with all tickets", host => OpenClub(host, 60));
        Play("club, first visit", host => OpenClub(host, 36));
        Play("club with open tickets", host => OpenClub(host, 60, () =>
        {
            foreach (var ticket in Club.GetEnabledZimoClubControllers().Take(2))
                Club.Activate(ticket, new(ticket.Bundle!));
            // Moves the clock to 19:12 on the third calendar day, after the two tickets were
            // activated at noon on the first, and updates the club before a perk is used.
            host.App.Clock = () => monday.AddDays(2.3);
            Club.UpdateRun();
            Club.UsePerk(Consumable.BoosterShovel);
        }));
        Play("club is paid", TapFirstOffer);
        Play("club thanks", host =>
        {
            TapFirstOffer(host);
            // Passes over buttons named pay that are hidden.
            host.Tap(host.App.Root.All<BigButton>().First(button => button is { IsVisible: true, Name: "pay" }));
            host.Run(5);
        });
        Play("club in the shop", host =>
        {
            OpenClub(host, 60);
            PopupManager.Instance.CloseAllPopups();
            host.Run(1);
            Open(host, PopupType.Shop, 2);
            host.App.Root.Find<ShopPopup>()!.Find<Scroll>()!.NormalizedPosition = 1;
            host.Run(.2f);
        });
        ShowPopup("club explained", PopupType.ZimoClubInfo);
        foreach (int step in Enumerable.Range(0, 5))
            Play($"club lesson {step + 1}", host =>
            {
                BeginTutorial(host);
                // Lesson 1 needs no tap. Lesson 4 has step 3: one tap on the club's map button,
                // then two on the newest tutorial screen.
                for (int i = 0; i < step; i++)
                {
                    var root = host.App.Root;
                    host.Tap(i == 0 ? root.Find<EventButton>($"{Club.Name}")! : root.All<ScreenTutorial>().Last());
                    host.Run(1.5f);
                }
            });
    }

    private static readonly DateTime monday = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);
    private static ZimoClubController Club => EventsManager.ZimoClubController;

    private static void TapFirstOffer(HeadlessHost host)
    {
        RemoteConfigController.Instance.Init();
        OpenClub(host, 60);
        host.Tap(host.App.Root.Find<BigButton>("buy Intro")!);
        host.Run(1.5f);
    }

    private static void BeginTutorial(HeadlessHost host)
    {
        OpenClub(host, 36);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        // OpenClub has marked the tutorial as seen, so the mark is taken back before the
        // interaction runs.
        SaveSystem.GetData<ZimoClubSave>().TutorialSeen = false;
        new InteractionZimoClubTutorial().Run();
        host.Run(1.5f);
    }

    /// <summary>
    /// The prepare action runs when the settings are requested and the club is updated, but before
    /// the popup opens, so its changes are there when the popup is built.
    /// </summary>
    private static void OpenClub(HeadlessHost host, int level, Action? prepare = null)
    {
        SaveSystem.GetData<ZimoClubSave>().TutorialSeen = true;
        AdsController.Instance.Init();
        Events.OpenMap(host, monday, level);
        WebServiceController.Instance.Request(WebServiceController.Instance.GetEventConfigData());
        host.Run(.2f);
        Club.UpdateRun();
        prepare?.Invoke();
        Club.Open();
        host.Run(2.5f);
    }

    private static List<PaperTicket> ShowBoxOffice(HeadlessHost host)
    {
        host.App.Root.Add(new ClubFoyer());
        host.App.Root.Add(new BoxOffice { Anchor = Place.Top, Offset = new(0, 70) });
        List<PaperTicket> tickets = [];
        foreach (var design in Enum.GetValues<TicketDesign>())
        {
            int i = (int)design;
            // Design value 2 gives 7 stubs, 2 of them torn, at a vertical offset of 1604.
            var ticket = host.App.Root.Add(new PaperTicket(design, stubs: 3 + i * 2, torn: i)
            {
                Anchor = Place.Top, Offset = new(0, 860 + i * 372),
            });
            ticket.TextArea.Add(new Label(names[i]) { FontSize = 64, Anchor = Place.TopLeft, Offset = new(10, 10) });
            tickets.Add(ticket);
        }
        return tickets;
    }
}
