/// <summary>
/// Plays small levels against the hedge, ice and spider bosses and checks when they attack, what an
/// attack leaves on the board and what makes it wait. The tests start with Play, which builds the
/// level and lets the boss appear, then make moves through the returned hand and let time run so
/// that the attacks can happen. Signals of a boss can be listened to only after Play, because the
/// boss doesn't exist earlier, and a second boss needs its own listener. Tests about resuming end
/// the board and go on with a new hand, since the old one belongs to the ended board.
/// </summary>
public class BossTests : GameTestBase
{
    /// <summary>
    /// A "#" is a cell to fill and a "." one to cross. In the coordinates of the tests, x is the
    /// row counted from the bottom and y the column from the left. So (4, 0) to (4, 3) are the
    /// filled cells of the top row, and (4, 4) is its empty cell at the right.
    /// </summary>
    private static readonly string[] picture = ["####.", "####.", "#####", "#####", "#####"];

    /// <summary>
    /// Starts a level whose bosses have two lives and attack every second move, unless told
    /// otherwise. The first callback changes only the first boss. The second one gets the whole
    /// level and runs last, so it can also reach the other bosses. The three seconds at the end let
    /// the boss appear.
    /// </summary>
    private RobotHand Play(BossType type, Action<BossModel>? change = null, int bosses = 1,
        string[]? rows = null, Action<LevelModel>? changeLevel = null)
    {
        var level = RobotHand.Level(3, rows ?? picture);
        level.bosses = [.. Enumerable.Range(0, bosses).Select(_ => new BossModel
        {
            bossType = type, lives = 2, castAbilityOnMove = [2, 2], abilities = [BossAbility.ThrowHedge],
        })];
        change?.Invoke(level.bosses[0]);
        changeLevel?.Invoke(level);
        var hand = RobotHand.StartLevel(Host, model: level);
        Host.Run(3);
        return hand;
    }

    private static int CountCells(RobotHand hand, TileType type) =>
        hand.Board.Cells.Count(cell => cell.IsCurrentTileType(type));

    /// <summary>
    /// Makes the right move for the cell, a cross where nothing is to be filled, so it costs no
    /// life. The two seconds afterwards are enough for an attack that this move sets off.
    /// </summary>
    private void PlayCell(RobotHand hand, int x, int y)
    {
        hand.Drag(new(x, y), new(x, y), crosses: !hand.Board[new(x, y)].ShouldBeFilled);
        Host.Run(2);
    }

    [Fact]
    public void The_hedge_boss_attacks_after_two_moves_and_is_defeated_by_solved_lines()
    {
        var hand = Play(BossType.HedgeBoss, bosses: 2);
        var firstBoss = hand.Board.theBoss;
        PlayCell(hand, 4, 0);
        Assert.Equal(0, CountCells(hand, TileType.TileHedge));
        PlayCell(hand, 4, 1);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
        Assert.False(hand.Board.RegularSnapshot.bossAttackPending);

        // These are the three lower rows, all of them filled. Finishing them takes the two lives
        // of the first boss, and the second one takes its place.
        foreach (var cell in hand.Board.Cells.Where(cell => cell.TileIndex.x is 0 or 1 or 2).ToArray())
            cell.ForceSolveAll();
        Host.Run(3);
        Assert.True(firstBoss!.isDead);
        Assert.Equal(1, hand.Board.bossesKilled);
        Assert.NotSame(firstBoss, hand.Board.theBoss);
    }

