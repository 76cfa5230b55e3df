using Newtonsoft.Json.Linq;

/// <summary>The worth of moves in a duel, and what the game believes of the rival, whom the test plays.</summary>
public sealed class DuelRulesTests : EventTestBase
{
    private const string Path = "zimo_clash_matches/test";

    private static RealtimeClient LiveData => RealtimeDatabaseController.Instance.Client;
    private static ZimoClashMatch Match => ZimoClashMatch.Instance!;
    private static TileManager Board => Game.tileManager!;

    /// <summary>Brings the player back to a match in which it is their turn.</summary>
    private void JoinDuel()
    {
        StartOnMap(60);
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        JObject MakePlayer(string id) => JObject.FromObject(new
        {
            info = new { uniqueId = id, name = id, avatar = 3 }, isInMatch = true, isOnline = true, score = 0,
        });
        LiveData.Set(Path, JObject.FromObject(new
        {
            levelName = "5", playerTurnIndex = 0,
            players = new[] { MakePlayer(RealtimeDatabaseController.MyId), MakePlayer("rival") },
        }));
        InterruptDuel();
        Assert.True(Host.RunUntil(() => Event<ZimoClashEventController>().currentMatch != null, 10));
        PopupManager.Instance.HideAllPopups();
        Event<ZimoClashEventController>().RejoinMatch();
        StartMyTurn();
    }

    /// <summary>Lets the event begin with the stored duel as one that was interrupted.</summary>
    private void InterruptDuel()
    {
        var duels = Config(1, 100, new { resetStreakCost = new[] { 20 } });
        Announce(EventName.ZimoClash, duels);
        Event<ZimoClashEventController>().PlayerData.currentMatchId = "test";
        PopupManager.Instance.HideAllPopups();  // with no popup open, the event ends at once
        Announce(EventName.ZimoClash);
        Announce(EventName.ZimoClash, duels);
    }

    private void StartMyTurn()
    {
        LiveData.Set($"{Path}/playerTurnIndex", 0);
        Assert.True(Host.RunUntil(() => DuelRobot.CanPlay, 30));
    }

    private void DrawLine(params Vector2Int[] cells)
    {
        var view = App.Root.Find<BoardView>()!;
        Host.Drag([.. cells.Select(view.CellToScreen)]);
        Host.Step(3);
    }

    /// <summary>The cells of a row, from one column to another.</summary>
    private static Vector2Int[] Cells(int row, int from, int to) =>
        [.. Enumerable.Range(from, to - from + 1).Select(column => new Vector2Int(row, column))];

    private void WriteRival(string node, object value)
    {
        LiveData.Set($"{Path}/players/1/{node}", JToken.FromObject(value));
        Host.Run(2);
    }

    [Fact]
    public void Cells_lines_and_remaining_seconds_earn_points()
    {
        JoinDuel();
        DrawLine(Cells(0, 1, 8));  // all of the first row
        Assert.Equal(8 * 10 + 5, Match.MyScore);
        DrawLine(Cells(1, 7, 9));
        Assert.InRange(Match.MyScore, 85 + 30 + 10, 85 + 30 + 15);
        Assert.Equal((Match.MyScore, 1), ((int)ReadMatch("players/0/score")!, (int)ReadMatch("playerTurnIndex")!));
    }

    [Fact]
    public void Points_stay_in_the_window_on_their_way()
    {
        JoinDuel();
        DrawLine(Cells(1, 7, 9));
        var label = App.Root.Find<DuelTable>()!.All<Label>().Last(label => label.Text == "+30");
        while (label.Parent != null)
        {
            Assert.InRange(label.Bounds.Right, 0, App.ScreenSize.X);
            Host.Step();
        }
    }

    /// <summary>The press comes while the last line is still being played, a cell per frame.</summary>
    [Fact]
    public void A_quick_press_after_the_last_move_of_a_turn_plays_nothing()
    {
        JoinDuel();
        DrawLine(Cells(1, 7, 9));
        var view = App.Root.Find<BoardView>()!;
        Host.Drag(view.CellToScreen(new(0, 1)), view.CellToScreen(new(0, 8)));
        App.Input.Send(TouchPhase.Press, view.CellToScreen(new(1, 0)));
        Host.Step(5);
        Assert.Equal((true, false, false), (Board[new(0, 8)].IsSolved(), Board[new(1, 0)].IsSolved(), Match.IsMyTurn));
    }

    /// <summary>Returns what the realtime database of the match holds at this node.</summary>
    private JToken? ReadMatch(string node)
    {
        JToken? result = null;
        LiveData.Get($"{Path}/{node}", value => result = value);
        Host.Step(5);
        return result;
    }

    [Fact]
    public void A_mistake_cancels_the_points_of_the_move_and_ends_the_turn()
    {
        JoinDuel();
        var column = Board.Cells.Where(cell => cell.TileIndex is { y: 0, x: > 1 } && cell.ShouldBeFilled);
        WriteRival("solvedTiles", column.ToDictionary(cell => $"{cell.TileIndex.x}_0", _ => true));
        DrawLine(Cells(1, 0, 3));  // finishes the column, and then goes a cell too far
        Assert.Equal((-10, false), (Match.MyScore, Match.IsMyTurn));
        StartMyTurn();
        DrawLine(Cells(1, 7, 8));
        Assert.Equal(-10 + 20, Match.MyScore);  // the finished column was lost with the mistake, and pays nothing more
    }

