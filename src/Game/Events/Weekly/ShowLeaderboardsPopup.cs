namespace Zimoweave;

/// <summary>
/// The popup with the weekly leaderboard. When the week is over, it pays the prize by itself, and a new week begins.
/// </summary>
public sealed class ShowLeaderboardsPopup() : EventLeaderboardPopup(EventName.WeeklyLeaderboard)
{
    private const PopupType OwnType = PopupType.ShowLeaderboards;

    /// <summary>Seconds for which the final ranking stays on the screen after the prize was closed.</summary>
    private const float ResultSeconds = 3;

    protected override bool OffersNextLevel => false;
    protected override bool WaitsForCard => true;
    protected override bool ClosesOnlyByButtons => IsOver;
    protected override float VisibleRows => 5.5f;
    protected override bool ShowsPrizeTitle => false;
    protected override PictureWindow MakePodiumWindow() =>
        Podium.MakeWindow(new Stadium(), Stadium.BottomBarHeight);

    /// <summary>
    /// Moves the card up, so that it leaves the buttons of the map's bottom bar free. The Enter key closes the popup,
    /// unless a prize is still to come.
    /// </summary>
    protected override Node MakeFrame(string title, Node rankingArea, Node button)
    {
        var card = base.MakeFrame(title, rankingArea, button);
        card.Offset = new(0, -32);
        card.Find<RoundButton>("close")?.IsDefault = !IsOver;
        return card;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(OwnType, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != OwnType) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(OwnType, false);
        base.OnLeave();
    }

    /// <summary>
    /// Counts down to the end of the week on display, or says that this week is finished. It doesn't follow the event's
    /// current end, because the next week may begin while the old one is still on the screen.
    /// </summary>
    protected override Node MakeTimer() => IsOver
        ? new Label(Text.Misc("week_finished")) { FontSize = 46, Height = 76, Colour = Palette.Soft }
        : new TimePill(new TimeLeft(Event.EndTime));

    protected override void OnRankingShown()
    {
        if (IsOver) Start(EndWeek());
    }

    private Steps EndWeek()
    {
        if (HasWon) yield return Wait.Seconds(.5f);
        Finish();
    }

    /// <summary>Waits for a moment, slides the rows of the old week out and closes the popup.</summary>
    protected override Steps Leave()
    {
        using (new FastForward(this)) yield return Wait.Seconds(ResultSeconds);
        if (Find<LeaderboardUi>() is { } list) yield return list.SlideOut();
        Close();
    }
}
