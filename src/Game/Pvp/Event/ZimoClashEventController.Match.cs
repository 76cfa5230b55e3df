namespace Zimoweave;

// A match, from the search for an opponent to the result.
public sealed partial class ZimoClashEventController
{
    private PvpLobby? lobby;
    private string? matchId;
    private bool rejoined;

    /// <summary>The match that is being played, or that the player can return to.</summary>
    public MatchModel? currentMatch { get; private set; }

    /// <summary>The player as other players see them.</summary>
    private static PlayerInfo Me => new()
    {
        uniqueId = RealtimeDatabaseController.MyId, avatar = Player.PlayerAvatar,
        name = Player.SafePlayerName(GameConstants.GetRandomBotName()),
    };

    /// <summary>
    /// Returns the text with which the server looks for an opponent of similar strength: the one of the first category
    /// that fits the player, or null if none does.
    /// </summary>
    public string? GetMyOrederForCategory() => EventData?.matchingCategories?.Find(category =>
        category.CheckCategory(TowersWon, Player.LastPassedLevel + 1))?.categoryOrder;

    /// <summary>
    /// Starts the search for an opponent, and ends an earlier one. The returned lobby reports how the search goes.
    /// </summary>
    public PvpLobby EnterMatchQueue()
    {
        ExitLobby();
        lobby = Own(new PvpLobby(Me, MATCH_ROOT_PATH_DB, GetMyOrederForCategory()));
        lobby.OnMatchReady = (id, match) =>
        {
            matchId = id;
            currentMatch = match;
            App.Current.RunsWhileHidden = true;
        };
        return lobby;
    }

    public void ExitLobby()
    {
        lobby?.End();
        lobby = null;
    }

    /// <summary>
    /// Takes the fee and starts the match; both are saved together. The match is free if the event has ended since the
    /// search began.
    /// </summary>
    public void StartMatch()
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "a duel begins");
        if (CanActivateInLevel && MatchCost is { amount: > 0 } cost)
            Player.Currencies.Decrease(cost.type, cost.amount, "level_zimoclash_try", "zimo_clash_match_lobby_popup");
        PlayerData.currentMatchId = matchId;
        rejoined = false;
        Game.StartZimoClashLevel(currentMatch!.levelName!);
    }

    /// <summary>Starts the first duel: a tutorial against a scripted opponent.</summary>
    public void StartTutorial()
    {
        matchId = null;
        currentMatch = ZimoClashTutorialHelper.MakeMatch();
        rejoined = false;
        Player.Tutorials.SetupIngameTutorial(TutorialType.ZimoClash);
        Game.StartZimoClashLevel(DuelBoards.TutorialBoard);
    }

    /// <summary>
    /// Ends the tutorial, which wins no tower. The screen with the towers then explains how the event goes on.
    /// </summary>
    public void FinishTutorial(bool isDone)
    {
        currentMatch = null;
        endTutorial = isDone;
        ShowResult();
    }

    // ---- a match that was interrupted
    /// <summary>
    /// Asks the server for the interrupted match. If it still goes on, the player is offered to return to it. If not,
    /// it counts as lost.
    /// </summary>
    private void CheckAndRejoinMatch(Owner subscriptions)
    {
        var storedMatch = new RealtimeDbItem<MatchModel>($"{MATCH_ROOT_PATH_DB}/{PlayerData.currentMatchId}");
        subscriptions.Own(storedMatch).GetValue(match =>
        {
            if (match is not { CanBePlayed: true } || match.GetMyData() is not { isInMatch: true })
            {
                GiveUpMatch();
                return;
            }
            matchId = PlayerData.currentMatchId;
            currentMatch = match;
            Game.AddMapInteraction(new InteractionRejoinZimoClashMatch());
            Game.TryRunNext();
        });
    }

    public void RejoinMatch()
    {
        rejoined = true;
        Game.StartZimoClashLevel(currentMatch!.levelName!);
    }

    public ZimoClashMatch MakeMatch(TileManager board) => new(board, currentMatch!, matchId, rejoined);

    /// <summary>Counts the interrupted match as lost: it can't be continued, or the player doesn't want to.</summary>
    public void GiveUpMatch()
    {
        PlayerData.MatchLost();
        currentMatch = null;
        CheckShowEventStartPopup();
        SendClashLevelPlayedEvent();
    }

    // ---- the result
    public void MatchExit(ZimoClashMatch match)
    {
        if (match.MatchResult == MatchResult.Loose) PlayerData.MatchLost();
        else if (match.MatchResult == MatchResult.Win)
        {
            PlayerData.MatchWon(match.Opponent.info!);
            Player.Achievements.AddStat(CustomStat.ZimoClashBattleWon, 1);
        }
        else PlayerData.ClearCurrentMatch();
        currentMatch = null;
        ShowResult();
    }

    /// <summary>
    /// Queues the screen with the towers, which follows each duel, even if the event has ended meanwhile.
    /// </summary>
    private static void ShowResult()
    {
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashEvent));
        Game.AddMapInteraction(new InteractionZimoClashEvent(isResult: true));
    }

    /// <summary>Reports the last match to analytics, unless that has been done.</summary>
    public static void SendClashLevelPlayedEvent()
    {
        var stats = SaveSystem.GetData<ClashLevelStats>();
        if (stats.match_start_time == default) return;
        new ClashLevelPlayed(stats).Send();
        new ClashLevelStats().Save();
    }
}
