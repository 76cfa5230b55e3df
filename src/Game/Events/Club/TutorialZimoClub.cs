namespace Zimoweave;

/// <summary>The step in the queue of the map that explains the club once, after everything else that is due.</summary>
public sealed class InteractionZimoClubTutorial : ZimoInteraction
{
    public InteractionZimoClubTutorial() => priority = 10;

    private static ZimoClubController Club => EventsManager.ZimoClubController;

    /// <summary>
    /// True if everything that the tutorial explains is there: the first ticket, which the player mustn't have yet, and
    /// next to it the one that skips video adverts. If the first ticket is the only one, Zimo just shows the way into
    /// the club.
    /// </summary>
    private static bool IsDue
    {
        get
        {
            if (!Util.IsInternetEnabled || !Club.IsOnMap || PopupManager.Instance.IsAnyPopupOpened()) return false;
            var tickets = Club.GetEnabledZimoClubControllers();
            if (tickets is not [{ Design: TicketDesign.Intro, PlayerData.IsBundleActive: false }, ..]) return false;
            return tickets.Count == 1 || tickets[1].Design == TicketDesign.Cinema;
        }
    }

    public override void Run()
    {
        var save = SaveSystem.GetData<ZimoClubSave>();
        var clubButton = App.Current.Root.Find<EventButton>($"{Club.Name}");
        if (save.TutorialSeen || !IsDue || clubButton is not { IsVisible: true })
        {
            Game.RunMapInteractionQueue();
            return;
        }
        save.SetTutorialSeen();
        Player.Tutorials.Complete(TutorialType.ZimoClub);
        clubButton.Up<EventRail>()!.Parent!.Add(new TutorialZimoClub(clubButton));
    }
}

/// <summary>The first part of the tutorial, on the map: Zimo shows the way into the club.</summary>
public sealed class TutorialZimoClub : ScreenTutorial
{
    private readonly EventButton clubButton;

    public TutorialZimoClub(EventButton clubButton)
    {
        this.clubButton = clubButton;
        Order = 60;
        EndOnTap(clubButton, EnterClub);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (!IsSpeaking) Start(Explain());
    }

    private Steps Explain()
    {
        yield return Start(WaitForButtons());
        PointAt(clubButton);
        string text = Text.LiveOps("zimo_club_tutorial_1");
        if (LevelsController.Instance?.currentChapter?.avatar is { avatarHidden: false, IsVisible: true } zimo)
        {
            Light((clubButton, 80), (zimo, SpotlightImage.Soft));
            Say(() => zimo.ToScreen(new(95, 20)), text);
            yield break;
        }
        Light((clubButton, 80));
        Say(() => new(clubButton.Center.X, clubButton.Bounds.Top), text);
    }

    /// <summary>
    /// When events begin or end, the map gets new buttons. The tutorial then starts again at the new one.
    /// </summary>
    protected override void Update(float delta)
    {
        base.Update(delta);
        if (clubButton.IsInTree) return;
        if (App.Current.Root.Find<EventButton>(clubButton.Name) is not { } newButton)
        {
            Leave();
            return;
        }
        Parent!.Add(new TutorialZimoClub(newButton));
        Remove();
    }

    private static void EnterClub()
    {
        if (Util.IsInternetEnabled) EventsManager.ZimoClubController.ShowTutorial(Game.RunMapInteractionQueue);
        else
        {
            InfoPopup.ShowOffline();
            Game.RunMapInteractionQueue();
        }
    }

    public void Leave()
    {
        Remove();
        Game.RunMapInteractionQueue();
    }
}

/// <summary>
/// The second part of the tutorial, in the club: Zimo explains the tickets one by one. A tap anywhere goes on. Without
/// a network it leaves the club.
/// </summary>
public sealed class TicketsTutorial : ScreenTutorial
{
    private readonly BoxOffice office;
    private readonly ZimoClubTicket firstTicket, secondTicket;
    private int step;

    /// <param name="onOffline">Called when there is no network: leaves the club.</param>
    public TicketsTutorial(BoxOffice office, ZimoClubTicket firstTicket, ZimoClubTicket secondTicket, Action onOffline)
    {
        this.office = office;
        this.firstTicket = firstTicket;
        this.secondTicket = secondTicket;
        Order = 60;
        Add(new TapAnywhere(() =>
        {
            if (Util.IsInternetEnabled) Next();
            else onOffline();
        }));
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (!IsSpeaking) Next();
    }

    private void Next()
    {
        HideMessage();
        ZimoClubBundle intro = firstTicket.Controller.Bundle!, cinema = secondTicket.Controller.Bundle!;
        ZimoClubPerkSet introPerks = new(intro.PerkData), cinemaPerks = new(cinema.PerkData);
        step++;
        switch (step)
        {
            case 1: Explain(null, Text.LiveOps("zimo_club_tutorial_2")); break;
            case 2:
                Explain(secondTicket, Text.LiveOps("zimo_club_tutorial_3",
                    ("NUMBER1", cinemaPerks[Consumable.SkipAd]), ("NUMBER2", cinema.BundleDurationInDays)));
                break;
            case 3:
                Explain(firstTicket, Text.LiveOps("zimo_club_tutorial_4",
                    ("NUMBER1", introPerks[Consumable.BoosterShovel]),
                    ("NUMBER2", introPerks[Consumable.BoosterRocket]), ("NUMBER3", introPerks[Consumable.SkipAd])));
                break;
            case 4: Explain(firstTicket, Text.LiveOps("zimo_club_tutorial_5")); break;
            default: Remove(); break;
        }
    }

    private void Explain(ZimoClubTicket? ticket, string text)
    {
        if (ticket == null) Light((office.Window, 60));
        else Light((office.Window, 60), (ticket, 30));
        Say(() => office.ToScreen(new(BoxOffice.FullWidth / 2, 280)), text, asksForTap: true);
    }
}
