namespace Zimoweave;

// The end of the event: the player gets the prize and leaves the popup.
public abstract partial class EventLeaderboardPopup
{
    /// <summary>The seconds after which the player may leave although the server hasn't answered.</summary>
    private const float PrizeTimeout = 5;
    /// <summary>The seconds for which the player sees the result before the prize comes by itself.</summary>
    private const float ResultSeconds = 1;
    private bool isWaitingForPrize;
    /// <summary>True once the run is settled: the prize was paid, or there was none.</summary>
    private bool isPaid;
    /// <summary>True while the whole game ends. The player wouldn't see a prize that is paid then.</summary>
    private bool isGameEnding;

    /// <summary>True once the popup has begun to ask for the player's prize.</summary>
    protected bool IsFinishing { get; private set; }

    protected void BeginFinish()
    {
        IsFinishing = true;
        Finish();
    }

    protected virtual void Finish()
    {
        if (isWaitingForPrize)  // second click: the player waits no longer and gets the prize on the map
        {
            Close();
            return;
        }
        isWaitingForPrize = true;
        Touchable = false;
        var timeout = Start(UnblockAfterTimeout());
        App.Current.BusyRoutine = timeout;
        RankedEvent.Finish(rewards =>
        {
            timeout.End();
            isWaitingForPrize = false;
            isPaid = rewards != null;
            Touchable = true;
            OnFinished(rewards);
        });
    }

    /// <param name="rewards">The prize that was paid, or null if the server hasn't answered.</param>
    private void OnFinished(List<Reward>? rewards)
    {
        if (Ended || IsClosing) ShowLater(rewards);
        else if (rewards != null) OnPaid(rewards);
        else if (Server.MayPay() == PayAnswer.NewerDataLoaded) CloseForSync();  // another device may have paid it
        else if (RankedEvent.Leaderboard.IsFinal) Close();
        else LetPlayerLeave();
    }

    private Steps UnblockAfterTimeout()
    {
        yield return Wait.RealSeconds(PrizeTimeout);
        LetPlayerLeave();
    }

    /// <summary>Called if the server doesn't answer. The prize then comes later, on the map.</summary>
    private void LetPlayerLeave()
    {
        Touchable = true;
        canBeClosed = true;
        Notice.ShowNoAnswer();
    }

    private static void ShowLater(List<Reward>? rewards)
    {
        if (rewards is { Count: > 0 }) PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(rewards));
    }

    protected bool HasWon => IsOver && RankedEvent.CanWin
        && RankedEvent.PrizeAt(RankedEvent.Leaderboard.GetPlayerRank()) is { Count: > 0 };

    /// <summary>
    /// Collects the player's prize without a click, after a moment in which the player sees the result.
    /// </summary>
    protected void CollectPrizeIfWon() => Start(FinishWhenSeen());

    private Steps FinishWhenSeen()
    {
        if (!HasWon) yield break;
        yield return Wait.Seconds(ResultSeconds);
        if (!IsFinishing) BeginFinish();
    }

    /// <summary>The gift box with the player's prize, if it is visible.</summary>
    protected virtual RankBox? MyBox => All<RankBox>().FirstOrDefault(box => box.IsMine);

    protected virtual bool ShowsPrizeTitle => true;

    /// <summary>Shows the prize: its gift box flies out of the list and opens.</summary>
    private void OnPaid(List<Reward> rewards)
    {
        if (rewards.Count == 0) LeaveIfOpen();
        else if (MyBox is { } box)
        {
            PrizeBox.Open(this, box, box.Style, rewards, ShowsRankingFirst ? null : LeaveIfOpen,
                hasTitle: ShowsPrizeTitle);
        }
        else
        {
            var prize = new RewardParam(rewards) { titleText = ShowsPrizeTitle ? null : "" };
            OpenOver(PopupType.Reward, prize, LeaveIfOpen);
        }

        void LeaveIfOpen()
        {
            if (!Ended) Start(Leave());
        }
    }

    /// <summary>
    /// A player who closes the result before the prize has come gets the prize later, on the map. If the whole game is
    /// closed, the result is shown again after the next start.
    /// </summary>
    protected override void OnLeave()
    {
        if (IsOver && !IsFinishing && !isGameEnding) RankedEvent.Finish(ShowLater);
    }

    /// <summary>Closes the popup when everything is paid and shown.</summary>
    protected virtual Steps Leave()
    {
        Close();
        yield break;
    }
}
