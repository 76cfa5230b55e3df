namespace Zimoweave;

/// <summary>The week's board. When the week is over the prize comes by itself, and a new one begins.</summary>
public sealed class ShowLeaderboardsPopup() : BoardPopup(EventName.WeeklyLeaderboard, "weekly_title")
{
    private const PopupType Own = PopupType.ShowLeaderboards;

    /// <summary>There is time to see how the week ended, also when the prize has been put away.</summary>
    private const float Result = 3;

    protected override bool LeadsOn => false;
    protected override bool ComesLater => true;
    protected override bool HasCross => !IsFromBar;
    protected override bool IsLeftByButtons => IsOver;
    protected override float Rows => 5.5f;
    protected override bool IsPrizeTitled => false;
    protected override Node Stage(Podium podium) => podium.In(new Stadium(), Stadium.Bar);

    /// <summary>The bar's buttons stay below it. Enter presses the cross, unless a prize is still to come.</summary>
    protected override Node Frame(string title, Node standings, Node button)
    {
        var card = base.Frame(title, standings, button);
        card.Offset = new(0, -32);
        card.Find<RoundButton>("close")?.LeadsOn = !IsOver;
        return card;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(Own, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != Own) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(Own, false);
        base.OnLeave();
    }

    /// <summary>The new week begins while the old one is still seen: its time is none of this one's.</summary>
    protected override Node Clock() => IsOver
        ? new Label(Text.Misc("week_finished")) { FontSize = 46, Height = 76, Color = Palette.Soft }
        : new TimePill(new TimeLeft(Event.Ends));

    protected override void AfterShown()
    {
        if (IsOver) Start(EndWeek());
    }

    private Steps EndWeek()
    {
        if (HasWon) yield return Wait.Seconds(Popuper.SecondsIn + .3f);
        Finish();
    }

    /// <summary>The rows of the old week slide out, and the board goes with the last of them.</summary>
    protected override Steps Leave()
    {
        using (new Haste(this)) yield return Wait.Seconds(Result);
        if (Find<LeaderboardUi>() is { } list) yield return list.Leave();
        Close();
    }
}

/// <summary>For who has no points yet: what the week's board is about.</summary>
public sealed class ShowLeaderboardsStartPopup : PopupBase
{
    protected override bool CanBeRebuilt => true;

    protected override Node Build()
    {
        var week = EventsManager.Get<WeeklyLeaderboardController>();
        var podium = new Podium(rank => new RankBox((BoxesRank)rank, () => week.PrizeAt(rank), 190), 270);
        return new PopupCard(Text.LiveOps("weekly_title"))
        {
            Children =
            [
                IsWide ? podium.In(new Stadium()) : podium,
                new Words(Text.LiveOps("weekly_description")),
                new TimePill(week),
                new BigButton(Text.Misc("play"), PlayOn) { Name = "play" },
            ],
        };
    }
}
