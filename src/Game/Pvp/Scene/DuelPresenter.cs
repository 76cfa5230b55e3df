/*
 * Turns what happens in a match into movement, text and sound at the table. The constructor gives
 * the match a delegate for the opponent's hand, and OnEnter subscribes to the match's other news.
 * Once the level's opening animation is over, Begin restores the scores and starts the match, and
 * from then on each TurnBegan leads to ShowTurn. Real touches and the idle play of Think share one
 * hand, so thinkingRoutine has to be ended or restarted before something else takes the hand over.
 */
namespace Zimoweave;

/// <summary>Shows on the table what happens in a match.</summary>
public sealed class DuelPresenter : Node
{
    /// <summary>
    /// Times in seconds: for reaching out to a cell, for sliding to the cell beside it, and until an idle hand goes
    /// back.
    /// </summary>
    private const float ReachTime = .34f, SlideTime = .08f, IdleTime = .7f;

    private readonly ZimoClashMatch match;
    private readonly DuelTable table;
    private readonly BoardView view;
    private readonly BoosterAnimation boosterAnimation;
    private readonly Label reconnectingLabel = new(Text.LiveOps("clash_reconnecting")) { FontSize = 56, Weight = 800 };
    private readonly Box connectionNotice;
    /// <summary>
    /// Null after WithdrawHand, so the next touch counts as the start of a new stroke.
    /// </summary>
    private Vector2Int? lastTouchedCell;
    /// <summary>How many cells the hand has filled in one stroke, after the first. The sound rises with it.</summary>
    private int strokeLength;
    private Routine? thinkingRoutine;

    public DuelPresenter(ZimoClashMatch match, DuelTable table, BoardView view, BoosterAnimation boosterAnimation)
    {
        this.match = match;
        this.table = table;
        this.view = view;
        this.boosterAnimation = boosterAnimation;
        // A delegate rather than an event, because the match gets back the tween of the movement.
        match.MoveOpponentHand = TouchCell;
        Size = Length.Fill;
        Touchable = false;
        connectionNotice = Add(new Box
        {
            Fill = Palette.Glass, Radius = 60, Shadow = 24, Padding = (60, 40), Layout = Layout.Row(24), Active = false,
            Children = [new Icon("electric-plug", 84), reconnectingLabel],
        });
    }

    protected override void OnEnter()
    {
        Listen(TileStack.OnTileSolved, cell => view.SetCellOwner(cell, match.SolvingSide.Tiles()));
        Listen(GameManager.OnEnterLevelAnimationFinished, () => Start(Begin()));
        Listen(match.TurnBegan, ShowTurn);
        Listen(match.MovesLeft, (side, moves) => table[side].Moves = moves);
        Listen(match.PointsEarned,
            (side, earned) => table.FlyPoints(side, earned.Points, GetSourcePosition(earned), earned.Total));
        Listen(match.OpponentErred, () =>
        {
            thinkingRoutine?.End();
            Start(table.ShowMistake());
        });
        Listen(match.BoosterUsed, (booster, cells) =>
        {
            thinkingRoutine?.End();
            WithdrawHand();
            boosterAnimation.Play(booster, cells);
        });
        Listen(match.MessageChanged, ShowMessage);
        Listen(match.ConnectionChanged, (side, isConnected) =>
        {
            table[side].IsOffline = !isConnected;
            if (side == DuelSide.Mine) connectionNotice.Active = !isConnected;
            // Think stops while somebody is offline, so a change of either connection during the
            // rival's turn has to start it again.
            if (table.Clock.Side == DuelSide.Rival) StartThinking();
        });
    }

    /// <summary>Restores an interrupted match or announces who begins, and then starts the first turn.</summary>
    private Steps Begin()
    {
        // Restore comes before the scores are read, and match.Begin comes last, so that no turn
        // starts during the scene change or the announcement.
        match.Restore();
        table[DuelSide.Mine].Points = match.MyScore;
        table[DuelSide.Rival].Points = match.OpponentScore;
        if (match.IsRejoined) yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        else using (BlockInput("who begins")) yield return Start(TellWhoBegins());
        match.Begin();
    }

