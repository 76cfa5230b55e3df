/// <summary>Two games play duels against each other.</summary>
public sealed class TwoPlayerDuelTests : IDisposable
{
    /// <summary>
    /// Every host starts from this one fixed instant, so a run does not depend on the real date.
    /// </summary>
    private static readonly DateTime now = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The keeper plays no duel. Its steps let the local server answer, so a test that leaves them
    /// out makes the server stand still.
    /// </summary>
    private readonly HeadlessHost keeper = new(new App(Files.FindAssets(), seed: 3) { Clock = () => now });
    private readonly DuelClient ada, ben;

    public TwoPlayerDuelTests()
    {
        // The server has to be open before the two clients are created. xUnit makes a new instance
        // of this class for each test case, so no duel carries over into the next.
        LocalServer.Open();
        ada = new DuelClient(keeper, "Ada", now);
        ben = new DuelClient(keeper, "Ben", now);
    }

    /// <summary>
    /// Lets all games take steps in turn until the condition holds. Of the players, those that are named here make
    /// their moves.
    /// </summary>
    private bool Run(Func<bool> until, float atMost, params DuelClient[] playing)
    {
        // One round is a sixtieth of a second, so an `atMost` of 5 allows 300 rounds. The
        // condition is checked before each round and once more after the last, which makes the
        // effect of the final step count. A condition that is constantly false turns the call into
        // a plain wait whose result can be ignored.
        for (int i = 0; i < atMost * 60; i++)
        {
            if (until()) return true;
            keeper.Step();
            foreach (var one in new[] { ada, ben })
            {
                // Static entry points such as `DuelRobot.CanPlay`, `Game.tileManager` and
                // `EventsManager` are used right after a step of the game they are meant for.
                // Elsewhere too, a lone `Host.Step()` before such a call picks the player, so it
                // must not be moved or dropped.
                one.Host.Step();
                if (playing.Contains(one) && DuelRobot.CanPlay) one.Robot.Move();
            }
        }
        return until();
    }

    private void StartDuel()
    {
        ada.Search();
        ben.Search();
        Assert.True(
            Run(() => ada.Match is { IsMatchInProgress: true } && ben.Match is { IsMatchInProgress: true }, 30));
    }

