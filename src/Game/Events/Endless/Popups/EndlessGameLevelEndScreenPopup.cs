namespace Zimoweave;

/// <summary>
/// The result of a run. The sea closes over the board; then a tower of lines with Zimo on top rises out of it, as high
/// as the score. A flag marks the best run so far.
/// </summary>
public sealed class EndlessGameLevelEndScreenPopup : PopupBase
{
    private readonly TextScrubber scoreText = new()
    {
        FontSize = 150, Weight = 800, Colour = Palette.Paper, OutlineColour = Tone.Blue.Rim, OutlineWidth = 8,
    };
    private readonly Counter ticketsLeft = new("ticket", EndlessEventController.Tickets);
    private readonly ButtonCornerWidget ticketCost = new(Consumable.Ticket);
    private readonly BigButton playButton = new("") { Name = "play" }, quitButton;
    private readonly Node controls = new() { Size = Length.Fill, Opacity = 0, Touchable = false };
    private readonly Ribbon title = new(Text.Misc(Game.endlessScore > 0 ? "nonstop_over" : "nonstop_nothing"))
    {
        IgnoresLayout = false, Pivot = null,
    };
    private readonly Node heading = new() { Layout = Layout.Column(10) };
    private readonly Node buttonArea = new() { Layout = Layout.Column(30) };
    private EndlessResultScene scene = null!;

    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    private static int PreviousBest => Game.previousEndlessHighscore;
    /// <summary>
    /// True if this run is the player's best one and counts in the ranking. Offline, or after the event, it doesn't
    /// count.
    /// </summary>
    private static bool IsBest => Game.endlessScore > PreviousBest && Endless.Score > PreviousBest;

    public EndlessGameLevelEndScreenPopup()
    {
        canBeClosed = false;
        quitButton = new BigButton(Text.Misc("to_the_map"), Quit) { Name = "quit", Tone = Tone.Blue };
        popuper.popupIn = PopupDirection.None;
    }

    protected override Node Build()
    {
        scene = new EndlessResultScene(Game.endlessScore, PreviousBest, IsBest);
        playButton.SetOnClickEvent(Replay);
        playButton.Add(ticketCost);
        playButton.Active = Endless.IsInProgress;
        heading.ReplaceChildren(title, scoreText);
        buttonArea.ReplaceChildren(ticketsLeft, playButton, quitButton);
        controls.ReplaceChildren(heading, buttonArea);
        Refresh();
        return FillScreen(scene, controls);
    }

    /// <summary>In a wide window, title and buttons stand at the right, and the tower has the full height.</summary>
    protected override void OnArranged()
    {
        heading.EnlargeIfWide(ActualSize, 1.2f);
        buttonArea.EnlargeIfWide(ActualSize, 1.2f);
        if (IsWide)
        {
            heading.Anchor = new(.8f, .24f);
            heading.Offset = default;
            heading.Pivot = Place.Center;
            buttonArea.Anchor = new(.8f, .7f);
            buttonArea.Offset = default;
            buttonArea.Pivot = Place.Center;
        }
        else
        {
            heading.Anchor = Place.Top;
            heading.Offset = new(0, 60);
            heading.Pivot = null;
            buttonArea.Anchor = Place.Bottom;
            buttonArea.Offset = new(0, -60);
            buttonArea.Pivot = null;
        }
    }

    private void Refresh()
    {
        ticketsLeft.CountTo(EndlessEventController.Tickets);
        RefreshButtons();
    }

    private void RefreshButtons()
    {
        if (Endless.EventData is not { } config) return;
        bool canReplay = Endless.HasEnoughTickets;
        playButton.Tone = canReplay ? Tone.Warm : Tone.Green;
        quitButton.IsDefault = !canReplay;  // without tickets a key leads to the map, not to a purchase
        playButton.buttonText.Text = canReplay ? Text.Misc("replay") : Text.LiveOps("non_stop_get_tickets");
        ticketCost.SetWidgetManually(Consumable.Ticket,
            canReplay ? -config.TicketToPlayLevel : config.TicketBuyAmount);
    }

    protected override void AfterOnSnow(object? param) =>
        Listen(Endless.stateChanged, () => playButton.Active = Endless.IsInProgress);

    public override void Open()
    {
        base.Open();
        PlayAnimation(ShowSea);
    }

    private Steps ShowSea()
    {
        using (new FastForward(this))
        {
            yield return Start(scene.CloseOverBoard());
            controls.Touchable = true;
            controls.FadeIn();
            Start(BlockEarlyInput());  // no hasty click may start a run, since that costs tickets
            scoreText.min = 0;
            scoreText.max = Game.endlessScore;
            scoreText.time = EndlessResultScene.RiseSeconds;
            scoreText.Scrub();
            yield return Start(scene.Rise());
        }
        if (IsBest) ShowRecord();
    }

    private void ShowRecord()
    {
        title.Title.Text = Text.Misc("nonstop_record");
        title.Tone = Tone.Warm;
        title.Pulse(.3f, growth: .15f);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
    }

    // ---- the buttons
    private void Replay()
    {
        if (!Endless.CanPlay) Quit();
        else if (Endless.HasEnoughTickets) TicketFlight.Start(this, ticketsLeft, playButton, StartRun);
        else RunWhenSynced(GetTickets);
    }

    /// <summary>Gives the free tickets if a new day has begun during the run, or else sells some.</summary>
    private void GetTickets()
    {
        int dueTickets = Endless.GiveDueTickets();
        var gift = new RewardParam([new(Consumable.Ticket, dueTickets)]) { titleText = "" };
        if (dueTickets > 0) OpenOver(PopupType.Reward, gift, Refresh);
        else BuyTicketsEndless.Show(this, ShowBoughtTickets);
    }

    private void ShowBoughtTickets()
    {
        RefreshButtons();
        TicketFlight.Start(this, playButton, ticketsLeft, Refresh);
    }

    private void StartRun()
    {
        if (!Endless.CanPlay)  // the event has ended while the ticket flew
        {
            Quit();
            return;
        }
        Endless.StartRun();
        Close();
    }

    public override void BackButtonClose() => Quit();

    /// <summary>Goes to the map, where the ranking shows what the run has changed.</summary>
    private void Quit()
    {
        Game.LoadNextLevelModel();
        Endless.ShowOnMap();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Close();
    }
}