    [Fact]
    public void The_hedge_boss_also_attacks_on_a_board_that_needs_a_guess_anyway()
    {
        // The two filled cells lie diagonally in a square of four. The other diagonal would give
        // the same numbers for all rows and columns, so this picture can't be solved without a
        // guess.
        var hand = Play(BossType.HedgeBoss, rows: ["#....", ".#...", ".....", ".....", "....."]);
        PlayCell(hand, 0, 0);
        PlayCell(hand, 0, 1);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    /// <summary>Lines may be finished then, and whether the next throw is fair depends on that.</summary>
    [Fact]
    public void The_hedge_boss_waits_until_an_old_hedge_has_disappeared()
    {
        var hand = Play(BossType.HedgeBoss, changeLevel: level =>
            level.hedgePattern = RobotHand.Pattern(".....", ".1...", ".....", ".....", "....."));
        // Null means that no attack has begun, so the test also fails if the boss doesn't attack
        // at all.
        int? disappearing = null;
        Game.Listen(hand.Board.theBoss!.Attacking,
            () => disappearing = hand.Board.Cells.Count(cell => cell.State == TileState.Solving));
        PlayCell(hand, 4, 4);
        // This second move makes the old hedge disappear and is also the one after which the boss
        // attacks. No cell may still be changing when the attack begins.
        PlayCell(hand, 4, 1);
        Assert.Equal(0, disappearing);
    }

    /// <summary>The old hedge uncovers a finished line, which costs the boss its last life.</summary>
    [Fact]
    public void A_hedge_boss_that_falls_before_its_throw_does_not_look_puzzled()
    {
        int misses = 0;
        var hand = Play(BossType.HedgeBoss, boss => boss.lives = 1, changeLevel: level =>
            level.hedgePattern = RobotHand.Pattern("....1", ".....", ".....", ".....", "....."));
        Game.Listen(hand.Board.theBoss!.Missed, () => misses++);
        PlayCell(hand, 4, 0);
        // The second move makes an attack due and also frees the hedge beside (4, 3). The row is
        // then finished and the boss falls, and the dropped attack must not be reported as a miss.
        hand.Drag(new(4, 1), new(4, 3));
        Host.Run(3);
        Assert.Equal((1, 0), (hand.Board.bossesKilled, misses));
    }

    /// <summary>Flying jelly may solve the last open neighbour while the hedge is on its way.</summary>
    [Fact]
    public void A_thrown_hedge_does_not_land_if_all_neighbours_were_solved_meanwhile()
    {
        var hand = Play(BossType.HedgeBoss);
        Vector2Int? target = null;
        // All open neighbours are solved at the moment of the throw. A hedge disappears when a
        // cell beside it is solved, so this one could no longer be removed if it landed.
        Game.Listen(hand.Board.theBoss!.Thrown, cell =>
        {
            target = cell;
            var neighbours = Util.GetNearTiles(cell, false, includeSolved: false, includeNonDefaultTypes: true);
            foreach (var neighbour in neighbours) hand.Board.SolveTile(neighbour.x, neighbour.y);
        });
        PlayCell(hand, 4, 0);
        PlayCell(hand, 4, 1);
        Assert.NotNull(target);
        Assert.Equal(0, CountCells(hand, TileType.TileHedge));
        // The target may have been solved in the meantime. If not, an ordinary move has to solve
        // it, which proves that nothing covers it.
        if (!hand.Board[target.Value].IsSolved()) PlayCell(hand, target.Value.x, target.Value.y);
        Assert.True(hand.Board[target.Value].IsSolved());
    }

    [Fact]
    public void The_ice_boss_never_lays_more_ice_than_the_neighbours_can_thaw()
    {
        var hand = Play(BossType.IceBoss, boss =>
            (boss.initialFrostCount, boss.tilesToFreeze, boss.upgradeChance) = (4, 3, 50));
        Assert.InRange(CountCells(hand, TileType.TileFrost), 2, 4);
        for (int i = 0; i < 12 && !Game.levelStats.passed; i++)
        {
            foreach (var cell in hand.Board.Cells.Where(cell => cell.CurrentTile is TileFrost))
                Assert.InRange(((TileFrost)cell.CurrentTile!).CurrentLayerCount, 1,
                    Util.GetNearTiles(cell.TileIndex, false, false, includeNonDefaultTypes: true).Count);
            if (Util.GetUnsolvedTiles() is [var open, ..]) PlayCell(hand, open.TileIndex.x, open.TileIndex.y);
        }
        // The board has 25 cells, so 30 more moves are enough to finish it from any state, and the
        // level has to be winnable in spite of the ice.
        for (int i = 0; i < 30 && Util.GetUnsolvedTiles() is [var open, ..]; i++)
            PlayCell(hand, open.TileIndex.x, open.TileIndex.y);
        Assert.True(Game.levelStats.passed);
    }

    /// <summary>With a hedge, the line is finished only when the hedge has disappeared, after the move.</summary>
    [Theory, InlineData("....."), InlineData("....1")]
    public void The_ice_boss_shows_its_damage_before_it_attacks(string hedgesInTopRow)
    {
        // With five lives the boss survives the finished row, so it is both hurt and able to
        // attack.
        var hand = Play(BossType.IceBoss, boss => (boss.initialFrostCount, boss.lives) = (0, 5), changeLevel: level =>
            level.hedgePattern = RobotHand.Pattern(hedgesInTopRow, ".....", ".....", ".....", "....."));
        List<(string, double)> signals = [];
        Game.Listen(hand.Board.theBoss!.Hurt, () => signals.Add(("hurt", App.Time)));
        Game.Listen(hand.Board.theBoss.Attacking, () => signals.Add(("attacks", App.Time)));
        PlayCell(hand, 4, 0);
        // This is the second move, and it fills the rest of the top row. The damage and the attack
        // therefore fall due together, and their order is up to the boss.
        hand.Drag(new(4, 1), new(4, 3), crosses: false);
        Host.Run(3);
        Assert.Equal(["hurt", "attacks"], signals.Select(signal => signal.Item1));
        // The attack has to leave time for the boss to show that it was hurt. The small tolerance
        // allows for the length of a frame.
        Assert.InRange(signals[1].Item2 - signals[0].Item2, BossBase.SwingTime - .01f, 1);
    }

    [Fact]
    public void The_spiders_web_allows_only_crosses_for_three_moves()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        PlayCell(hand, 0, 0);
        Assert.Equal((true, 3, 1), (spider.blockedCross, spider.webMoves, spider.cobwebs));
        // While the web hangs there, the switch doesn't give way and the mode stays at crosses.
        Game.ToggleInputMode();
        Assert.Equal(InputMode.Cross, Game.inputMode);
        // The cells (0, 1) and (0, 3) are empty ones of the bottom row. Together with (1, 0) they
        // make the three crosses that the web takes, so it has to hold until the last of them.
        foreach (int y in new[] { 1, 3 }) PlayCell(hand, 0, y);
        Assert.True(spider.blockedCross);
        PlayCell(hand, 1, 0);
        Assert.False(spider.blockedCross);
        Game.ToggleInputMode();
        Assert.Equal(InputMode.Fill, Game.inputMode);
    }

