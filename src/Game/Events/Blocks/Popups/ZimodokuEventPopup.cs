namespace Zimoweave;

/// <summary>
/// The main popup of the block puzzle event: the prizes, the player's jello, and the button that starts a game. Prizes
/// that the player has reached are paid before they are shown. When the event is over, the hamster says goodbye.
/// </summary>
public sealed class ZimodokuEventPopup : PopupBase
{
    private const string AnalyticsPlace = "zimodoku_event_popup";
    private const float PictureHeight = 460;

    private readonly HamsterPicture picture = new(HamsterMood.Calm, (BlockKind.Heart, -320), (BlockKind.Ring, -206));
    private readonly Counter jello = new(ZimodokuEventController.JelloIcon, ZimodokuEventController.Jello);
    private readonly Node pills = new() { Layout = Layout.Row(20) };
    private readonly Node buttonArea = new() { Width = Length.Fill, Layout = Layout.Column(28) };
    private readonly AdFreeZimodokuJello? videoAd = AdsController.Instance.GetAdPlacement<AdFreeZimodokuJello>();
    private ZimodokuPrizes prizes = null!;
    /// <summary>The prizes that were paid when this popup opened, until the player has seen them all.</summary>
    private List<List<Reward>> paid = [];
    /// <summary>The index of the first prize in <see cref="paid"/>, and how many of them the player has seen.</summary>
    private int firstPaidPrize, shownPrizes;
    private int score;
    private bool hasSeenVideoAd;

    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    protected override Node Build()
    {
        firstPaidPrize = Event.PlayerData.rewardsCollected;
        score = Event.PlayerData.score;
        prizes = new ZimodokuPrizes(Event.Prizes, firstPaidPrize, Event.lastShowedProgress);
        paid = Event.TryCollectRewards(AnalyticsPlace);
        if (!Event.IsInProgress) Event.EndEvent();
        if (!Event.IsInProgress && paid.Count > 0)  // the player sees the last prize first
        {
            buttonArea.Opacity = 0;
            buttonArea.Touchable = false;
        }
        pills.Add(jello);
        pills.Add(new TimePill(Event));
        picture.Hamster.Cheeks = .8f * Event.ReachedPrizes / Math.Max(1, Event.Prizes.Count);
        return new PopupCard(Text.LiveOps("zimodoku_title"))
        {
            Width = 960, CardColours = Event.CardColours,
            Children =
            [
                new PictureWindow(PictureHeight, picture) { LeaningOut = HamsterPicture.MakeTeddy() }, prizes, pills,
                buttonArea,
            ],
        };
    }

    protected override void OnEnter()
    {
        Listen(Event.stateChanged, () =>
        {
            // If no prize is left to pay, the event can end now, because this popup shows the end.
            if (Event is { State: EventState.Ending, BadgeNumber: 0 }) Event.EndEvent();
            Refresh();
        });
        Refresh();
    }

    private void Refresh()
    {
        if (!Event.IsInProgress) jello.Set(ZimodokuEventController.Jello);  // the event's end takes the jello
        buttonArea.ReplaceChildren(Event.IsInProgress ? MakeGameButtons() : MakeEndButtons());
    }

    // ---- the prizes
    protected override void OnArrived() => PlayAnimation(ShowProgress);

    private Steps ShowProgress()
    {
        bool hasNews = Event.lastShowedProgress != score || paid.Count > 0;
        if (hasNews)
        {
            canBeClosed = false;
            Event.lastShowedProgress = score;
            yield return Start(ShowPaidPrizes());
            paid = [];
            firstPaidPrize += shownPrizes;
            shownPrizes = 0;
            canBeClosed = true;
            if (buttonArea.Opacity < 1) buttonArea.FadeTo(1);
            buttonArea.Touchable = true;
        }
        if (!Event.PlayerData.justActivated || !Event.IsInProgress) yield break;
        Event.MarkIntroSeen();
        Explain();
    }

