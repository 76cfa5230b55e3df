namespace Zimoweave;

/// <summary>
/// The screen before a duel: it searches for an opponent, and then shows both players. After ten seconds of searching,
/// the player may leave.
/// </summary>
public sealed class ZimoClashMatchLobbyPopup : PopupBase
{
    /// <summary>
    /// The seconds of searching after which the player may leave, and how many seconds later the search ends by itself.
    /// </summary>
    private const float SecondsBeforeLeaving = 10, SearchTimeout = 30;
    private const float SecondsToSeeOpponent = 3.2f;

    private readonly DuelVersus versus =
        new((Player.PlayerNameForShowing, Player.PlayerAvatar), Text.LiveOps("clash_searching"));
    private readonly double lobbyStartTime = App.Current.RealTime;
    private string? matchId, errorKey;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();

    public ZimoClashMatchLobbyPopup() => canBeClosed = false;

    protected override Node Build() => FillScreen(
        versus,
        closeButton = new RoundButton("cross-mark", Close)
        {
            Name = "cancel", Anchor = Place.TopRight, Offset = new(-30, 64), Active = false,
        });

    public override void Open()
    {
        base.Open();
        RealtimeDatabaseController.Instance.IsStableConnection((isStable, _) => PlayAnimation(() => Search(isStable)));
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
        Listen(Controller.stateChanged, () =>
        {
            if (matchId == null) Leave("clash_over");
        });
        var lobby = Controller.EnterMatchQueue();
        // If the connection never opens, the player never enters the queue, but must be able to leave all the same.
        var leaveRoutine = Start(LetPlayerLeave());
        lobby.OnQueueEntered = () =>
        {
            leaveRoutine.End();
            Start(LetPlayerLeave());
        };
        lobby.OnMatchCreated = () => SetClosable(false);
        lobby.OnMatchReady += (id, match) =>  // called after the controller has taken over the match
        {
            matchId = id;
            SetClosable(false);
            var opponent = match.GetOpponentsInfo()[0];
            Start(versus.ShowOpponent((opponent.DisplayName, opponent.avatar)));
            Game.Start(StartMatchLater());
        };
        lobby.OnError = Leave;
        lobby.EnterLobby(DuelBoards.PickRandom());
    }

    private void SetClosable(bool isClosable)
    {
        canBeClosed = isClosable;
        closeButton!.Active = isClosable;
    }

    private Steps LetPlayerLeave()
    {
        yield return Wait.RealSeconds(SecondsBeforeLeaving);
        if (matchId != null) yield break;
        SetClosable(true);
        yield return Wait.RealSeconds(SearchTimeout);
        if (matchId == null) Leave("try_again_later");
    }

    /// <summary>
    /// Starts the match after both players have been shown. Popups over this one don't delay it, because the opponent
    /// starts at the same time.
    /// </summary>
    private Steps StartMatchLater()
    {
        yield return Wait.RealSeconds(SecondsToSeeOpponent);
        if (Ended) yield break;
        ReportSearch();
        Controller.StartMatch();
    }

    private void Leave(string reasonKey)
    {
        errorKey ??= reasonKey;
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
            ReportSearch();
            whenClosed = () => PopupManager.Instance.ShowPopupLater(PopupType.ZimoClashEvent, errorKey);
        }
        base.Close(shouldDestroy);
    }

    /// <summary>Ends the search, and reports it to analytics.</summary>
    private void ReportSearch()
    {
        Controller.ExitLobby();
        Log.Info($"onCloseCallback {matchId}");
        int searchSeconds = (int)Math.Round(App.Current.RealTime - lobbyStartTime);
        new ClashLevelStarted(Controller.PlayerData.version, matchId, searchSeconds, Controller.TowersWon + 1).Send();
    }
}
