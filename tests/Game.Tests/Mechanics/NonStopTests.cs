/*
 * Tests the endless board, where finished lines leave, the others close up and a clock presses the
 * player. Most tests call Play first, because Board reads the running game's tile manager and has
 * nothing to return before that. They then finish lines directly on the cells, through the
 * player's input or with a booster, and let Host run simulated time before they look at the
 * result. The score tells how lines left: one alone brings 10, two together bring 40. Game and
 * Player are static, so settings such as TileSelectionActive are made before the board is opened.
 */
using Newtonsoft.Json.Linq;

/// <summary>The board without an end.</summary>
public class NonStopTests : GameTestBase
{
    private static TileManager Board => Game.tileManager!;
    private static bool IsOpen(PopupType type) => PopupManager.Instance.IsPopupOpened(type);

    private void Play(NonStop? rules = null)
    {
        Game.StartEndlessLevel(rules);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    /// <summary>Solves these lines in one move.</summary>
    private void SolveRows(params int[] rows)
    {
        // The drag start and the release enclose all cells, so lines finished in between count as
        // one move and leave together.
        Board.OnDragStart();
        foreach (var cell in Board.Cells.Where(cell => rows.Contains(cell.TileIndex.x)).ToArray())
            cell.SolveDefaultState();
        Board.playerInput.MouseRelesed();
    }

    private static string Row(int x) =>
        string.Concat(Enumerable.Range(0, 10).Select(y => Board.tiles[x, y].ShouldBeFilled ? '#' : '.'));

    [Fact]
    public void Lines_solved_together_score_a_bonus_and_the_others_close_the_gap()
    {
        Play();
        // A solved cell in row 9 serves as a marker: its state has to travel with its row.
        var marked = Board.Cells.First(cell => cell.TileIndex.x == 9 && cell.ShouldBeFilled).TileIndex;
        Board.SolveTile(marked.x, marked.y);
        string[] before = [.. Enumerable.Range(0, 10).Select(Row)];
        SolveRows(4, 7);
        Host.Run(2);
        Assert.Equal(40, Game.endlessScore);
        // the clues were pale only while lines were leaving
        Assert.All(App.Root.All<ClueView>(), clue => Assert.Equal(1, clue.Opacity));
        // Each entry is the old row that now stands at this place, and -1 is a new row. Without 4
        // and 7, rows 0 to 3 move up by one index, 5 and 6 stay, and 8 and 9 move down by one, so
        // new rows come in at both ends.
        int[] from = [-1, 0, 1, 2, 3, 5, 6, 8, 9, -1];
        for (int x = 0; x < 10; x++)
            if (from[x] >= 0) Assert.Equal(before[from[x]], Row(x));
        Assert.Equal(TileState.Correct, Board.tiles[8, marked.y].State);
        // Columns are checked too: their runs change when rows leave, although no column was
        // removed.
        Assert.All(Board.PairHolders, strip => Assert.Equal(
            Runs(strip), strip.TextPairs.Select(number => number.GetNumber())));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));

