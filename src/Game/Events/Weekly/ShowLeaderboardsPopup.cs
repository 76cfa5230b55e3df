namespace Zimoweave;

/// <summary>The week's board. When the week is over the prize comes by itself, and a new one begins.</summary>
public sealed class ShowLeaderboardsPopup() : BoardPopup(EventName.WeeklyLeaderboard, "weekly_title")
{
    private const PopupType Own = PopupType.ShowLeaderboards;

    protected override bool LeadsOn => false;

    /// <summary>Opened from the bar below, it closes there, too.</summary>
    protected override void AfterOnSnow(object? param) => canBeClosed = param is not "bottom_bar";

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(Own, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != Own) Close(); });
    }

    protected override void OnLeave() => BottomButton.OnPopupOpened.Raise(Own, false);

    protected override void AfterShown()
    {
        if (IsOver) Start(EndWeek());
    }

    private Steps EndWeek()
    {
        yield return Wait.Seconds(.3f);
        Finish();
    }

    protected override void OnPaid(List<Reward> won) => Start(Leave(won));

    private Steps Leave(List<Reward> won)
    {
        using var block = BlockInput("the week changes");
        if (Find<LeaderboardUi>() is { } list) yield return list.Start(list.Leave());
        base.OnPaid(won);
    }
}

/// <summary>For who has no points yet: what the week's board is about.</summary>
public sealed class ShowLeaderboardsStartPopup : PopupBase
{
    protected override Node Build()
    {
        var week = EventsManager.Get<WeeklyLeaderboardController>();
        return new PopupCard(Text.LiveOps("weekly_title"))
        {
            Children =
            [
                new Podium(rank => new PrizeBox((BoxesRank)rank, () => week.PrizeAt(rank), 190)),
                new Words(Text.LiveOps("weekly_description")),
                new TimePill(week),
                new BigButton(Text.Misc("play"), () =>
                {
                    whenGone = BoardPopup.PlayOn;
                    Close();
                }) { Name = "play" },
            ],
        };
    }
}
