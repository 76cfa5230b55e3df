namespace Zimoweave;

/// <summary>
/// The screen with the towers and the player on one of them. When the towers have risen, it shows what the last duel
/// has changed. A tap cuts the animations short.
/// </summary>
public sealed class ZimoClashEventPopup : PopupBase
{
    private readonly Label message = new() { FontSize = 50, MaxLines = 0, Width = 780 };
    private readonly Node buttons = new() { Size = Length.Fill, Opacity = 0, Touchable = false };
    private readonly Node mainButton = new() { Anchor = Place.Bottom, Offset = V(0, -80) };
    private DuelTowers towers = null!;
    private Node header = null!;
    private TimePill timePill = null!;
    private List<Reward>? towerRewards;
    /// <summary>The text key of the reason why the search for an opponent failed; null if it didn't.</summary>
    private string? errorKey;
    private bool showsLeap;
    /// <summary>
    /// The rival who was beaten last. It is copied when the popup opens, because the next run of the event may begin
    /// meanwhile.
    /// </summary>
    private PlayerInfo? beatenOpponent;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Controller.PlayerData;

    public ZimoClashEventPopup() => canBeClosed = false;

    protected override void AfterOnSnow(object? param) => errorKey = param as string;

    protected override Node Build()
    {
        Controller.ChooseMissedPrize();
        showsLeap = Data.hasTowerJump;
        beatenOpponent = Data.passedOppenents.LastOrDefault();
        towerRewards = Controller.CheckAndCollectTowerReward();
        towers = new DuelTowers(Player.PlayerAvatar, Controller.TowersWon - (showsLeap ? 1 : 0),
            [.. Data.passedOppenents.Select(GetNameAndAvatar)]);
        towers.Chest.Tapped = ShowChestContent;
        buttons.Add(RoundButton.ScreenClose(Close));
        buttons.Add(new InfoButton(ShowInfo)
        {
            Name = "info", Anchor = Place.BottomLeft, Offset = V(40, -106),
        });
        UpdateMessage();
        return FillScreen(towers, header = MakeHeader(), buttons);
    }

    protected override void OnArranged()
    {
        towers.EnlargeSceneIfWide(ActualSize, 1.3f);
        timePill.Offset = V(IsWide ? 0 : -270, 0);  // keeps the last tower on the right free
    }

    private Node MakeHeader() => new()
    {
        Anchor = Place.Top, Offset = V(0, 40), Layout = Layout.Column(30),
        Children =
        [
            new Ribbon(Text.LiveOps("clash_title"))
            {
                IgnoresLayout = false, Pivot = null, Tone = Controller.CardColours.Tone,
            },
            new Box
            {
                Radius = 44, Fill = Palette.Glass, Shadow = 14, Padding = (40, 18), Layout = Layout.Column(),
                Children = [message],
            },
            timePill = new TimePill(Controller),
        ],
    };

    /// <summary>Shows why the search for an opponent failed, or what comes next.</summary>
    private void UpdateMessage() =>
        message.Text = Text.LiveOps(errorKey != null && Controller.IsInProgress ? errorKey : GetStateKey());

    private static string GetStateKey()
    {
        if (Data.towerRowardCollected) return "clash_all_won";
        if (!Controller.IsInProgress) return "clash_over";
        return Controller.TowersWon == 0 ? "clash_first_tower" : "clash_next_tower";
    }

    // ---- animations
    public override void Open()
    {
        base.Open();
        PlayAnimation(ShowChanges);
    }

    private Steps ShowChanges()
    {
        var rising = towers.Rise();
        yield return ArrivalAround(this);
        yield return Start(PlaySkippable(rising));
        if (showsLeap) yield return Start(ShowWin());
        if (towerRewards is { Count: > 0 }) yield return Start(ShowChest(towerRewards));
        else if (Data.lostStreak && Controller.IsInProgress) yield return Start(AskAboutStreak());
        if (Controller.endTutorial) yield return Start(Add(new TowersTutorial(towers)).Show());
        Controller.endTutorial = false;
        if (Data.towerRowardCollected || !Controller.IsInProgress) Controller.EndEvent();
        // If the player hasn't decided about a lost streak, the popup closes, and asks again next time.
        if (towerRewards != null || Data.lostStreak && Controller.IsInProgress) Close();
        else ShowButtons();
    }

    private void ShowButtons()
    {
        buttons.Add(mainButton);
        RefreshMainButton();
        Listen(Controller.stateChanged, RefreshMainButton);
        canBeClosed = true;
        buttons.Touchable = true;
        buttons.FadeIn(.25f);
        if (Data.sessionCount == 1 && !Controller.infoPopupSeen) ShowInfo();
        else ShowChestContent();
    }