    [Fact]
    public void A_booster_counts_as_one_move_and_its_cells_earn_more_points()
    {
        JoinDuel();
        Wallet.Set(Consumable.BoosterRocket, 1);
        string? message = "It's your turn!";
        Match.Listen(Match.MessageChanged, key => message = key);
        Host.Tap(GameCanvasManager.Current!.BoosterMenuUi.GetBoosterButton(Consumable.BoosterRocket)!);
        Host.Run(1);
        DrawLine(Cells(5, 5, 5));
        Assert.Null(message);
        float timeBefore = Match.TimeLeft;
        Host.Run(.5f);
        // the clock runs on during the booster, and doesn't leap afterwards
        Assert.Equal(timeBefore - .5f, Match.TimeLeft, .1f);
        Host.Run(3.5f);
        int cells = Board.Cells.Count(cell => cell.IsSolved() && !cell.IsAutoSolved),
            lines = Board.PairHolders.Count(line => line.OpenTiles.All(cell => Board[cell].IsSolved()));
        Assert.Equal((15 * cells + 5 * lines, true), (Match.MyScore, cells > 1 && Match.IsMyTurn));
        DrawLine(Cells(0, 1, 1));
        Assert.False(Match.IsMyTurn);
    }

    [Fact]
    public void The_turn_clock_waits_until_the_last_move_of_the_rival_was_shown()
    {
        JoinDuel();
        LiveData.Set($"{Path}/playerTurnIndex", 1);
        LiveData.Set($"{Path}/turnConfirmed", true);
        Host.Run(4);
        float timeBefore = Match.TimeLeft;
        LiveData.Set($"{Path}/players/1/solvedTiles", JToken.FromObject(Cells(0, 1, 8).ToDictionary(
            cell => $"{cell.x}_{cell.y}", _ => true)));
        LiveData.Set($"{Path}/turnConfirmed", false);
        LiveData.Set($"{Path}/playerTurnIndex", 0);
        Host.Run(.5f);
        Assert.Equal((true, false), (Match.IsMyTurn, DuelRobot.CanPlay));
        Assert.InRange(Match.TimeLeft, timeBefore - 1, timeBefore);
        Assert.True(Host.RunUntil(() => DuelRobot.CanPlay));
        Assert.InRange(Match.TimeLeft, 14, 15);
    }

    /// <summary>
    /// On a slow network they come seconds later than the cells. Without them, both players could win.
    /// </summary>
    [Fact]
    public void The_result_includes_the_points_of_the_rivals_last_move()
    {
        JoinDuel();
        var cells = Board.Cells.Where(cell => cell.ShouldBeFilled).ToArray();
        foreach (var cell in cells.Skip(1)) cell.SolveCurrentTile(true);
        WriteRival("solvedTiles", new Dictionary<string, bool>
        {
            [$"{cells[0].TileIndex.x}_{cells[0].TileIndex.y}"] = true,
        });
        WriteRival("score", 5000);
        Assert.Equal(MatchResult.Loose, Match.MatchResult);
    }

    [Fact]
    public void A_duel_does_not_wait_for_the_points_of_a_rival_who_has_left()
    {
        JoinDuel();
        WriteRival("solvedTiles", new Dictionary<string, bool> { ["0_1"] = true });
        WriteRival("isInMatch", false);
        Host.Run(1);
        Assert.Equal(MatchResult.Win, Match.MatchResult);
    }

    /// <summary>
    /// A player who was offline may send their last moves when the rival has already deleted the duel. Only these moves
    /// are then stored.
    /// </summary>
    [Fact]
    public void A_duel_of_which_only_moves_are_left_counts_as_lost()
    {
        StartOnMap(60);
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        LiveData.Set($"{Path}/players/1/score", 5);
        InterruptDuel();
        Assert.True(Host.RunUntil(() => Event<ZimoClashEventController>().PlayerData.currentMatchId == null, 10));
    }

    [Fact]
    public void Invalid_moves_of_the_rival_are_ignored()
    {
        JoinDuel();
        WriteRival("solvedTiles", new Dictionary<string, bool>
        {
            ["99_1"] = true, ["-1_0"] = true, ["a_b"] = true, ["1_2_3"] = true, ["0_1"] = true,
        });
        WriteRival("specialMoves", new Dictionary<string, string>[]
        {
            new() { ["BoosterMagic"] = "[\"0_2\"]" }, new() { ["Coin"] = "[\"0_2\"]" },
            new() { ["BoosterRocket"] = "?" },
            new() { ["BoosterRocket"] = "[\"0_3\",\"50_50\"]" },
        });
        Host.Run(4);
        Assert.Equal([new(0, 1), new(0, 3)],
            Board.Cells.Where(cell => cell.IsSolved()).Select(cell => cell.TileIndex));
        Assert.True(Match.IsMatchInProgress);
    }
}