        // Works out the clues from the cells: "## #" gives 2 and 1, and a line without filled
        // cells gives 0.
        static IEnumerable<int> Runs(PairHolder strip) =>
            string.Concat(strip.GetMyTileStacks().Select(cell => cell.ShouldBeFilled ? '#' : ' '))
                .Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(run => run.Length).DefaultIfEmpty(0);
    }

    /// <summary>A cell would stay one place beside its own, and a click on it would play another.</summary>
    [Fact]
    public void Cells_stand_in_their_places_after_a_slide_that_ends_in_a_long_frame()
    {
        Play();
        SolveRows(4);
        Host.Run(.45f);
        // One frame of a tenth of a second jumps past the end of the slide instead of landing on
        // it.
        App.RunFrame(.1f);
        Host.Run(1);
        Assert.All(App.Root.All<CellView>(), cell => Assert.Equal(default, cell.Translation));
    }

    /// <summary>The last cell of a line crosses out the others, one after the other, while the line leaves.</summary>
    [Fact]
    public void No_cell_of_a_finished_line_stays_behind()
    {
        Play();
        foreach (var cell in Board.Cells.Where(cell => cell is { TileIndex.x: 4, ShouldBeFilled: true }).ToArray())
            cell.SolveDefaultState();
        // Checked this early, before a new row could take the place of row 4 and hide a cell left
        // behind.
        Host.Run(.45f);
        Assert.All(App.Root.All<CellView>().Where(cell => cell.Index.x == 4), cell => Assert.Equal(0, cell.Scale));
    }

    [Fact]
    public void The_setting_that_marks_lines_first_also_works_on_the_endless_board()
    {
        Player.TileSelectionActive = true;
        Play();
        Player.Tutorials.QuitTutorials();
        Host.Run(2);
        var cell = Board.Cells.First(cell => cell.ShouldBeFilled);
        Host.Click(App.Root.Find<BoardView>()!.CellToScreen(cell.TileIndex));
        Host.Run(1);
        Assert.Equal(TileState.Correct, cell.State);
    }

    [Fact]
    public void Finished_lines_leave_only_when_the_player_has_played_a_marked_line()
    {
        Play();
        Player.Tutorials.QuitTutorials();
        Host.Run(2);
        var marked = Board.Cells.First(cell => cell is { TileIndex.x: 3, ShouldBeFilled: true });
        // The press only marks the cell. Until the release the move is open, and row 4, finished
        // meanwhile, has to wait.
        Board.tileSelection.Press(marked.TileIndex);
        foreach (var cell in Board.Cells.Where(cell => cell is { TileIndex.x: 4, ShouldBeFilled: true }).ToArray())
            cell.SolveDefaultState();
        Host.Run(5);
        // The range of one second allows for the short time that passes before the clock starts
        // again.
        Assert.Equal(0, Game.endlessScore);
        // The time for the next line has begun, or the player could hold the mouse button and think for ever.
        Assert.InRange(Board.nonStop!.timer.endlessTimer, Game.NonStop.Timer - 5, Game.NonStop.Timer - 4);
        Board.tileSelection.Release();
        Host.Step(2);
        Assert.Equal(TileState.Correct, marked.State);
        Host.Run(2);
        Assert.True(Game.endlessScore > 0);
    }

    /// <summary>
    /// The next touch comes while the cells of the first move are still being played. The line that this move finishes
    /// must leave the board all the same, and the time for the next line runs while the finger stays there.
    /// </summary>
    [Fact]
    public void A_finished_line_is_removed_even_if_the_next_touch_comes_very_early()
    {
        Play();
        Player.Tutorials.QuitTutorials();
        Host.Run(2);
        var (first, second) = (LeaveOneOf(3), LeaveOneOf(6));
        var finger = App.Root.Find<BoardView>()!.CellToScreen(second);
        // The last missing cell is put in front of its own row, so the line is finished by the
        // first cell while the rest of the move is still being played.
        Board.playerInput.PlayLine(Board.GetPairHolder(3, isRow: true).GetMyTileVectors().Prepend(first));
        Host.Step();
        // The finger rests on the last missing cell of row 6, so the release finishes that line
        // too. Both rows then leave together for 40 points.
        App.Input.Send(TouchPhase.Press, finger);
        Host.Run(5);
        Assert.InRange(Board.nonStop!.timer.endlessTimer, Game.NonStop.Timer - 5, Game.NonStop.Timer - 4);
        App.Input.Send(TouchPhase.Release, finger);
        Host.Run(2);
        Assert.DoesNotContain(Board.PairHolders, line => line.GetMyTileStacks().All(cell => cell.IsSolved()));
        Assert.Equal(40, Game.endlessScore);

        // Solves the whole row except its first filled cell and returns the place of that cell,
        // which is then one move away from finishing the line.
        Vector2Int LeaveOneOf(int row)
        {
            TileStack[] line = [.. Board.Cells.Where(cell => cell.TileIndex.x == row)];
            var last = line.First(cell => cell.ShouldBeFilled);
            foreach (var cell in line.Where(cell => cell != last)) cell.SolveDefaultState();
            return last.TileIndex;
        }
    }

    [Fact]
    public void Losing_a_life_deselects_the_booster()
    {
        Play();
        // The player must own a shovel, or the button would open the offer instead of selecting
        // the booster.
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        Board.ActivateBooster(Consumable.BoosterShovel);
        Assert.Equal(Consumable.BoosterShovel, Game.boosterActive);
        Game.LoseLife(default);
        Assert.Equal(Consumable.None, Game.boosterActive);
    }

    /// <summary>
    /// The roller finishes the column before its own row. If the column left at once, the row would slide away beneath
    /// the roller.
    /// </summary>
    [Fact]
    public void The_rollers_row_and_a_column_that_it_finishes_are_removed_together()
    {
        Play();
        // Column 2 now lacks only its cell in row 3, which the roller reaches before the end of
        // the row.
        foreach (var cell in Board.Cells.Where(cell => cell.TileIndex is { x: not 3, y: 2 }).ToArray())
            cell.SolveDefaultState();
        Board.UsePaintBooster(Board.GetPairHolder(3, isRow: true).AllTiles, isRow: true, isFree: true);
        Host.Run(3);
        // 40 points mean that both lines left as one move, and no solved cell may be left over
        // from either.
        Assert.Equal((40, 0), (Game.endlessScore, Board.Cells.Count(cell => cell.IsSolved())));
    }

    [Fact]
    public void The_chance_for_filled_cells_drops_every_third_solved_line_down_to_a_limit()
    {
        Play(new NonStop
        {
            MaxChanceForFill = 60, MinChanceForFill = 40, DecreaseMultiplier = 15, NumberOfSolvesPerDecrease = 3,
        });
        List<int> chances = [];
        for (int i = 0; i < 9; i++)
        {
            Board.nonStop!.AddSolvedLines(Board.PairHolders[0]);
            chances.Add(Board.nonStop.chanceForFill);
        }
        // The third line lowers 60 to 45 and the sixth 45 to 30, as 45 is still above the minimum
        // of 40. At the ninth the chance is already below it and stays. The minimum stops further
        // drops, but the last drop may pass it.
        Assert.Equal([60, 60, 45, 45, 45, 30, 30, 30, 30], chances);
    }

    /// <summary>A run has only one life, so a wrong guess would end it.</summary>
    [Fact]
    public void The_endless_board_never_needs_a_guess_even_at_its_hardest()
    {
        var rules = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "NonStop")["config"]!.ToObject<NonStop>()!;
        // The long timer keeps the clock from taking the only life, and the equal chances make the
        // board as hard at the start as it otherwise gets later.
        rules.Timer = 100_000;
        rules.MaxChanceForFill = rules.MinChanceForFill;
        Play(rules);
        Host.Run(2);
        while (Game.endlessScore < 2000)
        {
            Assert.Null(new CarefulHand(Host, Board).Play(moves: 1));
            // Lines that leave change the clues, so the next move is only looked for when the
            // board stands still.
            Host.RunUntil(() => !Board.nonStop!.isInMovement);
        }
    }

    [Theory, InlineData("nonstop"), InlineData("timed")]
    public void The_developer_start_option_opens_a_playable_endless_or_timed_level(string mode)
    {
        ZimoweaveGame.Start(App);
        DebugStart.Open(mode);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay && !Game.IsRegularMode, 40));
        App.Get<RobotPlayer>().Play();
        // One condition serves both modes: an endless run never passes, so it has to reach 100
        // points, while a timed level has to be won.
        Assert.True(Host.RunUntil(() =>
            Game.endlessScore >= 100 || (Game.levelStats.passed && IsOpen(PopupType.PlayNextLevel)), 200));
        Assert.Equal(0, Game.levelStats.mistakesMade);
    }

    [Fact]
    public void Running_out_of_time_costs_a_life_and_the_last_life_ends_the_run()
    {
        Play(new NonStop { Timer = 5, LivesInLevel = 2 });
        Game.PauseGame(true);
        // Longer than the timer of 5 seconds, so a clock that ran on during the pause would cost a
        // life.
        Host.Run(8);
        Assert.Equal(2, Game.livesCount);
        Game.PauseGame(false);
        Assert.True(Host.RunUntil(() => Game.livesCount == 1, 8));
        Host.Run(8);
        Assert.Equal(1, Game.livesCount);  // the clock waits until a line is solved
        SolveRows(3);
        var clock = Board.nonStop!.timer;
        Assert.True(Host.RunUntil(() => clock.endlessTimer == 5, 1));  // at once, when the lines have gone
        // Together the two waits pin the end of the clock to between 4.9 and 5.1 seconds after its
        // restart.
        Assert.False(Host.RunUntil(() => clock.endlessTimer == 0, 4.9f));
        Assert.True(Host.RunUntil(() => clock.endlessTimer == 0, .2f));
        Assert.True(Host.RunUntil(() => IsOpen(PopupType.LevelFailed), 3));
        Host.Run(2);
        // Closing the popup turns down the new life, and that ends the run.
        App.Root.Find<LevelFailedPopup>()!.BackButtonClose();
        Assert.True(Host.RunUntil(() => IsOpen(PopupType.EndlessGameLevelEndScreen)));
        Assert.Equal(10, Game.endlessScore);
        Host.Run(4);
        Host.Tap(App.Root.Find<EndlessGameLevelEndScreenPopup>()!.Find<BigButton>("quit")!);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
    }
}
