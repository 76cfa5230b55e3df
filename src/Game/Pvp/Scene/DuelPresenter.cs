namespace Zimoweave;

/// <summary>Shows on the table what happens in a match.</summary>
public sealed class DuelPresenter : Node
{
    private const int TurnSeconds = 15;
    /// <summary>
    /// Times in seconds: for reaching out to a cell, for sliding to the cell beside it, and until an idle hand goes
    /// back.
    /// </summary>
    private const float ReachTime = .34f, SlideTime = .08f, IdleTime = .7f;

    private readonly ZimoClashMatch match;
    private readonly DuelTable table;
    private readonly BoardView view;
    private readonly BoosterAnimation boosters;
    private readonly Label reconnecting = new(Text.LiveOps("clash_reconnecting")) { FontSize = 56, Weight = 800 };
    private readonly Box connectionLost;
    private Vector2Int? lastTouched;
    private int strokeLength;
    private Routine? waiting;

    public DuelPresenter(ZimoClashMatch match, DuelTable table, BoardView view, BoosterAnimation boosters)
    {
        this.match = match;
        this.table = table;
        this.view = view;
        this.boosters = boosters;
        match.MoveOpponentHand = Reach;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        connectionLost = Add(new Box
        {
            Fill = Palette.Glass, Radius = 60, Shadow = 24, Padding = (60, 40), Layout = Layout.Row(24), Active = false,
            Children = [new Icon("electric-plug", 84), reconnecting],
        });
    }

    protected override void OnEnter()
    {
        Listen(TileStack.OnTileSolved, cell => view.SetCellOwner(cell, match.SolvingSide.Tiles()));
        Listen(GameManager.OnEnterLevelAnimationFinished, () => Start(Begin()));
        Listen(match.TurnBegan, ShowTurn);
        Listen(match.MovesLeft, (side, moves) => table[side].Moves = moves);
        Listen(match.PointsEarned,
            (side, earned) => table.FlyPoints(side, earned.Points, PlaceOf(earned), earned.Total));
        Listen(match.OpponentErred, () =>
        {
            waiting?.End();
            Start(table.ShowMistake());
        });
        Listen(match.BoosterUsed, (booster, cells) =>
        {
            waiting?.End();
            WithdrawHand();
            boosters.Play(booster, cells);
        });
        Listen(match.MessageChanged, ShowMessage);
        Listen(match.ConnectionChanged, (side, isThere) =>
        {
            table[side].IsOffline = !isThere;
            if (side == DuelSide.Mine) connectionLost.Active = !isThere;
            if (table.Clock.Side == DuelSide.Rival) StartThinking();
        });
    }

    /// <summary>Restores an interrupted match or announces who begins, and then starts the first turn.</summary>
    private Steps Begin()
    {
        match.Restore();
        table[DuelSide.Mine].Points = match.MyScore;
        table[DuelSide.Rival].Points = match.OpponentScore;
        if (match.IsRejoined) yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        else using (BlockInput("who begins")) yield return Start(TellWhoBegins());
        match.Begin();
    }

    private Steps TellWhoBegins()
    {
        var first = match.MyIndex == 0 ? DuelSide.Mine : DuelSide.Rival;
        string name = first == DuelSide.Mine ? Player.PlayerNameForShowing : match.Opponent.info!.DisplayName;
        yield return Start(table.Announce(first, first.GetTurnText("first", name)));
    }

    private void ShowTurn(DuelSide side, int moves)
    {
        table.Begin(side, moves);
        if (side == DuelSide.Rival) StartThinking();
        else
        {
            waiting?.End();
            WithdrawHand();
            AudioManager.Instance.PlaySound(AudioType.Duel_MyTurn);
        }
    }

    protected override void Update(float delta)
    {
        if (match is { IsMatchInProgress: true, MatchData.playerTurnIndex: >= 0 })
            table.Clock.Show(match.TimeLeft, TurnSeconds);
    }

    private Vector2 PlaceOf(Earned points) => points.Cell is { } cell ? view.CellToScreen(cell)
        : GameCanvasManager.Current?.BoosterMenuUi.GetBoosterButton(points.Booster)?.Center ?? table.Clock.BeadPosition;

    // ---- the opponent's hand
    private Tween Reach(Vector2Int cell)
    {
        bool isNext = lastTouched is { } last && Math.Abs(last.x - cell.x) + Math.Abs(last.y - cell.y) == 1;
        strokeLength = isNext ? strokeLength + 1 : 0;
        lastTouched = cell;
        StartThinking(ReachTime + IdleTime);
        return table.Hand.Touch(view.CellToScreen(cell),
            () => AudioManager.Instance.PlaySoundWithIndex(AudioType.Duel_RivalCell, strokeLength),
            isNext ? SlideTime : ReachTime);
    }

    private void StartThinking(float after = 0)
    {
        waiting?.End();
        waiting = Start(Think(after));
    }

    /// <summary>While the opponent thinks, lets them reach out now and then, and change their mind.</summary>
    private Steps Think(float after)
    {
        yield return Wait.Seconds(after);
        WithdrawHand();
        while (match.IsMatchInProgress)
        {
            table.ShowOpponentState();
            if (table.IsAnyoneOffline) yield break;
            yield return Wait.Seconds(3 + 3 * App.Current.Random.NextSingle());
            var open = Game.tileManager!.Cells.Where(cell => !cell.IsSolved()).ToArray();
            if (open.Length == 0) yield break;
            yield return table.Hand.Hover(view.CellToScreen(open[App.Current.Random.Next(open.Length)].TileIndex));
            yield return Wait.Seconds(.5f);
            yield return table.Hand.Withdraw();
        }
    }

    private void WithdrawHand()
    {
        lastTouched = null;
        if (table.Hand.IsOverTable) table.Hand.Withdraw();
    }

    private void ShowMessage(string? key)
    {
        if (key == null) SpeechBubbleManager.Say(default, "");
        else SpeechBubbleManager.Say(new(table.SeatPosition, Text.LiveOps(key), lean: .5f, widest: 620));
    }
}
