namespace Zimoweave;

/// <summary>
/// Opens when a lost duel has put towers and prizes at stake. The player keeps them for coins (on the first towers also
/// for a video) or starts over. Closing the offer leads to a second question; closing that one, too, leaves the
/// decision for another time.
/// </summary>
public sealed class ZimoClashLoseStreakPopup : PopupBase
{
    /// <summary>A longer streak can't be kept for a video.</summary>
    private const int MaxTowersForVideo = 2;
    private const string AnalyticsPlace = "zimo_clash_lose_streak_popup";

    private readonly PopupText message = new("");
    private PopupCard card = null!;
    private DuelStreak scene = null!;
    private Node offerButtons = null!, questionButtons = null!, crossButton = null!;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static AdClashStreak? VideoAd =>
        Controller.TowersWon <= MaxTowersForVideo ? AdsController.Instance.GetAdPlacement<AdClashStreak>() : null;
    /// <summary>True if the player can keep the streak, for coins or for a video.</summary>
    private static bool CanBeKept => Controller.GetResetStreakCost() != null || VideoAd?.IsReady == true;

    public ZimoClashLoseStreakPopup() => canBeClosed = false;

    protected override Node Build()
    {
        var prizes = Controller.PlayerData.selectedTowerReward;
        scene = new DuelStreak(Player.PlayerAvatar, Controller.TowersWon,
            [.. prizes.Select(prize => GameConstants.GetIconFor(prize.type, prize.amount))]);
        offerButtons = new Node { Layout = Layout.Column(34), Children = [.. MakeOfferButtons()] };
        questionButtons = new Node
        {
            Layout = Layout.Column(34),
            Children =
            [
                .. Node.When(CanBeKept,
                    () => new BigButton(Text.LiveOps("keep"), () => SetupKeepStreakState(true)) { Name = "no" }),
                new BigButton(Text.LiveOps("start_over"), StartOver)
                {
                    Name = "yes", Tone = CanBeKept ? Tone.Blue : Tone.Warm, IsCostly = CanBeKept,
                },
            ],
        };
        crossButton = RoundButton.Close(() => SetupKeepStreakState(false));
        card = new PopupCard("", closes: false)
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
            [
                new PictureWindow(620, new DuelSea(), scene) { ContentScale = 1.1f }, message,
                offerButtons, questionButtons, crossButton,
            ],
        };
        SetupKeepStreakState(CanBeKept);
        Listen(Controller.stateChanged, ShowEventEnded);
        return card;
    }

    private IEnumerable<Node> MakeOfferButtons()
    {
        if (Controller.GetResetStreakCost() is { } price)
        {
            var button = new PriceButton(Text.LiveOps("keep"), price) { Name = "pay" };
            button.SetOnClickEvent(() => PayStreakClick(button));
            yield return button;
        }
        yield return new AdButton(VideoAd, AnalyticsPlace, KeepStreak, Game.AnalyticsCloseCurrentGroup);
    }

    /// <summary>Shows the offer, or the question whether the player is sure.</summary>
    private void SetupKeepStreakState(bool showsOffer)
    {
        ShowButtons(showsOffer ? offerButtons : questionButtons);
        card.Ribbon.Title.Text = Text.LiveOps(showsOffer ? "keep_streak" : "lose_streak");
        message.Text = Text.LiveOps(showsOffer ? "keep_streak_desc" : "lose_streak_desc");
        if (card.IsVisible) card.Pulse(.4f, growth: .04f, swings: 2);
    }

    /// <summary>Shows the buttons of the offer or those of the question; null hides both.</summary>
    private void ShowButtons(Node? buttons)
    {
        crossButton.Active = buttons == offerButtons;
        offerButtons.Active = buttons == offerButtons;
        questionButtons.Active = buttons == questionButtons;
    }

    /// <summary>Replaces the offer when the event has ended, because a streak has no value then.</summary>
    private void ShowEventEnded()
    {
        if (Controller.IsInProgress || !offerButtons.Active && !questionButtons.Active) return;
        ShowButtons(null);
        card.Ribbon.Title.Text = Text.LiveOps("event_ended");
        message.Text = Text.LiveOps("clash_over");
        card.Add(new BigButton(Text.Misc("ok"), Close) { Name = "over" });
    }

    public override void BackButtonClose()
    {
        if (offerButtons.Active) SetupKeepStreakState(false);
        else if (questionButtons.Active) Close();
    }

    private void PayStreakClick(PriceButton button)
    {
        if (Controller.BuyStreak())
            WalletFlights.Instance.Spend(Consumable.Coin, button, () => Start(PlayAndClose(scene.Keep())));
        else ShopVisit.Open();
    }

    private void KeepStreak()
    {
        Controller.PlayerData.StreakPaid(true);
        Start(PlayAndClose(scene.Keep()));
        Game.AnalyticsCloseCurrentGroup();
    }

    private void StartOver()
    {
        Controller.PlayerData.StreakPaid(false);
        Start(PlayAndClose(scene.Lose()));
    }

    private Steps PlayAndClose(Clip animation)
    {
        ShowButtons(null);
        yield return Start(PlaySkippable(animation));
        Close();
    }
}
