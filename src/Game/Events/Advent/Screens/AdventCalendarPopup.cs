using static Zimoweave.AdventCalendarRewardSlotState;

namespace Zimoweave;

/// <summary>
/// The calendar: a house with a window for each day. The player clicks a window, the camera moves to it, and it opens.
/// If the popup is open at midnight, the next window can be opened at once.
/// </summary>
public sealed partial class AdventCalendarPopup : PopupBase
{
    private const float FillSeconds = .8f;
    private readonly Label progressText = new() { FontSize = 56, Weight = 800 };
    private readonly GenericProgressBar progressBar = new() { Height = 44, Colour = Palette.Sun };
    /// <summary>The buttons over the windows, by day.</summary>
    private readonly Dictionary<int, AdventCalendarRewardSlot> slots = [];
    private AdventHouse house = null!;
    private PrizeTile finalPrize = null!;
    private Node title = null!, infoButton = null!, footer = null!, lastChanceButton = null!, offlineCard = null!;
    private Countdown? midnightCountdown;
    /// <summary>
    /// True if the device's clock may be wrong, e.g. after the computer has slept. No window opens then until the
    /// server has told the time.
    /// </summary>
    private bool isTimeInDoubt;
    /// <summary>
    /// Shows how windows open, or what is due when the calendar comes to the front. Meanwhile clicks on windows have no
    /// effect.
    /// </summary>
    private Routine? currentAnimation;

    private bool IsAnimating => currentAnimation.IsRunning;
    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();
    private static AdventCalendarPlayerData Data => Advent.PlayerData;
    public override string Spec => Advent.NameForReports;

    protected override void AfterOnSnow(object? param) => Advent.MarkCalendarShownToday();

    protected override Node Build()
    {
        house = new AdventHouse(AdventLook.Of(Advent.ThemeName), Advent.DoorCount);
        foreach (var window in house.Windows)
        {
            slots[window.Day] = window.Add(new AdventCalendarRewardSlot(window.Day,
                () => RunWhenSynced(() => OnWindowTapped(window.Day))));
        }
        Listen(MyPlayer.ServerTimeReceived, _ => { if (isTimeInDoubt) OnDayChanged(); });
        Listen(Advent.eventDisabled, () => { if (!IsAnimating) Close(); });
        offlineCard = new NoConnectionCard(OnFocus);
        title = new Ribbon(Advent.GetText("title"), 620) { Tone = Tone.Violet };
        infoButton = RoundButton.ScreenInfo(() => OpenOver(PopupType.AdventCalendarInfo), top: 60);
        var closeButton = RoundButton.ScreenClose(Close, top: 60);
        lastChanceButton = new BigButton(Text.LiveOps("advent_calendar_missed_doors"), OpenLastChancePopup)
        {
            Name = "last chance", Tone = Tone.Green, Width = 760,
        };
        footer = new Node { Layout = Layout.Column(18), Children = [lastChanceButton, MakeGoal()] };
        return FillScreen(house, offlineCard, title, infoButton, closeButton, footer);
    }

    /// <summary>Does what the base class does, and also tells analytics which calendar it is.</summary>
    private static void OpenOver(PopupType popup, object? param = null) =>
        PopupManager.Instance.ShowPopupNow(popup, param, showOverCurrentPopup: true, popupInfo: Advent.OpenReason,
            popup_spec: Advent.NameForReports);

