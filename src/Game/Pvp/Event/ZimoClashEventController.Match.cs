namespace Zimoweave;

// From the search to the result.
public sealed partial class ZimoClashEventController
{
    private PvpLobby? lobby;
    private string? matchId;
    private bool rejoined;

    /// <summary>The match that is played, or can be gone on with.</summary>
    public MatchModel? currentMatch { get; private set; }

    /// <summary>How others see the player.</summary>
    private static PlayerInfo Me => new()
    {
        uniqueId = RealtimeDatabaseController.MyId, avatar = Player.PlayerAvatar,
        name = Player.SafePlayerName(GameConstants.GetRandomBotName()),
    };

    /// <summary>By the first category that fits, players of like strength meet; else anybody.</summary>
    public string? GetMyOrederForCategory() => EventData?.matchingCategories?.Find(category =>
        category.CheckCategory(Towers, Player.LastPassedLevel + 1))?.categoryOrder;

    /// <summary>Begins a search. The lobby tells how it goes; there is one at a time.</summary>
    public PvpLobby EnterMatchQueue()
    {
        ExitLobby();
        lobby = Own(new PvpLobby(Me, MATCH_ROOT_PATH_DB, GetMyOrederForCategory()));
        lobby.OnMatchReady = (id, match) => (matchId, currentMatch, App.Current.IsShared) = (id, match, true);
        return lobby;
    }

    public void ExitLobby()
    {
        lobby?.End();
        lobby = null;
    }

    /// <summary>
    /// The fee, and that the match has begun, reach the disk together. Who was found in the last moment plays for free.
    /// </summary>
    public void StartMatch()
    {
        using var together = SaveSystem.Hold(this, "a duel begins");
        if (CanActivateInLevel && MatchCost is { amount: > 0 } cost)
            Player.Currencies.Decrease(cost.type, cost.amount, "level_zimoclash_try", "zimo_clash_match_lobby_popup");
        PlayerData.currentMatchId = matchId;
        rejoined = false;
        Game.StartZimoClashLevel(currentMatch!.levelName!);
    }

    /// <summary>The first duel is one against a rival who knows what to do.</summary>
    public void StartLesson()
    {
        (matchId, currentMatch, rejoined) = (null, ZimoClashTutorialHelper.MakeMatch(), false);
        Player.Tutorials.SetupIngameTutorial(TutorialType.ZimoClash);
        Game.StartZimoClashLevel(DuelBoards.Lesson);
    }

    /// <summary>It wins nothing; on the towers the player hears how it goes on.</summary>
    public void FinishTutorial(bool isDone)
    {
        (currentMatch, endTutorial) = (null, isDone);
        ShowResult();
    }

    // ---- a match that was left in the middle
    private void CheckAndRejoinMatch(Owner run) =>
        run.Own(new RealtimeDbItem<MatchModel>($"{MATCH_ROOT_PATH_DB}/{PlayerData.currentMatchId}")).GetValue(match =>
        {
            if (match is not { CanBePlayed: true } || match.GetMyData() is not { isInMatch: true })
            {
                GiveUpMatch();
                return;
            }
            (matchId, currentMatch) = (PlayerData.currentMatchId, match);
            Game.AddMapInteraction(new InteractionRejoinZimoClashMatch());
            Game.TryRunNext();
        });

    public void RejoinMatch()
    {
        rejoined = true;
        Game.StartZimoClashLevel(currentMatch!.levelName!);
    }

    public ZimoClashMatch MakeMatch(TileManager board) => new(board, currentMatch!, matchId, rejoined);

    /// <summary>It can't be gone on with, or the player doesn't want to.</summary>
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

    /// <summary>After each duel come the towers, also when the event has ended meanwhile.</summary>
    private static void ShowResult()
    {
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashEvent));
        Game.AddMapInteraction(new InteractionZimoClashEvent(isResult: true));
    }

    public static void SendClashLevelPlayedEvent()
    {
        var stats = SaveSystem.GetData<ClashLevelStats>();
        if (stats.match_start_time == default) return;
        new ClashLevelPlayed(stats).Send();
        new ClashLevelStats().Save();
    }
}
