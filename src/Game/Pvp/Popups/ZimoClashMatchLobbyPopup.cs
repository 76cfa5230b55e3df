namespace Zimoweave;

/// <summary>
/// The screen before a duel: it searches for an opponent, and then shows both players. After ten seconds of searching,
/// the player may leave.
/// </summary>
public sealed class ZimoClashMatchLobbyPopup : PopupBase
{
    private const float CanLeaveAfter = 10, GivesUpAfter = 30, Looking = 3.2f;

    private readonly DuelVersus versus =
        new((Player.PlayerNameForShowing, Player.PlayerAvatar), Text.LiveOps("clash_searching"));
    private readonly double lobbyStartTime = App.Current.RealTime;
    private string? matchId, error;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();

    public ZimoClashMatchLobbyPopup()
    {
        canBeClosed = false;
        popuper.fillsScreen = true;
    }

    protected override Node Build() => new Node
    {
        Width = Length.Fill, Height = Length.Fill, Solid = true,
        Children =
        [
            versus,
            closeButton = new RoundButton("cross-mark", Close)
            {
                Name = "cancel", Anchor = Place.TopRight, Offset = new(-30, 64), Active = false,
            },
        ],
    };

    public override void Open()
    {
        base.Open();
        RealtimeDatabaseController.Instance.IsStableConnection((isStable, _) => Perform(() => Search(isStable)));
    }

    // ---- the search
    private Steps Search(bool isStable)
    {
        yield return Wait.RealSeconds(1);
        if (!isStable || !Controller.CanActivateInLevel)
        {
            Leave(isStable ? "clash_over" : "clash_connection_problem");
            yield break;
        }
        Listen(Controller.stateChanged, () => { if (matchId == null) Leave("clash_over"); });
        var lobby = Controller.EnterMatchQueue();
        // in case the connection never opens, and the player never enters the queue
        var unheard = Start(LetPlayerLeave());
        lobby.OnQueueEntered = () =>
        {
            unheard.End();
            Start(LetPlayerLeave());
        };
        lobby.OnMatchCreated = () => ShowWayOut(false);
        lobby.OnMatchReady += (id, match) =>
        {
            matchId = id;
            ShowWayOut(false);
            var opponent = match.GetOpponentsInfo()[0];
            Start(versus.Meet((opponent.ShownName, opponent.avatar)));
            Game.Start(SitDown());
        };
        lobby.OnError = Leave;
        lobby.EnterLobby(DuelBoards.Draw());
    }

    private void ShowWayOut(bool show) => closeButton!.Active = canBeClosed = show;

    private Steps LetPlayerLeave()
    {
        yield return Wait.RealSeconds(CanLeaveAfter);
        if (matchId != null) yield break;
        ShowWayOut(true);
        yield return Wait.RealSeconds(GivesUpAfter);
        if (matchId == null) Leave("try_again_later");
    }

    /// <summary>
    /// Starts the match after both players have been shown. Popups over this one don't delay it, because the opponent
    /// starts at the same time.
    /// </summary>
    private Steps SitDown()
    {
        yield return Wait.RealSeconds(Looking);
        if (Ended) yield break;
        Tell();
        Controller.StartMatch();
    }

    private void Leave(string why)
    {
        error ??= why;
        Close();
    }

    /// <summary>
    /// Without a match, leads back to the towers, which show the reason. This happens only once, although an event ends
    /// in two steps.
    /// </summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && !IsClosing && matchId == null)
        {
            Tell();
            whenGone = () => PopupManager.Instance.ShowPopupLater(PopupType.ZimoClashEvent, error);
        }
        base.Close(shouldDestroy);
    }

    /// <summary>Ends the search, and reports it to analytics.</summary>
    private void Tell()
    {
        Controller.ExitLobby();
        Log.Info($"onCloseCallback {matchId}");
        new ClashLevelStarted(Controller.PlayerData.version, matchId,
            (int)Math.Round(App.Current.RealTime - lobbyStartTime), Controller.Towers + 1).Send();
    }
}