    private Steps TellWhoBegins()
    {
        // The player with index 0 has the first turn.
        var firstSide = match.MyIndex == 0 ? DuelSide.Mine : DuelSide.Rival;
        string name = firstSide == DuelSide.Mine ? Player.PlayerNameForShowing : match.Opponent.info!.DisplayName;
        yield return Start(table.Announce(firstSide, firstSide.GetTurnText("first", name)));
    }

    private void ShowTurn(DuelSide side, int moves)
    {
        table.Begin(side, moves);
        if (side == DuelSide.Rival) StartThinking();
        else
        {
            // Ended before the hand is withdrawn, or a hover still running could bring it back
            // during the player's own turn.
            thinkingRoutine?.End();
            WithdrawHand();
            AudioManager.Instance.PlaySound(AudioType.Duel_MyTurn);
        }
    }

    protected override void Update(float delta)
    {
        // Without match data, or with a negative turn index, the clock keeps what it last showed.
        if (match is { IsMatchInProgress: true, MatchData.playerTurnIndex: >= 0 })
            table.Clock.Show(match.TimeLeft, ZimoClashMatch.TurnSeconds);
    }

    /// <summary>Returns the position from which points fly.</summary>
    private Vector2 GetSourcePosition(Earned earned)
    {
        if (earned.Cell is { } cell) return view.CellToScreen(cell);
        // Points without a cell come from a booster. If there is no canvas or no such button, they
        // fly from the clock.
        var boosterButton = GameCanvasManager.Current?.BoosterMenuUi.GetBoosterButton(earned.Booster);
        return boosterButton?.Center ?? table.Clock.SecondsPosition;
    }

    // ---- the opponent's hand
    private Tween TouchCell(Vector2Int cell)
    {
        // Only a step of one cell across or down continues a stroke: from (3, 4) to (3, 5) the
        // distance is 1 and the hand slides in .08 s. The diagonal (4, 5) gives 2 and the same
        // cell gives 0, so both reset strokeLength and take .34 s.
        bool isNeighbour = lastTouchedCell is { } lastCell
            && Math.Abs(lastCell.x - cell.x) + Math.Abs(lastCell.y - cell.y) == 1;
        strokeLength = isNeighbour ? strokeLength + 1 : 0;
        lastTouchedCell = cell;
        // Replaces the running routine, so each touch puts off the withdrawal by another .34 + .7
        // = 1.04 s.
        StartThinking(ReachTime + IdleTime);
        return table.Hand.Touch(view.CellToScreen(cell),
            () => AudioManager.Instance.PlaySoundWithIndex(AudioType.Duel_RivalCell, strokeLength),
            isNeighbour ? SlideTime : ReachTime);
    }

    private void StartThinking(float delay = 0)
    {
        thinkingRoutine?.End();
        thinkingRoutine = Start(Think(delay));
    }

    /// <summary>While the opponent thinks, lets them reach out now and then, and change their mind.</summary>
    private Steps Think(float delay)
    {
        yield return Wait.Seconds(delay);
        WithdrawHand();
        while (match.IsMatchInProgress)
        {
            table.ShowOpponentState();
            if (table.IsAnyoneOffline) yield break;
            yield return Wait.Seconds(3 + 3 * App.Current.Random.NextSingle());
            // Collected after the pause of 3 to 6 seconds, since cells may have been solved
            // meanwhile.
            var openCells = Game.tileManager!.Cells.Where(cell => !cell.IsSolved()).ToArray();
            if (openCells.Length == 0) yield break;
            var cell = openCells[App.Current.Random.Next(openCells.Length)];
            // Only for show: the cell is picked at random and nothing on the board changes.
            yield return table.Hand.Hover(view.CellToScreen(cell.TileIndex));
            yield return Wait.Seconds(.5f);
            yield return table.Hand.Withdraw();
        }
    }

    private void WithdrawHand()
    {
        // Forgotten even if the hand is already away, so that no stroke continues across a
        // withdrawal.
        lastTouchedCell = null;
        if (table.Hand.IsOverTable) table.Hand.Withdraw();
    }

    private void ShowMessage(string? key)
    {
        if (key == null)
        {
            SpeechBubbleManager.Say(default, "");  // hides the bubble
            return;
        }
        SpeechBubbleManager.Say(new(table.SpeechPosition, Text.LiveOps(key), maxWidth: 620)
        {
            IsBeside = true, SideMargin = 12,
        });
    }
}
