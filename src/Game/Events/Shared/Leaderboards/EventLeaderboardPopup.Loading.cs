namespace Zimoweave;

// Loads the ranking. Without a network, the player can try again.
public abstract partial class EventLeaderboardPopup
{
    /// <summary>The seconds after which the last known ranking is shown if the server hasn't answered yet.</summary>
    private const float ReplyTimeout = 1.5f;
    /// <summary>The seconds before a text says that the game is searching. Most answers come sooner.</summary>
    private const float SearchTextDelay = .4f;

    private Routine? loading;

    protected virtual bool IsOnline => Util.IsInternetEnabled;
    protected virtual Node MakeOfflineMessage() => new NoConnection(Retry);

    /// <summary>True while an animation has to end before the ranking may be replaced.</summary>
    protected virtual bool IsBusy => false;

    /// <summary>
    /// Loads the ranking, also when the popup comes back from under another one. Once the result is paid, it stays as
    /// the player left it: the next run may have begun, with other players.
    /// </summary>
    public override void Open()
    {
        base.Open();
        if (!loading.IsRunning && !isWaitingForPrize && !isPaid) BeginLoading();
    }

    protected override void Rebuild()
    {
        base.Rebuild();
        BeginLoading();
    }

    /// <param name="keepsRanking">True if the current ranking stays visible until the new one has come.</param>
    internal void BeginLoading(bool keepsRanking = false)
    {
        loading?.End();
        loading = Start(Load(keepsRanking));
    }

    /// <summary>Tries to reach the server again.</summary>
    protected void Retry() => Start(TryAgain());

    private Steps TryAgain()
    {
        yield return Start(BlockingRequest.TryAgain());
        BeginLoading();
    }

    private Steps Load(bool keepsRanking)
    {
        while (IsBusy) yield return null;
        if (!IsOnline && Util.IsInternetEnabled) yield return Start(AskServer());
        if (!IsOnline)
        {
            ShowOffline();
            yield break;
        }
        if (!keepsRanking) ShowSearching();
        if (ClosesOnlyByButtons) canBeClosed = false;
        bool hasAnswered = false;
        Server.Request(RankedEvent.Leaderboard.UpdateLeaderboard(), () => hasAnswered = true);
        yield return Wait.Until(() => hasAnswered, ReplyTimeout);
        bool hasAnsweredInTime = hasAnswered;
        if (!hasAnsweredInTime) canBeClosed = true;  // the player needn't wait for a silent server
        PrepareButton();
        int rank = RankedEvent.Leaderboard.GetPlayerRank();
        yield return Start(ShowRanking(ClearPlayers()));
        IsRankingShown = true;
        // The next time the player starts from this rank, so that the same move isn't shown twice. Before the first
        // answer in a new run, the rank isn't known yet.
        if (hasAnsweredInTime || RankedEvent.PreviousRank > 0) RankedEvent.PreviousRank = rank;
        button.Touchable = true;
        if (ShowsRankingFirst) button.FadeTo(1);
        yield return Wait.Until(() => hasAnswered);
        if (!hasAnsweredInTime)
        {
            yield return Start(ShowNewRanking());
            RankedEvent.PreviousRank = RankedEvent.Leaderboard.GetPlayerRank();
        }
        yield return ArrivalAround(this);  // a prize can't fly out of a moving card
        yield return Wait.Until(() => Server.MayPay(needsPlayer: true) != PayAnswer.WaitForServer);
        OnRankingShown();
    }

    /// <summary>
    /// Asks whether the server answers again. There is a network, so it may only have been slow once. The player reads
    /// that there is no connection only after a moment, and only until the answer comes.
    /// </summary>
    private Steps AskServer()
    {
        ShowSearching();
        bool hasAnswered = false;
        Server.Request(Server.CheckDatabaseAvailability(), () => hasAnswered = true);
        yield return Wait.Until(() => hasAnswered, ReplyTimeout);
        if (hasAnswered) yield break;
        ShowOffline();
        yield return Wait.Until(() => IsOnline);
    }

    private void ShowOffline()
    {
        IsRankingShown = false;
        rankingArea.ReplaceChildren(MakeOfflineMessage());
        button.Active = false;
        canBeClosed = true;
    }

    private void ShowSearching()
    {
        IsRankingShown = false;
        PrepareButton();
        var area = ClearPlayers();
        if (area.Height != Length.Fill) area.Height = ReservedHeight;
        var text = area.Add(new PopupText(Text.LiveOps("clash_searching"))
        {
            Opacity = 0, OutlineColour = Palette.Paper, OutlineWidth = 8,
        });
        text.FadeIn(after: SearchTextDelay);
    }
}