    [Fact]
    public void The_fill_key_only_shakes_the_web_but_can_still_use_a_shovel()
    {
        int refusals = 0;
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        PlayCell(hand, 0, 0);
        App.Listen(hand.Board.playerInput.MoveRefused, () => refusals++);
        Host.Run(1);  // clicks are allowed again, because the player has seen that they cross now
        PressKey();
        // The refused key costs nothing: no move of the web, no life, and the cell stays open.
        Assert.Equal((3, 3, false), (spider.webMoves, Game.livesCount, hand.Board[new(0, 2)].IsSolved()));
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        hand.Board.ActivateBooster(Consumable.BoosterShovel);
        PressKey();
        // The shovel isn't a move of the player's pen, so the web lets it through. The count of
        // refusals stays at the one from the first press.
        Assert.Equal((true, 1), (hand.Board[new(0, 2)].IsSolved(), refusals));

        void PressKey()
        {
            hand.Board.playerInput.PressCell(new(0, 2), fills: true);
            hand.Board.playerInput.MouseRelesed();
            Host.Run(2);
        }
    }

    /// <summary>Otherwise a move that was meant to fill would count as a cross.</summary>
    [Fact]
    public void The_board_stays_blocked_until_the_web_is_visible_on_the_switch()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        bool isSwitchPulled = false;
        Game.Listen(spider.SwitchPulled, () => isSwitchPulled = true);
        // The boss attacks after each move, so this one sets off the web.
        hand.Drag(new(4, 0), new(4, 0));
        Assert.True(Host.RunUntil(() => isSwitchPulled, 2));
        Assert.Equal("GAMEPLAY_Slime", App.Sound.Played[^1]);
        // The switch has been pulled but the web isn't seen yet. The drag below wants to fill a
        // cell and has to be ignored rather than taken as a wrong cross.
        Host.Run(.4f);
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal((3, false, true), (Game.livesCount, spider.blockedCross, spider.BlocksBoard));
        Assert.True(Host.RunUntil(() => spider.blockedCross, 1));
        Assert.False(spider.BlocksBoard);
        // this click comes too soon after the last one: the player can't have seen the web
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal((3, 3), (Game.livesCount, spider.webMoves));
        // A cross that is asked for outright can't be a mistake about the web, so it counts at
        // once and takes the web from 3 to 2.
        hand.Drag(new(4, 1), new(4, 1), crosses: true);
        Assert.Equal((3, 2), (Game.livesCount, spider.webMoves));
        Host.Run(.5f);
        // By now the player could see the web. The click counts as a cross, and since (3, 1) is a
        // cell to fill, it costs a life.
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal(2, Game.livesCount);
    }

    [Fact]
    public void Moves_that_clear_the_web_do_not_count_towards_the_spiders_next_attack()
    {
        var hand = Play(BossType.SpiderBoss, rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        List<int> attacks = [];
        var crosses = hand.Board.Cells.Where(cell => !cell.ShouldBeFilled).Select(cell => cell.TileIndex).ToArray();
        foreach (var (i, cell) in crosses.Take(8).Index())
        {
            int websBefore = spider.cobwebs;
            PlayCell(hand, cell.x, cell.y);
            // An attack uses up one cobweb, so a falling number marks the move that set it off.
            // The index starts at 0, hence the + 1.
            if (spider.cobwebs < websBefore) attacks.Add(i + 1);
        }
        // The boss attacks every second move, but the three crosses from move 3 to 5 only clear
        // the web. If they counted, the second attack would come sooner than at move 8.
        Assert.Equal([2, 8], attacks);
        // each move counts once, although the spider interrupts some of them
        Assert.Equal(8, Game.levelStats.dragsMade);
    }

    [Fact]
    public void The_web_tears_if_all_cells_left_to_cross_are_covered_by_soap()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["###..", "###..", "#####", "#####", "...##"],
            changeLevel: level => level.soapPattern = RobotHand.Pattern("...11", "...11", "...11", ".....", "....."));
        var spider = (SpiderBoss)hand.Board.theBoss!;
        PlayCell(hand, 4, 0);
        Assert.True(spider.blockedCross);
        // This is a single move, so the web would have two left. It has to tear all the same,
        // because no cell that can be crossed is left and the player would be stuck.
        hand.Drag(new(0, 0), new(0, 2), crosses: true);
        Host.Run(1);
        // The spider still lives, so the web went because it tore and not because its boss was
        // beaten.
        Assert.Equal((false, false), (spider.blockedCross, spider.isDead));
    }

    [Fact]
    public void A_resumed_level_continues_with_the_same_boss()
    {
        var hand = Play(BossType.SpiderBoss);
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.ContinueLevel(Host, level);
        Assert.Equal(2, ((SpiderBoss)hand.Board.theBoss!).cobwebs);
        hand.Board.End();

        // The -1 keeps this boss from attacking, so no hedge gets in the way of the rows that are
        // solved next.
        hand = Play(BossType.HedgeBoss, boss => boss.castAbilityOnMove = [-1, -1], bosses: 2);
        level = hand.Board.loadedLevel;
        // The two lower rows cost the first boss its two lives, and the second one is on the board
        // when the snapshot is taken.
        foreach (var cell in hand.Board.Cells.Where(cell => cell.TileIndex.x is 0 or 1).ToArray()) cell.ForceSolveAll();
        Host.Run(3);
        hand.Board.TryCreateRegularSnapshot();
        hand.Board.End();
        hand = RobotHand.ContinueLevel(Host, level);
        Assert.Equal(1, hand.Board.bossesKilled);
        // The resumed boss has to be built from the second model, with its full two lives, and not
        // from the first one.
        Assert.Equal((2, level.bosses![1]), (hand.Board.theBoss!.livesCount, hand.Board.theBoss.model));
    }

    /// <summary>The throw would cut off a line that the player has begun to draw while the boss appears.</summary>
    [Theory, InlineData(BossType.IceBoss, false), InlineData(BossType.IceBoss, true)]
    [InlineData(BossType.HedgeBoss, true), InlineData(BossType.SpiderBoss, true)]
    public void A_boss_that_throws_as_soon_as_it_appears_blocks_the_board_from_the_start(BossType type, bool isResumed)
    {
        var hand = Play(type, boss => (boss.initialFrostCount, boss.tilesToFreeze) = (0, 0));
        var level = hand.Board.loadedLevel;
        (hand.Board.RegularSnapshot.bossAttackPending, hand.Board.RegularSnapshot.webMoves) = (true, 2);
        hand.Board.End();
        // A level that starts afresh is tried only with the ice boss, which throws an opening
        // volley. The others get their early attack from the pending one in the snapshot.
        hand = isResumed ? RobotHand.ContinueLevel(Host, level) : RobotHand.StartLevel(Host, model: level);
        PlayCell(hand, 4, 0);
        Assert.False(hand.Board[new(4, 0)].IsSolved());
        Host.Run(1);
        // This is an empty cell, so the move is a cross. It is therefore possible even if the
        // spider has just hung up its web.
        PlayCell(hand, 4, 4);
        Assert.True(hand.Board[new(4, 4)].IsSolved());
    }

    [Fact]
    public void The_next_boss_waits_until_the_player_has_drawn_the_line()
    {
        var hand = Play(BossType.IceBoss, boss => (boss.lives, boss.initialFrostCount) = (1, 0), bosses: 2);
        var first = hand.Board.theBoss;
        // The bottom row takes the only life of the first boss, so the second one is on its way
        // when the next line begins.
        hand.Drag(new(0, 0), new(0, 4));
        hand.Board.playerInput.PressCell(new(4, 0));
        Host.Run(2);
        hand.Board.playerInput.DragTo(new(4, 3));
        Host.Run(.2f);
        // The whole line counts although the second boss came while the finger was down. The next
        // check makes sure that it did come.
        Assert.True(hand.Board[new(4, 3)].IsSolved());
        Assert.NotEqual(first, hand.Board.theBoss);
    }

    /// <summary>
    /// The player was drawing a line when the boss came. The line beats the boss, or solves the last cells of the
    /// level.
    /// </summary>
    [Theory, InlineData(1, false), InlineData(20, true)]
    public void A_boss_does_not_begin_to_throw_when_it_is_beaten_or_the_level_won(int lives, bool wins)
    {
        var hand = Play(BossType.IceBoss, boss => (boss.lives, boss.initialFrostCount) = (1, 0), bosses: 2,
            changeLevel: level => level.bosses![1].lives = lives);
        hand.Drag(new(0, 0), new(0, 4));
        hand.Board.playerInput.PressCell(new(4, 0));
        Host.Run(2);
        int attacks = 0;
        Game.Listen(hand.Board.theBoss!.Attacking, () => attacks++);
        if (wins)
            foreach (var cell in hand.Board.Cells.Where(cell => cell.TileIndex.x != 4)) cell.SolveDefaultState();
        hand.Board.playerInput.DragTo(new(4, 3));
        hand.Board.playerInput.MouseRelesed();
        Host.Run(3);
        // The pending flag has to be off as well. Otherwise the attack would be made up for when
        // the level is resumed.
        Assert.Equal((wins, 0, false), (Game.levelStats.passed, attacks, hand.Board.RegularSnapshot.bossAttackPending));
    }

    /// <summary>
    /// The popup about the lost level would hide the throw. A click on the switch that the spider had turned unseen
    /// could cost the life that the player has just bought.
    /// </summary>
    [Theory, InlineData(BossType.HedgeBoss), InlineData(BossType.SpiderBoss)]
    public void No_boss_attacks_before_a_lost_level_goes_on(BossType type)
    {
        var hand = Play(type, rows: ["####.", "####.", ".....", ".....", "....."]);
        int attacks = 0;
        Game.Listen(hand.Board.theBoss!.Attacking, () => attacks++);
        PlayCell(hand, 4, 0);
        Game.livesCount = 1;
        // The cell is one to fill, so the cross takes the last life. It is also the second move,
        // after which the boss would attack.
        hand.Drag(new(4, 1), new(4, 1), crosses: true);
        Host.Run(2);
        Assert.Equal((0, 0), (Game.livesCount, attacks));
        Game.RewindGame("coins", 0, "test");
        Game.PauseGame(false);
        PlayCell(hand, 4, 2);
        // The attack that was due comes once, after the level goes on, and isn't doubled by the
        // further move.
        Assert.Equal(1, attacks);
    }

    /// <summary>The player was drawing a line when the boss came, and its last cell cost the last life.</summary>
    [Fact]
    public void The_next_boss_begins_to_throw_only_when_a_lost_level_goes_on()
    {
        var hand = Play(BossType.IceBoss, boss => (boss.lives, boss.initialFrostCount) = (1, 0), bosses: 2);
        hand.Drag(new(0, 0), new(0, 4));
        // This cross at the right end of the top row is correct. The next cell of the drag, (4,
        // 3), is one to fill and costs the life.
        hand.Board.playerInput.PressCell(new(4, 4), crosses: true);
        Host.Run(2);
        int attacks = 0;
        Game.Listen(hand.Board.theBoss!.Attacking, () => attacks++);
        Game.livesCount = 1;
        hand.Board.playerInput.DragTo(new(4, 3));
        hand.Board.playerInput.MouseRelesed();
        Host.Run(2);
        Assert.Equal((0, 0), (Game.livesCount, attacks));
        // No further move follows, so the attack has to start by itself once the level goes on.
        Game.RewindGame("coins", 0, "test");
        Game.PauseGame(false);
        Host.Run(1);
        Assert.Equal(1, attacks);
    }

    [Fact]
    public void Restoring_the_cells_of_a_saved_level_triggers_no_boss_attack()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [3, 3]));
        PlayCell(hand, 4, 0);
        PlayCell(hand, 4, 1);
        Assert.Equal(0, CountCells(hand, TileType.TileHedge));
        PlayCell(hand, 3, 0);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.ContinueLevel(Host, level);
        Host.Run(3);
        // The saved level has three solved cells. If restoring them counted, they would be enough
        // for a second hedge.
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Leaving_and_resuming_a_level_does_not_delay_the_next_boss_attack(bool countsCells)
    {
        int[] never = [-1, -1], everyThird = [3, 3];
        var hand = Play(BossType.HedgeBoss, boss =>
        {
            boss.castAbilityOnMove = countsCells ? never : everyThird;
            boss.castAbilityOnTileSolved = countsCells ? everyThird : never;
        });
        // Two of three are done before the level is left. The count has to be stored, so that a
        // single further move brings the attack after resuming.
        PlayCell(hand, 4, 0);
        PlayCell(hand, 4, 1);
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.ContinueLevel(Host, level);
        Host.Run(3);
        Assert.Equal(0, CountCells(hand, TileType.TileHedge));
        PlayCell(hand, 3, 0);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    /// <summary>The boss should attack for the first time while it still throws its opening volley.</summary>
    [Fact]
    public void A_boss_that_was_too_busy_to_attack_does_so_at_the_next_opportunity()
    {
        int attacks = 0;
        var hand = Play(BossType.IceBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTime) = ([-1, -1], [1, 1]));
        Game.Listen(hand.Board.theBoss!.Attacking, () => attacks++);
        Host.Run(3);
        // The lower bound shows that the missed attack didn't stop the later ones. At one attack a
        // second, three seconds allow no more than three.
        Assert.InRange(attacks, 1, 3);
    }

    [Fact]
    public void A_boss_that_counts_solved_cells_attacks_right_after_a_booster()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [1, 1]));
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        // The shovel solves one cell without a drag, so there is no end of a move that could set
        // off the attack.
        hand.Board.UseShovelBooster(new(4, 0));
        Host.Run(3);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    [Fact]
    public void A_boss_that_counts_solved_cells_waits_for_the_end_of_a_drag()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [2, 2]));
        // The second of four cells makes the attack due in the middle of the drag. The drag must
        // still reach its last cell, and four cells bring one hedge, not two.
        hand.Drag(new(4, 0), new(4, 3));
        Assert.True(hand.Board[new(4, 3)].IsSolved());
        Host.Run(2);
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    [Fact]
    public void A_boss_that_counts_seconds_waits_until_a_marked_line_is_played()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTime) = ([-1, -1], [4, 4]));
        // The line is only marked at first and is played when the selection is released.
        hand.Board.tileSelection.Press(new(4, 0));
        hand.Board.tileSelection.Drag(TileManager.GetMiddle(new(4, 3)));
        // With the three seconds in Play, five have passed by now, so the attack at four seconds
        // falls due while the line is still marked.
        Host.Run(2);
        hand.Board.tileSelection.Release();
        Host.Run(2);
        Assert.True(hand.Board[new(4, 3)].IsSolved());
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }

    [Fact]
    public void A_boss_that_counts_seconds_waits_for_the_end_of_a_drag()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTime) = ([-1, -1], [4, 4]));
        hand.Board.playerInput.PressCell(new(4, 0));
        // The boss's four seconds run out while the finger rests on the first cell. The drag has
        // to go on as if nothing were due.
        Host.Run(2);
        hand.Board.playerInput.DragTo(new(4, 3));
        Host.Run(.2f);
        Assert.True(hand.Board[new(4, 3)].IsSolved());
        hand.Board.playerInput.MouseRelesed();
        Host.Run(2);
        // The attack was only put off: it comes once the finger is lifted.
        Assert.Equal(1, CountCells(hand, TileType.TileHedge));
    }
}
