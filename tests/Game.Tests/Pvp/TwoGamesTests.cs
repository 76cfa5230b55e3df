/*
 * Runs two players' games and a keeper, which both are connected to, in one process and lets them
 * duel. Run steps the three in turn, 60 times per simulated second, and moves only for the players
 * it is given. Static members such as EventsManager.Get and DuelFinger.CanPlay speak for the game
 * that stepped last, so a game has to be stepped right before they are used for it. Tests begin
 * with SitDown and then kill, cut or close one side to see what the other one makes of it.
 */
using Zimoweave.LocalServices;

/// <summary>Two games play duels against each other.</summary>
public sealed class TwoGamesTests : IDisposable
{
    /// <summary>
    /// The keeper's clock stands still at this time, and both guests are given the same one to
    /// start with.
    /// </summary>
    private static readonly DateTime now = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    private readonly HeadlessHost keeper = new(new App(Files.FindAssets(), seed: 3) { Clock = () => now });
    private readonly DuelGuest ada, ben;

    public TwoGamesTests()
    {
        World.Open();
        (ada, ben) = (new DuelGuest(keeper, "Ada", now), new DuelGuest(keeper, "Ben", now));
    }

    /// <summary>
    /// Lets all games take steps in turn until the condition holds. Of the players, those that are named here make
    /// their moves.
    /// </summary>
    private bool Run(Func<bool> until, float atMost, params DuelGuest[] playing)
    {
        // A limit of 30 gives 1800 rounds. The condition is checked before each round and once
        // after the last. Run(() => false, 1) therefore just lets one second pass, and its result
        // is ignored.
        for (int i = 0; i < atMost * 60; i++)
        {
            if (until()) return true;
            keeper.Step();
            foreach (var one in new[] { ada, ben })
            {
                one.Host.Step();
                // Asked right after this player's own step, while the static state is still
                // theirs.
                if (playing.Contains(one) && DuelFinger.CanPlay) one.Finger.Move();
            }
        }
        return until();
    }

    private void SitDown()
    {
        ada.Search();
        ben.Search();
        Assert.True(Run(() => ada.Match is { IsMatchInProgress: true } && ben.Match is { IsMatchInProgress: true }, 30));
    }

    private (MatchResult Ada, MatchResult Ben) Results => (ada.Match.MatchResult, ben.Match.MatchResult);
    /// <summary>
    /// Each game decides on its result by itself, so both have to be waited for.
    /// </summary>
    private bool AreDone => Results is { Ada: not MatchResult.None, Ben: not MatchResult.None };

    [Fact]
    public void Both_see_the_same_duel_to_its_end()
    {
        SitDown();
        Assert.Equal(("Ben", "Ada"), (ada.Match.Opponent.info!.name, ben.Match.Opponent.info!.name));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        var (mine, theirs) = (ada.Match.MyScore, ada.Match.OpponentScore);
        // One player's own score is the other's rival score, hence the swapped order.
        Assert.Equal((theirs, mine), (ben.Match.MyScore, ben.Match.OpponentScore));
        Assert.Equal(mine > theirs ? (MatchResult.Win, MatchResult.Loose) : (MatchResult.Loose, MatchResult.Win), Results);
    }

    [Fact]
    public void Who_leaves_loses()
    {
        SitDown();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.Match.QuitMatch();
        // Nobody is named as playing, so only Ada's leaving can end the duel.
        Assert.True(Run(() => AreDone, 10));
        Assert.Equal((MatchResult.Loose, MatchResult.Win), Results);
    }

    [Fact]
    public void Who_is_killed_has_a_while_to_come_back()
    {
        SitDown();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.Kill();
        // For 15 seconds the rival's absence must not decide the duel.
        Assert.False(Run(() => ben.Match.MatchResult != MatchResult.None, 15));
        ada.ComeBack();
        Assert.True(Run(() => Popup<ZimoClashMatchRejoinPopup>(ada) != null, 5, ben));
        Run(() => false, 1, ben);                               // a player needs a moment before the tap
        ada.Host.Tap(Popup<ZimoClashMatchRejoinPopup>(ada)!.Find<Button>("play")!);
        Assert.True(Run(() => ada.Match is { IsMatchInProgress: true }, 10, ben));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        Assert.Equal((ben.Match.OpponentScore, ben.Match.MyScore), (ada.Match.MyScore, ada.Match.OpponentScore));
    }