    /// <summary>The player's progress, and the prize for opening all doors.</summary>
    private Box MakeGoal()
    {
        finalPrize = new PrizeTile([Advent.EventData?.FinalDoorReward ?? default], 150, isPremium: true)
        {
            Name = "final",
        };
        return new()
        {
            Width = GoalWidth, Fill = Palette.Glass, Radius = 56, Shadow = 14, Padding = new(40, 18, 24, 18),
            Layout = Layout.Row(26),
            Children =
            [
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Column(12),
                    Children =
                    [
                        new Node { Layout = Layout.Row(24), Children = [progressText, new TimePill(Advent)] },
                        progressBar,
                    ],
                },
                finalPrize,
            ],
        };
    }

    public override void Open()
    {
        if (!IsAnimating) Refresh();
        base.Open();
    }

    protected override void OnFocus()
    {
        if (!IsAnimating) currentAnimation = Start(RunDueSteps());
    }

    /// <summary>
    /// Does what is due when the calendar comes to the front: it pays the final prize, and once a day opens the offer
    /// for all missed doors. It waits for a frame first, because a window that the player has just bought must still
    /// look shut when the camera moves to it.
    /// </summary>
    private Steps RunDueSteps()
    {
        yield return null;
        Refresh();
        if (offlineCard.Active) yield break;
        yield return ArrivalAround(this);
        yield return Start(ShowFinalReward());
        if (!Advent.ShouldShowLastChanceToday) yield break;
        Advent.MarkLastChanceShownToday();
        OpenLastChancePopup();
    }

    /// <summary>
    /// Opens the offer for all missed doors. Since its button has appeared, the network may have gone, or the offer may
    /// be over.
    /// </summary>
    private void OpenLastChancePopup()
    {
        if (Util.IsInternetEnabled && Advent.IsLastChanceActive) OpenOver(PopupType.AdventCalendarLastChancePurchase);
        else Refresh();
    }

    /// <param name="fillsBar">True after a door has opened: the player then sees how the progress grows.</param>
    internal void Refresh(bool fillsBar = false)
    {
        bool isOffline = !Util.IsInternetEnabled;
        offlineCard.Active = isOffline;
        house.IsDeserted = isOffline;
        footer.Active = !isOffline;
        if (Advent.EventData == null) return;
        foreach (var window in house.Windows) RefreshWindow(window);
        int opened = Data.OpenedDoors.Count, reachable = Advent.ReachableDoorCount;
        progressText.Text = $"{opened}/{reachable}";
        float progress = Math.Min(1, (float)opened / Math.Max(1, reachable));
        if (fillsBar) progressBar.ShiftProgress(progress, duration: FillSeconds);
        else progressBar.SetProgres(progress);
        finalPrize.State = Data.FinalRewardGranted ? PrizeState.Taken : PrizeState.Ahead;
        if (Data.FinalRewardGranted) house.LitLamps = 1;
        lastChanceButton.Active = Advent.IsLastChanceActive;
        isTimeInDoubt = Advent.IsTimeManipulated;
        midnightCountdown?.End();
        var midnight = Util.DateUtcNow.Date.AddDays(1);
        midnightCountdown = CountDownTo(midnight, OnDayChanged, clock: () => Util.DateUtcNow);
    }

    private void RefreshWindow(DayWindow window)
    {
        var state = window.Day <= Advent.DoorCount ? Advent.GetDoorState(window.Day) : Locked;
        window.CanOpen = state == AvailableToday;
        window.Open = state == Opened ? 1 : 0;
        slots[window.Day].Setup(state, Advent.IsForSale(window.Day));
    }

    private void OnDayChanged()
    {
        Advent.MarkCalendarShownToday();  // or it would open again when the player closes it
        if (!IsAnimating) Refresh();
    }

    // ---- clicks on windows
    private void OnWindowTapped(int day)
    {
        if (IsAnimating) return;
        if (!Util.IsInternetEnabled)
        {
            Refresh();
            return;
        }
        switch (Advent.GetDoorState(day))
        {
            case AvailableToday:
                OnDoorTapped(day);
                break;
            case Locked:
                Shake(day);
                break;
            case Missed when Advent.IsForSale(day):
                OnBuyTapped(day);
                break;
        }
    }

    /// <summary>Opens today's window.</summary>
    private void OnDoorTapped(int day)
    {
        if (Advent.OpenDoor(day) is { } rewards) currentAnimation = Start(OpenWindow(day, rewards));
        else Shake(day);
    }

    /// <summary>Asks whether to buy a missed window.</summary>
    private void OnBuyTapped(int day) => OpenOver(PopupType.AdventCalendarBuyout, new MissedDoor(day,
        (days, rewards) => ShowPurchase(days, rewards, isPaidWithMoney: false)));

    /// <summary>Shakes a window that can't be opened yet.</summary>
    private void Shake(int day)
    {
        var window = house[day];
        window.Tween(.4f, t => window.Rotation = .08f * MathF.Sin(t * 24) * (1 - t), Ease.Linear);
    }

    protected override void OnLeave()
    {
        if (unseenRewards is { } rewards) ShowLater(rewards);
        Advent.CompleteIfFinished();
    }
}
