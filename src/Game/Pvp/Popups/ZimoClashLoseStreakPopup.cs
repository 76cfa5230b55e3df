namespace Zimoweave;

/// <summary>
/// Opens when a lost duel has put towers and prizes at stake. The player keeps them for coins (on the first towers also
/// for a video) or starts over. Closing the offer leads to a second question; closing that one, too, leaves the
/// decision for another time.
/// </summary>
public sealed class ZimoClashLoseStreakPopup : PopupBase
{
    private const int MaxTowersForVideo = 2;
    private const string Place = "zimo_clash_lose_streak_popup";

    private readonly PopupText message = new("");
    private PopupCard card = null!;
    private DuelStreak scene = null!;
    private Node offer = null!, question = null!, cross = null!;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static AdClashStreak? VideoAd =>
        Controller.TowersWon <= MaxTowersForVideo ? AdsController.Instance.GetAdPlacement<AdClashStreak>() : null;
    /// <summary>True if there is a way to keep the streak. Otherwise the player can only start over.</summary>
    private static bool CanBeKept => Controller.GetResetStreakCost() != null || VideoAd?.IsReady == true;

    public ZimoClashLoseStreakPopup() => canBeClosed = false;

    protected override Node Build()
    {
        var prizes = Controller.PlayerData.selectedTowerReward;
        scene = new DuelStreak(Player.PlayerAvatar, Controller.TowersWon,
            [.. prizes.Select(prize => GameConstants.GetIconFor(prize.type, prize.amount))]);
        offer = new Node { Layout = Layout.Column(34), Children = [.. MakeOfferButtons()] };
        question = new Node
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
        cross = RoundButton.Close(() => SetupKeepStreakState(false));
        card = new PopupCard("", closes: false)
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
                [new PictureWindow(620, new DuelSea(), scene) { ContentScale = 1.1f }, message, offer, question, cross],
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
        yield return new AdButton(VideoAd, Place, Keep, Game.AnalyticsCloseCurrentGroup);
    }

    /// <summary>Shows the offer, or the question whether the player is sure.</summary>
    private void SetupKeepStreakState(bool keep)
    {
        Show(keep ? offer : question);
        card.Ribbon.Title.Text = Text.LiveOps(keep ? "keep_streak" : "lose_streak");
        message.Text = Text.LiveOps(keep ? "keep_streak_desc" : "lose_streak_desc");
        if (card.IsVisible) card.Tween(.4f, t => card.Scale = 1 + .04f * t, Ease.Punch(2));
    }

    private void Show(Node? part)
    {
        offer.Active = cross.Active = part == offer;
        question.Active = part == question;
    }

    /// <summary>Replaces the offer when the event has ended, because a streak has no value then.</summary>
    private void ShowEventEnded()
    {
        if (Controller.IsInProgress || !offer.Active && !question.Active) return;
        Show(null);
        card.Ribbon.Title.Text = Text.LiveOps("event_ended");
        message.Text = Text.LiveOps("clash_over");
        card.Add(new BigButton(Text.Misc("ok"), Close) { Name = "over" });
    }

    public override void BackButtonClose()
    {
        if (offer.Active) SetupKeepStreakState(false);
        else if (question.Active) Close();
    }

    private void PayStreakClick(PriceButton button)
    {
        if (Controller.BuyStreak())
            Flights.Instance.Spend(Consumable.Coin, button, () => Start(Leave(scene.Keep())));
        else ShopDoor.Open();
    }

    private void Keep()
    {
        Controller.PlayerData.StreakPaid(true);
        Start(Leave(scene.Keep()));
        Game.AnalyticsCloseCurrentGroup();
    }

    private void StartOver()
    {
        Controller.PlayerData.StreakPaid(false);
        Start(Leave(scene.Lose()));
    }

    private Steps Leave(Clip show)
    {
        Show(null);
        yield return Start(PlaySkippable(show));
        Close();
    }
}