    /// <summary>
    /// Gives null until the popup has settled and nothing blocks input, so it serves both as a
    /// condition to wait for and to get a popup that can be tapped.
    /// </summary>
    private static T? Popup<T>(DuelGuest on) where T : PopupBase =>
        on.Host.App.Root.Find<T>() is { popuper.IsTransitioning: false } popup && !on.Host.App.Input.Blocks.Any()
            ? popup : null;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_was_killed_in_their_turn_or_is_out_of_sight_is_not_seen_to_play_on(bool wasKilled)
    {
        SitDown();
        // Ada's turn has to be well under way, since the test is about a turn that is broken off.
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: < 14 }, 60, ben));
        if (wasKilled) ada.Kill();
        else ben.Cut();
        Run(() => false, wasKilled ? 1 : 11);  // a game notices its own broken connection later than that of the rival
        // Neither may happen within 6 seconds: that Ben gets the turn, or that he sees a hand out
        // as if Ada were playing.
        Assert.False(Run(() => ben.Match.IsMyTurn || ben.Host.App.Root.Find<DuelHand>()!.IsOut, 6));
    }

    [Fact]
    public void Who_never_comes_back_loses()
    {
        SitDown();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ben.Match.MyScore > 0, 60, ada, ben));
        ada.Kill();
        Assert.True(Run(() => ben.Match.MatchResult != MatchResult.None, 50, ben));
        Assert.Equal(MatchResult.Win, ben.Match.MatchResult);
        ada.ComeBack();
        // Two outcomes are allowed: the match is already gone, which ends the test, or Ada is
        // offered to rejoin and must then learn that she has lost.
        Assert.True(Run(() => HasNoMatch(ada) || Popup<ZimoClashMatchRejoinPopup>(ada) != null, 10));
        if (Popup<ZimoClashMatchRejoinPopup>(ada) is not { } rejoin) return;
        // Ben may have finished a small board alone, which Ada can still see
        ada.Host.Tap(rejoin.Find<Button>("play")!);
        Assert.True(Run(() => HasNoMatch(ada), 30));
        Assert.Equal(MatchResult.Loose, ada.Match.MatchResult);
    }

    [Fact]
    public void Who_closes_the_window_is_gone_at_once()
    {
        SitDown();
        ada.Close();
        Assert.True(Run(() => !ben.Rival.isOnline, 1));
    }

    private static bool HasNoMatch(DuelGuest guest)
    {
        // The step makes Ada's or Ben's game the current one before the static lookup. As a
        // condition in Run it thus gives this guest an extra step per round.
        guest.Host.Step();
        return EventsManager.Get<ZimoClashEventController>().PlayerData.currentMatchId == null;
    }

    [Fact]
    public void What_was_played_while_the_line_was_cut_is_heard_when_it_is_mended()
    {
        SitDown();
        // More than 12 seconds must be left, so that the move fits into the turn.
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: > 12 } && DuelFinger.CanPlay, 60, ben));
        ada.Cut();
        // Ben stepped last in Run, so Ada's game has to step before her finger moves.
        ada.Host.Step();
        ada.Finger.Move();
        Run(() => false, 2);
        int mine = ada.Match.MyScore;
        // Ada's points count in her own game at once, while Ben can't have heard of them.
        Assert.True(mine > ben.Match.OpponentScore);
        ada.Mend();
        Assert.True(Run(() => ben.Match.OpponentScore == mine, 5));
        Assert.True(Run(() => AreDone, 300, ada, ben));
        Assert.Equal((ben.Match.OpponentScore, ben.Match.MyScore), (ada.Match.MyScore, ada.Match.OpponentScore));
    }

    [Fact]
    public void Nobody_loses_a_turn_that_was_passed_on_while_the_keeper_stood_still()
    {
        SitDown();
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, TimeLeft: > 12 } && DuelFinger.CanPlay, 60, ben));
        // 480 rounds, or 8 seconds, in which the keeper takes no step. Ada steps last so that
        // CanPlay speaks for her.
        for (int i = 0; i < 8 * 60; i++)
        {
            ben.Host.Step();
            ada.Host.Step();
            if (DuelFinger.CanPlay) ada.Finger.Move();
        }
        Run(() => false, 2);
        Assert.True(ben.Match.IsMyTurn);
    }

    [Fact]
    public void Who_is_cut_off_for_too_long_loses_and_excludes_nobody()
    {
        SitDown();
        Assert.True(Run(() => ada.Match is { IsMyTurn: true, MyScore: > 40 }, 90, ada, ben));
        // Ben doesn't play, so nobody confirms the turn that Ada passes on
        Assert.True(Run(() => !ada.Match.IsMyTurn, 30, ada));
        ada.Cut();
        // Long enough that the duel is decided without Ada. After the mending, both games must
        // agree on the result within 10 seconds.
        Run(() => false, 60);
        ada.Mend();
        Assert.True(Run(() => AreDone, 10));
        Assert.Equal((MatchResult.Loose, MatchResult.Win), Results);
    }

    [Fact]
    public void Who_comes_back_when_the_other_one_has_won_and_gone_has_lost()
    {
        SitDown();
        Assert.True(Run(() => ada.Match.MyScore > 0 && ada.Match.MyScore > ada.Match.OpponentScore, 60, ada));
        ada.Kill();
        ada.ComeBack();
        Assert.True(Run(() => Popup<ZimoClashMatchRejoinPopup>(ada) != null, 10));
        // Ada is back but doesn't accept the offer, so Ben wins while her popup stays open.
        Assert.True(Run(() => ben.Match.MatchResult != MatchResult.None, 50));
        // Makes Ben's game the current one, so that he and not Ada goes to the map.
        ben.Host.Step();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Run(() => false, 1);
        ada.Host.Tap(Popup<ZimoClashMatchRejoinPopup>(ada)!.Find<Button>("play")!);
        Assert.True(Run(() => HasNoMatch(ada), 20));
        // HasNoMatch has just stepped Ada's game, so the towers read here are hers.
        Assert.Equal((MatchResult.Loose, 0), (ada.Match.MatchResult,
            EventsManager.Get<ZimoClashEventController>().Towers));
    }

    public void Dispose()
    {
        // The guests were built on the keeper, so they go first.
        ada.Dispose();
        ben.Dispose();
        keeper.Dispose();
    }
}