    private void StartDuelUntilAdaCanPlay()
    {
        StartDuel();
        // Only Ben makes moves, so the turn reaches Ada even if he begins. More than 12 seconds
        // must be left to her, which gives the tests room to cut the network and play within this
        // same turn.
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: > 12 } && DuelRobot.CanPlay, 60, ben));
    }

    /// <summary>
    /// Each result comes from that player's own game, so the pair also shows when the two games
    /// disagree.
    /// </summary>
    private (MatchResult Ada, MatchResult Ben) Results => (ada.Match.MatchResult, ben.Match.MatchResult);
    private bool AreDone => Results is { Ada: not MatchResult.None, Ben: not MatchResult.None };

    [Fact]
    public void Both_players_see_the_same_scores_and_result()
    {
        StartDuel();
        Assert.Equal(("Ben", "Ada"), (ada.Match.Opponent.info!.name, ben.Match.Opponent.info!.name));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        // The scores are compared crosswise: if Ada sees 30 to 20 for herself, Ben must see 20 to
        // 30.
        var (mine, theirs) = (ada.Match.MyScore, ada.Match.OpponentScore);
        Assert.Equal((theirs, mine), (ben.Match.MyScore, ben.Match.OpponentScore));
        Assert.Equal(mine > theirs ? (MatchResult.Win, MatchResult.Loose) : (MatchResult.Loose, MatchResult.Win),
            Results);
    }

    [Fact]
    public void A_player_who_quits_loses_the_duel()
    {
        StartDuel();
        // Both have scored before Ada quits, so the duel is under way in both games. Afterwards
        // nobody is named as playing, and no move can be what ends it.
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.Match.QuitMatch();
        Assert.True(Run(() => AreDone, 10));
        Assert.Equal((MatchResult.Loose, MatchResult.Win), Results);
    }

    [Fact]
    public void A_player_whose_game_was_killed_can_rejoin_the_duel()
    {
        // Ben steps first so that the static `Player` is his. It is his name that Ada reads in the
        // question about rejoining.
        ben.Host.Step();
        Player.PlayerName = "<icon=coin>";  // must not become a picture in the question below
        StartDuel();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.KillAndRestart();
        // Ben must not be declared the winner within 15 seconds, or there would be no duel left
        // for Ada to rejoin.
        Assert.False(Run(() => ben.Match.MatchResult != MatchResult.None, 15));
        ada.ReturnToMap();
        Assert.True(Run(() => Popup<ZimoClashMatchRejoinPopup>(ada) != null, 5, ben));
        Assert.DoesNotContain("<icon=", Popup<ZimoClashMatchRejoinPopup>(ada)!.Find<PopupText>()!.Text);
        Run(() => false, 1, ben);  // a player needs a moment before the tap
        ada.Host.Tap(Popup<ZimoClashMatchRejoinPopup>(ada)!.Find<Button>("play")!);
        Assert.True(Run(() => ada.Match is { IsMatchInProgress: true }, 10, ben));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        Assert.Equal((ben.Match.OpponentScore, ben.Match.MyScore), (ada.Match.MyScore, ada.Match.OpponentScore));
    }

    /// <summary>
    /// Yields the popup only when it could take a tap: it exists, its transition is over and
    /// nothing blocks the input. Waiting for a non-null result therefore replaces a guessed delay.
    /// </summary>
    private static T? Popup<T>(DuelClient on) where T : PopupBase =>
        on.Host.App.Root.Find<T>() is { popuper.IsTransitioning: false } popup && !on.Host.App.Input.BlockReasons.Any()
            ? popup : null;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_disconnected_rival_is_not_shown_as_playing(bool wasKilled)
    {
        StartDuel();
        // Ada's turn has already been running for a moment, and she makes no move, so it is still
        // hers when the connection breaks.
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: < 14 }, 60, ben));
        if (wasKilled) ada.KillAndRestart();
        else ben.CutNetwork();
        Run(() => false, wasKilled ? 1 : 11);  // a game notices its own broken connection later than that of the rival
        // A false result means that the condition held at none of the checks in these 6 seconds:
        // Ben neither got the turn nor saw the rival's hand over the table.
        Assert.False(Run(() => ben.Match.IsMyTurn || ben.Host.App.Root.Find<DuelHand>()!.IsOverTable, 6));
    }

    [Fact]
    public void A_player_who_never_returns_loses_the_duel()
    {
        StartDuel();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.KillAndRestart();
        // The test about rejoining forbids a result within 15 seconds of the kill. Here one has to
        // come within 50.
        Assert.True(Run(() => ben.Match.MatchResult != MatchResult.None, 50, ben));
        Assert.Equal(MatchResult.Win, ben.Match.MatchResult);
        ada.ReturnToMap();
        // Two endings are accepted. Either Ada's game has already dropped the match, or it still
        // offers to rejoin, and then the loss has to show after the tap.
        Assert.True(Run(() => HasNoMatch(ada) || Popup<ZimoClashMatchRejoinPopup>(ada) != null, 10));
        if (Popup<ZimoClashMatchRejoinPopup>(ada) is not { } rejoin) return;
        // Ben may have finished a small board alone, which Ada can still see
        ada.Host.Tap(rejoin.Find<Button>("play")!);
        Assert.True(Run(() => HasNoMatch(ada), 30));
        Assert.Equal(MatchResult.Loose, ada.Match.MatchResult);
    }

    [Fact]
    public void A_player_who_closes_the_window_is_offline_at_once()
    {
        StartDuel();
        // Unlike a killed game, which is given time to return, one that was closed properly must
        // be reported to the rival within a second.
        ada.CloseAndRestart();
        Assert.True(Run(() => !ben.Rival.isOnline, 1));
    }

    /// <summary>On a slow network, a player may give up the match while the other one confirms it.</summary>
    [Fact]
    public void A_duel_whose_rival_has_given_up_the_search_is_not_lost()
    {
        ada.Search();
        ben.Search();
        // The pattern needs a match that exists but has not begun, which is the short span in
        // which a rival can still withdraw.
        Assert.True(Run(() => ada.Match is { IsMatchInProgress: false }, 30));
        ada.Host.Step();
        string id = EventsManager.Get<ZimoClashEventController>().PlayerData.currentMatchId!;
        // The keeper steps so that `App.Get` finds the server of its app. Writing null at the path
        // of the match then plays the part of the rival who withdraws.
        keeper.Step();
        App.Get<LocalServer>().Realtime["zimo_clash_matches/" + id] = null;
        Assert.True(Run(() => ada.Match.MatchResult != MatchResult.None, 20));
        Assert.Equal(MatchResult.Tie, ada.Match.MatchResult);
    }

    /// <summary>
    /// Every check gives the guest an extra step, because the static controller must be the
    /// guest's. Used as a condition of `Run`, it makes that game advance two frames per round, and
    /// leaves it as the last one stepped.
    /// </summary>
    private static bool HasNoMatch(DuelClient guest)
    {
        guest.Host.Step();
        return EventsManager.Get<ZimoClashEventController>().PlayerData.currentMatchId == null;
    }

    [Fact]
    public void Moves_made_offline_reach_the_rival_after_the_reconnect()
    {
        StartDuelUntilAdaCanPlay();
        ada.CutNetwork();
        ada.Host.Step();
        ada.Robot.Move();
        Run(() => false, 2);
        // The score grows in Ada's game while Ben's copy stays behind. Nobody plays after this, so
        // `mine` is still the right number when the network returns.
        int mine = ada.Match.MyScore;
        Assert.True(mine > ben.Match.OpponentScore);
        ada.RestoreNetwork();
        Assert.True(Run(() => ben.Match.OpponentScore == mine, 5));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        Assert.Equal((ben.Match.OpponentScore, ben.Match.MyScore), (ada.Match.MyScore, ada.Match.OpponentScore));
    }

    /// <summary>Otherwise the rival could play the same cells again.</summary>
    [Fact]
    public void Moves_made_offline_arrive_before_the_rivals_turn()
    {
        StartDuelUntilAdaCanPlay();
        ada.CutNetwork();
        // Ada plays on without a network until her turn is over, so both her cells and the change
        // of turn wait to be sent.
        Assert.True(Run(() => !ada.Match.IsMyTurn, 5, ada));
        var cells = ada.Match.MatchData.players[ada.Match.MyIndex].solvedTiles;
        ada.RestoreNetwork();
        // `Run` returns in the first round in which Ben has the turn, so the cells must be there
        // by then and not some frames later.
        Assert.True(Run(() => ben.Match.IsMyTurn, 5));
        Assert.Equal(cells, ben.Rival.solvedTiles);
    }

    /// <summary>Otherwise the rival would lose time, and a rival who is gone would be waited for too long.</summary>
    [Fact]
    public void After_a_reconnect_the_rivals_clock_starts_only_when_the_rival_answers()
    {
        StartDuelUntilAdaCanPlay();
        ada.CutNetwork();
        Assert.True(Run(() => !ada.Match.IsMyTurn, 5, ada));
        ada.RestoreNetwork();
        // Ben takes no step in these three seconds and so cannot answer. Ada must see the turn as
        // his, with the full `TurnSeconds` still on the clock.
        for (int frame = 0; frame < 180; frame++)
        {
            if (frame % 6 == 0) keeper.Step();  // the server answers after a tenth of a second, as on a real network
            ada.Host.Step();
        }
        Assert.Equal((false, ZimoClashMatch.TurnSeconds), (ada.Match.IsMyTurn, ada.Match.TimeLeft));
        Assert.True(Run(() => ben.Match.IsMyTurn, 1));
    }

    [Fact]
    public void A_player_who_was_offline_during_the_rivals_turn_keeps_the_next_one()
    {
        StartDuelUntilAdaCanPlay();
        Assert.True(Run(() => !ada.Match.IsMyTurn, 5, ada));
        ada.CutNetwork();
        Assert.True(Run(() => ben.Match.IsMyTurn, 5));
        Assert.True(Run(() => !ben.Match.IsMyTurn, 10, ben));
        // With Ada's copy of the score already equal to Ben's, a difference in score cannot be
        // what tells her game that he has moved.
        ada.Rival.score = ben.Match.MyScore;  // as if he had lost as much as he has earned
        ada.RestoreNetwork();
        Run(() => false, 3);
        Assert.True(ada.Match.IsMyTurn);
    }

    [Fact]
    public void A_player_who_was_offline_for_two_turns_can_play_the_next_one()
    {
        StartDuelUntilAdaCanPlay();
        ada.CutNetwork();
        // Nobody plays for 24 seconds, and Ben must have the turn at the end of them. He then uses
        // it while Ada is still away.
        Run(() => false, 24);
        Assert.True(ben.Match.IsMyTurn);
        Assert.True(Run(() => !ben.Match.IsMyTurn, 10, ben));
        ada.RestoreNetwork();
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: > 12 } && DuelRobot.CanPlay, 6));
    }

    /// <summary>The turn that nobody took went back to the rival, who has the full time for it.</summary>
    [Fact]
    public void A_player_who_comes_back_does_not_cut_the_rivals_next_turn_short()
    {
        StartDuelUntilAdaCanPlay();
        Assert.True(Run(() => !ada.Match.IsMyTurn, 5, ada));
        // Nine seconds of Ben's turn are used up before Ada goes offline. His move passes the turn
        // to her, and it has to return to him within 7 seconds because she cannot answer. After
        // her reconnect he must still hold it 12 seconds later.
        Run(() => false, 9);
        ada.CutNetwork();
        Assert.True(Run(() => !ben.Match.IsMyTurn, 5, ben));
        Assert.True(Run(() => ben.Match.IsMyTurn, 7));
        ada.RestoreNetwork();
        Run(() => false, 12);
        Assert.True(ben.Match.IsMyTurn);
    }

    /// <summary>Otherwise the rival plays the last cells again, and both may win.</summary>
    [Fact]
    public void A_last_move_made_offline_ends_the_duel_for_both()
    {
        StartDuelUntilAdaCanPlay();
        ada.CutNetwork();
        ada.Host.Step();
        var cells = Game.tileManager!.Cells.Where(cell => cell.ShouldBeFilled && !cell.IsSolved()).ToArray();
        // All open cells but one are solved directly. The last is clicked on the board, so the
        // duel ends through a real move by Ada.
        foreach (var cell in cells.Skip(1)) cell.SolveCurrentTile(true);
        ada.Host.Click(ada.Host.App.Root.Find<BoardView>()!.CellToScreen(cells[0].TileIndex));
        Assert.True(Run(() => ada.Match.MatchResult != MatchResult.None, 4));
        ada.RestoreNetwork();
        Assert.True(Run(() => AreDone, 60));
        Assert.Equal((ben.Match.OpponentScore, ben.Match.MyScore), (ada.Match.MyScore, ada.Match.OpponentScore));
    }

    /// <summary>The duel would end a second time, and the popup with the result would answer no click.</summary>
    [Fact]
    public void A_player_who_has_quit_can_go_on_although_the_rival_completes_the_board_later()
    {
        StartDuelUntilAdaCanPlay();
        ben.Host.Step();
        ben.Match.QuitMatch();
        // Only Ben's host runs here. Neither the keeper nor Ada takes a step, so her board can be
        // completed before she hears that he has quit.
        Assert.True(ben.Host.RunUntil(() => ben.Match.MatchResult != MatchResult.None, 2));
        ada.Host.Step();
        foreach (var cell in Game.tileManager!.Cells.Where(cell => cell.ShouldBeFilled)) cell.SolveCurrentTile(true);
        Assert.True(Run(() => Popup<ZimoClashEndLevelPopup>(ben) != null, 10));
    }

    [Fact]
    public void A_turn_passed_on_while_the_server_stood_still_is_not_lost()
    {
        StartDuelUntilAdaCanPlay();
        // For 8 seconds the keeper gets no step, so the server answers nothing. Ada steps after
        // Ben because `CanPlay` and her robot need her game to be the last one stepped.
        for (int i = 0; i < 8 * 60; i++)
        {
            ben.Host.Step();
            ada.Host.Step();
            if (DuelRobot.CanPlay) ada.Robot.Move();
        }
        Run(() => false, 2);
        Assert.True(ben.Match.IsMyTurn);
    }

    [Fact]
    public void A_player_who_is_offline_for_too_long_loses_the_duel()
    {
        StartDuel();
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, MyScore: > 40 }, 90, ada, ben));
        // Ben doesn't play, so nobody confirms the turn that Ada passes on
        Assert.True(Run(() => !ada.Match.IsMyTurn, 30, ada));
        // A minute offline is longer than the 50 seconds in which an absent player has to lose.
        // Ada's score of more than 40 must not save her.
        ada.CutNetwork();
        Run(() => false, 60);
        ada.RestoreNetwork();
        Assert.True(Run(() => AreDone, 10));
        Assert.Equal((MatchResult.Loose, MatchResult.Win), Results);
    }

    [Fact]
    public void A_player_who_returns_after_the_rival_has_won_and_left_has_lost()
    {
        StartDuel();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ada.Match.MyScore > ada.Match.OpponentScore, 60, ada));
        ada.KillAndRestart();
        ada.ReturnToMap();
        Assert.True(Run(() => Popup<ZimoClashMatchRejoinPopup>(ada) != null, 10));
        // Ben wins while Ada has the question open but unanswered. He then leaves for the map, so
        // her tap leads to a duel that is already over.
        Assert.True(Run(() => ben.Match.MatchResult != MatchResult.None, 50));
        ben.Host.Step();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Run(() => false, 1);
        ada.Host.Tap(Popup<ZimoClashMatchRejoinPopup>(ada)!.Find<Button>("play")!);
        Assert.True(Run(() => HasNoMatch(ada), 20));
        // The last check of `HasNoMatch` stepped Ada's game, so the towers counted here are hers.
        Assert.Equal((MatchResult.Loose, 0), (ada.Match.MatchResult,
            EventsManager.Get<ZimoClashEventController>().TowersWon));
    }

    public void Dispose()
    {
        ada.Dispose();
        ben.Dispose();
        keeper.Dispose();
    }
}