    /// <summary>
    /// Refreshes the text and the button, because no more duels can be started when the event has ended.
    /// </summary>
    private void RefreshMainButton()
    {
        UpdateMessage();
        mainButton.ReplaceChildren(MakeMainButton());
    }

    private void ShowInfo()
    {
        Controller.infoPopupSeen = true;
        Start(ShowOver(PopupType.ZimoClashInfo));
    }

    /// <summary>Shows what is in the chest, unless it is empty or has been paid.</summary>
    private void ShowChestContent()
    {
        if (buttons.Touchable && Data is { towerRowardCollected: false, selectedTowerReward: { Count: > 0 } prizes })
            RewardPreview.ShowBelow(towers.Chest, prizes);
    }

    private Steps ShowWin()
    {
        var chosenPrizes = Controller.previousMatchSelectedRewards;
        Controller.previousMatchSelectedRewards = [];
        if (chosenPrizes.Count > 0) yield return Start(PlaySkippable(towers.Store(GetIcons(chosenPrizes))));
        showsLeap = false;
        if (beatenOpponent == null)
        {
            OnLanded();
            yield break;
        }
        var leap = towers.Leap(GetNameAndAvatar(beatenOpponent)).CallAlways(1.7f, OnLanded);
        yield return Start(PlaySkippable(leap));
    }

    private void OnLanded()
    {
        Data.hasTowerJump = false;
        Data.Save();
    }

    private static (string Name, int Avatar) GetNameAndAvatar(PlayerInfo opponent) =>
        (opponent.DisplayName, opponent.avatar);

    private static string[] GetIcons(List<Reward> prizes) =>
        [.. prizes.Select(prize => GameConstants.GetIconFor(prize.type, prize.amount))];

    private Steps ShowChest(List<Reward> prizes)
    {
        yield return Start(PlaySkippable(towers.OpenChest(GetIcons(prizes))));
        foreach (var prize in towers.Prizes) prize.FadeOut();  // the reward popup now shows them
        yield return Start(ShowOver(PopupType.Reward, new RewardParam(prizes) { getStart = GetIconPosition }));

        Vector2 GetIconPosition(Consumable type)
        {
            int index = prizes.FindIndex(prize => prize.type == type);
            return towers.Prizes[Math.Max(0, index)].Center;
        }
    }

    /// <summary>Asks whether the streak is kept. If not, the climb begins again.</summary>
    private Steps AskAboutStreak()
    {
        yield return Start(ShowOver(PopupType.ZimoClashLoseStreak));
        if (Controller.TowersWon == 0) yield return Start(PlaySkippable(towers.StartAgain()));
    }

    // ---- the button to the next duel
    private BigButton MakeMainButton()
    {
        if (!Controller.IsInProgress) return new BigButton(Text.Misc("finish"), Close) { Name = "finish" };
        var cost = Controller.MatchCost;
        var button = new BigButton(Text.Misc("play")) { Name = "play" };
        button.Add(new ButtonCornerWidget()).SetWidgetManually(cost.type, -cost.amount);
        button.SetOnClickEvent(() => RunWhenSynced(() => Play(cost, button)));
        return button;
    }

    private void Play(Reward cost, BigButton button)
    {
        if (!ZimoClashEventController.IsTutorialCompleted) CloseAnd(Controller.StartTutorial);
        else if (Player.Currencies.Get(cost.type) < cost.amount)
        {
            if (cost.type == Consumable.Energy) OpenOver(PopupType.NoEnergy);
            else ShopVisit.Open();
        }
        else if (cost.amount == 0) OpenLobby();
        else Start(ShowPayment(cost, button));
    }

    /// <summary>
    /// Shows how much energy will be left after the fee. The text at the top disappears to make room for it.
    /// </summary>
    private Steps ShowPayment(Reward cost, BigButton button)
    {
        using (BlockInput("the energy comes"))
        {
            header.FadeOut(.2f);
            closeButton?.FadeOut(.2f);
            if (cost.type == Consumable.Energy && App.Current.Root.Find<EnergyUiIndicator>() is { } energy)
                yield return Start(energy.ShowPayment(cost.amount));
        }
        WalletFlights.Instance.Spend(cost.type, button, OpenLobby);
    }

    private void OpenLobby()
    {
        PopupManager.Instance.CancelAllQueues();
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashMatchLobby));
    }
}