    public override IEnumerable<Reward> UnshownRewards => paid.Skip(shownPrizes).SelectMany(prize => prize);

    protected override void OnLeave() => ShowMissedGifts(ZimoRewardsHolder.Combine(UnshownRewards));

    private Steps ShowPaidPrizes()
    {
        using var inputBlock = BlockInput("the prizes are shown", this);
        using var fast = new FastForward(this);
        for (int i = 0; i < paid.Count; i++)
        {
            yield return prizes.AnimateTo(prizes.PointsOf(firstPaidPrize + i));
            prizes.HidePrize(firstPaidPrize + i);
            picture.Hamster.Feel(HamsterMood.Eating);
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Happy);
            yield return Wait.Seconds(.6f);
            shownPrizes = i + 1;
            yield return Start(ShowOver(PopupType.Reward, new RewardParam(paid[i])));
        }
        yield return prizes.AnimateTo(score);
        picture.Hamster.Feel(HamsterMood.Calm);
    }

    // ---- the end
    private Node[] MakeEndButtons() =>
    [
        new PopupText(Text.LiveOps(Event.ReachedPrizes == Event.Prizes.Count ? "zimodoku_all" : "zimodoku_over")),
        new BigButton(Text.Misc("finish"), Close) { Name = "finish" },
    ];

    // ---- the next game
    private Node[] MakeGameButtons()
    {
        var play = new BigButton(Text.Misc("play"), () => RunWhenSynced(Play)) { Name = "play", Width = 780 };
        play.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.ZimodokuJello,
            Event.HaveZimodokuFreeAttempt ? 0 : -Event.EventData!.JelloCostToPlay);
        return
        [
            new PopupText(Text.LiveOps("zimodoku_desc")),
            .. When(Event.ShouldOfferJelloAd || hasSeenVideoAd, MakeAdButton),
            play,
            new Label(Text.LiveOps("zimodoku_melts"))
                { FontSize = 42, MaxLines = 0, Width = 780, Colour = Palette.Soft },
        ];
    }

    private void Play()
    {
        if (!Event.CanAffordRun)
        {
            Explain();
            return;
        }
        CloseAnd(() => Event.StartRun(AnalyticsPlace));
    }

    private void Explain() => Add(new JelloTutorial(jello, picture));

    // ---- jello for a video
    /// <summary>
    /// Creates the button that gives jello for a video: once in each visit to this popup, or again after a pause.
    /// </summary>
    private Node MakeAdButton()
    {
        videoAd?.Prize = new AdPrize(Consumable.ZimodokuJello, Event.EventData!.AdWatchJelloReward);
        // An ad with a pause will come back, and the button counts down to that.
        bool isSpent = hasSeenVideoAd && videoAd?.Pause is not { Ticks: > 0 };
        var button = new AdButton(isSpent ? null : videoAd, AnalyticsPlace, TakeJello)
        {
            Name = "film", Width = 700, ShowsCountdown = true, StaysVisible = true,
        };
        // Another ad may be left for today, but it is offered only on the next visit.
        if (isSpent) button.Find<Icon>()!.IconName = "check-mark-button";
        else if (videoAd != null)
            button.Add(new AdsLeftText(videoAd)
            {
                FontSize = 44, Weight = 800, Colour = Palette.Paper, OutlineWidth = 5,
            });
        button.Add(new ButtonCornerWidget()).SetWidgetManually(
            Consumable.ZimodokuJello, Event.EventData!.AdWatchJelloReward);
        return button;
    }

    private void TakeJello()
    {
        int before = ZimodokuEventController.Jello;
        hasSeenVideoAd = true;
        Event.GrantAdJello();
        int gained = ZimodokuEventController.Jello - before;
        if (Ended) return;  // the popup has closed, but the player has the jello
        new IconFlyAnimation(jello.Icon, ZimodokuEventController.JelloIcon).Fly(
            AdsController.Instance.GetRewardSource(buttonArea), gained,
            (landed, total) => jello.Set(before + landed * gained / total));
        Refresh();
    }
}
