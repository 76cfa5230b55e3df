namespace Zimoweave;

/// <summary>Before a duel: somebody is looked for, and both are shown. Who has waited for a while may leave.</summary>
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
        var unheard = Start(LetPlayerLeave());                  // the line may never open, and nobody enters the queue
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

    /// <summary>The other one does so already: nothing that comes over this popup holds it up.</summary>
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

    /// <summary>Without a match back to the towers, which say why: once, though an event ends in two steps.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && !IsClosing && matchId == null)
        {
            Tell();
            whenGone = () => PopupManager.Instance.ShowPopupLater(PopupType.ZimoClashEvent, error);
        }
        base.Close(shouldDestroy);
    }

    /// <summary>The search is over, with a match or without.</summary>
    private void Tell()
    {
        Controller.ExitLobby();
        Log.Info($"onCloseCallback {matchId}");
        new ClashLevelStarted(Controller.PlayerData.version, matchId,
            (int)Math.Round(App.Current.RealTime - lobbyStartTime), Controller.Towers + 1).Send();
    }
}
